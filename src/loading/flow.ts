import { prepareEngineSound } from '../audio/samples';
import { isitPlan, isitSifirla } from '../carart/peers/warmUp';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { randomOf } from '../core/random';
import { LNS } from '../drive/lanes';
import { LS } from '../drive/level';
import { ML, renewLoading } from '../drive/loading';
import { curModule } from '../drive/maps/current';
import { ofMode } from '../drive/mode';
import { MPL } from '../drive/netRace';
import { MP } from '../drive/racers';
import { _L } from '../i18n/text';
import { onScreen } from '../shell/navigation';
import { keepSoonInFrames, workSoon } from '../shell/spareTime';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { takeBackground } from './backgrounds';
import { handshakeStep } from './handshake';
import { carsReady, ISIT_ML_EK, isitMlBitti, mlMyDone } from './progress';
import { prepareScenery } from './scenery';
import { mlAddTask, runTask } from './tasks';
import { HOST_GONE_AFTER, ML_MP_TIMEOUT, ML_TAVAN_S, mlEl, mlEv, mlMaxDur, mlMinDur } from './timing';
import { LOAD_TIPS } from './tips.data';
import { mlIsinmaAdim, UPLOAD_STEP } from './warmUp';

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
  keepSoonInFrames(true);
  prepareEngineSound();
  isitSifirla();
  queueRivals();
  guard(isitPlan, mode);
}

/** Closes the screen. Game time has run on behind it, so whatever a single player's run counts from is moved later. */
export function mlEnd(): void {
  if (!ML.on) return;
  ML.on = false;
  keepSoonInFrames(false);
  ML.closedIn = shell.last;
  // A networked race takes its times afterwards.
  if (ML.mode !== 'sp') return;
  const waited = S.time - ML.ts0;
  if (LS.goT) LS.goT += waited;
  if (LS.t0y) LS.t0y += waited;
  if (LS.t0 !== null && LS.t0 > 0) LS.t0 += waited;
  LNS.t0 += waited;
  ofMode('delayed')?.(waited);
}

/** A step that has taken longer leaves all else to the next frame, ms. */
const LIGHT_STEP = 10;

/**
 * Cars that have come since the race was last drawn have lamps, shadows and wheels of their own to paint. No longer than
 * their warm-up may take is spent on it.
 */
function rehearsed(elapsed: number): boolean {
  if (shell.SCREEN === 'game' && ML.carsDrawn < carsReady()) ML.painted = false;
  return ML.painted || elapsed >= mlMaxDur() + ISIT_ML_EK;
}

/** Closes a single player's screen when its time has come, and tells so. */
function singlePlayerStep(elapsed: number): boolean {
  const done = mlMyDone() && rehearsed(elapsed);
  if (!done && elapsed >= ML_TAVAN_S) mlEv('ml_zaman_asimi');
  const over = elapsed >= (done ? mlMinDur() : ML_TAVAN_S);
  if (over) mlEnd();
  return over;
}

/** The map's sprites, what somebody wants soon, and the race's first picture. Each tells whether it needs the frame. */
const TURNS = [() => curModule().prepare?.(), workSoon, () => (ML.racing = !ML.painted)];

/** They share the frames that nothing else needs; the race is drawn in what is left over. */
function nextTurn(): void {
  for (let tried = 0; tried < TURNS.length; tried++) {
    ML.turn = (ML.turn + 1) % TURNS.length;
    if (TURNS[ML.turn]()) return;
  }
  ML.racing = true;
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
  // The first frame lets go of all that the menus have drawn, which is enough.
  if (!ML.begun) {
    ML.begun = true;
    return;
  }
  const began = monoNow();
  const elapsed = mlEl();
  if (ML.mode === 'sp' && !ML.lig5 && singlePlayerStep(elapsed)) return;
  const baked = prepareScenery(elapsed);
  if (ML.lig5) {
    ML.lig5.step();
    return;
  }
  // One costly thing a frame, so that the screen stays alive.
  const busy = baked || runTask(elapsed);
  if (!busy) mlIsinmaAdim(elapsed);
  ML.isitOk = ML.racing = false;
  if (!busy && (ML.isinmaTamam || ML.isinmaAdim >= UPLOAD_STEP)) {
    nextTurn();
    // The other cars' sprites take little of a frame, but there are many. Only the race's first drawing leaves them no time.
    const carsWait = !isitMlBitti();
    if (carsWait && ML.painted) ML.racing = false;
    ML.isitOk = carsWait && !ML.racing && monoNow() - began < LIGHT_STEP;
  }

  if (ML.mode === 'sp') {
    if (monoNow() - began < LIGHT_STEP) singlePlayerStep(elapsed);
  } else if (elapsed >= ML_MP_TIMEOUT + HOST_GONE_AFTER && !MPL.pendStart) mlEnd();
  else handshakeStep(elapsed);
}
