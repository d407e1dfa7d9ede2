/** Builds what police wrecks need as a mission starts, so that none of it falls into a crash's first frame. */

import type { Job } from '../../core/job';
import { KU_GL, kuGlKur } from '../gl/context';
import { kuKzsHazirla } from '../sound/placed';
import { fewEffects } from '../view';
import { kuPlNokta } from './ground';
import { kuPlHazir, kuPlKur } from './renderer';
import { kuPlHavuz, kuPlSifirla } from './state';

/** The 3D context comes first: later it would wait until the graphics chip has painted what the loading screen prepares. */
export function openCrashStage(): void {
  if (KU_GL.izin) kuGlKur();
  kuKzsHazirla();
  kuPlSifirla();
  kuPlHavuz();
}

/** Sets up what the police cars' mesh is needed for, once that has come. */
export function* warmWrecks(): Job {
  if (!kuPlKur()) return;
  yield;
  if (!kuPlHazir()) return;
  yield;
  kuPlNokta(fewEffects());
}
