import { CLOUD, type PushReceipt, type ReceiptMark } from '../account/state';
import { wallNow } from '../core/clock';
import { finite, isRecord, listOf, numberFrom } from '../core/json';
import { getS, hasS, lsGet, lsSet } from '../shell/storage';
import { readSentChanges } from './favourites';
import { garage } from './state';
import { setBalance } from './wallet';

// What an earlier launch left for the cloud save to settle: pushes that may have reached the server unanswered,
// and the last balance on which both sides agreed.

const RECEIPTS_MAX = 12;
const OPEN_SPENDS_MAX = 32;

const isPositive = (value: unknown): value is number => typeof value === 'number' && value > 0;

function readReceipt(stored: unknown): PushReceipt[] {
  if (!isRecord(stored) || typeof stored.sid !== 'string' || !stored.sid || typeof stored.money !== 'number') return [];
  const receipt: PushReceipt = {
    sid: stored.sid,
    money: stored.money,
    rev: finite(stored.rev),
    t: finite(stored.t),
    h: listOf(stored.h).filter(isPositive),
  };
  if (isRecord(stored.fg)) receipt.fg = readSentChanges(stored.fg);
  return [receipt];
}

function readMark(stored: unknown): ReceiptMark | null {
  if (!isRecord(stored) || typeof stored.sid !== 'string' || typeof stored.merged !== 'number') return null;
  const mark: ReceiptMark = { sid: stored.sid, merged: stored.merged };
  if (typeof stored.S === 'number') mark.S = stored.S;
  if (isPositive(stored.r)) mark.r = stored.r;
  return mark;
}

/** Cuts receipts down to the most that are kept. The oldest always stays: it is the last point known for certain. */
export function trimReceipts(receipts: PushReceipt[]): void {
  if (receipts.length > RECEIPTS_MAX) receipts.splice(1, receipts.length - RECEIPTS_MAX);
}

/** The stored balance could not be read, so what this device has must not replace the server's. */
export const balanceLost = (): boolean => lsGet('zq_money_lost') === '1';

/** One that is unreadable counts as 0 until the server has told its own. */
export function loadBalance(): void {
  const stored = numberFrom(getS('zq_money'), Number.NaN);
  if (Number.isNaN(stored) && hasS('zq_money')) lsSet('zq_money_lost', '1');
  setBalance(stored);
}

/** Reads what is owned. If that is unreadable, the server's save still knows it, and is to be merged. */
export function readOwned(key: 'zq_cars' | 'zq_neon'): unknown {
  const stored = getS(key);
  if (stored === null && hasS(key)) lsSet('zq_pend_due', '1');
  return stored;
}

export function loadReceipts(): void {
  const stored = getS('zq_pend');
  if (!isRecord(stored)) return;
  // Older builds stored one receipt in place of the list.
  const receipts = (Array.isArray(stored.l) ? stored.l : [stored]).flatMap(readReceipt);
  trimReceipts(receipts);
  CLOUD.makbuzlar.push(...receipts);
  CLOUD.makbuzIsaret = readMark(stored.u);
  if (receipts.length > 0) CLOUD.makbuzBekle = wallNow();
  for (const { sid, money } of receipts) CLOUD.ucusS[`e${sid}`] = Math.round(money);
}

/** The times of open spends: positive, rounded, distinct, the last 32. */
export function harcUList(times: unknown): number[] {
  return [...new Set(listOf(times).filter(isPositive).map(Math.round))].slice(-OPEN_SPENDS_MAX);
}

/** Pairs of an open spend's time and the part of it already counted; the first pair of a time wins. */
export function harcPList(pairs: unknown, times: readonly number[]): [number, number][] {
  const parts = new Map<number, number>();
  for (const [time, part] of listOf(pairs).map(listOf)) {
    if (typeof time !== 'number' || !isPositive(part)) continue;
    const rounded = Math.round(time);
    if (times.includes(rounded) && !parts.has(rounded)) parts.set(rounded, Math.min(part, 9_999_999));
  }
  return [...parts];
}

export function loadMoneyAnchor(): void {
  const stored = getS('zq_cap');
  if (isRecord(stored) && typeof stored.L === 'number') {
    const u = harcUList(stored.u);
    CLOUD.cap = { seq: 0, L: Math.max(0, Math.round(stored.L)), u, p: harcPList(stored.p, u) };
    if (isPositive(stored.t)) CLOUD.cap.t = Math.round(stored.t);
    return;
  }
  const lowest = Math.min(garage.MONEY, ...CLOUD.makbuzlar.map((receipt) => receipt.money));
  CLOUD.cap = { seq: 0, L: Math.max(0, lowest), u: [], p: [], bel: true };
}
