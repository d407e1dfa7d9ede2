/** What pushes and what holds the car, and the motion that comes of it. */

import { clamp, clamp01 } from '../core/math';
import { modeFactor } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { jmpTick } from '../render/fx/debris/jumps';
import { JMP } from '../render/fx/state';
import {
  BRAKE_FORCE,
  DRAFT_AERO,
  EB_MAX,
  GRAVITY,
  IDLE_RPM,
  NOS_PWR,
  REDLINE,
  REVERSE_MAX,
} from '../vehicle/constants';
import { airDrag, carM, fxBrake, rollingDrag } from '../vehicle/factors';
import { kmh } from '../vehicle/motion';
import { ceilingWatts, powerCapF } from '../vehicle/power';
import { RTOP } from '../vehicle/revs';
import { shiftPowerMul } from '../vehicle/shiftGrade';
import { S } from '../vehicle/state';
import { brakeHeatStep, fadeStart, tyreHeatStep } from './heat';
import { step, tankEmpty } from './step';

/** Below this the car counts as standing, m/s. */
const STANDING = 0.05;
/** N: locked wheels on a dry road, and snow chains. */
const SLIDING_FORCE = 8800;
const CHAIN_DRAG = 130;

/** Share that a high-revving engine adds to the brakes. The same rpm on every car. */
function engineBrakeGain(): number {
  const overrun = S.running && step.locked && S.gas < 0.15 && step.engT < step.engFric;
  if (!overrun || Math.abs(S.speed) <= 1 || S.brake <= 0.05) return 0;
  const revs = clamp01((S.rpm - IDLE_RPM) / (REDLINE - IDLE_RPM));
  return revs * Math.min(1, S.brake / 0.45) * (1 / (1 - EB_MAX) - 1) * (S.lockup ? 0.4 : 1);
}

/** N; also decides whether the wheels lock. */
function brakeForce(): number {
  const fade = 1 - clamp((S.brakeT - fadeStart()) / 430, 0, 0.65);
  S.lockup = S.brake >= 0.85 && Math.abs(S.speed) > 0.8 && fade > 0.6 && S.fBrake > 0.7;
  const onDryRoad = S.lockup ? SLIDING_FORCE : S.brake * BRAKE_FORCE * fxBrake(step.setup) * fade * S.fBrake;
  return onDryRoad * (0.35 + 0.65 * S.grip) * (1 + engineBrakeGain());
}

/** N against the direction of motion: tyres, brakes, and the drag that soon stops a car which has run dry. */
function resistance(): number {
  const dry = !S.running && tankEmpty() ? 2200 + 26 * kmh() : 0;
  const total = rollingDrag(step.setup) + (S.chain ? CHAIN_DRAG : 0) + brakeForce() + dry;
  return Math.abs(S.speed) > STANDING ? Math.sign(S.speed) * total : 0;
}

function capDriveForce(): void {
  if (step.driveF <= 0) return;
  const watts = ceilingWatts(step.setup) * (step.nosB ? NOS_PWR : 1) * shiftPowerMul();
  step.driveF = powerCapF(step.driveF, S.rpm, Math.abs(S.speed), watts, RTOP(step.setup)) * modeFactor('power');
}

/** Sums the forces into `S.acc`, and heats the brakes and tyres that work for it. */
export function accelerationStep(dt: number): void {
  const mass = carM(step.setup);
  const drag = airDrag(S.speed) * (MPR.on ? 1 - DRAFT_AERO * S.draftK : 1);
  const holding = resistance() + mass * GRAVITY * S.grade;
  brakeHeatStep(dt);
  tyreHeatStep(dt);
  capDriveForce();
  S.acc = (JMP.air ? -drag : step.driveF - drag - holding) / mass;
}

/** In an elimination race a rival's slipstream tows and cools. */
function slipstreamTow(dt: number): void {
  if (!MPR.on || MPR.mode !== 'elim' || MPR.draft <= 0 || S.speed <= 8) return;
  S.speed += 0.9 * MPR.draft * dt;
  S.waterT = Math.max(20, S.waterT - 2.2 * MPR.draft * dt);
}

function comesToRest(before: number): boolean {
  const pace = Math.abs(S.speed);
  const push = Math.abs(step.driveF);
  const rolledOut = pace < 0.06 && push < 200 && Math.abs(S.grade) < 0.02;
  const heldByBrake = S.brake > 0.3 && pace < 0.15 && push < 1500;
  const parked = !S.running && Math.abs(before) < STANDING;
  const turnsBack = before > 0 && S.speed < 0 && S.gear !== 'R';
  return rolledOut || heldByBrake || parked || turnsBack || S.tow > 0;
}

export function speedStep(dt: number): void {
  const before = S.speed;
  S.speed += S.acc * dt;
  slipstreamTow(dt);
  if (comesToRest(before)) S.speed = 0;
  if (S.gear === 'R') S.speed = Math.max(-REVERSE_MAX, S.speed);
}

export function distanceStep(dt: number): void {
  const before = S.dist;
  S.dist += S.speed * dt;
  jmpTick(dt, before);
}
