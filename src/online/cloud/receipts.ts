/**
 * Receipts ("makbuz"). Before a push leaves, what it carries is stored. When the server later names that push as the
 * last that it accepted, the balance is the server's plus what has changed here since.
 */

import { ev } from '../../account/hooks';
import { CLOUD, type PushReceipt, type ReceiptMark } from '../../account/state';
import { wallNow } from '../../core/clock';
import { finite, numberFrom, textOf } from '../../core/json';
import { earnRebase } from '../../garage/earnings';
import { favGocOnay } from '../../garage/favourites';
import { trimReceipts } from '../../garage/receipts';
import { saveShop, spParaYaz } from '../../garage/saves';
import { garage } from '../../garage/state';
import { earnCoins, setBalance } from '../../garage/wallet';
import { wholeCoins } from '../../rules/money';
import { getS, lsGet, lsRemove, lsSet, putS } from '../../shell/storage';
import { basisFor, capKur, isOfEarlierLaunch, moveAnchor } from './anchor';
import { HARC, harcP } from './spendLog';

type Reply = Record<string, unknown>;
/** Who asks, as the telemetry calls it: a conflict, the opening sync, or a reply that came late. */
type Source = 'c409_makbuz' | 'acilis_makbuz' | 'c200_gecikmis';

const MOST_RESOLVED = 8;
/** A push's id begins with its number, in so many hexadecimal digits. */
const SEQ_DIGITS = 4;

const hex = (value: number, digits: number): string => value.toString(16).padStart(digits, '0');
const idPrefix = (seq: number): string => hex(seq % 16 ** SEQ_DIGITS, SEQ_DIGITS);

/** Produces ("üret") the id of the push that is beginning. */
export function zqSidUret(): string {
  const random = [...crypto.getRandomValues(new Uint8Array(6))];
  return idPrefix(CLOUD.saveSeq) + random.map((byte) => hex(byte, 2)).join('');
}

/** A reply's revision; 0 for none. */
export const revisionOf = ({ rev }: Reply): number => Math.max(0, Math.round(finite(rev)));

/** A reply's balance; null for none. */
export const balanceOf = ({ money }: Reply): number | null => (typeof money === 'number' ? Math.round(money) : null);

export const storedRevision = (): number => Math.max(0, Math.trunc(numberFrom(lsGet('zq_rev'))));

function zqPendDisk(): void {
  if (CLOUD.makbuzlar.length > 0) putS('zq_pend', { l: CLOUD.makbuzlar, u: CLOUD.makbuzIsaret ?? undefined });
  else lsRemove('zq_pend2');
}

export function zqPendYaz(receipt: PushReceipt): void {
  CLOUD.makbuzlar.push(receipt);
  trimReceipts(CLOUD.makbuzlar);
  zqPendDisk();
}

/** Removes ("sil") one push's receipt; or all, and the mark. */
export function zqPendSil(sid?: string): void {
  CLOUD.makbuzlar = sid ? CLOUD.makbuzlar.filter((receipt) => receipt.sid !== sid) : [];
  if (!sid) CLOUD.makbuzIsaret = null;
  zqPendDisk();
}

/** The receipts of this launch's pushes after number `seq` that have had no answer; without one, of any launch. */
export function unansweredReceipts(seq?: number): PushReceipt[] {
  const beginnings = Object.keys(CLOUD.ucusS).flatMap((key) => {
    if (isOfEarlierLaunch(key)) return seq === undefined ? [key.slice(1)] : [];
    return Number(key) > (seq ?? 0) ? [idPrefix(Number(key))] : [];
  });
  return CLOUD.makbuzlar.filter(({ sid }) => beginnings.some((beginning) => sid.startsWith(beginning)));
}

/** The push `seq` is accepted: removes its receipt, the older ("eski") ones and the mark. */
export function zqPendSilEski(seq: number): void {
  CLOUD.makbuzlar = unansweredReceipts(seq);
  CLOUD.makbuzIsaret = null;
  zqPendDisk();
}

/** Finds ("bul") the receipt of a push. */
export const makbuzBul = (sid: unknown): PushReceipt | undefined =>
  CLOUD.makbuzlar.findLast((receipt) => receipt.sid === sid);

/** Takes ("al") a reply's revision if it is newer; false when the storage has not. */
export function makbuzRevAl(reply: Reply): boolean {
  const rev = revisionOf(reply);
  CLOUD.rev = Math.max(CLOUD.rev, rev);
  return rev <= storedRevision() || lsSet('zq_rev', String(rev));
}

/** Notes a receipt as resolved. */
function makbuzCozuldu(sid: string, S: number | null, rev: number): void {
  const resolved = CLOUD.makbuzCozuldu.set(sid, { S, rev });
  const [oldest] = resolved.keys();
  if (resolved.size > MOST_RESOLVED) resolved.delete(oldest);
}

