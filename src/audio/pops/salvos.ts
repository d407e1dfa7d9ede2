// Strings of exhaust pops after a lift and at an upshift, and the single pop of a kicked clutch.

import { guard } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp01 } from '../../core/math';
import { between } from '../../core/random';
import type { EngineFrame } from '../engine/frame';
import { heardGear } from '../engine/heardGear';
import { egzPopFx, pvAt } from '../hooks';
import type { LiftSalvo, ShiftSalvo, SoundProfile } from '../profiles/profile';
import type { EngineMemory, HeardCar } from '../state';
import { popkIzin, popkLftSure } from './protection';

/** Last frame's speed as a share of the red line: that of the moment at which the driver moved. */
const shareOfRed = (last: EngineMemory, P: SoundProfile, now: EngineFrame): number => (last.rpmP || now.rpm) / P.red[0];

function clutchPop(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  if (!P.clp || !P.pv) return;
  const [leastShare, level, delay, leastGas] = P.clp;
  if (now.clutch < 0.3) last.clK = false;
  const kicked = !last.clK && now.clutch >= 0.5 && last.clutch < 0.5 && car.gear !== 'N';
  if (kicked && shareOfRed(last, P, now) >= leastShare && last.gh >= leastGas && finite(car.brake) <= 0.2) {
    last.clK = true;
    last.clT = now.t + delay;
    last.clS = now.t;
  }
  if (last.clT <= 0 || now.t < last.clT) return;
  last.clT = 0;
  pvAt(P, now.t, level, true);
  guard(egzPopFx, Math.min(1, level), 'clp');
}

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

function beginIfDue(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  const { lft, shp } = P;
  const { t } = now;
  const share = shareOfRed(last, P, now);
  const before = heardGear(last.gear);
  if (shp && before > 0 && heardGear(car.gear) > before && share >= shp[4] && last.gh >= 0.5) {
    begin(last, shp, t, 0);
    if (shp[9]) last.sdT = t;
    if (P.clp && t - last.clS < 0.8) {
      // The clutch's pop was this salvo's first.
      last.bN = Math.max(0, last.bN - 1);
      last.bI = 1;
    }
    return;
  }
  const lift = last.ga && last.gh > 0.6 && now.gas < 0.15 && now.clutch < 0.5 && car.gear !== 'N';
  if (lft && lift && share >= lft[4]) begin(last, lft, t, lft[9] ?? 0);
}

/** A long salvo lasts only while the car coasts in gear, and only so long. */
function longSalvoIsOver(salvo: LiftSalvo, age: number, now: EngineFrame): boolean {
  const longest = Math.min(salvo[13] || Number.POSITIVE_INFINITY, popkLftSure() || Number.POSITIVE_INFINITY);
  return now.gas > 0.3 || now.clutch >= 0.5 || now.rpm < (salvo[10] ?? 0) || age > longest;
}

function fire(last: EngineMemory, P: SoundProfile, salvo: LiftSalvo | ShiftSalvo, fade: number, t: number): void {
  const [, , , , , decay, firstHz, laterHz, firstFactor, , , gapGrowth = 1, longestGap] = salvo;
  const first = last.bI === 0;
  const atShift = salvo === P.shp;
  const level = last.bL * (first ? firstFactor || 1 : 1) * between(0.8, 1) * fade;
  if (P.pv) pvAt(P, t, level, first && atShift);
  else if (popkIzin()) {
    last.pop = Math.max(last.pop, level);
    last.popHz = first ? firstHz : laterHz;
  }
  guard(egzPopFx, Math.min(1, level), atShift ? 'shp' : 'salvo');

  last.bL *= decay;
  last.bI++;
  last.bN--;
  if (gapGrowth > 1) last.bG = Math.min(longestGap || 0.5, last.bG * gapGrowth);
  last.bT = t + last.bG * between(0.8, 1.2);
}

function playOn(last: EngineMemory, P: SoundProfile, now: EngineFrame): void {
  if (!last.bA || last.bN <= 0) return;
  let fade = 1;
  const floorRpm = P.lft?.[10];
  if (last.bA === P.lft && floorRpm) {
    if (longSalvoIsOver(P.lft, now.t - last.bS, now)) last.bN = 0;
    fade = 0.35 + 0.65 * clamp01((now.rpm - floorRpm) / (0.8 * P.red[0] - floorRpm));
  }
  if (last.bN > 0 && now.t >= last.bT) fire(last, P, last.bA, fade, now.t);
}

export function salvoEvents(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  last.gh = Math.max(now.gas, last.gh - 1.5 * now.dt);
  if (now.gas > 0.5) last.ga = true;
  if (now.clutch >= 0.5) last.ga = false;
  clutchPop(last, P, car, now);
  beginIfDue(last, P, car, now);
  playOn(last, P, now);
}
