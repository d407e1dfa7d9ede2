/** Asks for what the plane is drawn from: its mesh, or its pictures where there is no 3D. */

import { type Job, WAITS } from '../../../core/job';
import { fieldsOf, isRecord, parseJson } from '../../../core/json';
import { contextOpens, KU_GL, kuGlKur } from '../../../crash3d/gl/context';
import { pictureComes } from '../../../crash3d/gl/objects';
import { PLANE_FILES } from '../../../crash3d/plane/files';
import type { PlaneMesh } from '../../../crash3d/plane/format';
import { kuGlCiz, PLANE, planePainter } from '../../../crash3d/plane/renderer';
import { askAgain, type Load, loadAsset } from '../../../shell/assets';
import { img } from '../../../shell/images';
import { loadSprites } from './sprites';
import { kuGlHazir } from './view';

const files = { load: null as Load | null };

/** Tells the game's own file from whatever else a network may answer with. */
export function isPlaneMesh(value: unknown): value is PlaneMesh {
  const { yuksek, parca, doku } = fieldsOf(value);
  return isRecord(yuksek) && isRecord(parca) && typeof doku === 'string';
}

function arrived(bytes: ArrayBuffer): void {
  const mesh = parseJson(new TextDecoder().decode(bytes));
  if (isPlaneMesh(mesh)) PLANE.KU_GL_VERI = mesh;
}

function loadMesh(): void {
  img(PLANE_FILES.atlas);
  if (files.load) askAgain(files.load);
  else files.load = loadAsset(PLANE_FILES.mesh, arrived);
}

/** The number of pictures asked for. */
export function kuSpriteYukle(): number {
  if (!KU_GL.izin || !kuGlKur()) return loadSprites();
  loadMesh();
  return 0;
}

/** Whether there will be 3D is known once the context has been tried. None of the renderer's making falls into the approach. */
export function* preparePlane(): Job {
  yield* contextOpens();
  kuSpriteYukle();
  if (!KU_GL.ok) return;
  while (!PLANE.KU_GL_VERI) yield WAITS;
  planePainter();
  yield;
  yield* pictureComes(PLANE_FILES.atlas);
  const isReady = kuGlHazir();
  yield;
  if (isReady) kuGlCiz({ s: 4, lo: false });
}
