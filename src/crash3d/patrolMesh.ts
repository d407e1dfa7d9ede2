/** The patrol car's mesh, which is fetched with the first mission that needs it and then kept. */

import type { Job } from '../core/job';
import { parseJson } from '../core/json';
import { askAgain, type Load, loadAsset } from '../shell/assets';
import { img } from '../shell/images';
import { inSpareTime } from '../shell/spareTime';
import { type CarMesh, isCarMesh } from './gl/meshFormat';
import { PATROL_FILES } from './police/pictures.data';

export const patrol = {
  mesh: null as CarMesh | null,
  load: null as Load | null,
  /** Who is told when a file has come. */
  waiting: () => {},
};

function arrived(bytes: ArrayBuffer): void {
  const mesh = parseJson(new TextDecoder().decode(bytes));
  if (isCarMesh(mesh)) patrol.mesh = mesh;
  patrol.waiting();
}

/**
 * Asks for mesh and atlas. `warmUp` is begun now and as each comes, so that nothing is left for a crash's first frame.
 * Each of its steps has its turn between two frames: a 3D context alone can take as long as one.
 */
export function loadPatrolMesh(warmUp: () => Job): void {
  let job: Job;
  const workOn = () => !job.next().done;
  patrol.waiting = () => {
    job = warmUp();
    inSpareTime(workOn);
  };
  const atlas = img(PATROL_FILES.atlas);
  if (patrol.load) askAgain(patrol.load);
  else {
    patrol.load = loadAsset(PATROL_FILES.mesh, arrived);
    atlas.addEventListener('load', () => patrol.waiting());
  }
  patrol.waiting();
}
