/** Builds what a crash needs as the chase starts, so that none of it falls into the crash's first frame. */

import { KU_GL, kuGlBirak, kuGlKur } from '../../../crash3d/gl/context';
import { A3D, registerPatrolCar } from '../../../crash3d/models';
import { loadPatrolMesh } from '../../../crash3d/patrolMesh';
import { kuPlNokta } from '../../../crash3d/police/ground';
import { kuPlHazir } from '../../../crash3d/police/renderer';
import { kuPlHavuz, kuPlSifirla } from '../../../crash3d/police/state';
import { kuKzsHazirla } from '../../../crash3d/sound/placed';
import { freshStage, STAGE } from '../../../crash3d/state';
import { fewEffects } from '../../../crash3d/view';
import { KU } from '../../state';
import { MSN } from '../state';
import { PATROL_MODEL } from './posed';
import { kzsHazirla } from './sound';
import { POLIS2_KU } from './wreck';

/** While the cargo mission runs, the shared context is its own. */
function msnKuHazirla(): void {
  MSN.kuOwn = POLIS2_KU.on && !KU.on;
  if (!MSN.kuOwn) return;
  Object.assign(STAGE, freshStage());
  kuKzsHazirla();
  if (KU_GL.izin) kuGlKur();
  kuPlSifirla();
  kuPlHavuz();
}

function msnKuBirak(): void {
  if (!MSN.kuOwn) return;
  MSN.kuOwn = false;
  kuGlBirak();
  STAGE.fx.length = 0;
}

function warmUp(): void {
  if (!MSN.on) return;
  if (MSN.kuOwn && kuPlHazir()) kuPlNokta(fewEffects());
  A3D.hazirla(PATROL_MODEL);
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
