/** Rebalances the catalogue once at load. Each pass rounds, and the next builds on the rounded figures. */

import type { Chapter, Level } from '../../drive/types/level';
import { i18n } from '../../i18n/state';
import { distN, spdN } from '../../i18n/units';
import type { ChapterKey } from '../../rules/rewards';
import { levelReward } from '../../rules/rewards';
import {
  gorevSayiDegistir,
  gorevYakitDegistir,
  hasStoredGoal,
  KILOMETRES_U,
  METRES_U,
  SECONDS_U,
  SURE_G0,
  withDragTarget,
  withoutSeconds,
  withSpeedUnit,
} from './goalText';
import { zone } from './rows';

/**
 * Partial, so each reader has to deal with an absent chapter: tighten() falls back to a factor of
 * 0.8, which is what 'dag', 'kis' and 'uzun' get.
 */
type ByChapter = Partial<Record<ChapterKey, number>>;

// biome-ignore format: a table
const TIME_FACTOR: ByChapter = {
  sehir: 0.55, yaris: 0.75, drag: 0.75, egitim: 0.85, taksi: 0.85, serit: 1, sokak: 1, manevra: 1, firtina: 1, polis: 1,
};
/** The chapters that are lengthened: by which factor, and the speed (m/s) at which the added road is timed. */
const EXTENSION: Partial<Record<ChapterKey, { factor: number; cruise: number }>> = {
  egitim: { factor: 1.5, cruise: 12 },
  sehir: { factor: 2.2, cruise: 19 },
  kargo: { factor: 2.2, cruise: 12 },
  dag: { factor: 2, cruise: 10 },
  kis: { factor: 2, cruise: 10 },
  ariza: { factor: 2, cruise: 11 },
  uzun: { factor: 1.6, cruise: 17 },
  usta: { factor: 1.8, cruise: 12 },
};
/**
 * Taxi levels are lengthened ride by ride in stretchFares(). 'taksi' has no entry in EXTENSION, so
 * their other distances stay as written.
 */
const FARE_STRETCH = 1.8;
const FARE_CRUISE = 13;
const NO_RHYTHM: readonly ChapterKey[] = ['drag', 'polis', 'yuz', 'yuz2'];
const RHYTHM_FROM = 1200;

const { round } = Math;

/** Its figures measure the car's performance, so its distance and its seconds stay as they are. */
const isPerformanceTest = (level: Level) => Boolean(level.drag || level.sprint || level.spdGoal);

/** Changes a figure in the goal text and hands back the new value. */
function restate(level: Level, before: number, after: number, units: string): number {
  gorevSayiDegistir(level, before, after, units);
  return after;
}

/**
 * A limit may be written in minutes or in seconds, so both are tried. Minutes are replaced only if
 * both values are whole ones: 300 to 240 turns "5 dk" into "4 dk", while 200 to 150 touches only a
 * figure in seconds.
 */
function restateLimit(level: Level, before: number, after: number): number {
  if (before % 60 === 0 && after % 60 === 0) gorevSayiDegistir(level, before / 60, after / 60, 'dk|dakika');
  return restate(level, before, after, SECONDS_U);
}

/**
 * Rounds to one decimal, as the goal text writes litres, so tank and text agree. The old figure
 * comes in as `before` because level.fuel is already overwritten when the text is searched for it.
 */
function refuel(level: Level, before: number, litres: number): void {
  level.fuel = round(litres * 10) / 10;
  gorevYakitDegistir(level, before, level.fuel);
}

/**
 * Asks for 5% more speed over a shorter distance, each rounded: 100 becomes 105, and a cap of 400
 * m becomes 370 m. The mph figure is converted from the new level.spdGoal, so that line must come
 * second.
 */
