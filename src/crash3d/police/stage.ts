/** Builds what police wrecks need as a mission starts, so that none of it falls into a crash's first frame. */

import { type Job, WAITS } from '../../core/job';
import { contextOpens, KU_GL, kuGlKur, STAGE_JOBS } from '../gl/context';
import { patrolAtlasComes, patrolMeshComes } from '../patrolMesh';
import { kuKzsHazirla } from '../sound/placed';
import { fewEffects } from '../view';
import { kuPlNokta } from './ground';
import { kuPlHazir, kuPlKur, kuPlTuval } from './renderer';
import { kuPlHavuz, kuPlSifirla } from './state';

/** In pixels. */
export type CanvasSize = Record<'w' | 'h', number>;

/** To open a context takes a slow device a whole frame, and so does making it larger. The frame of the start is full. */
function* openContext(least?: CanvasSize): Job {
  yield WAITS;
  if (KU_GL.izin) kuGlKur();
  yield;
  if (least) kuPlTuval(least.w, least.h);
}

/** The 3D context comes first: later it would wait until the graphics chip has painted what the loading screen prepares. */
export function openCrashStage(least?: CanvasSize): void {
  STAGE_JOBS.add('context', openContext(least));
  STAGE_JOBS.add('wrecks', warmWrecks());
  kuPlSifirla();
  kuPlHavuz();
}

/** Sets up what the police cars' mesh is needed for, once that has come. */
function* warmWrecks(): Job {
  yield* patrolMeshComes();
  kuKzsHazirla();
  yield* contextOpens();
  if (!kuPlKur()) return;
  yield;
  kuPlNokta(fewEffects());
  yield* patrolAtlasComes();
  kuPlHazir();
}
