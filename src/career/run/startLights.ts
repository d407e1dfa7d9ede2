/** The light tree of drag strips and bot races. */

import { dragBeep } from '../../audio/sfx/chimes';
import { LS } from '../../drive/level';
import { GREEN_LAMP } from '../../drive/startLamps';

/** Moving further than this before green jumps the start, m. */
export const START_SLACK = 1.2;

/** Beeps when a lamp has come on. */
export function lightLamps(lamps: number): void {
  if (lamps <= LS.lit) return;
  LS.lit = lamps;
  dragBeep(lamps === GREEN_LAMP);
}