function tightenSpeedGoal(level: Level, goal: number): void {
  level.spdGoal = restate(level, goal, round((goal * 1.05) / 5) * 5, KILOMETRES_U);
  if (i18n.SPD_MPH) gorevSayiDegistir(level, spdN(goal), spdN(level.spdGoal), 'mph|миль/ч');
  if (level.goalCap) level.goalCap = restate(level, level.goalCap, round((level.goalCap * 0.92) / 10) * 10, METRES_U);
}

function tighten(level: Level, key: ChapterKey): void {
  // Reads the raw values before anything is written. The numbers are copies and must be stored
  // back through `level`, while `drag`, `sprint`, `brakeTest` and `shifts` are the level's own
  // objects, so writing to them changes the level.
  const { tlim, drag, sprint, brakeTest, spdGoal, shifts, fuel } = level;
  // Takes 12% off, rounded to half seconds: 20 s becomes 17.5 s. `least` stops short targets from
  // dropping too far.
  const quicker = (target: number, least: number) =>
    restate(level, target, Math.max(least, round(target * 0.88 * 2) / 2), SECONDS_U);
  if (tlim) {
    const scaled = tlim * (TIME_FACTOR[key] ?? 0.8);
    // Limits of 120 s or more are rounded to half minutes, shorter ones to seconds: with a factor
    // of 0.8, 200 s becomes 150 s and 90 s becomes 72 s. No limit goes below 8 s.
    level.tlim = restateLimit(level, tlim, Math.max(8, tlim >= 120 ? round(scaled / 30) * 30 : round(scaled)));
  }
  if (drag) drag.target = quicker(drag.target, 8);
  if (sprint) sprint.target = quicker(sprint.target, 6);
  if (brakeTest) brakeTest.d = restate(level, brakeTest.d, Math.max(20, round(brakeTest.d * 0.9)), METRES_U);
  if (spdGoal) tightenSpeedGoal(level, spdGoal);
  if (shifts) shifts.need = restate(level, shifts.need, shifts.need + 1, 'kusursuz|hatasiz');
  if (fuel && fuel > 0.3 && fuel < 3) refuel(level, fuel, Math.max(0.4, fuel * (key === 'sehir' ? 0.8 : 0.92)));
  for (const ride of level.taxi?.fares ?? []) {
    if (ride.tmax) ride.tmax = restate(level, ride.tmax, Math.max(10, round(ride.tmax * 0.85)), SECONDS_U);
  }
}

function stretchFares(level: Level): void {
  for (const ride of level.taxi?.fares ?? []) {
    const length = ride.drop - ride.pick;
    if (ride.pick > 0) ride.pick = round(ride.pick * FARE_STRETCH);
    ride.drop = round(ride.drop * FARE_STRETCH);
    // Only the growth of the ride itself earns time, not the longer way to the passenger. A ride
    // from 0 to 500 m now ends at 900 m; the extra 400 m at 13 m/s turn 50 s into 81 s.
    const added = ride.drop - ride.pick - length;
    if (ride.tmax) ride.tmax = restate(level, ride.tmax, round(ride.tmax + added / FARE_CRUISE), SECONDS_U);
  }
}

/**
 * Moves everything that stands at a distance along with the road; slopes keep their steepness, as
 * only the first number of a profile point changes. The objects are altered in place, so two
 * levels must not share one, or it would be moved twice.
 */
function stretchPlaces(level: Level, factor: number): void {
  const further = (d: number) => round(d * factor);
  for (const thing of [level.lights, level.peds, level.pileup].flatMap((things) => things ?? []))
    thing.d = further(thing.d);
  for (const patch of level.ice ?? []) Object.assign(patch, zone(further(patch.a), further(patch.b)));
  for (const point of level.profile ?? []) point[0] = further(point[0]);
  if (level.stations) level.stations = level.stations.map(further);
}

