/** Spending gems. Every price is worked out here, and each item is charged once however often it is asked for. */

import { randomUUID } from 'node:crypto';
import { isOneOf, own, parseRecord } from '../../src/core/json';
import { isKnownCar } from '../../src/rules/carTables';
import { skinGemPrice } from '../../src/rules/gems';
import { gemFullFor } from '../../src/rules/money';
import { itemPrice } from '../../src/rules/prices';
import { REPAIR_TIERS, repairGems } from '../../src/rules/repairs';
import { holds } from '../../src/rules/save/holds';
import { SKINS } from '../../src/rules/skins.data';
import { GemSpendBody, type GemSpendRefused, type GemSpendReply } from '../../src/rules/wire/shop';
import { addGems } from '../coins/gems';
import { DAY } from '../frame/clock';
import { Refusal } from '../frame/refusal';
import { type PlayerCall, playerRoute } from '../frame/routes';
import { garageOf } from '../rooms/members';
import { sizeOf } from '../saves/sizes';
import { storedSave } from '../saves/tables';
import { shownBalance } from './holdings';
import { openRefunds } from './refunds';
import type { GemItemRow } from './tables';

type Call = PlayerCall<GemSpendBody>;

/** What is asked for, and what it costs now. `shown` is the price that the player has agreed to. */
type Wish = Omit<GemItemRow, 'uid' | 'created'> & { shown?: number };

const ITEM_KINDS = ['upg', 'body', 'air', 'neon', 'car'] as const;
/** For so long a repair whose answer was lost can be asked for again. */
const REPAIR_ID_LASTS = 30 * DAY;

function skinWish(id: string, shown = 0): Wish {
  if (!own(SKINS, id)) throw new Refusal(404, 'skin');
  return { item: `skin:${id}`, kind: 'skin', car: '', id, lvl: 0, gems: skinGemPrice(id), coins: 0, shown };
}

function repairWish({ rid, tier, car = '', need = 0 }: GemSpendBody): Wish {
  if (!rid || !isOneOf(REPAIR_TIERS, tier) || !isKnownCar(car)) throw new Refusal(422, 'kind');
  return { item: `fix:${rid}`, kind: 'fix', car, id: tier, lvl: 0, gems: repairGems(car, tier), coins: 0, shown: need };
}

/** Only what tells two items apart gets into the key: with a car or underglow, `car` is just the driven one. */
function itemWish(body: GemSpendBody): Wish {
  const { kind, coin = 0 } = body;
  if (!isOneOf(ITEM_KINDS, kind)) throw new Refusal(422, 'kind');
  const isPart = kind === 'upg' || kind === 'body';
  const id = isPart || kind === 'car' ? (body.id ?? '') : '';
  const lvl = isPart ? (body.lvl ?? 0) : 0;
  const car = kind === 'neon' ? '' : kind === 'car' ? id : (body.car ?? '');
  const price = itemPrice({ kind, id, lvl, car });
  const gems = coin < price ? gemFullFor(price - coin) : 0;
  // Older builds don't tell what they have shown, and whoever agreed to more has agreed to less.
  const shown = Math.min(body.need ?? gems, gems);
  return { item: [kind, car, id, lvl].join(':'), kind, car, id, lvl, gems, coins: coin, shown };
}

function wishOf(body: GemSpendBody): Wish {
  if (body.skin !== undefined) return skinWish(body.skin, body.gem);
  return body.kind === 'fix' ? repairWish(body) : itemWish(body);
}

/** Gems buy nothing that the player has already, no part for another's car, and no car that is being taken back. */
async function checkGarage({ db, player: { uid } }: Call, wish: Wish): Promise<void> {
  const { kind, car } = wish;
  if (kind === 'fix' || kind === 'skin') return;
  if (kind !== 'car' && car && !(await garageOf(db, uid)).owns(car)) throw new Refusal(403, 'notown');
  const takenBack = kind === 'car' && (await openRefunds(db, { uid })).some((refund) => refund.car === car);
  if (takenBack || holds(parseRecord((await storedSave(db, uid))?.save), wish)) throw new Refusal(422, 'nogem');
}

async function charge(call: Call, wish: Wish): Promise<void> {
  const { db, now, player } = call;
  const { shown = wish.gems, ...item } = wish;
  if (item.gems === 0) throw new Refusal(422, 'nogem');
  await checkGarage(call, wish);
  const figures = { gems: await shownBalance(db, player.uid), need: item.gems };
  if (shown !== item.gems) throw new Refusal<GemSpendRefused>(422, 'fiyat', figures);
  if (figures.gems < item.gems) throw new Refusal<GemSpendRefused>(402, 'gems', figures);
  await db
    .insertInto('gemItems')
    .values({ ...item, uid: player.uid, created: now })
    .execute();
  // After a refund the same item can be bought anew, and that is another entry.
  await addGems(call, { uid: player.uid, cause: `${item.item}:${randomUUID()}`, amount: -item.gems });
}

const repeatsRepair = (paid: GemItemRow, wish: Wish, now: number): boolean =>
  paid.car === wish.car && paid.id === wish.id && now - paid.created < REPAIR_ID_LASTS;

export const gemSpend = playerRoute({
  method: 'POST',
  path: 'gemspend',
  body: GemSpendBody,
  perMinute: 60,
  bytesOf: sizeOf,
  async handle(call): Promise<GemSpendReply> {
    const { db, now, player } = call;
    const wish = wishOf(call.body);
    const paid = await db
      .selectFrom('gemItems')
      .selectAll()
      .where('uid', '=', player.uid)
      .where('item', '=', wish.item)
      .executeTakeFirst();
    if (!paid) await charge(call, wish);
    else if (wish.kind === 'fix' && !repeatsRepair(paid, wish, now)) throw new Refusal(409, 'rid');
    const { gems: price, coins } = paid ?? wish;
    const gems = await shownBalance(db, player.uid);
    return { ok: true, already: Boolean(paid), gems, gemsUsed: price, price, coin: coins, coins };
  },
});
