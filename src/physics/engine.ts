/** The running engine: from the throttle pedal to the torque at the crank. */

import { blowOff, blowOffShift, bovKis } from '../audio/sfx/blowOff';
import { vib } from '../audio/sfx/haptics';
import { limiterPop } from '../audio/sfx/limiter';
import { turboVarMu } from '../audio/sfx/turbo';
import { clamp01 } from '../core/math';
import { _L } from '../i18n/text';
import { blackPuff } from '../render/fx/exhaust/misfire';
import { hasTurbo } from '../rules/carTables';
import { dizelMi } from '../vehicle/cars';
import { BOOST_GAIN, MSG, NOS_PWR, REVERSE_MAX } from '../vehicle/constants';
import { boostRamp, fxTorque, fxTurboMax, mixPower, torqueCurve } from '../vehicle/factors';
import { gearNumber } from '../vehicle/gears';
import { showMsg } from '../vehicle/message';
import { kmh, shakeAtLeast } from '../vehicle/motion';
import { RTOP } from '../vehicle/revs';
import { shiftPowerMul } from '../vehicle/shiftGrade';
import { S } from '../vehicle/state';
import { addEngineHeat } from './heat';
import { luggingStep } from './lugging';
import { backfireStep, misfireStep } from './misfire';
import { approach, misfiring, neverBoils, revLimit, runDown, step } from './step';

/** Seconds for which one hit of the limiter cuts the fuel. */
const LIMITER_CUT = 0.06;

/** Haptic pulses that quicken over the last 7 % of the revs. */
function revBuzz(dt: number, limit: number): void {
  if (S.rpm <= 0.93 * limit || S.limCut > 0) {
    S.vibT = 0;
    return;
  }
  const nearness = Math.min(1, (S.rpm - 0.93 * limit) / (0.07 * limit));
  S.vibT -= dt;
  if (S.vibT > 0) return;
  S.vibT = 0.17 - 0.1 * nearness;
  vib(Math.round(6 + 10 * nearness));
}

/** The throttle that the limiter lets through. */
function limitedThrottle(dt: number, limit: number): number {
  if (S.rpm > limit && S.limCut <= 0) {
    S.limCut = LIMITER_CUT;
    limiterPop();
    vib(22);
    if (!neverBoils()) addEngineHeat(0.55, 0.45);
  }
  if (S.limCut <= 0) return S.gas;
  S.limCut = runDown(S.limCut, dt);
  return 0;
}

/** An engine that is held in the red boils. */
function hangInTheRed(dt: number, limit: number): void {
  const counts = !neverBoils();
  S.limHold = counts && S.rpm > limit - 400 ? S.limHold + dt : 0;
  S.hiHold = counts && S.rpm > 0.88 * limit ? S.hiHold + dt : 0;
  if (S.limHold < 2 && S.hiHold < 3) S.revWarned = false;
  const onLimiter = S.limHold > 6;
  if (!onLimiter && S.hiHold <= 8) return;

  addEngineHeat(5.5 * dt, 4.5 * dt);
  shakeAtLeast(0.2);
  if (S.revWarned) return;
  S.revWarned = true;
  const text = onLimiter
    ? _L('KESİCİDE ASILI KALDIN — MOTOR KAYNIYOR!')
    : _L('DEVİR ÇOK UZUN SÜRE KIRMIZIDA — HARARET YÜKSELİYOR!');
  showMsg(text, MSG.warn, 2.6);
}

function ventBoost(): void {
  if (S.clutch > 0.5) {
    if (turboVarMu()) bovKis(true, blowOffShift);
    if (dizelMi()) blackPuff(3);
  } else if (turboVarMu()) {
    bovKis(false, blowOff);
  }
}

function turboStep(dt: number, throttle: number): void {
  if (S.fTurbo || !hasTurbo(step.setup.id)) {
    S.boost = 0;
    return;
  }
  // The pedal sets the target, so boost holds through the limiter's cuts.
  const target = S.gas * boostRamp(S.rpm) * fxTurboMax(step.setup);
  S.boost = approach(S.boost, target, dt * (target > S.boost ? 2.4 : 6.5));
  // With the clutch up only the driver's foot lets it go: the limiter's cuts would use up the release of the lift.
  const open = S.clutch > 0.5 ? throttle : S.gas;
  if (S.boost > 0.45 && open < 0.15 && !S.blowFlag) {
    S.blowFlag = true;
    ventBoost();
  }
  if (S.boost < 0.2 || throttle > 0.3) S.blowFlag = false;
}

