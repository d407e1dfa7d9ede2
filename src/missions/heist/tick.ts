/** One frame of the heist, last in the physics step. What builds on the container's place comes after it. */

import { guard } from '../../core/guard';
import { _L } from '../../i18n/text';
import { takeHeldPedals } from '../../physics/controls/pedals';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { CHASE_COL } from '../chase/helpers';
import { gyzM3Kapi } from '../eventGates';
import { spareCar } from '../loan';
import { msn3BotsTick } from './bot/drive';
import { aimCamera } from './camera';
import { msn3TrfClearTick } from './container/civilians';
import { msn3DropTick } from './container/drop';
import { msn3PullTick } from './container/pull';
import { msn3CrewTick } from './drawing/crew';
import { msn3FxTick } from './drawing/sparks';
import { msn3FrenSyncTick, msn3FrenTick } from './hook/brake';
import { msn3HookCond } from './hook/condition';
import { flyHooks } from './hook/flight';
import { msn3HookTick } from './hook/press';
import { msn3DeferTick, msn3Log } from './log';
import { msn3DorseBlock, msn3KonvoyTick } from './lorry';
import { msn3Fail, msn3Win } from './outcome';
import { msn3CatchTick } from './police/catching';
import { msn3CopsTick } from './police/step';
import { msn3WrecksTick } from './police/wrecks';
import { msn3Kv } from './rating';
import { msn3ReleaseTick, releaseWindow } from './release';
import { runOut } from './runOut';
import { msn3MuzikTick } from './sound/music/director';
import { msn3SirenTick } from './sound/siren';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import { msn3WinCineTick } from './winScene';

/** From the trailer's rear to the player's nose, the hook can be prepared, m. */
const HOOK_FROM = 40;
/**
 * Strength lost per second: a shake of 0.7 is gone after half a second.
 */
const SHAKE_DECAY = 1.4;

function countDown(dt: number): void {
  MSN3.hitFlash = Math.max(0, MSN3.hitFlash - dt);
  MSN3.hookCool = Math.max(0, MSN3.hookCool - dt);
  MSN3.warnT = Math.max(0, MSN3.warnT - dt);
  MSN3.shk = Math.max(0, MSN3.shk - SHAKE_DECAY * dt);
  // Unlike the timers above, the balloon counts up to its own duration and is then dropped, which
  // also ends the lowering of the sirens.
  if (!MSN3.pm) return;
  MSN3.pm.t += dt;
  if (MSN3.pm.t >= MSN3.pm.dur) MSN3.pm = null;
}

/**
 * Runs in every phase, the result included, and before the phase's own step. The particle budget
 * is refilled rather than added to, so what a frame leaves unused is lost.
 */
function runScenery(dt: number): void {
  spareCar();
  countDown(dt);
  MSN3.pBud = C.partPerFrame;
  msn3DeferTick();
  msn3FxTick(dt);
  msn3SirenTick(dt);
  flyHooks(dt);
  msn3CrewTick(dt);
  msn3FrenSyncTick(dt);
  aimCamera(dt);
}

function driveEveryone(dt: number): void {
  msn3KonvoyTick(dt);
  msn3BotsTick(dt);
  msn3CopsTick(dt);
}

function radioCall(dt: number): void {
  MSN3.radioT -= dt;
  driveEveryone(dt);
  // Everyone has already moved in this frame, so the approach begins with the next one. The
  // remainder isn't carried over: 0.02 s left and a frame of 0.05 s simply end the call.
  if (MSN3.radioT > 0) return;
  MSN3.ph = 'yetis';
  msn3Log('yetis');
  S.msgT = 0;
}

