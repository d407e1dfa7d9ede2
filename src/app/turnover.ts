/** A drive and the menus share hardly a picture: each frees the other's, so that a phone never holds both. */

import { ML } from '../drive/loading';
import { MPR } from '../drive/netRace';
import { endWeatherChange } from '../render/world/weather/change';
import { releaseScopes } from '../shell/cache';
import { callCollector } from '../shell/headroom';
import { shell } from '../shell/state';

let driving = false;

/** Before a frame draws anything, since a picture that is freed must not be in anybody's hands. */
export function turnoverTick(): void {
  if (driving === (shell.SCREEN === 'game')) return;
  driving = !driving;
  releaseScopes(driving ? 'menus' : 'drive', 'view');
  // Where a picture stands until the race can be shown, that waits for a better moment.
  if (driving && !ML.on && !MPR.on) callCollector();
  if (!driving) endWeatherChange();
}
