/**
 * The fallback for a server that names no sums, and for the first conflict after a build that kept none: nobody knows
 * which changes of the balance the server has. They are guessed from what past pushes have carried (`receipts.ts`), from
 * the last balance agreed on (`anchor.ts`) and from the last spends (`spendLog.ts`), so that no coin is paid twice. Coins
 * that were won may be lost.
 */

import { ev } from '../../account/events';
import { HARC, harcAcik, harcamaKanit, harcHjs, harcP, knowsSpends } from '../../account/spendLog';
import { CLOUD, type MoneyAnchor, type PushReceipt, type ReceiptMark } from '../../account/state';
import { wallNow } from '../../core/clock';
import type { Unchecked } from '../../core/json';
import { saveShop } from '../../garage/saves';
import { garage } from '../../garage/state';
import { distrustSums } from '../../garage/sums';
import { receiveCoins } from '../../garage/wallet';
import { wholeCoins } from '../../rules/money';
import type { SaveConflict } from '../../rules/wire/saves';
import { basisFor, capKur, cloudTabanEk, moveAnchor, type Refusal } from './anchor';
import { adoptBalance, revisionOf, zqPendDisk } from './receipts';

/** Who asks, as the telemetry calls it: a conflict, the opening sync, or a reply that came late. */
export type Source = 'c409_makbuz' | 'acilis_makbuz' | 'c200_gecikmis';

const MOST_RESOLVED = 8;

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
  receiveCoins(amount);
  saveShop();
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

/** The server's save is the push of this receipt: adds what has changed here since. False if that is not stored. */
export function guessFromReceipt(
  receipt: PushReceipt,
  server: number,
  reply: { rev: unknown },
  source: Source,
): boolean {
  const { sid, money, h } = receipt;
  const rev = revisionOf(reply);
  const mark = CLOUD.makbuzIsaret?.sid === sid ? CLOUD.makbuzIsaret : null;
  const unclamped = Math.round(mark ? repeatedBalance(mark, server, rev) : server + garage.MONEY - money);
  const merged = wholeCoins(unclamped);

  const spentSince = mark ? [] : HARC.map(({ t }) => t).filter((t) => !h.includes(t));
  const parts = spentSince.map((t): [number, number] => [t, harcP(CLOUD.cap, t)]);
  capKur(CLOUD.saveSeq, basisFor(server, unclamped), wallNow(), spentSince, parts);
  distrustSums();

  let stored = true;
  if (merged !== garage.MONEY) {
    // The mark goes first, so that a launch which ends here does not add the same coins again.
    CLOUD.makbuzIsaret = { sid, merged, S: server, r: rev || undefined };
    zqPendDisk();
    stored = adoptBalance(merged);
  }
  if (mark) ev(`${source}_isaret`);
  makbuzCozuldu(sid, server, rev);
  return stored;
}

/** The spends that the server's money does not wholly hold, each with the part that it does. */
function spendsStillOpen(cap: MoneyAnchor, proved: Map<number, number>): MoneyAnchor['p'] {
  return HARC.flatMap(({ t, a }) => {
    const held = Math.max(harcP(cap, t), proved.get(t) ?? 0);
    return harcAcik(cap, t) && held < a ? [[t, held]] : [];
  });
}

/** The server's save is another device's: adds the change since the anchor, after a push of `sent` coins was refused. */
export function guessFromAnchor(reply: Unchecked<SaveConflict>, server: number, sent: number, refusal: Refusal): void {
  const { cap } = CLOUD;
  let change = cloudTabanEk(sent, refusal);
  if (refusal.amb) ev('c409_taban_belirsiz');
  const proof = harcamaKanit(harcHjs(reply));
  if (cap && proof.k > 0) {
    const withoutProved = cloudTabanEk(sent, { seq: refusal.seq }, { ...cap, L: cap.L - proof.k });
    if (withoutProved > change) {
      change = Math.min(withoutProved, change + proof.k);
      ev('c409_harc_duzelt');
    }
  }
  const parts = knowsSpends(cap) ? spendsStillOpen(cap, proof.p) : [];
  const open = parts.map(([time]) => time);
  capKur(CLOUD.saveSeq, basisFor(server, server + change), wallNow(), open, parts);
  distrustSums();
  adoptBalance(server + change);
}
