/**
 * What was bought here with coins, and can be had only once. Another device may buy the same before the save with it has
 * come through, and a restored backup of the server may know nothing of it: so the prices are remembered for a while.
 */

import { fieldsOf, finite, isOneOf, listOf, textOf } from '../core/json';
import { holds } from '../rules/save/holds';
import { GAR_ALL } from '../vehicle/fitted';
import { CARS_OWN, NEON, type PurchaseItem } from './state';

interface Purchase {
  item: PurchaseItem;
  coins: number;
  /** The launch that it was made in, and the launch's count then. */
  launch: string;
  count: number;
  /** The server has had it. */
  sent: boolean;
}

const MOST_REMEMBERED = 32;
const KINDS = ['upg', 'body', 'air', 'car', 'neon'] as const;

const BOUGHT = { list: [] as Purchase[] };

function readPurchase({ item, coins, launch, count, sent }: Record<string, unknown>): Purchase[] {
  const { kind, id, lvl, car } = fieldsOf<PurchaseItem>(item);
  if (!isOneOf(KINDS, kind)) return [];
  const known = { kind, id: textOf(id), lvl: finite(lvl), car: textOf(car) };
  return [{ item: known, coins: finite(coins), launch: textOf(launch), count: finite(count), sent: sent === true }];
}

export function loadPurchases(stored: unknown): void {
  BOUGHT.list = listOf(stored).map(fieldsOf).flatMap(readPurchase);
}

export const purchasesToStore = (): readonly Purchase[] => BOUGHT.list;

export function notePurchase(item: PurchaseItem, coins: number, launch: string, count: number): void {
  BOUGHT.list = [...BOUGHT.list, { item, coins, launch, count, sent: false }].slice(-MOST_REMEMBERED);
}

const isSame = (a: PurchaseItem, b: PurchaseItem): boolean =>
  a.kind === b.kind &&
  (a.id ?? '') === (b.id ?? '') &&
  (a.lvl ?? 0) === (b.lvl ?? 0) &&
  (a.car ?? '') === (b.car ?? '');

/** Those of another account have been loaded. To its server, what else is in `bought` is as new as if bought at that count. */
export function keepPurchases(bought: readonly Purchase[], launch: string, count: number): void {
  const known = BOUGHT.list;
  const asNew = (purchase: Purchase): Purchase => ({ ...purchase, launch, count, sent: false });
  BOUGHT.list = bought.map((purchase) => known.find(({ item }) => isSame(item, purchase.item)) ?? asNew(purchase));
}

/** The server has that launch up to that count. */
export function purchasesSent(launch: unknown, upTo: number): void {
  for (const purchase of BOUGHT.list) purchase.sent ||= purchase.launch === launch && purchase.count <= upTo;
}

/** The server may lack something that this launch has bought. */
export const hasUnsentPurchase = (launch: string): boolean =>
  BOUGHT.list.some((purchase) => purchase.launch === launch && !purchase.sent);

function take(chosen: (purchase: Purchase) => boolean): Purchase[] {
  const taken = BOUGHT.list.filter(chosen);
  BOUGHT.list = BOUGHT.list.filter((purchase) => !taken.includes(purchase));
  return taken;
}

/** The coins that come back, since a save of the server has the things from elsewhere. They do so once. */
export const takePaidTwice = (save: Record<string, unknown>): number =>
  take(({ sent, item }) => !sent && holds(save, item)).reduce((sum, { coins }) => sum + coins, 0);

/** What the player keeps, and the server has lost together with its price. `counts` are of the launches that it has. */
export const takeLost = (save: Record<string, unknown>, counts: ReadonlyMap<unknown, number>): Purchase[] =>
  take(({ sent, item, launch, count }) => {
    const lost = sent && (counts.get(launch) ?? 0) < count && !holds(save, item);
    return lost && holds({ cars: CARS_OWN, gar: GAR_ALL, neon: NEON }, item);
  });
