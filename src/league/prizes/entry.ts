/**
 * The way into a prize race: a save proves the car, the terms are checked once more, and the server takes the fee. Each
 * step holds a ticket, which is void as soon as anything that it was made for has changed.
 */

import { cloudPush } from '../../account/hooks';
import { askServer } from '../../account/server';
import { CLOUD, type SentSave } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { finite, textOf, type Unchecked } from '../../core/json';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { garage } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import type { PrizeEnterBody, PrizeEnterRefused, PrizeEnterReply, PrizeInfoReply } from '../../rules/wire/prizes';
import { myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { type EntryTicket, PRIZE, PRIZE_FEE, type SaveTicket } from '../state';
import {
  CONNECTION_FAILED,
  fetchBalance,
  giveBack,
  PRIZE_WAIT_MS,
  prizeCancel,
  prizeSyncCancel,
  prizeSyncFail,
} from './cancel';
import { entrant, hasNitro, isEntrant, knowsTheGame, prizeCheck, prizeWhyText } from './info';
import { PRIZE_AUTO_S, prizeLocalScope } from './terms';

/** Enters a prize race, unless something speaks against it. */
export function prizeStart(): void {
  PRIZE.err = prizeCheck();
  PRIZE.msg = '';
  if (PRIZE.err || PRIZE.busy || MP.searching) return;
  prizeSyncCancel();
  if (PRIZE.enterPending) return;
  const ticket: SaveTicket = {
    ...entrant(),
    gen: PRIZE.syncGen,
    minSeq: CLOUD.saveSeq + 1,
    again: false,
    deadline: wallNow() + PRIZE_WAIT_MS,
    timer: setTimeout(() => prizeSyncFail(ticket), PRIZE_WAIT_MS),
  };
  Object.assign(PRIZE, { sync: ticket, busy: true, scope: prizeLocalScope(PRIZE.info?.scopes, myZQR()) });
  markUnsaved();
  if (CLOUD.kilit) prizeSyncFail(ticket);
  else if (!CLOUD.busy) cloudPush();
}

const sameCar = ({ car, zqr }: SentSave): boolean => car === vehicle.CAR && zqr === myZQR();

/** Pushes once more if the last save was too old; false when that can't be. */
function pushAgain(stale: boolean): boolean {
  if (!stale || !CLOUD.dirty || CLOUD.busy || CLOUD.kilit) return false;
  cloudPush();
  return true;
}

/** A push has ended: it may have proved the car. */
export function prizeSaveProgress(confirmed: boolean, sent: SentSave): void {
  const ticket = PRIZE.sync;
  if (!ticket) return;
  if (!MPL.showPrize || !isEntrant(ticket) || wallNow() > ticket.deadline) {
    prizeSyncFail(ticket);
    return;
  }
  if (!confirmed) {
    if (!pushAgain(sent.seq < ticket.minSeq || !sameCar(sent))) prizeSyncFail(ticket);
    return;
  }
  const proof = CLOUD.saveProof;
  const stale = !proof || proof.seq < ticket.minSeq || !sameCar(proof);
  if (!stale && proof.uid === ticket.uid && proof.token === ticket.token && !CLOUD.dirty && !CLOUD.busy) {
    clearTimeout(ticket.timer);
    ticket.timer = setTimeout(prizeSyncFail, ticket.deadline - wallNow(), ticket);
    void prizeSyncFetchInfo(ticket);
    return;
  }
  // A save that has brought coins is to be saved in its turn, once.
  const pushed = pushAgain(stale || !ticket.again);
  ticket.again ||= !stale;
  if (!pushed && !CLOUD.busy) prizeSyncFail(ticket);
}

/** Whether the present terms let the car in, and the server sees the car as we do. */
function isAdmitted(info: Unchecked<PrizeInfoReply>): boolean {
  const scope = prizeLocalScope(info.scopes, myZQR());
  const open = info.ok && info.on && info.eligible && scope >= 0;
  const agreed = info.zqr === myZQR() && info.scope === scope;
  return Boolean(open && agreed && hasNitro() && knowsTheGame() && garage.MONEY >= PRIZE_FEE);
}

/** Checks the terms once more, with the car proved. */
async function prizeSyncFetchInfo(ticket: SaveTicket): Promise<void> {
  const isCurrent = () => PRIZE.sync === ticket && MPL.showPrize && isEntrant(ticket);
  if (!isCurrent()) {
    prizeSyncFail(ticket);
    return;
  }
  PRIZE.infoReq++;
  const { status, ok, body } = await askServer('/mp/prizeinfo', { ms: PRIZE_WAIT_MS });
  if (status === 0 || !isCurrent()) {
    prizeSyncFail(ticket);
    return;
  }
  clearTimeout(ticket.timer);
  Object.assign(PRIZE, { sync: null, busy: false });
  if (body?.ok) PRIZE.info = body;
  if (!ok || !body || !isAdmitted(body)) {
    PRIZE.err = prizeCheck() || _L('Sunucu bilgisi alınamadı — tekrar dene.');
    return;
  }
  const { uid, token, vehicle: car, gen } = ticket;
  PRIZE.scope = prizeLocalScope(body.scopes, myZQR());
  void prizeEnterConfirmed({ uid, token, vehicle: car, gen, scope: PRIZE.scope, expired: false });
}

function refusalText(answer: Unchecked<PrizeEnterRefused>): string {
  const code = textOf(answer.error);
  switch (code) {
    case 'money':
      return `${_L('Bakiyen yetersiz (sunucu kaydı): ')}${fmtMoney(finite(answer.have))} / ${fmtMoney(PRIZE_FEE)} 🪙`;
    case 'scope':
      return `${_L('Aracın günün aralığına uymuyor (sunucu ZQR ')}${finite(answer.zqr) || '?'}).`;
    case 'busy':
      return _L('Zaten açık bir Sokak Yarışı girişin var.');
    default:
      return prizeWhyText(code) || _L('Giriş yapılamadı.');
  }
}

/** The fee is paid: the search begins. A queue that doesn't open gives it back. */
function enterQueue({ id, k, again }: Unchecked<PrizeEnterReply>): void {
  Object.assign(PRIZE, { id: textOf(id), k: textOf(k), active: true, autoT: PRIZE_AUTO_S, aloneT: 0 });
  if (!again) fetchBalance();
  PRIZE.msg = _L('Katılım bedeli ayrıldı — rakip aranıyor…');
  MP.findMatch(textOf(k));
  if (!MP.searching) void prizeCancel();
}

/** Asks the server to take the fee. What it accepts too late is given back at once. */
async function prizeEnterConfirmed(ticket: EntryTicket): Promise<void> {
  const holds = () => isEntrant(ticket) && ticket.gen === PRIZE.syncGen;
  if (!MPL.showPrize || !holds()) return;
  Object.assign(PRIZE, { enterPending: ticket, busy: true });
  const timer = setTimeout(() => {
    ticket.expired = true;
    if (PRIZE.enterPending === ticket) PRIZE.busy = false;
    PRIZE.err = _L(CONNECTION_FAILED);
  }, PRIZE_WAIT_MS);
  const json: PrizeEnterBody = { scope: ticket.scope };
  // It is waited for longer than the player is told, so that a late fee is not lost.
  const { body } = await askServer('/mp/prizeenter', { json });
  clearTimeout(timer);
  Object.assign(PRIZE, { enterPending: null, busy: false });
  if (!MPL.showPrize || !holds() || ticket.expired) {
    if (body?.ok && body.id) await giveBack(textOf(body.id));
  } else if (!body) {
    PRIZE.err = _L(CONNECTION_FAILED);
  } else if (body.ok) {
    enterQueue(body);
  } else {
    PRIZE.err = refusalText(body);
  }
}
