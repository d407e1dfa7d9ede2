/** Asks for what the plane is drawn from: its mesh, or its pictures where there is no 3D. */

import { fieldsOf, isRecord, parseJson } from '../../../core/json';
import { KU_GL, kuGlKur } from '../../../crash3d/gl/context';
import { PLANE_FILES } from '../../../crash3d/plane/files';
import type { PlaneMesh } from '../../../crash3d/plane/format';
import { kuGlCiz, PLANE } from '../../../crash3d/plane/renderer';
import { askAgain, type Load, loadAsset } from '../../../shell/assets';
import { img } from '../../../shell/images';
import { KU } from '../state';
import { loadSprites } from './sprites';
import { kuGlHazir } from './view';

const files = { load: null as Load | null };

/** Tells the game's own file from whatever else a network may answer with. */
export function isPlaneMesh(value: unknown): value is PlaneMesh {
  const { yuksek, parca, doku } = fieldsOf(value);
  return isRecord(yuksek) && isRecord(parca) && typeof doku === 'string';
}

/** So that none of the renderer's making falls into the approach. */
function warmUp(): void {
  if (KU.on && kuGlHazir()) kuGlCiz({ s: 4, lo: false });
}

function loadMesh(): void {
  const atlas = img(PLANE_FILES.atlas);
  if (files.load) {
    askAgain(files.load);
    return;
  }
  atlas.addEventListener('load', warmUp);
  files.load = loadAsset(PLANE_FILES.mesh, (bytes) => {
    const mesh = parseJson(new TextDecoder().decode(bytes));
    if (isPlaneMesh(mesh)) PLANE.KU_GL_VERI = mesh;
    warmUp();
  });
}

/** The number of pictures asked for. */
export function kuSpriteYukle(): number {
  if (!KU_GL.izin || !kuGlKur()) return loadSprites();
  loadMesh();
  return 0;
}
