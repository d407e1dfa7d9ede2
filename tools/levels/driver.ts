/** A driver that plays the running career level with the player's own controls, one frame at a time. */

import { markStart } from '../../src/career/levels/rules';
import { activeLevel, career, curChapterKey, LS, levelOver } from '../../src/drive/level';
import { hasDropWindow } from '../../src/drive/signals';
import type { Level } from '../../src/drive/types/level';
import { KU } from '../../src/missions/cargo/state';
import { CLIMB_NOCHAIN, KMH_PER_MS } from '../../src/vehicle/constants';
import { S } from '../../src/vehicle/state';
import { cab } from './controls';
import { escapeStep } from './escape';
import { brakingLimit, carryOut, engineRuns, standStill } from './feet';
import type { Limits } from './pace';
import { downTo, forCameras, forSignals, forTraffic } from './pace';
import { pursueStep } from './pursuit';
import { steer } from './steering';

/** How a level is gone about. */
export interface Style {
  name: string;
  /** Top speed in m/s, hardest acceleration in m/s², and the share of the rev ceiling at which to change up. */
  cruise: number;
  accel: number;
  shiftAt: number;
  /** Stops at the fuel stations; fits chains wherever they are offered; fires the nitro. */
  refuels?: boolean;
  chains?: boolean;
  nitro?: boolean;
  /** Takes the camera's penalty instead of braking for it. */
  ignoresCameras?: boolean;
  /** Heeds nothing at all. */
  reckless?: boolean;
}

export const FLAT_OUT: Style = { name: 'flat out', cruise: 200, accel: 50, shiftAt: 0.95 };

const REACTION_T = 0.2;
const MANOEUVRE_V = 4.5;
/** Coolant at which to lift off, and at which to go on, °C. */
const TOO_HOT = 116.5;
const COOL_AGAIN = 114;
const REV_BAND_LESSON = 10;

let coolingDown = false;

function waitsForGreen(level: Level): boolean {
  if (level.drag) return LS.dragGo === null || LS.t < LS.dragGo + REACTION_T;
  return LS.t0y !== null && (!LS.green || S.time < LS.t0y + REACTION_T);
}

function nextStation({ stations = [], fuel = 2, goalDist = 0 }: Level): number | undefined {
  const tank = S.fuel ?? 0;
  const lasts = tank > 1.1 * S.fuelLpm * (goalDist - S.dist) && S.dist > 200;
  return LS.fueling || !lasts ? stations.find((place) => place > S.dist - 6 && tank < fuel - 0.05) : undefined;
}

/** Where the car has to come to rest next, if anywhere. */
function destination(level: Level, style: Style): number | undefined {
  const ride = level.taxi?.fares[LS.fare];
  if (ride) return LS.phase === 'pick' ? ride.pick : ride.drop;
  if (level.park) return level.park.c;
  if (level.init === markStart) return -100;
  if (LS.wasFast || LS.ph > 0) return S.dist;
  if (hasDropWindow(curChapterKey(), level)) return (level.goalDist ?? 0) + 2;
  return style.refuels ? nextStation(level) : undefined;
}

function limitsFor(level: Level, style: Style): Limits {
  const comfort = S.cargo ? 0.95 * S.cargo.limit : level.taxi ? 4.8 : Number.POSITIVE_INFINITY;
  const signs = Math.min(level.spdLim ?? 999, S.chain ? (level.chainMax ?? 999) : 999);
  return {
    accel: Math.min(style.accel, comfort),
    braking: Math.max(1, Math.min(0.75 * brakingLimit(), 0.85 * comfort)),
    cruise: Math.min(style.cruise, (signs - 2.5) / KMH_PER_MS),
  };
}

function tooHot({ oilLim = 999 }: Level): boolean {
  const margin = coolingDown ? 3 : 1.5;
  coolingDown = S.speed > 8 && (S.waterT > (coolingDown ? COOL_AGAIN : TOO_HOT) || S.oilT > oilLim - margin);
  return coolingDown;
}

function fitChains(level: Level, style: Style): void {
  const steepest = Math.max(level.grade ?? 0, ...(level.profile ?? []).map(([, grade]) => grade));
  const wanted = Boolean(style.chains || level.check || steepest > CLIMB_NOCHAIN);
  if (S.chain !== wanted) cab.controls.toggleChains();
}

/** Works the controls for the coming physics step. */
export function driveStep(style = FLAT_OUT): void {
  if (KU.on && !KU.res) {
    escapeStep();
    return;
  }
  const level = activeLevel();
  if (!level || levelOver()) return;
  if (level.takip) {
    pursueStep();
    return;
  }
  if (level.chainOk && !LS.clockOn) fitChains(level, style);
  if (!engineRuns()) return;
  if (style.reckless) {
    carryOut({ dir: 1, accel: style.accel, shiftAt: style.shiftAt });
    return;
  }
  if (curChapterKey() === 'egitim' && career.LEVEL?.idx === REV_BAND_LESSON) {
    standStill(0.84);
    return;
  }
  if (waitsForGreen(level)) {
    standStill(0.6);
    return;
  }

  const stop = destination(level, style);
  const gap = stop === undefined ? Number.POSITIVE_INFINITY : stop - S.dist;
  if (Math.abs(gap) < (level.park ? 0.12 : 1.5) || (LS.fueling && S.speed === 0)) {
    standStill();
    return;
  }
  const dir = gap < 0 ? -1 : 1;
  const limits = limitsFor(level, style);
  const cruise = dir < 0 || level.park ? MANOEUVRE_V : limits.cruise;
  const accel = Math.min(
    tooHot(level) ? -1 : limits.accel,
    1.5 * (cruise - Math.abs(S.speed)),
    stop === undefined ? limits.accel : downTo(0, Math.abs(gap), level.park ? 0.8 : limits.braking),
    dir > 0 ? forSignals(level, limits) : limits.accel,
    style.ignoresCameras ? limits.accel : forCameras(limits.braking),
    forTraffic(limits.braking),
  );
  steer(cruise);
  if (style.nitro && S.nos && S.speed > 33 && accel > 5) cab.controls.nitro();
  carryOut({ dir, accel, shiftAt: style.shiftAt });
}
