import { drawStormSky } from '../render/hooks';
import { preloadFerry } from './bosphorus3d/ferry';
import { throttledSky } from './skyThrottle';

export { loadMaps } from './registry';

export function startMaps(): void {
  drawStormSky.wrap(throttledSky);
  preloadFerry();
}
