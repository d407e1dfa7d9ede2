import { garHwKontrol } from './highWater';

export { loadGarage } from './load';

/** The first check of ownership waits until the launch has settled, ms. */
const FIRST_CHECK_MS = 2000;

export function startGarage(): void {
  setTimeout(garHwKontrol, FIRST_CHECK_MS, true);
}
