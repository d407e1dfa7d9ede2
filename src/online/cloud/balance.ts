/**
 * The balance when the server names a newer save than this device knows of, in a conflict or in the launch's first answer.
 * It is the server's, plus the coins won and spent here that the server lacks. The sums of `garage/sums.ts` tell how many
 * these are, however many saves and answers were lost on the way. Where they cannot, `guess.ts` does its best.
 */

import { ev } from '../../account/events';
import { CLOUD, type LinkedProfile } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { textOf, type Unchecked } from '../../core/json';
import { favGocOnay } from '../../garage/favourites';
import { garage } from '../../garage/state';
import { coinsLackedBy, countCoins, countPaidTwice } from '../../garage/sums';
import { wholeCoins } from '../../rules/money';
import type { PurchasesReply, SaveConflict } from '../../rules/wire/saves';
import { basisFor, capKur, type Refusal } from './anchor';
import { guessFromAnchor, guessFromReceipt, makbuzTahsilFarki, type Source } from './guess';
import { adoptBalance, balanceOf, makbuzBul, makbuzRevAl, revisionOf, zqPendSil } from './receipts';
import { choicesHad } from './told';

/** What names the server's last save. */
type Reply = Unchecked<SaveConflict> | Unchecked<PurchasesReply>;

/** Whether the new balance is stored; null if the sums cannot tell it, and nothing has been done. */
function adoptBySums(reply: Reply, server: number): boolean | null {
  // A server that has gone back lacks more than was won and spent here.
  const lacking = revisionOf(reply) < CLOUD.rev ? null : coinsLackedBy(reply.sums, 'save' in reply && reply.save);
  if (lacking === null) return null;
  const balance = server + lacking;
  // Two devices may have spent the same coins. That debt is not taken from what is won later.
  countCoins(wholeCoins(balance) - balance);
  capKur(CLOUD.saveSeq, basisFor(server, balance));
  rebased(reply);
  return adoptBalance(balance);
}

/** The answers to earlier pushes bring nothing that this balance does not hold. */
function rebased(reply: Reply): void {
  CLOUD.tabanRev = revisionOf(reply);
  CLOUD.tabanSeq = CLOUD.saveSeq;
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
  } else if (receipt && server !== null) {
    favGocOnay(receipt.fg, sid);
    choicesHad(reply.sums);
    const stored = adoptBySums(reply, server) ?? guessFromReceipt(receipt, server, reply, source);
    if (stored && makbuzRevAl(reply)) zqPendSil();
    else ev(`${source}_disk`);
    CLOUD.rev = Math.max(CLOUD.rev, revisionOf(reply));
    ev(source);
  } else return false;
  markUnsaved();
  CLOUD.c409eski = 0;
  return true;
}

/** Gives back what was bought here while another device's save waited, which has brought the same. */
export function returnPaidTwice({ save }: LinkedProfile): void {
  const coins = countPaidTwice(save);
  if (coins > 0) adoptBalance(garage.MONEY + coins);
}

/** Takes the balance of another device's save, which has refused a push of `sent` coins. */
export function rebaseMoney(reply: Unchecked<SaveConflict>, server: number, sent: number, refusal: Refusal): void {
  if (adoptBySums(reply, server) === null) {
    guessFromAnchor(reply, server, sent, refusal);
    rebased(reply);
  }
  ev('c409_taban');
}