/** Nm at full throttle, without boost or any loss. */
function plainTorque(): number {
  return torqueCurve(S.rpm, RTOP(step.setup)) * fxTorque(step.setup);
}

function fullTorque(): number {
  const extras = (1 + S.boost * BOOST_GAIN) * (step.nosB ? NOS_PWR : 1) * shiftPowerMul() * mixPower(step.setup);
  return plainTorque() * extras * (0.9 + 0.1 * Math.min(1, S.rpm / 3000));
}

/** What a worn engine keeps of its torque. */
function wearFactor(): number {
  return S.dmg > 0.1 ? 1 - Math.min(0.5, S.dmg) : 1;
}

/** What is left after the reverse gear's speed limit, two cars' short breath, overheating and wear. */
function lossFactor(): number {
  const { id } = step.setup;
  let factor = wearFactor();
  if (S.gear === 'R') factor *= clamp01((REVERSE_MAX - Math.abs(S.speed)) / 1.3);
  if ((id === 'supra' || id === 'r34') && kmh() > 200) factor *= Math.max(0.92, 1 - (kmh() - 200) * 0.0014);
  if (S.waterT > 125) factor *= Math.max(0.5, 1 - (S.waterT - 125) * 0.04);
  return factor;
}

/** Nm with which the governor holds the idle. It gives up in the high gears, so that they stall. */
function idleTorque(throttle: number): number {
  let torque = Math.min(42, Math.max(0, (900 - S.rpm) * 0.5)) * Math.max(0, 1 - throttle * 1.6);
  const gear = gearNumber(S.gear);
  if (gear >= 4 && step.eng > 0.3) torque *= 0.02;
  else if (gear >= 3 && step.eng > 0.5) torque *= 0.12;
  return misfiring() ? 0.35 * torque : torque;
}

/** A clutch that is let go rather than fed in forfeits the launch assist for a moment. */
function watchForDump(dt: number, launching: boolean): void {
  const pedal = Math.min(S.clutch, 0.85);
  if (!launching || S.clutch > 0.9) {
    S.asDump = S.asK = 0;
    S.asHi = pedal;
    return;
  }
  S.asHi = Math.max(pedal, S.asHi - 2.5 * dt);
  if (S.asHi - S.clutch > 0.25) {
    S.asDump = 0.6;
    S.asK = 0;
    S.asHi = S.clutch;
  } else {
    S.asDump = runDown(S.asDump, dt);
  }
}

/** Feeds in torque when a careful launch drags the engine towards a stall. */
function launchAssistStep(dt: number): void {
  const launching = (S.gear === '1' || S.gear === 'R') && kmh() < 12;
  watchForDump(dt, launching);
  const on = launching && step.eng > 0.02 && S.asDump <= 0 && !misfiring();
  if (!on || S.rpm > 950) {
    S.asK = runDown(S.asK, dt / 0.5);
    return;
  }
  if (S.rpm < 800) S.asK = Math.min(1, S.asK + dt / 0.25);
  const share = (0.5 + 0.3 * Math.min(1, S.gas / 0.2)) * S.asK * Math.min(1, (950 - S.rpm) / 300);
  step.engT = Math.max(step.engT, share * plainTorque() * wearFactor());
}

/** Sets the step's engine torque. */
export function engineStep(dt: number): void {
  step.engT = 0;
  if (!S.running) {
    S.boost = runDown(S.boost, 3 * dt);
    return;
  }
  const limit = revLimit();
  revBuzz(dt, limit);
  const throttle = limitedThrottle(dt, limit);
  hangInTheRed(dt, limit);
  turboStep(dt, throttle);

  step.engT = throttle * fullTorque();
  luggingStep(dt, throttle);
  step.engT *= lossFactor();
  misfireStep(dt);
  backfireStep(dt);
  step.engT += idleTorque(throttle);
  launchAssistStep(dt);
}
