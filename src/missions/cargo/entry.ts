/** The cargo mission's code, which comes behind the first menu. */

import { watchWindow } from './hud/drawGuard';
import { startMemoryRelease } from './memory/release';
import './series/crash/repair';

export { kuStart } from './dailyFlight/start';
export { bkdBekle } from './memory/release';
export { cargoFlight, fugitiveSeries } from './mode';
export { kuStartSp } from './series/start';

export function open(): void {
  watchWindow();
  startMemoryRelease();
}
