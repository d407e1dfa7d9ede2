// The race's scenery is baked behind the loading screen, before its first picture: all at once it takes a quarter of a second.

import { ML } from '../drive/loading';
import { readScene } from '../render/world/scene';
import { bakeWeather } from '../render/world/weather/change';
import { shell } from '../shell/state';
import { inSlices } from './slices';
import { ML_TAVAN_S } from './timing';

const SLICE_MS = 7;

const bakeWorld = inSlices(bakeWeather, SLICE_MS);

/** Works for a part of a frame. False when there was nothing to do. Given up, it would only stop the race's first frame. */
export function prepareScenery(elapsed: number): boolean {
  if (shell.SCREEN !== 'game' || elapsed >= ML_TAVAN_S) ML.scenery = true;
  if (ML.scenery) return false;
  readScene(shell.GQUAL);
  ML.scenery = bakeWorld();
  ML.baked = elapsed;
  return true;
}
