/** The patrol car's mesh, which is fetched with the first mission that needs it and then kept. */

import { type Job, WAITS } from '../core/job';
import { parseJson } from '../core/json';
import { askAgain, type Load, loadAsset } from '../shell/assets';
import { img } from '../shell/images';
import { type CarMesh, isCarMesh } from './gl/meshFormat';
import { pictureComes } from './gl/objects';
import { PATROL_FILES } from './police/pictures.data';

export const patrol = {
  mesh: null as CarMesh | null,
  load: null as Load | null,
};

function arrived(bytes: ArrayBuffer): void {
  const mesh = parseJson(new TextDecoder().decode(bytes));
  if (isCarMesh(mesh)) patrol.mesh = mesh;
}

/** Asks for mesh and atlas, and waits for the mesh. */
export function* patrolMeshComes(): Job {
  img(PATROL_FILES.atlas);
  if (patrol.load) askAgain(patrol.load);
  else patrol.load = loadAsset(PATROL_FILES.mesh, arrived);
  while (!patrol.mesh) yield WAITS;
}

export const patrolAtlasComes = (): Job => pictureComes(PATROL_FILES.atlas);
