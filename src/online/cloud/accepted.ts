/** What follows when the server has accepted a push. */

import { ev } from '../../account/events';
import { cloudPush, tk15Uzlas } from '../../account/hooks';
import { svStSync } from '../../account/serverDay';
import { gpgSetLinked } from '../../account/signin';
import { harcamaOnay } from '../../account/spendLog';
import { CLOUD, type SentChanges, type SentSave } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { spRetroReply } from '../../career/progress/backPay';
import { spDailyReply } from '../../career/progress/daily';
import { spReplayExtraOkSet, spReplayReply, spRx2Set } from '../../career/progress/replays';
import { SP_REPLAY_PENDING } from '../../career/state';
import { guard } from '../../core/guard';
import { type Unchecked, wholeFrom } from '../../core/json';
import { airkSunucuEk } from '../../garage/air/ownership';
import { favGocOnay } from '../../garage/favourites';
import { garEkAl } from '../../garage/reconcile';
import { garage } from '../../garage/state';
import { storeBalance, sumsAccepted } from '../../garage/sums';
import type { SaveReply, Sums } from '../../rules/wire/saves';
import { lsSet } from '../../shell/storage';
import { revkOnay } from '../../shop/refunds/revocations';
import { playNetReceipt, type playNetTicket } from '../gates/reachability';
import { capKur, moveAnchor } from './anchor';
import { dropStalePending } from './conflict';
import { collectedBy, payBonus, payCredits } from './credits';
import { makbuzTahsilFarki } from './guess';
import { balanceOf, makbuzRevAl, revisionOf, zqPendSilEski } from './receipts';
import { choicesHad } from './told';

/** What a push keeps of itself until its reply. */
export interface Push extends SentSave {
  sid: string;
  /** The revision and the money in its body. */
  rev: number;
  money: number;
  /** When the body was built, by the wall clock and by the monotonic one. */
  t0: number;
  p0: number;
  favourites?: SentChanges;
  /** The revocations that it acknowledges. */
  revoked: number[];
  ticket: ReturnType<typeof playNetTicket>;
  /** What it has told of the coins won and spent here. */
  sums: Sums;
}

type Reply = Unchecked<SaveReply>;

const COLLECTION = { retries: 3, pauseMs: 20_000 };

function takeServerState(push: Push, reply: Reply): void {
  if (reply.ok === 1) svStSync(reply, push.p0);
  if (push.revoked.length > 0) revkOnay(push.revoked, reply);
  if (reply.ok !== 1) return;
  airkSunucuEk(reply.airEk);
  garEkAl(reply.garEk);
  playNetReceipt(push.ticket, 'save');
  tk15Uzlas();
}

/** Whether a conflict has overtaken this reply, and so has brought its coins already. */
function settleIfLate({ sid, seq }: Push, reply: Reply): boolean {
  const rev = revisionOf(reply);
  const reconciled = CLOUD.makbuzCozuldu.has(sid);
  const rebased = seq <= CLOUD.tabanSeq && rev > 0 && rev <= CLOUD.tabanRev;
  if (reconciled) {
    makbuzTahsilFarki(sid, balanceOf(reply), 'c200_gecikmis', rev, collectedBy(reply));
    ev('c200_gecikmis');
  }
  if (rebased) ev('c200_taban_bayat');
  return reconciled || rebased;
}

function takeRevision(reply: Reply): void {
  const rev = revisionOf(reply);
  CLOUD.c409eski = 0;
  if (rev === 0) return;
  makbuzRevAl(reply);
  if (CLOUD.revGeri) lsSet('zq_rev', String(rev));
  CLOUD.revGeri = 0;
}

function retryCollection({ tahsilHata, ok }: Reply): void {
  if (!tahsilHata && ok === 1) CLOUD.tahsilN = 0;
  if (!tahsilHata || CLOUD.tahsilN >= COLLECTION.retries) return;
  CLOUD.tahsilN++;
  markUnsaved();
  if (CLOUD.tahsilT) return;
  CLOUD.tahsilT = true;
  setTimeout(() => {
    CLOUD.tahsilT = false;
    cloudPush();
  }, COLLECTION.pauseMs);
}

function takeCareerReplies(reply: Reply): void {
  spRetroReply(reply.retroAck);
  if (reply.spReplayExtraOk === 1) {
    spReplayExtraOkSet();
    spRx2Set(wholeFrom(reply.spRxV));
  }
  spReplayReply(reply.spReplay);
  spDailyReply(reply.spDaily);
  if (SP_REPLAY_PENDING.length > 0) markUnsaved();
}

/** Applies a successful reply, and tells whether it confirms the push. */
export function takeAcceptance(push: Push, reply: Reply): boolean {
  const { seq, uid, token, car, zqr } = push;
  const rev = revisionOf(reply);
  takeServerState(push, reply);

  const before = garage.MONEY;
  const late = settleIfLate(push, reply);
  zqPendSilEski(seq);
  harcamaOnay(seq);
  // The receipt is gone: from here on nothing that throws may keep the coins from the player.
  if (!late) {
    guard(payCredits, reply);
    guard(payBonus, reply);
  }
  // After the coins: a game killed between them would else go on from this revision without them.
  takeRevision(reply);
  guard(dropStalePending, rev);
  retryCollection(reply);
  if (reply.gpg !== undefined) guard(gpgSetLinked, Boolean(reply.gpg));
  guard(takeCareerReplies, reply);

  const confirmed = reply.ok === 1 && rev > 0;
  const received = garage.MONEY - before;
  if (confirmed && !late && (CLOUD.cap?.seq ?? 0) < seq) capKur(seq, push.money + received, push.t0);
  else moveAnchor(received);
  if (!confirmed) return false;
  if (!late) {
    sumsAccepted(push.sums);
    choicesHad(push.sums.l);
    storeBalance();
  }
  favGocOnay(push.favourites, push.sid);
  CLOUD.saveProof = { seq, uid, token, car, zqr, rev };
  return true;
}
