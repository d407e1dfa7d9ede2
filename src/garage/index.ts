import './air/modes';
import './raceButtons';
import { garHwKontrol } from './highWater';
import { airkHornStop } from './horn/ownHorn';
import { airkPrevStop } from './horn/preview';

export { loadGarage } from './load';

/** The first check of ownership waits until the launch has settled, ms. */
const FIRST_CHECK_MS = 2000;

export function startGarage(): void {
  setTimeout(garHwKontrol, FIRST_CHECK_MS, true);
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) return;
    airkHornStop();
    airkPrevStop();
  });
}
