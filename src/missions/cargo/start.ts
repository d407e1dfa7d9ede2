/** Starts a run of the daily mission. */

import { guard, report } from '../../core/guard';
import type { Job } from '../../core/job';
import { randomBelow } from '../../core/random';
import { STAGE_JOBS } from '../../crash3d/gl/context';
import { kuPlsKur } from '../../crash3d/police/drivingSprite';
import { type CanvasSize, openCrashStage } from '../../crash3d/police/stage';
import { clearLevel, LS } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { leaveModes } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { weather } from '../../drive/weather/state';
import { ONB } from '../../firstrun/state';
import { mlBegin } from '../../loading/flow';
import { startSeededRoute } from '../../maps/registry';
import { go } from '../../shell/navigation';
import { S } from '../../vehicle/state';
import { MSN } from '../chase/state';
import { ogkIzin } from '../daily/enter';
import { GYZ_BAS_L } from '../eventGates';
import { msn3LoanOn } from '../heist/loan';
import { MSN3 } from '../heist/state';
import { rollIn } from '../rollingStart';
import { setStage } from '../stage';
import { kuMesgul } from './busy';
import { kuFaz } from './outcome';
import { preparePlane } from './plane/load';
import { kuKacisKur, kuZorlukKur } from './police/difficulty';
import { kuKonus } from './radio/dialogue';
import { kuPortreHazir } from './radio/portrait/portrait';
import { kuDuzAc, kuDuzIdx, kuHaritaSec, kuYuvaSec } from './road/start';
import { kuHavaBasla } from './sky/weather';
import { kuSesYukle } from './sound';
import { KU, kuYeni } from './state';
import { KU_CFG as C } from './tuning.data';

const LEAST_REVS = 3000;

export const busyElsewhere = (): boolean => KU.on || MSN.on || MSN3.on || MPR.on || MP.active || ONB.on;

function* prepareRadio(): Job {
  kuSesYukle();
  yield;
  kuPortreHazir('drv');
  yield;
  kuPortreHazir('plt');
}

/** Whatever fails to load here is done without. Where a run is only simulated, there is no page to draw on. */
export function prepareFlight(): void {
  if (!globalThis.document) return;
  STAGE_JOBS.add('plane', preparePlane());
  STAGE_JOBS.add('radio', prepareRadio());
}

export function prepareCrashes(least?: CanvasSize): void {
  if (!globalThis.document) return;
  guard(openCrashStage, least);
  // Asked for only when the first police car is seen, they would come late, and its launcher with them.
  guard(kuPlsKur);
}

/** Puts the run on a map. The plane needs Europe's road flat. */
export function takeRoad(index: number | null, withPlane = true): void {
  KU.harita = index;
  if (withPlane && index !== null && index === kuDuzIdx()) kuDuzAc();
  maps.MAP_FORCE = index;
  try {
    setStage(GYZ_BAS_L, C.lanes);
  } finally {
    maps.MAP_FORCE = null;
  }
}

/** Starts where the plane will find room to land. */
export function takeSlot(): void {
  KU.yuva = kuYuvaSec();
  S.dist = KU.yuva ?? 0;
  LS.trfD += S.dist;
}

/** The car is already on its way. */
export const kuRollStart = (): void => rollIn(C.startKmh, LEAST_REVS);

function begin(): void {
  const nightBefore = weather.NIGHT;
  kuYeni();
  KU.on = true;
  KU.nOnce = nightBefore;
  guard(kuKacisKur);
  prepareCrashes();
  prepareFlight();
  msn3LoanOn();
  clearLevel();
  takeRoad(kuHaritaSec());
  kuHavaBasla(nightBefore);
  // A forced map waits for its seed before it loads the pictures of the place.
  guard(startSeededRoute, randomBelow(2 ** 32));
  takeSlot();
  S.nos = 0;
  kuRollStart();
  kuZorlukKur();
  kuFaz('radio');
  go('game');
  mlBegin('sp');
  kuKonus('radio');
}

/** Starts the daily run, if the service has given permission; true if it runs. */
export function kuStart(): boolean {
  if (!ogkIzin() || busyElsewhere() || kuMesgul()) return false;
  try {
    begin();
    return true;
  } catch (error) {
    report(error);
    leaveModes();
    return false;
  }
}
