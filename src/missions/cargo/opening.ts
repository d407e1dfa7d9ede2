/** What the daily flight and the fugitive series begin with. */

import { guard } from '../../core/guard';
import type { Job } from '../../core/job';
import { STAGE_JOBS } from '../../crash3d/gl/context';
import { kuPlsKur } from '../../crash3d/police/drivingSprite';
import { type CanvasSize, openCrashStage } from '../../crash3d/police/stage';
import { LS } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { lsGet } from '../../shell/storage';
import { S } from '../../vehicle/state';
import { GYZ_BAS_L } from '../eventGates';
import { rollIn } from '../rollingStart';
import { setStage } from '../stage';
import { GOREV, missions } from '../state';
import { kuEmpKur } from './harpoon/attempt';
import { kuPortreHazir } from './hud/radio/portrait';
import { preparePlane } from './plane/load';
import { KU_ZOR } from './police.data';
import { kuDuzAc, kuDuzIdx, kuYuvaSec } from './road/start';
import { kuSesYukle } from './sound';
import { KU } from './state';
import { KU_CFG as C, KU_MZ } from './tuning.data';
import type { Difficulty } from './types';

/** The server's number of a hard mission. */
const HARD = 2;
const LEAST_REVS = 3000;

/** The choice for a run that begins: the server's for a daily mission, else the stored one. */
function kuMzOku(): Difficulty {
  const run = GOREV.oturum;
  const hard = missions.OGK_GIR && run?.gorev === 'kargo' ? run.sev === HARD : lsGet(KU_MZ.anahtar) === 'zor';
  return hard ? 'zor' : 'kolay';
}

/** The level's difficulty, or a developer's setting, which no screen writes; null for the escape without one. */
function kuZorSec(): Difficulty | null {
  const { difficulty } = KU.variant;
  if (difficulty) return difficulty;
  const setting = lsGet('zq_kargo_zor');
  if (setting === 'eski') return null;
  return setting === 'z' || setting === 'zor' ? 'zor' : 'kolay';
}

/** Sets the escape up, once the record is new and has its variant. */
export function kuKacisKur(): void {
  KU.mz = kuMzOku();
  KU.zor = kuZorSec();
  KU.zorV = KU.zor && KU_ZOR[KU.zor];
  kuEmpKur();
}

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
