/** Builds what a crash needs as the chase starts, so that none of it falls into the crash's first frame. */

import type { Job } from '../../../core/job';
import { kuGlBirak, STAGE_JOBS } from '../../../crash3d/gl/context';
import { A3D, registerPatrolCar } from '../../../crash3d/models';
import { patrolAtlasComes, patrolMeshComes } from '../../../crash3d/patrolMesh';
import { openCrashStage } from '../../../crash3d/police/stage';
import { KU, kuYeni } from '../../cargo/state';
import { MSN } from '../state';
import { PATROL_MODEL } from './posed';
import { kzsHazirla } from './sound';
import { POLIS2_KU } from './wreck';

/** While the cargo mission runs, the shared context is its own. */
function msnKuHazirla(): void {
  MSN.kuOwn = POLIS2_KU.on && !KU.on;
  if (!MSN.kuOwn) return;
  kuYeni();
  openCrashStage();
}

function msnKuBirak(): void {
  if (!MSN.kuOwn) return;
  MSN.kuOwn = false;
  kuGlBirak();
  KU.fx.length = 0;
}

function* preparePatrolCar(): Job {
  yield* patrolMeshComes();
  kzsHazirla();
  yield;
  yield* A3D.hazirla(PATROL_MODEL);
  yield* patrolAtlasComes();
  A3D.hazir(PATROL_MODEL);
}

/** Where a chase is only simulated, there is no page to draw on. */
export function prepareCrashes(): void {
  if (!globalThis.document) return;
  registerPatrolCar();
  msnKuHazirla();
  STAGE_JOBS.add(PATROL_MODEL, preparePatrolCar());
}

export function releaseCrashes(): void {
  STAGE_JOBS.cancel(PATROL_MODEL);
  msnKuBirak();
  A3D.birak(PATROL_MODEL);
}
