/** Real money. A token is granted once; what is refused here is never acknowledged, and so the store pays it back. */

import { campaignBonus, gemPackOf, iaSku, NO_ADS_PRODUCTS } from '../../src/rules/gems';
import { PurchaseBody, type PurchaseReply } from '../../src/rules/wire/shop';
import { addGems } from '../coins/gems';
import { MINUTE } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import { lockAccounts } from '../frame/database/transaction';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import { hashOf } from '../frame/secrets';
import type { Work } from '../frame/service';
import { inTransaction } from '../frame/work';
import { addToList, isListed, shownBalance } from './holdings';
import { campaignsWithin, firstOrders, windowOf } from './offers';
import { storeOf } from './store';
import type { OrderRow } from './tables';

/** The store's sheet may stay open for a while, and its clock is not ours. */
const WINDOW_GRACE = 5 * MINUTE;

type Order = Pick<OrderRow, 'hash' | 'product' | 'ordered'> & { uid: string };

const orderOf = (db: Db, hash: string): Promise<OrderRow | undefined> =>
  db.selectFrom('orders').selectAll().where('hash', '=', hash).executeTakeFirst();

/** False when the token is on record, even by a request that is running beside this one. */
async function record(db: Db, order: OrderRow): Promise<boolean> {
  const added = await db
    .insertInto('orders')
    .values(order)
    .onConflict((conflict) => conflict.doNothing())
    .returning('hash')
    .executeTakeFirst();
  return added !== undefined;
}

async function refuseBanned(db: Db, uid: string): Promise<void> {
  if (await isListed(db, 'purchaseBans', uid)) throw new Refusal(403, 'bill_yasak');
}

/** It belongs to the buyer's store account, and so goes to every account that shows its token. */
async function grantNoAds({ db }: Work, order: Order): Promise<PurchaseReply> {
  const owned = await isListed(db, 'noAds', order.uid);
  const isNew = await record(db, { ...order, gems: 0, first: 0 });
  if (isNew || !owned) await refuseBanned(db, order.uid);
  if (isNew && owned) throw new Refusal(409, 'zaten');
  await addToList(db, 'noAds', order.uid);
  return { ok: true, already: owned, ents: { noads: 1 } };
}

/** By the time of the order: a payment in cash is confirmed hours later, perhaps after other purchases. */
async function discountApplies(db: Db, { uid, ordered }: Order): Promise<boolean> {
  const window = await windowOf(db, uid, 'first');
  if (!window || ordered < window.gor - WINDOW_GRACE || ordered > window.bit + WINDOW_GRACE) return false;
  return (await firstOrders(db, uid)).every((other) => other.ordered > ordered && !isDiscounted(other.product));
}

const isDiscounted = (product: string): boolean => product === iaSku(gemPackOf(product)?.id ?? '');

async function deliverPack(work: Work, order: Order, packGems: number): Promise<OrderRow> {
  const { db } = work;
  await refuseBanned(db, order.uid);
  if (isDiscounted(order.product) && !(await discountApplies(db, order))) throw new Refusal(409, 'ilk_red');
  const promised = await campaignsWithin(db, order.ordered - WINDOW_GRACE, order.ordered);
  const campaign = promised.find(({ product }) => product === order.product);
  const gems = packGems + campaignBonus(packGems, campaign?.percent ?? 0);
  const row: OrderRow = { ...order, gems, first: campaign?.keepsFirst ? 0 : 1 };
  if (!(await record(db, row))) throw new Refusal(409, 'used');
  await addGems(work, { uid: order.uid, cause: `order:${order.hash}`, amount: gems });
  return row;
}

async function grantPack(work: Work, order: Order, packGems: number): Promise<PurchaseReply> {
  const earlier = await orderOf(work.db, order.hash);
  if (earlier && earlier.uid !== order.uid) throw new Refusal(409, 'used');
  const { gems, first } = earlier ?? (await deliverPack(work, order, packGems));
  const gemsNow = await shownBalance(work.db, order.uid);
  return { ok: true, already: Boolean(earlier), ents: { gems, gemsNow, consume: 1, kamp: first ? undefined : 1 } };
}

export const purchase = playerRoute({
  method: 'POST',
  path: 'purchase',
  body: PurchaseBody,
  mostBytes: 8000,
  perMinute: 30,
  // A store may be slow, and no transaction waits for it.
  transaction: false,
  async handle(call): Promise<PurchaseReply> {
    const { body, player } = call;
    const store = storeOf(call);
    if (!store) throw new Refusal(503, 'disabled');
    const pack = gemPackOf(body.product);
    const verdict = pack || NO_ADS_PRODUCTS.includes(body.product) ? await store.check(body, call.now) : 'verify';
    if (typeof verdict === 'string') throw new Refusal(402, verdict);
    const order: Order = { hash: hashOf(body.token), uid: player.uid, product: body.product, ...verdict };
    return inTransaction(call.server, async (work) => {
      await lockAccounts(work.db, [player.uid]);
      return pack ? grantPack(work, order, pack.gems) : grantNoAds(work, order);
    });
  },
});
