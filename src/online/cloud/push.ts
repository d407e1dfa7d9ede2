/** The push: the only request by which the device writes its profile to the server. */

import { ev } from '../../account/events';
import { cloudPush } from '../../account/hooks';
import { bakimAktif } from '../../account/maintenance';
import { yenilemeKilitli } from '../../account/restart';
import { type Answer, askServer, hasAccount } from '../../account/server';
import { HARC } from '../../account/spendLog';
import { CHZ, CLOUD } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { progressLost } from '../../career/progress/progress';
import { monoNow, wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { favGocAnlik, favGocKayit } from '../../garage/favourites';
import { chosenCar } from '../../garage/loan';
import { balanceLost } from '../../garage/receipts';
import { storeBalance, sumsForSave } from '../../garage/sums';
import { diagEvent } from '../../graphics/frameRate';
import { prizeSaveProgress } from '../../league/prizes/entry';
import { GAME_VC } from '../../rules/build';
import { revkAckListe } from '../../shop/refunds/revocations';
import { carZQR } from '../../vehicle/rating';
import { kilitYanit } from '../gates/lock';
import { playNetTicket } from '../gates/reachability';
import { type Push, takeAcceptance } from './accepted';
import { capKur } from './anchor';
import { cloudConflict, recordToSend } from './conflict';
import { releaseHung, takeOff } from './flight';
import { inMission } from './moments';
import { acuzBekliyor } from './openingSync';
import { cloudSendKaydet } from './pacing';
import { zqPendYaz, zqSidUret } from './receipts';

/** How long the first push waits for the verdict on the last launch's receipts. */
const RECEIPTS_WAIT_MS = 10_000;
/** Browsers refuse to carry more than 64 kB beyond the end of a page. */
const KEEPALIVE_BELOW = 60_000;

function awaitsOpeningSync(): boolean {
  if (CLOUD.makbuzBekle) {
    if (Math.abs(wallNow() - CLOUD.makbuzBekle) < RECEIPTS_WAIT_MS) return true;
    CLOUD.makbuzBekle = CLOUD.revDog = 0;
    ev('makbuz_zamanasimi');
  }
  return acuzBekliyor();
}

function mayPush(): boolean {
  if (CLOUD.kilit || inMission() || bakimAktif()) return false;
  // What a damaged storage has left must not replace the server's copy.
  if (progressLost() || balanceLost() || awaitsOpeningSync()) {
    markUnsaved();
    return false;
  }
  if (yenilemeKilitli()) return false;
  releaseHung();
  return hasAccount() && CLOUD.dirty && !CLOUD.busy;
}

/** Builds the body, and notes all that a lost reply would leave open. */
function prepare(): { push: Push; json: string } {
  const t0 = wallNow();
  const record = recordToSend();
  const { money, rev = 0 } = record;
  const changes = favGocKayit();
  const car = chosenCar();
  const push: Push = {
    seq: ++CLOUD.saveSeq,
    uid: CLOUD.uid,
    token: CLOUD.token,
    car,
    zqr: carZQR(car),
    sid: zqSidUret(),
    rev,
    money,
    t0,
    p0: monoNow(),
    favourites: changes && favGocAnlik(changes),
    revoked: revkAckListe(),
    ticket: playNetTicket(),
    sums: sumsForSave(),
  };
  const { seq, sid, revoked, sums } = push;
  if (!CLOUD.cap) capKur(0, money, t0);
  CLOUD.ucusS[seq] = money;
  // The last write of the balance may have found no room. Beside a newer receipt it would count as changed since then.
  storeBalance();
  zqPendYaz({ sid, money, rev, t: wallNow(), h: HARC.map(({ t }) => t), fg: push.favourites });
  const hj = HARC.length > 0 ? HARC.map(({ k, a, t }) => ({ k, a, t })) : undefined;
  const revokeAck = revoked.length > 0 ? revoked : undefined;
  // `mz`: this device rebases its money after a conflict by itself.
  return { push, json: JSON.stringify({ ...record, sid, mz: 1, vc: GAME_VC, hj, sums, revokeAck }) };
}

function takeRefusal(status: number, error: unknown): void {
  const tooLarge = status === 400 && error === 'size';
  // A body or a login that was refused as such would be refused again.
  if (tooLarge || (status !== 400 && status !== 401)) markUnsaved();
  diagEvent(`${tooLarge ? 'pushsize' : 'pushfail'}:${status}`);
}

/** Once the stored profile has been replaced, a reply about the old one must write nothing. */
const stillCounts = ({ uid, token }: Push): boolean => uid === CLOUD.uid && token === CLOUD.token && !CLOUD.kilit;

/** False when there was no reply to take. */
function takeReply(push: Push, { status, ok, body }: Answer<'/save'>): boolean {
  if (!body) return false;
  const conflict = status === 409 && body.error === 'conflict';
  if (ok || conflict) delete CLOUD.ucusS[push.seq];
  if (!stillCounts(push)) return true;
  const { after } = CLOUD;
  CLOUD.busy = false;
  CLOUD.after = null;
  if (after) guard(after);

  if (status === 401 && body.error === 'kilit') {
    kilitYanit(status, body);
    return true;
  }
  if (conflict) cloudConflict(body, push.rev, push.money, { seq: push.seq });
  else if (!ok) takeRefusal(status, body.error);
  prizeSaveProgress(ok && takeAcceptance(push, body), push);
  return true;
}

async function send(): Promise<void> {
  const { push, json } = prepare();
  takeOff();
  CLOUD.dirty = false;
  CLOUD.kUcus++;
  cloudSendKaydet();
  const answer = await askServer('/save', { json, keepalive: CHZ.ka && json.length < KEEPALIVE_BELOW });
  if (!guard(takeReply, push, answer) && stillCounts(push)) {
    CLOUD.busy = false;
    markUnsaved();
    guard(prizeSaveProgress, false, push);
  }
  CLOUD.kUcus--;
}

cloudPush.define(() => {
  if (mayPush()) void send();
});
