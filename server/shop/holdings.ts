/** What an account has bought. */

import { fieldsOf, own, parseRecord } from '../../src/core/json';
import type { Entitlements } from '../../src/rules/wire/accounts';
import { gemBalance } from '../coins/gems';
import type { Db } from '../frame/database/tables';
import type { SaveRow } from '../saves/tables';
import { openRefunds } from './refunds';

/** Whether an account owns no-ads, or may not buy. */
export async function isListed(db: Db, table: 'noAds' | 'purchaseBans', uid: string): Promise<boolean> {
  return (await db.selectFrom(table).select('uid').where('uid', '=', uid).executeTakeFirst()) !== undefined;
}

export async function addToList(db: Db, table: 'noAds' | 'purchaseBans', uid: string): Promise<void> {
  await db
    .insertInto(table)
    .values({ uid })
    .onConflict((conflict) => conflict.doNothing())
    .execute();
}

/** After a refund the balance may be below 0, which the game would not take. */
export const shownBalance = async (db: Db, uid: string): Promise<number> => Math.max(0, await gemBalance(db, uid));

const saveOwns = (stored: SaveRow | undefined, car: string): boolean =>
  Boolean(own(fieldsOf(parseRecord(stored?.save).cars), car));

/** Always complete: the game deletes every skin that is missing here. */
export async function entitlementsOf(db: Db, uid: string, stored: SaveRow | undefined): Promise<Entitlements> {
  const items = await db
    .selectFrom('gemItems')
    .select(['kind', 'id', 'coins'])
    .where('uid', '=', uid)
    .where('kind', 'in', ['skin', 'car'])
    .orderBy('created')
    .execute();
  const cars = items.filter(({ kind }) => kind === 'car');
  return {
    gems: await shownBalance(db, uid),
    noads: (await isListed(db, 'noAds', uid)) ? 1 : 0,
    skins: items.filter(({ kind }) => kind === 'skin').map(({ id }) => id),
    cars: cars.filter(({ coins }) => coins === 0).map(({ id }) => id),
    gemBek: cars.filter(({ id, coins }) => coins > 0 && !saveOwns(stored, id)),
    revoke: (await openRefunds(db, { uid })).map(({ id, car }) => ({ kind: 'car', id, ref: car })),
  };
}
