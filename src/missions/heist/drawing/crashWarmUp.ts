/** Crashes a police car that nobody sees, so that the first real crash doesn't hold up a frame. */

import type { Job } from '../../../core/job';
import { newTraffic } from '../../../drive/lanes';
import { newSurface, withContext } from '../../../shell/surface';
import { S } from '../../../vehicle/state';
import { PATROL } from '../../chase/patrolCar';
import { msn3CopFxTick, queueParticles, type Source } from '../police/particles';
import { MSN3 } from '../state';
import { msn3CopFxDraw } from './debris';

export function* msn3CrashWarm(): Job {
  const unseen: Source = { tr: newTraffic(S.dist, 1, 30, PATROL, 0), fx: [], pq: null };
  const { pBud } = MSN3;
  MSN3.pBud = 99;
  queueParticles(unseen, [3, 3, 3, 3], 3);
  for (let i = 0; i < 3; i++) msn3CopFxTick(unseen, 1 / 60);
  MSN3.pBud = pBud;
  const surface = newSurface(8, 8);
  for (const piece of unseen.fx) {
    yield;
    withContext(surface, () => msn3CopFxDraw({ fx: [piece] }));
  }
}
