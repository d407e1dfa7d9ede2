/*
 * Preloads the ferry when the maps start, and re-exports `loadMaps`.
 */
import { preloadFerry } from './bosphorus3d/ferry';

export { loadMaps } from './registry';

export function startMaps(): void {
  preloadFerry();
}
