/** The driver's hands and feet: key, pedals and lever, worked so that the car accelerates as wished. */

import { clamp, clamp01 } from '../../src/core/math';
import { BOOST_GAIN, BRAKE_FORCE, GRAVITY, NOS_PWR, WHEEL_R } from '../../src/vehicle/constants';
import {
  airDrag,
  carM,
  driveLaunch,
  engineFriction,
  fxBrake,
  fxClutchMax,
  fxTorque,
  fxTraction,
  rollingDrag,
  torqueCurve,
  wheelRpm,
} from '../../src/vehicle/factors';
import { carFinal, forwardGears, gearNumber, gearRatio } from '../../src/vehicle/gears';
import { kmh } from '../../src/vehicle/motion';
import { ceilingWatts, powerCapF } from '../../src/vehicle/power';
import { RTOP } from '../../src/vehicle/revs';
import { shiftPowerMul } from '../../src/vehicle/shiftGrade';
import type { Gear } from '../../src/vehicle/state';
import { S, UPG } from '../../src/vehicle/state';
import { cab } from './controls';

interface Wish {
  /** Forwards or in reverse. */
  dir: 1 | -1;
  /** Along `dir`, m/s²; infinite for flat out. */
  accel: number;
  /** Share of the rev ceiling at which to change up. */
  shiftAt: number;
}

/** A quick human's gear change, s. */
const SHIFT_T = 0.25;
/** Just short of locking the wheels, and of spinning them. */
const HARDEST_BRAKING = 0.84;
const TRACTION_USED = 0.98;
/** From this speed on the tyres no longer spin, m/s. */
const NO_SPIN_FROM = 31;
/** Below these revs the clutch must slip. */
const LOWEST_RPM = 1200;

/** Game time until which the clutch stays down for a gear change. */
let shiftingUntil = 0;

const ratioOf = (gear: Gear) => Math.abs(gearRatio(gear)) * carFinal();
const rpmIn = (gear: Gear) => wheelRpm(Math.abs(S.speed), ratioOf(gear));
const fullTorque = () =>
  torqueCurve(S.rpm, RTOP()) *
  fxTorque() *
  (1 + S.boost * BOOST_GAIN) *
  (0.9 + 0.1 * Math.min(1, S.rpm / 3000)) *
  (S.fMis ? 0.7 : 1) *
  shiftPowerMul() *
  (S.nosOn && S.nosDelay <= 0 ? NOS_PWR : 1);
const traction = () => fxTraction() * S.grip * driveLaunch(kmh());
const brakeForce = () =>
  BRAKE_FORCE *
  fxBrake() *
  S.fBrake *
  (0.35 + 0.65 * S.grip) *
  (1 - clamp((S.brakeT - 280 - 60 * UPG.brakes) / 430, 0, 0.65));

/** The deceleration that the brakes can give here, m/s². */
export const brakingLimit = (): number =>
  (HARDEST_BRAKING * brakeForce()) / carM() + GRAVITY * S.grade * Math.sign(S.speed);

function press(clutch: number, gas: number, brake: number): void {
  cab.controls.pedals(clamp01(clutch), clamp01(gas), clamp(brake, 0, HARDEST_BRAKING));
}

/** Stands on brake and clutch, with the engine held at a share of its rev ceiling. */
export function standStill(revShare = 0): void {
  press(1, revShare && 0.35 + (revShare * RTOP() - S.rpm) / 4000, 1);
}

/** Turns the key if need be; true once the engine runs. */
export function engineRuns(): boolean {
  if (S.running) return true;
  press(1, 0.2, Math.abs(S.speed) < 1 ? 1 : 0);
  if (!S.cranking) cab.controls.turnKey();
  return false;
}

