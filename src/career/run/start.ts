/** Starts a career level: the gates, then the run built from the level's record. */

import { playNetRequire } from '../../account/hooks';
import { guard } from '../../core/guard';
import { faultKinds } from '../../drive/faults';
import { levelClimb, ROUTE_SLICES } from '../../drive/grade';
import { LNS, LONG_AGO, newTraffic, SOKAKMP } from '../../drive/lanes';
import { CHAPTERS, career, clearLevel, curChapterKey, LS, resetLS } from '../../drive/level';
import { roadGrade } from '../../drive/maps/zones';
import { leaveModes } from '../../drive/mode';
import { TONE } from '../../drive/tone';
import { firstClusterGap, openLanes, pickOne } from '../../drive/traffic';
import type { Level } from '../../drive/types/level';
import type { RunState } from '../../drive/types/run';
import { weather } from '../../drive/weather/state';
import { nitroDailyCheck, spNitroPaid } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { decimalText, labelled, unitSign } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { mlBegin } from '../../loading/flow';
import { kopruIstAyar } from '../../maps/placement/stations';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { lsSet } from '../../shell/storage';
import { fuelSetup, POLIS_FUEL_MUL } from '../../vehicle/fuelLoad';
import { showMsg } from '../../vehicle/message';
import { trfPaint } from '../../vehicle/paints';
import { myZQR } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { startMissionLevel } from '../hooks';
import { Y2_ZQR_MIN } from '../levels/championships';
import { polisSetup } from '../police/pursuit';
import { openPick } from '../progress/daily';
import { lvlDone } from '../progress/progress';
import { y2Blocked, y2RecText } from '../race/botPace';
import { raceSetup, y2Setup, y100Setup } from '../race/setup';
import { Y2W } from '../state';
import { fareTimeBudget, lvlSureButce } from './budget';
import { lvlSureAciklama } from './budgetText';
import { resetRunFor } from './reset';

/** A passenger bears this much more jolting (sarsıntı) than the level says. */
export const VIP_SARSINTI_TOL = 1.1;

/**
 * 'hatch' stands twice, so an even pick takes it two times in three.
 */
const PILEUP_CARS = ['hatch', 'honda', 'hatch'];

function refuseRating(): void {
  if (shell.SCREEN === 'levels') Y2W.on = true;
  else showMsg(_L('ZQR {a} / EN AZ {b}').replace('{a}', `${myZQR()}`).replace('{b}', `${Y2_ZQR_MIN}`), TONE.warn, 2.6);
}

/** Back to the list: the mission that runs this series has refused the level. */
function refuseSeries(): void {
  // A `kacak` level has already been entered by the time its mission refuses, so it has to be
  // cleared again.
  clearLevel();
  go('levels');
}

/**
 * Runs after `resetRunFor`, whose reset of the car and lanes would otherwise undo parts of what is
 * set here.
 */
function enterLevel(ch: number, idx: number, level: Level): void {
  const { key } = CHAPTERS[ch];
  clearLevel();
  career.LEVEL = { ch, idx };
  // The level screen opens at the chapter in which the player is getting on.
  if (!lvlDone(key, idx)) lsSet('zq_lvch', key);
  if (spNitroPaid()) {
    nitroDailyCheck();
    // All or nothing: a full charge while the allowance lasts, else none.
    S.nos = NITROD.left > 0 ? 1 : 0;
  }
  // Both flags are written each time, so no weather carries over from the last level. Rain wins: a
  // level with both is only `RAINY`.
  weather.RAINY = Boolean(level.rain);
  weather.KAPALI = !level.rain && Boolean(level.overcast);
  resetLS();
  // Comes after `resetLS`, so that the pick goes into the fresh record.
  LS.pick = openPick(key, idx) ?? null;
}

/**
 * A tank that the level names, even 0, is taken as it is. Otherwise a goal distance outside the
 * 'egitim' chapter gets a computed one, and with neither the tank stays as the reset left it.
 * `curChapterKey` needs the level to be entered first.
 */
function fillTank(level: Level): void {
  if (level.fuel !== undefined) {
    S.fuel = S.fuelCap = level.fuel;
    S.fuelLegacy = true;
    S.fuelGoal = level.goalDist ?? 0;
  } else if (level.goalDist && curChapterKey() !== 'egitim') {
    fuelSetup(level.goalDist, levelClimb(level), level.polis ? POLIS_FUEL_MUL : 1);
    // `fuelMin` is a floor for the computed tank: 1.2 with a minimum of 1.5 becomes 1.5, filled to
    // the top.
    if (level.fuelMin && S.fuelCap < level.fuelMin) S.fuel = S.fuelCap = level.fuelMin;
  }
}

function prepareCar(level: Level): void {
  const { cargo, hotBrakes, hotOil, fault = {} } = level;
  S.grade = level.grade ? roadGrade(0) : 0;
  fillTank(level);
  if (cargo)
    S.cargo = {
      hp: 100,
      limit: cargo.limit * VIP_SARSINTI_TOL,
      min: cargo.min ?? 60,
      spinX: cargo.spinX ?? 1,
      warnT: 0,
    };
  if (hotBrakes) S.brakeT = hotBrakes;
  if (hotOil) {
    S.oilT = hotOil;
    // Water starts at most 12 degrees below hot oil: oil at 120 gives at least 108, and warmer
    // water stays.
    S.waterT = Math.max(S.waterT, hotOil - 12);
  }
  // Faults come last, so their fields win over those set above.
  for (const { car } of faultKinds(fault)) Object.assign(S, car(fault));
}

