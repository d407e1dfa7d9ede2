/**
 * What each launch has won and spent here, as a running sum: without the coins that the server has added. Every save
 * carries these sums, and the server remembers them. So whatever became of a save or of its answer, it is known to the
 * coin what the server's balance lacks.
 */

import { fieldsOf, finite, isRecord, listOf, textOf, textsOf } from '../core/json';
import type { LaunchSum, Sums } from '../rules/wire/saves';
import { getS, hasS, putS } from '../shell/storage';
import {
  hasUnsentPurchase,
  keepPurchases,
  loadPurchases,
  notePurchase,
  purchasesSent,
  purchasesToStore,
  takeLost,
  takePaidTwice,
} from './purchases';
import { garage, type PurchaseItem } from './state';

interface Launch {
  id: string;
  /** How often it has changed the balance, and the coins that this comes to. */
  count: number;
  coins: number;
  /** The same, as far as the server is known to have it. */
  sentCount: number;
  sentCoins: number;
}

/** The server takes no more with one save. */
const MOST_LAUNCHES = 40;
/** More than it remembers of one device. */
const MOST_KNOWN = 60;

const SUMS = {
  /** The ids of this installation and of the running launch. */
  device: '',
  launch: '',
  /** Those that the server may lack something of, oldest first. */
  launches: [] as Launch[],
  /** The last before the running one, and its count as it was stored. */
  former: { launch: '', count: 0 },
  /** The ids of these and of earlier ones. */
  known: [] as string[],
  /** They hold every change of the balance since server and device last agreed on it. */
  complete: false,
};

const newId = (): string =>
  [...crypto.getRandomValues(new Uint8Array(6))].map((byte) => byte.toString(16).padStart(2, '0')).join('');

function readLaunch(stored: unknown): Launch[] {
  const [id, ...numbers] = listOf(stored);
  const [count, coins, sentCount, sentCoins] = numbers.map((value) => finite(value));
  return textOf(id) ? [{ id: textOf(id), count, coins, sentCount, sentCoins }] : [];
}

/** After the balance, unless that is lost: the sums then tell what it must become. */
export function loadSums(balanceLost: boolean): void {
  const { d, l, m, ok, b, n } = fieldsOf(getS('zq_sums'));
  SUMS.device = textOf(d) || newId();
  SUMS.launch = newId();
  SUMS.launches = listOf(l).flatMap(readLaunch);
  SUMS.known = textsOf(n);
  know(SUMS.launches.map(({ id }) => id));
  const former = SUMS.known.at(-1) ?? '';
  // One that is no longer listed has ended, and is on the server with all that it has counted.
  SUMS.former = { launch: former, count: SUMS.launches.find(({ id }) => id === former)?.count ?? Number.MAX_VALUE };
  loadPurchases(b);
  // Another balance may have been stored without them: by an older build, or because there was no room.
  const belongs = m === garage.MONEY || balanceLost;
  SUMS.complete = hasS('zq_sums') ? ok === 1 && belongs : !hasS('zq_money');
}

/** With the balance `m` that they explain, and the purchases `b` among them. */
function storeSums(launches: Launch[], balance: number, complete: boolean, b = purchasesToStore()): void {
  const l = launches.map(({ id, count, coins, sentCount, sentCoins }) => [id, count, coins, sentCount, sentCoins]);
  putS('zq_sums', { d: SUMS.device, l, m: balance, ok: complete ? 1 : 0, b, n: SUMS.known });
}

/** The balance and its sums are stored together: one without the other would lose coins, or count them twice. */
export function storeBalance(): void {
  putS('zq_money', garage.MONEY);
  storeSums(SUMS.launches, garage.MONEY, SUMS.complete);
}

/** Stores a balance that is wholly the server's. */
export function storeForeignBalance(coins: number): void {
  putS('zq_money', coins);
  storeSums([], coins, true, []);
}

/** Notes a change of the balance that the server has no part in. */
export function countCoins(change: number): void {
  if (change !== 0) countOne(change);
}

export const formerLaunch = () => SUMS.former;

/** Notes what the change just counted has paid for. */
export function countPurchase(item: PurchaseItem, coins: number): void {
  const { id, count } = SUMS.launches[SUMS.launches.length - 1];
  notePurchase(item, coins, id, count);
}

/** Notes a choice that moves no coin, so that the save which tells of it has a count of its own. */
export function countChoice(): { launch: string; count: number } {
  const { id, count } = countOne(0);
  return { launch: id, count };
}