/** Moves the mark ("işaret") of that push along with a collection. */
function makbuzIsaretIlerlet(sid: string, resolved: { S: number | null; rev: number }, amount: number): void {
  const mark = CLOUD.makbuzIsaret;
  if (mark?.sid !== sid) return;
  mark.S = resolved.S ?? undefined;
  mark.r = resolved.rev || mark.r;
  mark.merged = wholeCoins(mark.merged + amount);
  zqPendDisk();
}

/**
 * A push that has been reconciled is reported again, and the server may have collected credits on top of it. Pays
 * only that difference ("fark"), and tells it.
 */
export function makbuzTahsilFarki(sid: string, S2: number | null, source: Source, rev: number, collected?: number) {
  const resolved = CLOUD.makbuzCozuldu.get(sid);
  if (!resolved || resolved.S === null || S2 === null) return 0;
  const byRevision = rev > 0 && resolved.rev > 0;
  if (byRevision && rev <= resolved.rev) return 0;
  const due = byRevision ? (collected ?? S2 - resolved.S) : Math.max(0, S2 - resolved.S);
  Object.assign(resolved, byRevision ? { S: S2, rev } : { S: Math.max(resolved.S, S2) });

  const inNewerBase = byRevision && rev <= CLOUD.tabanRev;
  if (inNewerBase && due !== 0) ev(`${source}_tahsil_tabanda`);
  const amount = inNewerBase ? 0 : wholeCoins(garage.MONEY + due) - garage.MONEY;
  makbuzIsaretIlerlet(sid, resolved, amount);
  if (amount === 0) return 0;
  earnCoins(amount);
  saveShop();
  spParaYaz();
  // The reply to a push moves the anchor itself.
  if (source !== 'c200_gecikmis') moveAnchor(amount);
  ev(`${source}_tahsil`);
  return amount;
}

/** The balance when a reconciliation was cut short and comes again: it may or may not be in what is stored. */
function repeatedBalance({ merged, S, r }: ReceiptMark, server: number, rev: number): number {
  const rise = server - (S ?? server);
  const growth = r && rev ? (rev > r ? rise : 0) : Math.max(0, rise);
  return Math.min(merged, garage.MONEY) + growth;
}

/** Takes a balance that was worked out with the server: nothing of it counts as earned. False if it is not stored. */
export function adoptBalance(coins: number): boolean {
  setBalance(coins);
  earnRebase();
  saveShop();
  spParaYaz();
  return getS('zq_money') === garage.MONEY;
}

function reconcile(receipt: PushReceipt, server: number, reply: Reply, source: Source): void {
  const { sid } = receipt;
  const rev = revisionOf(reply);
  const mark = CLOUD.makbuzIsaret?.sid === sid ? CLOUD.makbuzIsaret : null;
  favGocOnay(receipt.fg, sid);
  const unclamped = Math.round(mark ? repeatedBalance(mark, server, rev) : server + garage.MONEY - receipt.money);
  const merged = wholeCoins(unclamped);

  const spentSince = mark ? [] : HARC.map(({ t }) => t).filter((t) => !receipt.h.includes(t));
  const parts = spentSince.map((t): [number, number] => [t, harcP(CLOUD.cap, t)]);
  capKur(CLOUD.saveSeq, basisFor(server, unclamped), wallNow(), spentSince, parts);

  let stored = true;
  if (merged !== garage.MONEY) {
    // The mark goes first, so that a launch which ends here does not add the same coins again.
    CLOUD.makbuzIsaret = { sid, merged, S: server, r: rev || undefined };
    zqPendDisk();
    stored = adoptBalance(merged);
  }
  if (mark) ev(`${source}_isaret`);
  if (stored && makbuzRevAl(reply)) zqPendSil();
  else ev(`${source}_disk`);
  CLOUD.rev = Math.max(CLOUD.rev, rev);
  makbuzCozuldu(sid, server, rev);
  ev(source);
}

/** Reconciles ("uzlaş") with a reply that names the server's last push; false unless that is one of this device's. */
export function makbuzUzlas(reply: Reply, source: Source): boolean {
  const sid = textOf(reply.sid);
  const server = balanceOf(reply);
  const receipt = makbuzBul(sid);
  if (CLOUD.makbuzCozuldu.has(sid)) {
    makbuzTahsilFarki(sid, server, source, revisionOf(reply));
    makbuzRevAl(reply);
    ev(`${source}_tekrar`);
  } else if (receipt && server !== null) reconcile(receipt, server, reply, source);
  else return false;
  CLOUD.dirty = true;
  CLOUD.c409eski = 0;
  return true;
}
