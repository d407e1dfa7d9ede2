import { prepareEngineSound } from '../audio/samples';
import { isitPlan, isitSifirla } from '../carart/peers/warmUp';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { randomOf } from '../core/random';
import { LNS } from '../drive/lanes';
import { LS } from '../drive/level';
import { ML, OPENING_MS, renewLoading } from '../drive/loading';
import { ofMode } from '../drive/mode';
import { MPL } from '../drive/netRace';
import { MP } from '../drive/racers';
import { _L } from '../i18n/text';
import { onPicturesLost } from '../shell/cache';
import { onScreen } from '../shell/navigation';
import { coverFrames, restSpareTime } from '../shell/spareTime';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { takeBackground } from './backgrounds';
import { handshakeStep } from './handshake';
import { endPreparations, prepareBehindScreen } from './preparations';
import { isTimeUp, mlMyDone } from './progress';
import { countTasks, mlAddTask } from './tasks';
import { HOST_GONE_AFTER, ML_MP_TIMEOUT, mlEl, mlEv, mlMinDur } from './timing';
import { LOAD_TIPS } from './tips.data';

// The screen between the decision to race and the first driven frame: opening, its step, closing.

function queueRivals(): void {
  if (ML.mode === 'sp') {
    for (const { uid, car, k } of LS.bots) mlAddTask(uid, car, k);
    return;
  }
  ML.ok[MP.you] = 0;
  for (const [uid, { c, k }] of Object.entries(MP.peers)) if (uid !== MP.you) mlAddTask(uid, c, k);
  for (const { uid, car, k } of MPL.bots) mlAddTask(uid, car, k);
}

/** So long nothing is prepared: to leave the menu and to write the screen's texts takes a slow device two whole frames, ms. */
const FIRST_FRAMES_MS = 100;

/** Opens the loading screen; 'sp' for a single-player run. Physics waits while it is open. */
export function mlBegin(mode: 'sp' | 'mp'): void {
  if (ML.on) return;
  renewLoading({
    on: true,
    mode,
    t0: monoNow(),
    ts0: S.time,
    bg: takeBackground(),
    tip: _L(randomOf(LOAD_TIPS)),
    painted: shell.SCREEN !== 'game',
  });
  coverFrames(true);
  restSpareTime(FIRST_FRAMES_MS);
  prepareBehindScreen();
  prepareEngineSound();
  isitSifirla();
  queueRivals();
  guard(isitPlan, mode);
}

// What has been prepared is lost.
onPicturesLost(() => {
  if (!ML.on) return;
  Object.assign(ML, { isinmaAdim: 0, scenery: false, painted: shell.SCREEN !== 'game' });
  prepareBehindScreen();
  guard(isitPlan, ML.mode);
});

/** Closes the screen. Game time has run on behind it, so whatever a single player's run counts from is moved later. */
export function mlEnd(): void {
  if (!ML.on) return;
  ML.on = false;
  endPreparations();
  coverFrames(false);
  restSpareTime(OPENING_MS);
  ML.closedIn = shell.last;
  // What the screen has said of a first press is out of sight.
  shell.BACK_ONAY_T = 0;
  // A networked race takes its times afterwards.
  if (ML.mode !== 'sp') return;
  const waited = S.time - ML.ts0;
  if (LS.goT) LS.goT += waited;
  if (LS.t0y) LS.t0y += waited;
  if (LS.t0 !== null && LS.t0 > 0) LS.t0 += waited;
  LNS.t0 += waited;
  ofMode('delayed')?.(waited);
}

/** Closes a single player's screen when its time has come. */
function singlePlayerStep(elapsed: number): void {
  const done = mlMyDone();
  const isLate = !done && isTimeUp();
  if (isLate) mlEv('ml_zaman_asimi');
  if (isLate || (done && elapsed >= mlMinDur())) mlEnd();
}

/** Whether the player has left what is loading: the drive, or for good the room in which it would begin. */
function hasLeft(): boolean {
  if (ML.mode === 'sp') return !onScreen('game');
  return !ML.lig5 && !MP.active && !(MP.code && MPL.lastCode);
}

/** The race loading screen's step. */
export function mlTick(): void {
  if (!ML.on) return;
  if (hasLeft()) {
    MPL.pendStart = null;
    mlEnd();
    return;
  }
  const elapsed = mlEl();
  countTasks(elapsed);
  if (ML.lig5) ML.lig5.step();
  else if (ML.mode === 'sp') singlePlayerStep(elapsed);
  else if (elapsed >= ML_MP_TIMEOUT + HOST_GONE_AFTER && !MPL.pendStart) mlEnd();
  else handshakeStep(elapsed);
}
