// The race's scenery is baked behind the loading screen, before its first picture: all at once it takes a quarter of a second.

import { ML } from '../drive/loading';
import { curModule } from '../drive/maps/current';
import { worldJob } from '../render/world/prepare';
import { readScene } from '../render/world/scene';
import { shell } from '../shell/state';
import { inSlices } from './slices';
import { mlMaxDur } from './timing';

const SLICE_MS = 25;
/** It may hold the screen for so many seconds beyond its usual longest time. */
const OVERTIME = 2;

const bakeWorld = inSlices(worldJob, SLICE_MS);

/** Works for a part of a frame, first on what the map has to bake. False when there was nothing to do. */
export function prepareScenery(elapsed: number): boolean {
  if (shell.SCREEN !== 'game' || elapsed >= mlMaxDur() + OVERTIME) ML.scenery = true;
  else if (curModule().prepare?.()) return true;
  if (ML.scenery) return false;
  readScene(shell.GQUAL);
  ML.scenery = bakeWorld();
  return true;
}
