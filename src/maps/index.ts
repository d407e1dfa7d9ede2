import { preloadFerry } from './bosphorus3d/ferry';
import { ayFjSpr } from './fjord/moonlight';
import { fjSpr } from './hooks';

export { loadMaps } from './registry';

export function startMaps(): void {
  fjSpr.wrap(ayFjSpr);
  preloadFerry();
}
