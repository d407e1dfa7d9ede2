/** Time limits (süre: time, bütçe: budget), worked out for the car that is driven. */

import { clamp01, lerp } from '../../core/math';
import { faultKinds } from '../../drive/faults';
import { levelClimb } from '../../drive/grade';
import { CHAPTERS } from '../../drive/level';
import { hasDropWindow } from '../../drive/signals';
import type { Fare, LevelOptions } from '../../drive/types/level';
import { KMH_PER_MS } from '../../vehicle/constants';
import { carStats } from '../../vehicle/estimator';
import { fuelSim, raceFuelLoad } from '../../vehicle/fuelLoad';
import { V100 } from '../../vehicle/motion';
import { y2Stats } from '../race/botPace';

/** What the budgets need of a car's performance card: seconds to 100 km/h, and top speed in km/h. */
interface Pace {
  t100?: number | null;
  vmax?: number | null;
}

/** Margins of a chapter's first and last level. */
const TIME_M0 = 1.24;
const TIME_M1 = 1.06;
/** Seconds of waiting at a light and at a crossing. */
const LIGHT_WAIT = 3;
const PED_WAIT = 4;
/** A stop is reckoned from at most this speed, m/s, at this deceleration, m/s². */
const STOP_V = 25;
const STOP_AB = 5;
/** Extra seconds for setting down a VIP in a level that has no limit of its own. */
const VIP_EXTRA = 12;
/** Top speeds, m/s: between signals, and with a customer. */
const SIGNALS_V = 45;
const TAXI_V = 38;

const launchRate = (t100: Pace['t100'], scale = 1) => (V100 / Math.max(2.5, t100 || 10)) * Math.max(0.25, scale || 1);
const gripOf = (level: LevelOptions) => Math.min(1, level.grip ?? (level.rain ? 0.72 : 1));
const under = (limit?: number) => (limit ? (0.92 * limit) / KMH_PER_MS : Number.POSITIVE_INFINITY);
const topSpeed = (pace: Pace) => (pace.vmax || 120) / KMH_PER_MS;
/** The best average speed through traffic that flows at `kmh`, m/s. */
const weaving = (kmh: number) => (kmh + 55) / KMH_PER_MS;

/** Seconds to cover a distance from rest: hard up to 100 km/h, gently on to `vTop` (m/s), then cruising. */
export function distTime(distance: number, vTop: number, t100: Pace['t100'], aScale = 1): number {
  const hard = launchRate(t100, aScale);
  const knee = Math.min(vTop, V100);
  let rest = distance - knee ** 2 / (2 * hard);
  if (rest <= 0) return Math.sqrt((2 * distance) / hard);

  const gentle = 0.35 * hard;
  const reached = Math.min(vTop, Math.sqrt(knee ** 2 + 2 * gentle * rest));
  rest -= (reached ** 2 - knee ** 2) / (2 * gentle);
  return knee / hard + (reached - knee) / gentle + rest / vTop;
}

/** By how much the driver must ease off to make the fuel last. */
function thrift(level: LevelOptions, distance: number, ownCar: boolean): number {
  if (level.fuel !== undefined) return 1.2;
  if (!ownCar) return 1;
  const climb = levelClimb(level);
  const shortfall = fuelSim(distance, climb, null).fuel / raceFuelLoad(distance, climb) - 1;
  return shortfall > 0 ? Math.min(1.45, 1 + shortfall * 1.6) : 1;
}

