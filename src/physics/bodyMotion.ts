/** The body on its springs: it squats, dives, jolts and rocks with what the drivetrain does. Angles in radians. */
import { clamp, clamp01 } from '../core/math';
import { JMP } from '../render/fx/state';
import { trqK } from '../render/torqueRoll';
import { pitchScale } from '../vehicle/rating';
import { S } from '../vehicle/state';
import { frontLiftStep } from './frontLift';
import { step } from './step';

/** The rise in rpm per second that rocks the body fully. */
const TRQ_REF = 8000;

function pitchStep(dt: number): void {
  const lean = S.acc > 0 ? Math.min(0.051, 0.0102 * S.acc) : Math.max(-0.045, 0.0065 * S.acc);
  S.pitchV += ((lean * pitchScale() - S.pitch) * 110 - S.pitchV * 18) * dt;
  S.pitch += S.pitchV * dt;
}

/** A clutch dumped at high revs kicks the nose up, once for each press. */
function clutchKickStep(dt: number): void {
  const releaseRate = (S.clPrev - S.clutch) / Math.max(0.001, dt);
  S.clPrev = S.clutch;
  if (S.clutch > 0.6) S.clArm = true;
  const dumped = S.clArm && releaseRate > 6 && S.clutch < 0.45;
  if (!dumped || !step.inGear || !S.running || S.rpm <= 2200 || Math.abs(S.speed) >= 12) return;
  S.clArm = false;
  S.pitchV += 0.36 * pitchScale() * Math.min(1, 0.45 + (S.rpm - 2200) / 3500);
}

function joltStep(dt: number): void {
  const jerk = S.acc - S.accPrev;
  S.accPrev = S.acc;
  if (Math.abs(jerk) > 1.2 && (S.running || Math.abs(S.speed) > 0.5)) S.joltV += clamp(0.04 * jerk, -0.4, 0.4);
  S.joltV += (-210 * S.jolt - 10.2 * S.joltV) * dt;
  S.jolt += S.joltV * dt;
}

/** A big engine twists the body when it is blipped. */
function torqueRockStep(dt: number): void {
  const revRate = (S.rpm - (S.trqRp ?? S.rpm)) / Math.max(0.001, dt);
  S.trqRp = S.rpm;
  const rocks = S.running && !JMP.air && trqK() > 0;
  const target = rocks ? clamp01(revRate / TRQ_REF) * (1 - 0.55 * Math.min(1, Math.abs(S.speed) / 12)) : 0;
  // So stiff a spring would run away on a long frame.
  const h = Math.min(dt, 0.033);
  S.trqV += ((target - S.trq) * 190 - S.trqV * 16) * h;
  const free = S.trq + S.trqV * h;
  S.trq = clamp(free, -0.1, 1.2);
  if ((free - S.trq) * S.trqV > 0) S.trqV = 0;
}

export function bodyMotionStep(dt: number): void {
  pitchStep(dt);
  frontLiftStep(dt);
  clutchKickStep(dt);
  joltStep(dt);
  torqueRockStep(dt);
}
