/** The cargo mission's code, which comes behind the first menu. */

import { watchWindow } from './hud/drawGuard';
import { startMemoryRelease } from './memoryRelease';
import './series/crash/repair';

export { bkdBekle } from './memoryRelease';
export { cargoFlight, fugitiveSeries } from './mode';
export { kuStartSp } from './series/start';
export { kuStart } from './start';

export function open(): void {
  watchWindow();
  startMemoryRelease();
}
