/** The spends ("harcama") that the server has not confirmed. They keep `guess.ts` from charging one twice. */

import { wallNow } from '../core/clock';
import { fieldsOf, finite, isCount, listOf, textOf, type Unchecked } from '../core/json';
import { MONEY_MAX } from '../rules/money';
import type { SaveConflict, SpendProof } from '../rules/wire/saves';
import { getS, putS } from '../shell/storage';
import { account, CLOUD, type MoneyAnchor } from './state';

interface Spend {
  /** Kind and amount. */
  k: string;
  a: number;
  /** Wall time; no two are equal, so it names the entry. */
  t: number;
  /** The pushes that had begun before it, in the launch `o`. */
  s: number;
  o: string;
}

/** The spends that the server has seen, as of revision `r`; unchecked. */
interface SpendsSeen {
  r: number;
  l: unknown[];
}

const MOST_SPENDS = 16;
const MOST_SEEN = 32;
/** Spends of one kind within this time are one: fuel is paid by the tenth of a litre. */
const JOINED_WITHIN_MS = 60_000;

/** Oldest first. */
export const HARC: Spend[] = [];
/** The id of this launch ("oturum": session). */
let HARC_OTURUM = '';

const store = (): void => putS('zq_harc', HARC);
const replaceLog = (spends: Spend[]) => HARC.splice(0, HARC.length, ...spends.slice(-MOST_SPENDS));

function readSpend(stored: unknown): Spend[] {
  const { k, a, t, s, o } = fieldsOf(stored);
  if (typeof k !== 'string' || finite(a) <= 0) return [];
  return [{ k: k.slice(0, 12), a: finite(a), t: finite(t), s: finite(s), o: textOf(o) }];
}

export function loadSpendLog(): void {
  HARC_OTURUM = (wallNow().toString(36) + Math.random().toString(36).slice(2, 8)).slice(-12);
  replaceLog(listOf(getS('zq_harc')).flatMap(readSpend));
}

/** An entry is closed once a push has carried it, or the anchor covers it. */
function mayGrow({ s, o, t }: Spend): boolean {
  return s === CLOUD.saveSeq && o === HARC_OTURUM && (CLOUD.cap?.t ?? 0) < t && wallNow() - t < JOINED_WITHIN_MS;
}

/** Notes a spending of coins. */
export function harcamaKaydet(kind: string, amount: number): void {
  const a = Math.min(Math.round(amount), MONEY_MAX);
  if (account.HARC_SUS > 0 || !(a > 0)) return;
  const k = kind.toLowerCase().replace(/\W/g, '').slice(0, 12) || 'diger';
  const last = HARC.at(-1);
  if (last?.k === k && mayGrow(last)) last.a = Math.min(last.a + a, MONEY_MAX);
  else replaceLog([...HARC, { k, a, t: Math.max(wallNow(), (last?.t ?? 0) + 1), s: CLOUD.saveSeq, o: HARC_OTURUM }]);
  store();
}

/** The server has confirmed ("onay") the push `seq`, which held all that was spent before it began. */
export function harcamaOnay(seq: number): void {
  const later = HARC.filter(({ s, o }) => o === HARC_OTURUM && s >= seq);
  if (later.length === HARC.length) return;
  replaceLog(later);
  store();
}

/** The part of the spend at time `t` that an anchor's basis holds. */
export function harcP(cap: MoneyAnchor | null, t: number): number {
  const part = cap?.u.includes(t) ? cap.p.find(([time]) => time === t)?.[1] : 0;
  return Math.max(0, Math.round(part ?? 0));
}

/** Whether the spend at time `t` is open ("açık"): the anchor does not hold all of it. */
export const harcAcik = (cap: MoneyAnchor, t: number): boolean => t > (cap.t ?? 0) || cap.u.includes(t);

/** Only an anchor that is certain and has a time can tell which spends it holds. */
export const knowsSpends = (cap: MoneyAnchor | null): cap is MoneyAnchor => cap !== null && !cap.bel && Boolean(cap.t);

/** A conflict's proof of spends, if it is of that very save, or of the one under a collection. */
export function harcHjs({ hjs, rev }: Unchecked<Pick<SaveConflict, 'hjs' | 'rev'>>): SpendsSeen | null {
  const { r, l } = fieldsOf<SpendProof>(hjs);
  if (!Array.isArray(l) || !isCount(r) || !isCount(rev) || (r !== rev && r !== rev - 1)) return null;
  return { r, l: structuredClone(l.slice(0, MOST_SEEN)) };
}

/**
 * The proof ("kanıt"): `k` coins of open spends are in the server's money already, and `p` tells how much of each.
 * It also names what other devices have spent, which is no change of this one's.
 */
export function harcamaKanit(hjs: SpendsSeen | null): { k: number; p: Map<number, number> } {
  const { cap } = CLOUD;
  const p = new Map<number, number>();
  if (!hjs || !knowsSpends(cap)) return { k: 0, p };
  let k = 0;
  for (const [t, amount, kind] of hjs.l.map(listOf)) {
    if (!isCount(t) || !harcAcik(cap, t) || p.has(t)) continue;
    const ours = HARC.find((spend) => spend.t === t && spend.k === kind);
    if (!ours || !(finite(amount) > 0)) continue;
    const held = harcP(cap, t);
    const part = Math.max(held, Math.min(ours.a, finite(amount)));
    p.set(t, part);
    k += part - held;
  }
  return { k, p };
}