function bestGear({ dir, accel, shiftAt }: Wish): Gear {
  if (dir < 0) return 'R';
  const gears = forwardGears();
  const now = gearNumber(S.gear) - 1;
  if (now < 0 || S.speed < 2) return '1';
  const top = RTOP();
  // Climbs need revs, and so does the engine brake on a descent.
  const upAt = top * Math.max(shiftAt, Math.min(0.8, 7 * Math.abs(S.grade)));
  const higher = gears[now + 1];
  if (higher && (rpmIn(S.gear) > upAt || S.hiHold > 6) && (accel > -1 || rpmIn(S.gear) > 0.95 * top)) return higher;
  return gears.slice(0, now).find((gear) => rpmIn(gear) < 0.8 * upAt && (accel > 0 || S.grade < -0.03)) ?? S.gear;
}

/** The force that the wish asks of the wheels, N; negative for braking. */
function forceFor({ dir, accel }: Wish): number {
  const force =
    carM() * (accel + GRAVITY * S.grade * dir) + Math.abs(airDrag(S.speed)) + rollingDrag() + (S.chain ? 130 : 0);
  return Math.abs(S.speed) > NO_SPIN_FROM ? force : Math.min(force, TRACTION_USED * traction());
}

function slowDown(force: number): void {
  const coupled = rpmIn(S.gear) > LOWEST_RPM + 200;
  const matched = Math.abs(S.rpm - rpmIn(S.gear)) < 110;
  const engineBrake = coupled && matched ? (engineFriction(S.rpm) * ratioOf(S.gear)) / WHEEL_R : 0;
  // Where the engine alone would brake too hard, it is not let loose on the wheels.
  const gas = Math.max(0, ((engineBrake + force) * WHEEL_R) / ratioOf(S.gear) / fullTorque());
  const brake = (-force - engineBrake) / brakeForce();
  press(coupled ? (matched ? 0 : 0.65) : 1, gas < 0.05 ? 0 : gas, Math.abs(S.speed) < 0.3 ? 1 : brake);
}

function pull(force: number, wish: Wish): void {
  const torque = (force * WHEEL_R) / ratioOf(S.gear);
  const wheels = rpmIn(S.gear);
  const slip = S.rpm - wheels;
  const throttleFor = (load: number) => (load + engineFriction(S.rpm)) / fullTorque();
  // The harder the start, the higher the revs at which the clutch is slipped.
  const launchRpm = gearNumber(S.gear) > 1 ? LOWEST_RPM : clamp(1300 + (14 * torque) / fxTorque(), 1500, 0.6 * RTOP());
  if (wheels > LOWEST_RPM && Math.abs(slip) < 110) {
    // Above 70 km/h the car's real power takes a share of what the torque promises.
    const capped = powerCapF(force, S.rpm, Math.abs(S.speed), ceilingWatts(), RTOP()) < 0.9 * force;
    press(0, S.rpm > 0.97 * RTOP() && wish.dir > 0 ? 0.3 : capped ? 1 : throttleFor(torque), 0);
  } else if (slip < 0) press(0.85, 1, 0);
  else if (wheels < LOWEST_RPM && S.rpm < 0.75 * launchRpm) press(0.94, 1, Math.abs(S.speed) < 0.3 ? 1 : 0);
  else {
    const engagement = Math.min(0.9, (torque / (fxClutchMax() * S.fClutch)) ** (1 / 1.6));
    const passed = fxClutchMax() * S.fClutch * engagement ** 1.6;
    press(1 - engagement, throttleFor(passed + 0.25 * (Math.max(launchRpm, wheels - 250) - S.rpm)), 0);
  }
}

/** Sets the pedals and the lever for one frame. */
export function carryOut(wish: Wish): void {
  const force = forceFor(wish);
  if (S.speed * wish.dir < -0.3) {
    standStill();
    return;
  }
  const gear = bestGear(wish);
  const shifting = S.time < shiftingUntil && shiftingUntil - S.time <= SHIFT_T;
  if (gear !== S.gear && !shifting) {
    cab.controls.shift(gear);
    shiftingUntil = Math.abs(S.speed) < 2 ? 0 : S.time + SHIFT_T - 1e-6;
  }
  if (shifting || S.time < shiftingUntil || gear !== S.gear) press(1, 0, -force / brakeForce());
  else if (force <= 0) slowDown(force);
  else pull(force, wish);
}
