/** One frame of the mission, last in the physics step. */

import { guard, report } from '../../core/guard';
import { kuFxTick } from '../../crash3d/particles';
import { kuPlTick } from '../../crash3d/police/step';
import { spareCar } from '../loan';
import { kuAiTick, kuCamTick } from './camera';
import { kuAracOto } from './flight/boarding';
import { kuUcakOlay } from './flight/damage';
import { kuZcTick } from './flight/final/autopilot';
import { stepMarks, stepNoseWheel } from './flight/landing';
import { stepWarnings } from './flight/warnings';
import { stepWreck } from './flight/wreck';
import { kuEmpBitir } from './harpoon/attempt';
import { stepMessage } from './messages';
import { kuBitir } from './outcome';
import { runPhase } from './phases';
import { kuGorselTick } from './plane/motion';
import { kuPinT } from './police/settings';
import { kuIletisimTick } from './radio/dialogue';
import { stepSeries } from './series/tick';
import { kuHavaTick } from './sky/weather';
import { kuSesTick } from './sound/engine/engine';
import { kuSirenTick } from './sound/sirens';
import { kuUyariTick, stopHorn } from './sound/stallHorn';
import { kuKuyrukSurtTick } from './sound/tailScrape';
import { KU } from './state';
import { KU_CFG as C } from './tuning.data';
import type { Controls } from './types';

/** How fast the camera shake and the shake of a crash die away, per second. */
const CALM = { shk: 1.5, kazaSars: 2.4 };
const STICK_MOVED = 0.2;

/** Reads the levers. */
export function kuInp(): Controls {
  const { inp, thrCmd, joy } = KU;
  inp.thr = thrCmd;
  inp.joy = joy;
  inp.gaz = thrCmd > 0.5;
  inp.up = joy > STICK_MOVED;
  inp.dn = joy < -STICK_MOVED;
  return inp;
}

function stepClocks(dt: number): void {
  KU.t += dt;
  KU.tPh += dt;
  KU.shk = Math.max(0, KU.shk - CALM.shk * dt);
  KU.kazaSars = Math.max(0, KU.kazaSars - CALM.kazaSars * dt);
}

function stepPicture(dt: number): void {
  guard(kuFxTick, dt);
  guard(stepWreck, dt);
  guard(kuPlTick, dt);
  guard(kuHavaTick, dt);
  if (KU.P) guard(kuGorselTick, KU.P, dt, KU.inp);
}

function stepPlane(dt: number): void {
  kuUcakOlay();
  kuCamTick(dt);
  kuAiTick(dt);
  if (KU.emp && KU.ph !== 'kacis') kuEmpBitir('faz');
}

function stepFinalCamera(dt: number): void {
  if (!KU.zc || (KU.ph !== 'zafer' && KU.ph !== 'sonuc')) return;
  try {
    kuZcTick(dt);
  } catch (error) {
    report(error);
    KU.sinHata = String(error);
  }
}

/** The player himself can lose only while he drives. The fugitive series has its own rule for catching him. */
function checkDriver(): void {
  if (KU.res || !(KU.ph === 'kacis' || (KU.ph === 'yaklasma' && !KU.oto))) return;
  if (KU.hp <= 0) kuBitir(false, 'hasar');
  else if (!KU.sp && KU.pinT >= kuPinT()) kuBitir(false, 'kistirildi');
}

function stepFlight(dt: number): void {
  if (!KU.on || !(dt > 0)) return;
  spareCar();
  stepClocks(dt);
  guard(kuIletisimTick, dt);
  guard(stepWarnings);
  guard(kuUyariTick);
  guard(kuKuyrukSurtTick, dt);
  guard(kuSirenTick, dt);
  stepMessage(dt);
  kuInp();
  stepPicture(dt);
  guard(stepPlane, dt);
  // The radio and the damage points have both seen it.
  if (KU.P) KU.P.tailNew = false;
  stepMarks(dt);
  stepFinalCamera(dt);
  stepNoseWheel(dt);
  if (runPhase(dt)) {
    // Nothing warns any more in a plane that burns.
    if (KU.wr) guard(stopHorn);
    return;
  }
  checkDriver();
  if (KU.oto) kuAracOto(dt);
  if (!KU.res && KU.t >= C.maxT) kuBitir(false, 'sure');
  guard(kuSesTick);
}

/** The mission's step. In the fugitive series its levels' rules stand around it. */
export function kuTick(dt: number): void {
  if (KU.on && KU.sp && dt > 0) stepSeries(KU.sp, dt, stepFlight);
  else stepFlight(dt);
}
