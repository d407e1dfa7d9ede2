/** The clutch couples the engine to the road: what passes it, what the tyres hold, and how the revs answer. */

import { clamp, clamp01 } from '../core/math';
import { chance } from '../core/random';
import { _L } from '../i18n/text';
import { MSG, RPM_PER_NM, WHEEL_R } from '../vehicle/constants';
import { driveLaunch, engineFriction, fxClutchMax, fxTraction, wheelRpm } from '../vehicle/factors';
import { showMsg } from '../vehicle/message';
import { kmh } from '../vehicle/motion';
import { RTOP } from '../vehicle/revs';
import { S } from '../vehicle/state';
import { limitClimbWithoutChains } from './road';
import { approach, revLimit, runDown, step } from './step';
import { tractionClip } from './traction';

/** Engagement from which the clutch passes torque, and from which it can lock. */
const TOUCHES = 0.02;
const FULLY_IN = 0.92;
/** It locks once engine and wheels are this close, rpm. */
const LOCK_SLIP = 120;

/**
 * Nm that the engine loses. Off load at a standstill a governor steers the revs to a target set by the pedal,
 * so that they can be held for a launch.
 */
function friction(): number {
  if (!S.running) return 0.02 * S.rpm;
  if (!step.offLoad) return engineFriction(S.rpm);

  const pumping = (1 - S.gas) * (6 + 0.013 * S.rpm);
  const governed = S.gas > 0.05 && (!step.inGear || kmh() < 20);
  if (!governed) return engineFriction(S.rpm) + pumping;

  const shortfall = 900 + (RTOP(step.setup) - 900) * clamp01(S.gas) ** 1.35 - S.rpm;
  if (shortfall >= 0) return engineFriction(S.rpm) + 0.3 * pumping - Math.min(42, 0.012 * shortfall);
  return engineFriction(S.rpm) + pumping + Math.min(420, -0.05 * shortfall + 0.00005 * shortfall * shortfall);
}

/** A worn clutch lets go under load now and then. */
function clutchFaultStep(dt: number): void {
  S.slipHackT = runDown(S.slipHackT, dt);
  if (S.fClutch < 1 && step.locked && S.running && S.gas > 0.5 && chance(1.1 * dt)) {
    S.slipHackT = 0.4;
    showMsg(_L('Debriyaj kaçırıyor!'), MSG.warn, 1.2);
  }
}

function driveThroughSlip(): void {
  const clampLoad = step.eng > FULLY_IN && S.fClutch >= 1 ? 1.8 : 1;
  const capacity = fxClutchMax(step.setup) * S.fClutch * step.eng ** 1.6 * clampLoad;
  const torque = capacity * Math.tanh(step.slip / 110);
  const { f, hit } = tractionClip((torque * step.ratio) / WHEEL_R, step.trac);
  step.driveF = f;
  // Spinning wheels take less from the engine, so the revs stay up.
  step.transmitted = hit ? (f * WHEEL_R) / step.ratio : torque;
}

function driveLocked(): void {
  step.transmitted = step.engT - step.engFric;
  step.driveF = tractionClip((step.transmitted * step.ratio) / WHEEL_R, step.trac).f;
}

/** Sets the step's drive force. */
export function clutchStep(dt: number): void {
  step.offLoad = !step.inGear || S.clutch > 0.95;
  step.engFric = friction();
  step.wheelEq = wheelRpm(S.speed, step.ratio);
  step.slip = S.rpm - step.wheelEq;
  step.locked = step.inGear && step.eng > FULLY_IN && Math.abs(step.slip) < LOCK_SLIP && S.slipHackT <= 0;
  step.transmitted = step.driveF = S.spin = S.dragLock = 0;
  clutchFaultStep(dt);

  step.trac = fxTraction(step.setup) * S.grip * driveLaunch(kmh(), step.setup.car);
  limitClimbWithoutChains();

  if (step.locked) driveLocked();
  else if (step.inGear && step.eng > TOUCHES) driveThroughSlip();
  S.spinHeat = clamp01(S.spinHeat + (S.spin > 0.05 ? dt / 1.2 : -dt / 0.35));
}

/** Moves the revs of an engine that isn't locked to the wheels. */
export function engineSpeedStep(dt: number): void {
  if (!step.locked) {
    const change = (step.engT - step.engFric - step.transmitted) * RPM_PER_NM * dt;
    // A clutch can pull the engine to the wheels' speed, never past it.
    const overshoots = S.running && step.transmitted !== 0 && (step.slip + change) * step.slip < 0;
    S.rpm = overshoots ? step.wheelEq : S.rpm + change;
  }
  if (!S.running && S.cranking <= 0) S.rpm -= 2000 * dt;
  S.rpm = Number.isFinite(S.rpm) ? clamp(S.rpm, 0, revLimit() + 300) : 0;
}

/** Once the car has moved: a locked engine turns with the wheels, and an engaged one is drawn down to them. */
export function followWheels(dt: number): void {
  if (!S.running) return;
  if (step.locked) {
    S.rpm = Math.max(0, wheelRpm(S.speed, step.ratio));
  } else if (step.eng > FULLY_IN && S.slipHackT <= 0 && step.wheelEq > 1500 && S.rpm > step.wheelEq) {
    S.rpm = approach(S.rpm, step.wheelEq, 9 * dt);
  }
}