function know(ids: string[]): void {
  SUMS.known = [...new Set([...SUMS.known, ...ids])].slice(-MOST_KNOWN);
}

function countOne(change: number): Launch {
  let launch = SUMS.launches.at(-1);
  if (launch?.id !== SUMS.launch) {
    launch = { id: SUMS.launch, count: 0, coins: 0, sentCount: 0, sentCoins: 0 };
    SUMS.launches.push(launch);
    know([launch.id]);
  }
  launch.count++;
  launch.coins += change;
  if (SUMS.launches.length > MOST_LAUNCHES) {
    // One that has moved no coin is not missed, unless a win has paid for a purchase.
    const idle = SUMS.launches.findIndex(
      ({ id, coins, sentCoins }) => id !== SUMS.launch && coins === sentCoins && !hasUnsentPurchase(id),
    );
    const [forgotten] = SUMS.launches.splice(Math.max(0, idle), 1);
    SUMS.complete &&= idle >= 0;
    // No later save names that launch, but all have what it bought; and until one is accepted, nothing is settled.
    purchasesSent(forgotten.id, forgotten.count);
  }
  return launch;
}

/** What a save tells of them. */
export const sumsForSave = (): Sums => ({
  d: SUMS.device,
  l: SUMS.launches.map(({ id, count, coins }): LaunchSum => [id, count, coins]),
});

/** The id under which the server remembers this installation's launches. */
export const deviceId = (): string => SUMS.device;

const idsOf = (launches: unknown): string[] => listOf(launches).map((launch) => textOf(listOf(launch)[0]));

/** The server names a launch of which nothing is stored here: a flat battery has taken it. */
export const lostLaunch = (launches: unknown): boolean => idsOf(launches).some((id) => !SUMS.known.includes(id));

function noteSent(launches: unknown): void {
  know(idsOf(launches));
  for (const [id, count, coins] of listOf(launches).map(listOf)) {
    purchasesSent(id, finite(count));
    const launch = SUMS.launches.find((one) => one.id === id);
    if (!launch || finite(count) <= launch.sentCount) continue;
    // The server has more of it than is stored here: the storage has gone back, and lacks what the balance holds.
    const ahead = finite(count) > launch.count;
    launch.sentCount = ahead ? launch.count : finite(count);
    launch.sentCoins = ahead ? launch.coins : finite(coins);
  }
  SUMS.launches = SUMS.launches.filter(({ id, count, sentCount }) => id === SUMS.launch || count > sentCount);
}

/** The server has accepted a save that told of these: its balance and the one here agree but for what came since. */
export function sumsAccepted({ l }: Sums): void {
  noteSent(l);
  SUMS.complete = true;
}

/** The balance has been guessed: until a save is accepted, the sums do not explain it. */
export function distrustSums(): void {
  SUMS.complete = false;
}

/** Counts and tells the coins that come back for what was bought here, and is in another device's save too. */
export function countPaidTwice(save: unknown): number {
  const coins = SUMS.complete && isRecord(save) ? takePaidTwice(save) : 0;
  countCoins(coins);
  return coins;
}

/** Of a server that has gone back, its lost purchases are charged anew. */
function settlePurchases(save: Record<string, unknown>, launches: unknown[]): void {
  countPaidTwice(save);
  const counts = new Map(launches.map(listOf).map(([id, count]) => [id, finite(count)]));
  for (const { item, coins } of takeLost(save, counts)) {
    countCoins(-coins);
    countPurchase(item, coins);
  }
}

/**
 * The coins that a balance of the server lacks, which holds `launches` of this device; null if that is not known. `save`
 * is what the server has with that balance.
 */
export function coinsLackedBy(launches: unknown, save?: unknown): number | null {
  if (!SUMS.complete || !Array.isArray(launches)) return null;
  noteSent(launches);
  if (isRecord(save)) settlePurchases(save, launches);
  return SUMS.launches.reduce((sum, { coins, sentCoins }) => sum + coins - sentCoins, 0);
}

/**
 * Takes up the stored sums, with which another account was left. All that has changed the balance since counts as one change
 * of this launch, and what was bought since as bought in it: that account's server knows nothing of either. A balance that
 * was `lostSince` has counted on from 0.
 */
export function takeUpSums(lostSince: boolean): void {
  const { m } = fieldsOf(getS('zq_sums'));
  const bought = purchasesToStore();
  loadSums(true);
  const { id, count } = countOne(garage.MONEY - (lostSince ? 0 : finite(m)));
  keepPurchases(bought, id, count);
  storeBalance();
}
