// Strings of exhaust pops after a lift and at an upshift, and the single pop of a kicked clutch.

import { guard } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp01 } from '../../core/math';
import { between } from '../../core/random';
import type { EngineFrame } from '../engine/frame';
import { heardGear } from '../engine/heardGear';
import { egzPopFx } from '../hooks';
import { type LiftSalvo, redLine, type ShiftSalvo, type SoundProfile } from '../profiles/profile';
import { mayPop } from '../samples/pops/gate';
import type { EngineMemory, HeardCar } from '../state';
import { popkIzin, popkLftSure } from './protection';
import { pvAt } from './voice';

/** Last frame's speed as a share of the red line: that of the moment at which the driver moved. */
const shareOfRed = (last: EngineMemory, P: SoundProfile, now: EngineFrame): number =>
  (last.rpmP || now.rpm) / redLine(P);

/**
 * A pop is armed on the frame in which the clutch crosses 0.5, and played on the first frame at or
 * after `clT`, where 0 means none is waiting. The latch `clK` opens only below 0.3, so a pedal
 * trembling around 0.5 cannot arm a second one.
 */
function clutchPop(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  if (!P.clp || !P.pv) return;
  const [leastShare, level, delay, leastGas] = P.clp;
  if (now.clutch < 0.3) last.clK = false;
  const kicked = !last.clK && now.clutch >= 0.5 && last.clutch < 0.5 && car.gear !== 'N';
  if (kicked && shareOfRed(last, P, now) >= leastShare && last.gh >= leastGas && finite(car.brake) <= 0.2) {
    last.clK = true;
    last.clT = now.t + delay;
    // `beginIfDue` reads this moment to count the pop towards an upshift within 0.8 s.
    last.clS = now.t;
  }
  if (last.clT <= 0 || now.t < last.clT) return;
  last.clT = 0;
  pvAt(P, now.t, level, true);
  if (mayPop()) guard(egzPopFx, Math.min(1, level), 'clp');
}

/**
 * Replaces any salvo still playing. Clearing `ga` allows one lift salvo until the throttle passes
 * 0.5 again.
 */
function begin(last: EngineMemory, salvo: LiftSalvo | ShiftSalvo, t: number, delay: number): void {
  const [fewest, most, gap, level] = salvo;
  last.ga = false;
  last.bA = salvo;
  last.bN = Math.round(between(fewest, most));
  last.bT = t + delay;
  last.bL = level;
  last.bG = gap;
  last.bS = t;
  last.bI = 0;
}

/** The least share of the red line at which a salvo comes. */
const leastShare = ({ 4: share }: LiftSalvo | ShiftSalvo): number => share;

/**
 * The upshift is tried first and returns, so a lift in the same frame cannot replace its salvo.
 */
function beginIfDue(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  const { lft, shp } = P;
  const { t } = now;
  const share = shareOfRed(last, P, now);
  const before = heardGear(last.gear);
  if (shp && before > 0 && heardGear(car.gear) > before && share >= leastShare(shp) && last.gh >= 0.5) {
    begin(last, shp, t, 0);
    const { 9: dip } = shp;
    if (dip) last.sdT = t;
    if (P.clp && t - last.clS < 0.8) {
      // The clutch's pop was this salvo's first.
      last.bN = Math.max(0, last.bN - 1);
      // The next pop then gets neither the first pop's factor and pitch nor its sharper tick.
      last.bI = 1;
    }
    return;
  }
  // `gh` falls by 1.5 a second, so from full throttle the lift must be done within about 0.27 s
  // (0.4 / 1.5).
  const lift = last.ga && last.gh > 0.6 && now.gas < 0.15 && now.clutch < 0.5 && car.gear !== 'N';
  if (!lft || !lift || share < leastShare(lft)) return;
  const { 9: delay = 0 } = lft;
  begin(last, lft, t, delay);
}

/** A long salvo lasts only while the car coasts in gear, and only so long. */
function longSalvoIsOver(salvo: LiftSalvo, age: number, now: EngineFrame): boolean {
  const { 10: floorRpm = 0, 13: ownLongest } = salvo;
  // Zero means no limit, hence infinity: 1.6 s of its own against a protection limit of 0.8 s
  // gives 0.8 s.
  const longest = Math.min(ownLongest || Number.POSITIVE_INFINITY, popkLftSure() || Number.POSITIVE_INFINITY);
  return now.gas > 0.3 || now.clutch >= 0.5 || now.rpm < floorRpm || age > longest;
}

function fire(last: EngineMemory, P: SoundProfile, salvo: LiftSalvo | ShiftSalvo, fade: number, t: number): void {
  const [, , , , , decay, firstHz, laterHz, firstFactor, , , gapGrowth = 1, longestGap] = salvo;
  const first = last.bI === 0;
  const atShift = salvo === P.shp;
  const level = last.bL * (first ? firstFactor || 1 : 1) * between(0.8, 1) * fade;
  // `pvAt` asks for permission itself. Asking here too would count the pop twice, and the least
  // gap could refuse the second request.
  if (P.pv) pvAt(P, t, level, first && atShift);
  else if (popkIzin()) {
    last.pop = Math.max(last.pop, level);
    last.popHz = first ? firstHz : laterHz;
  }
  if (mayPop()) guard(egzPopFx, Math.min(1, level), atShift ? 'shp' : 'salvo');

  // A refused pop is used up as well, so the salvo keeps its rhythm and its end.
  last.bL *= decay;
  last.bI++;
  last.bN--;
  // With a growth of 1.13, a gap of 0.055 s becomes 0.062 s, then 0.070 s.
  if (gapGrowth > 1) last.bG = Math.min(longestGap || 0.5, last.bG * gapGrowth);
  last.bT = t + last.bG * between(0.8, 1.2);
}

function playOn(last: EngineMemory, P: SoundProfile, now: EngineFrame): void {
  if (!last.bA || last.bN <= 0) return;
  let fade = 1;
  const { 10: floorRpm } = P.lft ?? [];
  if (last.bA === P.lft && floorRpm) {
    if (longSalvoIsOver(P.lft, now.t - last.bS, now)) last.bN = 0;
    // With a floor of 3024 and a red line of 7200, 4392 rpm is halfway to full level: 0.35 + 0.65
    // * 0.5 = 0.675.
    fade = 0.35 + 0.65 * clamp01((now.rpm - floorRpm) / (0.8 * redLine(P) - floorRpm));
  }
  if (last.bN > 0 && now.t >= last.bT) fire(last, P, last.bA, fade, now.t);
}

/**
 * Call once a frame, while `last` still holds the previous frame's clutch, gear and rpm.
 * `clutchPop` precedes `beginIfDue`, which needs its `clS`.
 */
export function salvoEvents(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  last.gh = Math.max(now.gas, last.gh - 1.5 * now.dt);
  if (now.gas > 0.5) last.ga = true;
  if (now.clutch >= 0.5) last.ga = false;
  clutchPop(last, P, car, now);
  beginIfDue(last, P, car, now);
  playOn(last, P, now);
}