function approach(dt: number): void {
  driveEveryone(dt);
  msn3DorseBlock();
  const condition = msn3HookCond();
  MSN3.hookWin = condition;
  // Once the phase is 'kanca' the gap no longer counts, so falling back beyond 40 m doesn't undo
  // it.
  const near = MSN3.ph === 'kanca' || condition.gap <= HOOK_FROM;
  // Asked in every frame, since a pause would start the gate's patience anew.
  MSN3.gyzBek = near && !gyzM3Kapi();
  if (MSN3.ph !== 'kanca') {
    // Only the entry waits for the gate. In 'kanca' the hook's tick below runs even while gyzBek
    // is set, and the frame of the entry reaches it too.
    if (!near || MSN3.gyzBek) return;
    MSN3.ph = 'kanca';
    msn3Log('kanca');
    showMsg(`${_L('KANCA')} — ${_L('basılı tut · yeşilde bırak')}`, CHASE_COL.caution, 2.2);
  }
  msn3HookTick(dt, condition);
}

function msn3FinalTick(dt: number): void {
  // Full progress alone doesn't win: either the release window opens, or, with relOn off, the
  // first rope has to reach 1.
  if (MSN3.prog < 1) return;
  if (C.relOn) releaseWindow(dt);
  else if (MSN3.K && MSN3.K.ropes[0] >= 1) msn3Win();
}

function pull(dt: number): void {
  msn3TrfClearTick(dt);
  msn3KonvoyTick(dt);
  msn3PullTick(dt);
  msn3BotsTick(dt);
  msn3CopsTick(dt);
  msn3WrecksTick(dt);
  msn3CatchTick(dt);
  // A step above may have ended the pull in this very frame, and then the finish must not be tried
  // any more.
  if (MSN3.ph === 'pull') msn3FinalTick(dt);
}

function drop(dt: number): void {
  msn3KonvoyTick(dt);
  msn3DropTick(dt);
  msn3BotsTick(dt);
  msn3CopsTick(dt);
  // msn3DropTick() may have changed the phase by now. As runPhase() comes here only in 'drop',
  // finding 'pull' below means that the change is this frame's, so the pedals are taken over once.
  msn3TrfClearTick(dt);
  // The controls are the player's again.
  if (MSN3.ph === 'pull') takeHeldPedals();
}

function runPhase(dt: number): void {
  // Phases without a case, such as 'result', do nothing here.
  switch (MSN3.ph) {
    case 'yetis':
    case 'kanca':
      approach(dt);
      break;
    case 'fren':
      driveEveryone(dt);
      msn3DorseBlock();
      msn3FrenTick(dt);
      break;
    case 'drop':
      drop(dt);
      break;
    case 'pull':
      pull(dt);
      break;
    case 'release':
      msn3ReleaseTick(dt);
      msn3BotsTick(dt);
      msn3CopsTick(dt);
  }
}

/** A win that has just begun can't run out of time any more. */
function checkLimits(): void {
  if (MSN3.ph === 'result' || MSN3.winCine) return;
  // The release has no time limit, but damage can still end it. If both limits are reached in the
  // same frame, the time is what gets reported.
  if (MSN3.ph !== 'release' && MSN3.t >= msn3Kv('maxT')) msn3Fail('sure');
  else if (MSN3.hp <= 0) msn3Fail('hasar');
}

function goOn(dt: number): void {
  if (MSN3.ph !== 'result') MSN3.tAll += dt;
  if (MSN3.winCine) msn3WinCineTick(dt);
  else if (MSN3.ph === 'radio') radioCall(dt);
  else {
    // The clock is moved before the phase runs, so checkLimits() judges the time at the end of
    // this frame.
    if (MSN3.ph !== 'release') MSN3.t += dt;
    runPhase(dt);
    checkLimits();
  }
}

export function msn3Tick(dt: number): void {
  if (!MSN3.on || !MSN3.K) return;
  // Comes before the check of dt, so the music is still served in a frame in which no game time
  // passes.
  guard(msn3MuzikTick);
  if (dt <= 0) return;
  runScenery(dt);
  // While the winning scene plays, even a 'result' phase goes through goOn(), which runs the scene
  // to its end.
  if (MSN3.ph === 'result' && !MSN3.winCine) runOut(dt);
  else goOn(dt);
  // The card stands where the messages are.
  if (MSN3.ph === 'result') S.msgT = 0;
}
