/**
 * The money anchor: the balance on which server and device last agreed. Where the sums cannot tell what has changed here
 * since (`guess.ts`), it can.
 */

import { CLOUD, type MoneyAnchor } from '../../account/state';
import { wallNow } from '../../core/clock';
import { harcPList, harcUList } from '../../garage/receipts';
import { garage } from '../../garage/state';
import { putS } from '../../shell/storage';

/** A push so many before the anchor's is forgotten, answered or not. */
const PUSHES_REMEMBERED = 64;

/** The push that met a conflict; the opening sync has none. */
export interface Refusal {
  seq?: number;
  /** Comes back set when pushes of unknown fate made the outcome ambiguous. */
  amb?: boolean;
}

export const isOfEarlierLaunch = (key: string): boolean => key.startsWith('e');

/** An anchor as it is stored. */
export const storedAnchor = ({ L, t, u, p }: MoneyAnchor) => ({ L, t, u, p });

/** Sets ("kur") the anchor. */
export function capKur(seq: number, L: number, t?: number, u: number[] = [], p: MoneyAnchor['p'] = []): void {
  const open = harcUList(u);
  CLOUD.cap = { seq, L: Math.round(L), t: Math.round(t || wallNow()), u: open, p: harcPList(p, open) };
  putS('zq_cap', storedAnchor(CLOUD.cap));
  for (const key of Object.keys(CLOUD.ucusS)) {
    if (isOfEarlierLaunch(key) || Number(key) <= seq - PUSHES_REMEMBERED) delete CLOUD.ucusS[key];
  }
}

/** Coins that came from the server are no change of this device's. */
export function moveAnchor(coins: number): void {
  const { cap } = CLOUD;
  if (cap && coins !== 0) capKur(cap.seq, cap.L + coins, cap.t, cap.u, cap.p);
}

/** The basis for a balance that was `server` plus a local change. A debt that the floor at 0 has cut stays out of it. */
export const basisFor = (server: number, unclamped: number): number => server - Math.min(0, unclamped);

/** The pushes that may have reached the server after the anchor, oldest first. */
function unansweredSince(cap: MoneyAnchor, except?: number): { seq: number; money: number }[] {
  return Object.entries(CLOUD.ucusS)
    .map(([key, money]) => ({ seq: isOfEarlierLaunch(key) ? 0 : Number(key), money }))
    .filter(({ seq }) => seq === 0 || (seq > cap.seq && seq !== except))
    .sort((a, b) => a.seq - b.seq);
}

/**
 * What to add ("ek") to the server's money after a push of `sent` coins has met a conflict. Between the anchor and that
 * push, any balance may be the one that the server has built on: so a fall is carried over, but never a rise.
 */
export function cloudTabanEk(sent: number, refusal: Refusal, cap = CLOUD.cap): number {
  const now = garage.MONEY;
  if (!cap) return now - sent;
  if (cap.bel) return Math.min(0, cloudTabanEk(sent, refusal, { ...cap, bel: false }));

  const unanswered = unansweredSince(cap, refusal.seq);
  const newest = unanswered.at(-1);
  refusal.amb = newest !== undefined;
  const since = (balance: number, viaRefused: boolean) =>
    viaRefused ? Math.min(0, sent - balance) + (now - sent) : now - balance;
  const refusedAfter = (seq: number) => refusal.seq !== undefined && refusal.seq > Math.max(seq, cap.seq);
  if (!newest) return since(cap.L, refusal.seq === undefined || refusedAfter(0));

  const highest = Math.max(cap.L, ...unanswered.map(({ money }) => money));
  return newest.money - highest + since(newest.money, refusedAfter(newest.seq));
}
