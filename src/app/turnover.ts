/** A drive and the menus share hardly a picture: each frees the other's, so that a phone never holds both. */

import { endWeatherChange } from '../render/world/weather/change';
import { releaseScopes } from '../shell/cache';
import { shell } from '../shell/state';

let driving = false;

/** Before a frame draws anything, since a picture that is freed must not be in anybody's hands. */
export function turnoverTick(): void {
  if (driving === (shell.SCREEN === 'game')) return;
  driving = !driving;
  releaseScopes(driving ? 'menus' : 'drive', 'view');
  if (!driving) endWeatherChange();
}