/**
 * Fills all lanes but `free` with `deep` cars each, from `d` back towards the start at half a
 * `JAM_STEP` apart. With `deep` 3 they stand at d, d - step / 2 and d - step. `free` must be an
 * index below `LNS.lanes`, or no gap is left.
 */
function placePileUp(d: number, free: number, deep: number): void {
  for (let lane = 0; lane < LNS.lanes; lane++) {
    if (lane === free) continue;
    for (let place = 0; place < deep; place++) {
      const model = pickOne(PILEUP_CARS, Math.random());
      const stopped = newTraffic(d - (place * SOKAKMP.JAM_STEP) / 2, lane, 0, model, trfPaint(Math.random()));
      stopped.q = 1;
      // Only the rearmost car of a lane, the first that the player reaches, is marked.
      stopped.wreck = place === deep - 1 ? 1 : 0;
      LNS.trf.push(stopped);
    }
  }
  LNS.jams.push({ d, free, tail: [], warnT: LONG_AGO });
}

/**
 * The lanes are opened first, because `placePileUp` counts up to `LNS.lanes`.
 */
function buildLaneRoad(level: Level, lanes: number): void {
  openLanes(lanes);
  // Championship 150 is the same race for everybody.
  LS.trfD = level.y2 === undefined ? firstClusterGap() : 200;
  // Each trap is copied, so `hit` and `warned` belong to this run and the level's own record stays
  // unmarked.
  LS.radar = (level.radar ?? []).map((trap) => ({ ...trap, hit: 0, warned: 0 }));
  // `free` is compared with whole lane numbers, so a fraction is cut off: 1.5 means lane 1.
  for (const { d, free = 0, deep = SOKAKMP.JAM_DEEP } of level.pileup ?? []) placePileUp(d, Math.trunc(free), deep);
  if (level.polis) polisSetup(level);
}

/**
 * Sums the height gained slice by slice, taking the grade at each slice's middle: a grade of 0.05
 * over 10 m adds 0.5. The list has one entry more than there are slices and starts at 0, so `mn`
 * is never above 0 and `mx` never below.
 */
function elevation(goalDist: number): RunState['elev'] {
  const slice = goalDist / ROUTE_SLICES;
  const heights = [0];
  for (let i = 0; i < ROUTE_SLICES; i++) heights.push(heights[i] + roadGrade((i + 0.5) * slice) * slice);
  return { a: heights, mn: Math.min(...heights), mx: Math.max(...heights) };
}

function buildRun(ch: number, idx: number, level: Level): void {
  guard(kopruIstAyar, level);
  prepareCar(level);
  // One budget for each fare, in the same order, because taxi work looks both up by `LS.fare`.
  if (level.taxi) LS.fareT = level.taxi.fares.map((ride) => fareTimeBudget(ride, level));
  // The race set-ups write lanes, traffic and gates into the record, so they come before the road.
  if (level.y2 !== undefined) y2Setup(level);
  else if (level.y100 !== undefined) y100Setup(level);
  else if (level.race) raceSetup(level);
  if (level.lanes) buildLaneRoad(level, level.lanes);
  if (level.profile && level.goalDist) LS.elev = elevation(level.goalDist);
  level.init?.();
  // Set last, so this limit replaces any that a race set-up or `init` wrote.
  LS.tlim = lvlSureButce(ch, idx, level);
}

/**
 * Reads the time limit and the tank, so the run must be built before. The tank is named only if it
 * was computed, not if the level fixed it.
 */
function announce(ch: number, idx: number, level: Level): void {
  const rating = level.y2 === undefined ? '' : `  ${y2RecText(level)}`;
  const tank = S.fuel !== null && !S.fuelLegacy ? `  ⛽${decimalText(S.fuelCap, 2)} ${unitSign('L')}` : '';
  showMsg(labelled(`${_L('BÖLÜM ')}${idx + 1}`, lvlSureAciklama(ch, idx, LS.tlim)) + rating + tank, TONE.info, 3.5);
}

/** Starts level `idx` of chapter `ch`, unless the car's rating or the network bars it. */
export function startLevel(ch: number, idx: number): void {
  // An unknown chapter or index ends the start silently.
  const level = CHAPTERS[ch]?.levels[idx];
  if (!level) return;
  if (level.y2 !== undefined && y2Blocked()) {
    refuseRating();
    return;
  }
  // The callback starts over from the top, so the rating is checked again. Both gates stand before
  // `leaveModes`: a refused start leaves the current mode alone.
  if (!playNetRequire(() => startLevel(ch, idx))) return;
  leaveModes();
  career.PARK_HINT_ON = career.PARK_HINT_LEVEL?.ch === ch && career.PARK_HINT_LEVEL.idx === idx;
  // A `takip` level goes to its mission before anything is reset or entered here; a `kacak` level
  // does so after both. Neither reaches `buildRun`.
  if (level.takip) {
    if (!startMissionLevel(ch, idx)) refuseSeries();
    return;
  }

  resetRunFor(level);
  enterLevel(ch, idx, level);
  if (level.kacak) {
    if (!startMissionLevel(ch, idx)) refuseSeries();
    return;
  }
  buildRun(ch, idx, level);
  go('game');
  mlBegin('sp');
  announce(ch, idx, level);
}