function extend(level: Level, key: ChapterKey): void {
  // Must come before the return below, which taxi levels take for want of an EXTENSION entry.
  if (key === 'taksi') stretchFares(level);
  const extension = EXTENSION[key];
  const { goalDist, tlim, fuel } = level;
  if (!extension || !goalDist || isPerformanceTest(level)) return;

  // The extra road is timed at the chapter's cruising speed, and city levels also get 5 s a light
  // and 6 s a pedestrian entry. A city road of 900 m becomes 2000 m; with two lights and one such
  // entry a limit of 60 s grows by 57.9 + 16 to 134 s.
  const longer = round((goalDist * extension.factor) / 50) * 50;
  const added = longer - goalDist;
  level.goalDist = restate(level, goalDist, longer, METRES_U);
  // Below 1000 m a goal is not searched for kilometres; from there on it may be written either
  // way, so both forms are tried.
  if (goalDist >= 1000) {
    gorevSayiDegistir(level, goalDist / 1000, longer / 1000, KILOMETRES_U);
    if (i18n.SPD_MPH) gorevSayiDegistir(level, distN(goalDist / 1000), distN(longer / 1000), 'MI|mi|миль|मील|英里');
  }
  const city = key === 'sehir';
  const waiting = city ? 5 * (level.lights?.length ?? 0) + 6 * (level.peds?.length ?? 0) : 0;
  if (tlim) level.tlim = restateLimit(level, tlim, round(tlim + added / extension.cruise + waiting));
  if (fuel) refuel(level, fuel, fuel + added * (city ? 0.00115 : 0.0013));
  stretchPlaces(level, extension.factor);
}

function finishGoalText(level: Level): void {
  if (!hasStoredGoal(level)) return;
  // The real limit depends on the car, so the text only says that there is one.
  if (level.tlim && level.goalDist && !isPerformanceTest(level)) level.g = `${withoutSeconds(level.g)} ⏱`;
  if (level.drag) level.g = withDragTarget(level.g, level.drag.target);
  level.g = withSpeedUnit(level.g);
}

/** A long level gets something to do half-way: a jam in its traffic, or a hump in its flat road. */
function addRhythm(level: Level, key: ChapterKey): void {
  // Without a distance the level counts as 0 m long and is left alone. The lower bound also keeps
  // the hump in order: on 1200 m its points lie at 480, 600, 740 and 860 m, all before the finish.
  // An existing `profile` or `grade` is never replaced.
  const { goalDist = 0 } = level;
  if (NO_RHYTHM.includes(key) || goalDist < RHYTHM_FROM) return;
  if (level.park || level.sprint || level.spdGoal || level.rhythm) return;
  level.rhythm = 1;
  const mid = round(goalDist * 0.5);
  if (level.traf) level.traf.jam = { d: mid, len: round(goalDist * 0.16), gapK: 0.55 };
  else if (!level.profile && !level.grade) {
    // biome-ignore format: one road
    level.profile = [[0, 0], [mid - 120, 0], [mid, 0.055], [mid + 140, -0.045], [mid + 260, 0], [goalDist, 0]];
  }
}

function quickenTraffic({ traf }: Level, key: ChapterKey): void {
  if (!traf || (key !== 'serit' && key !== 'sokak')) return;
  traf.vx = 1.1;
  if (key === 'sokak') traf.rel = true;
}

function rememberGoal(level: Level): void {
  if (hasStoredGoal(level)) SURE_G0.set(level, level.g);
}

/**
 * The order matters. The raw text is saved before anything rewrites it. Tightening comes before
 * extending, or its factor would also cut the time granted for added road. The goal text is
 * finished after both, because they find their old figures in it, and the rhythm is placed last of
 * these at the middle of the final distance.
 */
const PASSES = [rememberGoal, tighten, extend, finishGoalText, addRhythm, quickenTraffic];

export function runLoadPasses(chapters: Chapter[]): void {
  for (const { key, levels } of chapters) {
    for (const [idx, level] of levels.entries()) {
      // The reward follows from the chapter and the place in its list and replaces whatever the
      // row held, so moving a level within its chapter can change what it pays.
      level.r = levelReward(key, idx);
      for (const pass of PASSES) pass(level, key);
    }
  }
}