/** Seconds of driving, with the stops at lights and crossings. */
function drivingTime(level: LevelOptions, distance: number, pace: Pace, easing: number): number {
  const { lights = [], peds = [], traf } = level;
  const grip = gripOf(level);
  const snow = level.winter ? 0.94 : 1;
  let vTop =
    Math.min(Math.max(14, topSpeed(pace)), under(level.spdLim), under(level.chainMax)) * (0.55 + 0.45 * grip) * snow;
  if (level.lanes) vTop = Math.min(vTop, weaving((traf?.v0 ?? 50) * (traf?.vx ?? 1)));
  if (lights.length || peds.length) vTop = Math.min(vTop, SIGNALS_V);
  vTop /= easing;
  const aScale = ((0.35 + 0.65 * grip) * snow) / easing;

  const rate = launchRate(pace.t100, aScale);
  const stop = (d: number) => {
    const v = Math.min(vTop, STOP_V, Math.sqrt(2 * rate * Math.max(20, d)));
    return v / (2 * rate) + v / (2 * STOP_AB);
  };
  let seconds = distTime(distance, vTop, pace.t100, aScale) * 1.1;
  for (const { d } of lights) seconds += stop(d) + LIGHT_WAIT;
  for (const { d } of peds) seconds += stop(d) + PED_WAIT;
  return seconds;
}

/** Adds what else holds a driver up. Sums and factors alternate, so the order matters. */
function withDelays(level: LevelOptions, driving: number): number {
  if (level.taxi) return 0;
  const { pileup, stations, ice, gates } = level;
  let seconds =
    driving +
    5 * (pileup?.length ?? 0) +
    (level.polis ? 12 : 0) +
    7 * (stations?.length ?? 0) +
    1.5 * (ice?.length ?? 0);
  if (gates?.length) seconds -= gates.length * gates[0].add * 0.6;
  seconds += 0.09 * levelClimb(level);
  if (level.cargo) seconds *= 1.12;
  if (level.rollLim) seconds += 2;
  for (const { delay } of faultKinds(level.fault ?? {})) seconds *= delay;
  return seconds * (level.tmul ?? 1);
}

/** Whole seconds for a level; `ratio` is its place in its chapter, 0 to 1, and `stOvr` stands in for the player's car. */
export function levelTimeBudget(level: LevelOptions, ratio: number, stOvr?: Pace): number {
  const pace = stOvr ?? carStats(null);
  const { goalDist, spdGoal } = level;
  if (!goalDist) {
    if (!spdGoal) return level.tlim ?? 0;
    const sprint = Math.min(spdGoal / KMH_PER_MS, Math.max(8, topSpeed(pace))) / launchRate(pace.t100);
    return Math.max(4, Math.round(sprint * (1.55 + 0.45 * (1 - Math.min(1, ratio)))));
  }
  const seconds = withDelays(level, drivingTime(level, goalDist, pace, thrift(level, goalDist, !stOvr)));
  return Math.max(12, Math.round(seconds * lerp(TIME_M0, TIME_M1, clamp01(ratio))));
}

/** Whole seconds for a taxi fare; short fares get the wider margin. */
export function fareTimeBudget({ pick, drop }: Fare, level: LevelOptions, pace: Pace = carStats(null)): number {
  const distance = Math.abs(drop - pick);
  let vTop = Math.min(Math.max(14, topSpeed(pace)), under(level.spdLim)) * (0.55 + 0.45 * gripOf(level));
  if (level.lanes) vTop = Math.min(vTop, weaving(level.traf?.v0 ?? 50));
  const seconds =
    distTime(distance, Math.min(vTop, TAXI_V), pace.t100) * 1.35 + 6 + LIGHT_WAIT * (level.lights?.length ?? 0);
  return Math.max(14, Math.round(seconds * (1.9 - Math.min(0.75, distance / 1200)) * (level.tmul || 1)));
}

/** Whether the level ends in the VIP drop window. */
export const sureVip = (ch: number, level: LevelOptions): boolean => hasDropWindow(CHAPTERS[ch].key, level);

/** The time limit of a career level in seconds; 0 when it is untimed. */
export function lvlSureButce(ch: number, idx: number, level = CHAPTERS[ch].levels[idx]): number {
  if (!level.tlim && !sureVip(ch, level)) return 0;
  if (level.y2 !== undefined) return levelTimeBudget(level, 1, y2Stats(level));
  const last = CHAPTERS[ch].levels.length - 1;
  return levelTimeBudget(level, last > 0 ? idx / last : 0) + (level.tlim ? 0 : VIP_EXTRA);
}
