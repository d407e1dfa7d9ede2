/** Taking a car back. Saves are merged by adding, so it must be kept out of them until a device has let it go. */

import { fieldsOf, own, parseRecord } from '../../src/core/json';
import { withoutCar } from '../../src/rules/save/withoutCar';
import type { SaveBody } from '../../src/rules/wire/saves';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import type { Work } from '../frame/service';
import { summaryOf } from '../saves/garage';
import { storedSave, storeSave } from '../saves/tables';

export const openRefunds = prepared((db, { uid }: { uid: string }) =>
  db.selectFrom('refunds').select(['id', 'car']).where('uid', '=', uid).where('open', '=', 1).orderBy('id'),
);

/** The account must be locked. Coins and revision stay as they are. */
export async function takeCarBack({ db, now }: Work, uid: string, car: string): Promise<void> {
  // Or the car, bought again, would be on record and free.
  await db.deleteFrom('gemItems').where('uid', '=', uid).where('car', '=', car).where('kind', '!=', 'fix').execute();
  const earlier = await db.selectFrom('refunds').selectAll().where('uid', '=', uid).execute();
  if (!earlier.some((refund) => refund.open && refund.car === car)) {
    // Devices remember the ids that they have carried out: one made of the time is new even after a restored backup.
    const id = Math.max(now, ...earlier.map((refund) => refund.id + 1));
    await db.insertInto('refunds').values({ uid, id, car, open: 1 }).execute();
  }
  const stored = await storedSave(db, uid);
  if (!stored) return;
  const save = withoutCar(parseRecord(stored.save), car);
  await storeSave(db, { ...stored, ...summaryOf(save), save: JSON.stringify(save) }, stored);
}

/**
 * Takes the cars of open refunds out of a merged save, and closes those that the push has acknowledged and no longer
 * holds. `rvDone` also repeats what was closed before, since that answer may have been lost.
 */
export async function settleRefunds(db: Db, uid: string, sent: SaveBody, merged: Record<string, unknown>) {
  const open = await openRefunds(db, { uid });
  const unsettled = open.filter(({ car }) => own(fieldsOf(sent.save.cars), car)).map(({ id }) => id);
  const rvDone = sent.revokeAck?.filter((id) => !unsettled.includes(id));
  if (rvDone?.length)
    await db.updateTable('refunds').set({ open: 0 }).where('uid', '=', uid).where('id', 'in', rvDone).execute();
  return { save: open.reduce((save, { car }) => withoutCar(save, car), merged), rvDone };
}
