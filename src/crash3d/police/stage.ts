/** Builds what police wrecks need as a mission starts, so that none of it falls into a crash's first frame. */

import { KU_GL, kuGlKur } from '../gl/context';
import { kuKzsHazirla } from '../sound/placed';
import { fewEffects } from '../view';
import { kuPlNokta } from './ground';
import { kuPlHazir } from './renderer';
import { kuPlHavuz, kuPlSifirla } from './state';

export function openCrashStage(): void {
  kuKzsHazirla();
  if (KU_GL.izin) kuGlKur();
  kuPlSifirla();
  kuPlHavuz();
}

/** Works out what the police cars' mesh is needed for, once that has come. */
export function warmWrecks(): void {
  if (kuPlHazir()) kuPlNokta(fewEffects());
}
