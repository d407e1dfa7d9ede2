/** Builds what a crash needs as the chase starts, so that none of it falls into the crash's first frame. */

import type { Job } from '../../../core/job';
import { kuGlBirak } from '../../../crash3d/gl/context';
import { A3D, registerPatrolCar } from '../../../crash3d/models';
import { loadPatrolMesh } from '../../../crash3d/patrolMesh';
import { openCrashStage, warmWrecks } from '../../../crash3d/police/stage';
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

function* warmUp(): Job {
  const jobs = [...(MSN.kuOwn ? [warmWrecks()] : []), A3D.hazirla(PATROL_MODEL)];
  for (const job of jobs) {
    while (MSN.on && !job.next().done) yield;
    yield;
  }
}

/** Where a chase is only simulated, there is no page to draw on. */
export function prepareCrashes(): void {
  if (!globalThis.document) return;
  registerPatrolCar();
  kzsHazirla();
  msnKuHazirla();
  loadPatrolMesh(warmUp);
}

export function releaseCrashes(): void {
  msnKuBirak();
  A3D.birak(PATROL_MODEL);
}
