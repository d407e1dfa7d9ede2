// The race's scenery is baked behind the loading screen, before its first picture: all at once it takes a quarter of a second.

import { guard } from '../core/guard';
import { type Job, workFor } from '../core/job';
import { ML } from '../drive/loading';
import { worldJob } from '../render/world/prepare';
import { readScene } from '../render/world/scene';
import { shell } from '../shell/state';
import { mlMaxDur } from './timing';

const SLICE_MS = 35;

const baking = { since: 0, job: null as Job | null };

/** Works on it for a part of a frame; true once the race may be drawn. */
export function prepareScenery(elapsed: number): boolean {
  if (ML.scenery) return true;
  if (baking.since !== ML.t0) Object.assign(baking, { since: ML.t0, job: worldJob() });
  const { job } = baking;
  ML.scenery = shell.SCREEN !== 'game' || ML.isinmaTamam || elapsed >= mlMaxDur() || !job;
  if (ML.scenery || !job) return true;
  readScene(shell.GQUAL);
  ML.scenery = guard(workFor, job, SLICE_MS)?.done !== false;
  return false;
}
