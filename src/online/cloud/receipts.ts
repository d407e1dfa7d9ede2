/**
 * Receipts ("makbuz"). Before a push leaves, what it carries is stored. When the server later names that push as the
 * last that it accepted, its save is this device's own, and there is nothing to merge.
 */

import { CLOUD, type PushReceipt } from '../../account/state';
import { finite, numberFrom } from '../../core/json';
import { earnRebase } from '../../garage/earnings';
import { trimReceipts } from '../../garage/receipts';
import { saveShop } from '../../garage/saves';
import { garage } from '../../garage/state';
import { setBalance } from '../../garage/wallet';
import { getS, lsGet, lsRemove, lsSet, putS } from '../../shell/storage';
import { isOfEarlierLaunch } from './anchor';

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
export const revisionOf = ({ rev }: { rev?: unknown }): number => Math.max(0, Math.round(finite(rev)));

/** A reply's balance; null for none. */
export const balanceOf = ({ money }: { money?: unknown }): number | null =>
  typeof money === 'number' ? Math.round(money) : null;

export const storedRevision = (): number => Math.max(0, Math.trunc(numberFrom(lsGet('zq_rev'))));

/** Stores them, with the mark of the one that was reconciled last. */
export function zqPendDisk(): void {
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
export function makbuzRevAl(reply: { rev: unknown }): boolean {
  const rev = revisionOf(reply);
  CLOUD.rev = Math.max(CLOUD.rev, rev);
  return rev <= storedRevision() || lsSet('zq_rev', String(rev));
}

/** Takes a balance that was worked out with the server: nothing of it counts as earned. False if it is not stored. */
export function adoptBalance(coins: number): boolean {
  setBalance(coins);
  earnRebase();
  saveShop();
  return getS('zq_money') === garage.MONEY;
}
