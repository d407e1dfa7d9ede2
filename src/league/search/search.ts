/** The search for an opponent in the league: its start, its ends, and what the queue says to it. */

import { cloudPush } from '../../account/hooks';
import { nickGos } from '../../account/name';
import { hasAccount } from '../../account/server';
import { AVA, CLOUD } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { finite, isRecord, type Unchecked } from '../../core/json';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L, _T } from '../../i18n/text';
import { mpApkEski, sayFailure } from '../../multiplayer/versionFloor';
import type { Queued, RatingWindow } from '../../rules/wire/leagues';
import { onScreen } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { carStats } from '../../vehicle/estimator';
import { myZQR } from '../../vehicle/rating';
import { S, vehicle } from '../../vehicle/state';
import { showBoard } from '../boards/open';
import { prizeCancel } from '../prizes/cancel';
import { type DamageQuestion, LIG_ONAY, LIG3Q, league, MPLB, PRIZE, type RatingClass } from '../state';
import { dropQuestion } from './bands';

/** A cancelled search closes for so long; none goes on for longer than the other. */
export const LIG3_DUR_MS = 1400;
/** The longest that a search waits for the save by which the server rates the car. */
const SAVE_WAIT_MS = 2500;
const WORST_DAMAGE = 0.5;

function refuse(text: string): void {
  if (onScreen('mplb')) MPLB.err = text;
  else MPL.err = text;
}

/** Ends the search without a word. */
export function lig3SearchDone(): void {
  LIG3Q.on = LIG3Q.bg = false;
  dropQuestion();
}

/** The search is over without an opponent. It stays on show until the player closes it. */
export function lig3SearchFailed(): void {
  if (!LIG3Q.on || LIG3Q.stopped) return;
  dropQuestion();
  LIG3Q.stopped = monoNow();
  LIG3Q.rows = null;
  LIG3Q.err = mpApkEski()
    ? _L('Yeni sürüm için Google Play’den güncelle.')
    : sayFailure(_T('Arama durdu. Geri dönüp tekrar dene.'));
}

/** The player stops the search. Until the queue has let go of him no other begins. */
export function lig3SearchCancel(): void {
  if (LIG3Q.stopping) return;
  LIG3Q.stopping = monoNow();
  dropQuestion();
  MP.cancelMatch();
  Object.assign(LIG3Q, { err: '', rows: null });
  setTimeout(() => {
    LIG3Q.stopping = 0;
    lig3SearchDone();
  }, LIG3_DUR_MS);
}

const present = (): DamageQuestion => ({
  car: vehicle.CAR,
  uid: CLOUD.uid,
  token: CLOUD.token,
  screen: shell.SCREEN,
  damage: S.dmg,
});

/** Whether player, car and screen are still those of a question. */
export function stillTrue(asked: DamageQuestion): boolean {
  const { car, uid, token, screen } = present();
  return asked.uid === uid && asked.token === token && asked.car === car && asked.screen === screen;
}

function self(): typeof LIG3Q.self {
  const stats = guard(carStats);
  const { hp, vmax, t100 } = stats ?? {};
  return {
    name: nickGos(),
    av: AVA.i,
    car: vehicle.CAR,
    zqr: myZQR(),
    stats: stats ? { hp: hp ?? null, vmax: vmax ?? null, t100: t100 ?? null } : null,
  };
}

function enterQueue(search: number): void {
  if (search !== LIG3Q.seq || !LIG3Q.on || LIG3Q.stopping || LIG_ONAY.on) return;
  MP.findMatch('std');
  if (!MP.searching) lig3SearchFailed();
}

/** The server rates the car from the saved garage, so a save that is due goes first. */
function enterQueueSaved(): void {
  const { seq } = LIG3Q;
  if (!CLOUD.dirty) {
    enterQueue(seq);
    return;
  }
  let entered = false;
  const enter = () => {
    if (!entered) enterQueue(seq);
    entered = true;
  };
  const { after } = CLOUD;
  CLOUD.after = () => {
    if (after) guard(after);
    enter();
  };
  cloudPush();
  setTimeout(enter, SAVE_WAIT_MS);
}

function begin(): void {
  league.LIG_DAMAGE = null;
  lig3SearchDone();
  Object.assign(MPLB, { rulesOpen: false, rulesPage: 0 });
  showBoard('week');
  Object.assign(LIG3Q, { on: true, self: self(), rows: null, page: 0, err: '', confirmed: false });
  Object.assign(LIG3Q, { start: monoNow(), stopped: 0, next: 0, sinif: null, pencere: null, pd: null });
  if (PRIZE.active) void prizeCancel();
  MPLB.err = MPL.err = '';
  Object.assign(MPL, { showRooms: false, showCreate: false, showPrize: false });
  enterQueueSaved();
}

/** Searches for an opponent, or stops searching. `approval`: the player wants to race with this damage. */
export function lig3Find(approval?: DamageQuestion): void {
  if (LIG3Q.stopping) return;
  if (MP.active) {
    refuse(_L('Önce odadan ayrıl.'));
  } else if (MP.searching) {
    if (PRIZE.active) void prizeCancel();
    else MP.cancelMatch();
    lig3SearchDone();
  } else if (!hasAccount()) {
    refuse(_L('Sunucuya bağlanılamadı — interneti kontrol et.'));
  } else if (S.dmg > WORST_DAMAGE && !(approval?.damage === S.dmg && stillTrue(approval))) {
    league.LIG_DAMAGE = present();
  } else {
    begin();
  }
}

/** The queue has taken the player in, or tells of a wider range of opponents. */
export function queued({ t, pd, sinif, pencere }: Unchecked<Queued> & { sinif?: unknown }): void {
  // Its heartbeat tells nothing of the opponents.
  if (!LIG3Q.on || t !== 'queued') return;
  LIG3Q.confirmed = true;
  if (isRecord<RatingClass>(sinif)) LIG3Q.sinif = sinif;
  LIG3Q.pencere = isRecord<RatingWindow>(pencere) ? pencere : null;
  if (typeof pd !== 'number') return;
  LIG3Q.pd = finite(pd);
  if (pd === myZQR()) return;
  markUnsaved();
  cloudPush();
}
