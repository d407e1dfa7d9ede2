/** One frame of the chase, last in the physics step. */

import { guard, report } from '../../core/guard';
import { keepInTraffic } from '../../drive/traffic';
import { S } from '../../vehicle/state';
import { spareCar } from '../loan';
import { msnAlign } from './alignment';
import { msnKamTick } from './arrest/camera';
import { msnCineTick } from './arrest/scene';
import { msnApbTick, msnEndPosGuard, msnEndPosTick } from './autoBrake';
import { msnKafaIzle } from './crash/collisions';
import { msnPlTaklaTick } from './crash/rollover';
import { msnHpFx } from './damage';
import { msnFxTick } from './effects';
import { msnGap, msnKafaFaz, msnLog, msnPlTaklaSurer } from './helpers';
import { msnTutTick } from './hints';
import { finishByNudge } from './moves/nudge';
import { msnPitSqueezeTick } from './moves/pitAndSqueeze';
import { msnSlipstream } from './moves/slipstream';
import { msnFail } from './outcome';
import { msnPat2Tick, msnPat3Tick } from './partners/arrestCars';
import { msnAyirTick } from './partners/clearance';
import { msnNpcTick } from './partners/escort';
import { msnTrackRules } from './range';
import { msnPmTick } from './sound/calls';
import { msnChatTick } from './sound/chatter';
import { msnClipsInit } from './sound/radio';
import { msnSirenTick } from './sound/siren';
import { msnSpikeTick } from './spike/strip';
import { MSN } from './state';
import { msnBrakeAssist, msnCuffTick, msnHandsTick } from './takedown/markedZone';
import { msnCrashTick } from './takedown/slide';
import { msnThiefContact, msnThiefStep } from './thief/step';
import { MSN_CFG as C } from './tuning';
import type { ChaseCar } from './types';

/** How the car slows once it is over, and after a head-on crash, m/s². */
const RUN_OUT = { rolling: 6, wrecked: 16 };
/** Time constant of the smoothed speed, s. */
const SMOOTHING = 1.2;

function countDown(dt: number): void {
  MSN.cool = Math.max(0, MSN.cool - dt);
  MSN.hitFlash = Math.max(0, MSN.hitFlash - dt);
  MSN.nudgeCd = Math.max(0, MSN.nudgeCd - dt);
}

function runScene(dt: number): void {
  msnClipsInit();
  msnPat2Tick();
  guard(msnPat3Tick);
  msnPmTick(dt);
  msnNpcTick(dt);
  msnChatTick(dt);
  msnSirenTick(dt);
  guard(msnAyirTick);
  if (MSN.ann) S.msgT = 0;
}

/** The rolling start keeps its speed until the player takes over. */
function holdStart(dt: number): void {
  const driven = S.running && S.gear !== 'N' && S.brake < 0.2 && S.clutch < 0.3;
  if (!driven || dt <= 0 || S.time - MSN.t0S >= C.startHold) return;
  S.speed = Math.max(S.speed, MSN.vPrev - C.startDecel * dt, 0);
}

export function msnKazaTick(dt: number): void {
  if (MSN.kaza) MSN.kaza.t += dt;
}

function runOut(dt: number): void {
  // A stalling engine would put its message over the daily card, which stands where the messages are. That of a level has
  // a place for its own, and shows no others.
  S.clutch = 1;
  if (!MSN.sp && !msnPlTaklaSurer()) S.msgT = 0;
  S.speed = Math.max(0, S.speed - (MSN.kaza ? RUN_OUT.wrecked : RUN_OUT.rolling) * dt);
  msnFxTick(dt);
  msnKazaTick(dt);
  try {
    msnPlTaklaTick(dt);
  } catch (error) {
    report(error);
    MSN.pk = null;
  }
}

function radioCall(dt: number): void {
  MSN.radioT -= dt;
  msnThiefStep(dt);
  if (MSN.radioT > 0) return;
  MSN.ph = 'chase';
  msnLog('chase');
  S.msgT = 0;
}

function timeLimit(): void {
  if (MSN.t >= C.maxT) msnFail('sure');
}

function pursue(thief: ChaseCar, gap: number, dt: number): void {
  const phase = MSN.ph;
  msnKafaIzle();
  msnThiefStep(dt);
  msnSpikeTick(dt);
  if (MSN.ph !== phase) return;
  msnThiefContact(thief);
  msnSlipstream(thief, dt, gap);
  if (msnKafaFaz()) msnTrackRules(dt, gap);
  if (msnKafaFaz()) msnPitSqueezeTick(thief, dt);
  if (MSN.gyzBek && MSN.ph === phase) finishByNudge();
  timeLimit();
}

function stopBehind(wreck: ChaseCar, dt: number): void {
  if (C.apbOn && MSN.apb) {
    msnEndPosTick(dt);
    msnApbTick(dt);
    msnEndPosGuard(wreck, MSN.apb);
  } else msnBrakeAssist(dt);
  msnCrashTick(wreck, dt);
}

function runPhase(thief: ChaseCar, dt: number): void {
  const { ph } = MSN;
  MSN.recT = Math.max(0, MSN.recT - dt);
  MSN.al = msnAlign(thief);
  if (msnKafaFaz()) pursue(thief, msnGap(), dt);
  else if (ph === 'crash' || ph === 'sqstop') stopBehind(thief, dt);
  else if (ph === 'hands') msnHandsTick(dt);
  else if (ph === 'cine') msnCineTick(dt);
  else {
    msnBrakeAssist(dt);
    msnCuffTick(dt);
    timeLimit();
  }
  msnHpFx(dt);
  msnFxTick(dt);
  msnTutTick(dt);
}

export function msnTick(dt: number): void {
  if (!MSN.on) return;
  msnKamTick(dt);
  const { tr: thief } = MSN;
  if (!thief) return;
  keepInTraffic(thief);
  countDown(dt);
  runScene(dt);
  spareCar();
  holdStart(dt);
  if (MSN.ph === 'result') {
    runOut(dt);
    return;
  }

  MSN.avg += (Math.max(0, S.speed) - MSN.avg) * Math.min(1, dt / SMOOTHING);
  if (msnKafaFaz() || MSN.ph === 'cuff') {
    MSN.t += dt;
    MSN.tAll += dt;
  }
  if (MSN.ph === 'radio') radioCall(dt);
  else runPhase(thief, dt);
  MSN.vPrev = S.speed;
}
