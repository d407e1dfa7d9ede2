/** The light tree of drag strips and bot races. */

import { dragBeep } from '../../audio/sfx/chimes';
import { clamp } from '../../core/math';
import { LS } from '../state';

export const GREEN_LAMP = 4;
/** Moving further than this before green jumps the start, m. */
export const START_SLACK = 1.2;

/** Lamps lit this long after the tree was armed: the first at 1.2 s, then one every 0.7 s. */
export const lampsAfter = (seconds: number): number =>
  clamp(Math.floor((seconds - 1.2) / 0.7 + 1e-9) + 1, 0, GREEN_LAMP);

/** Beeps when a lamp has come on. */
export function lightLamps(lamps: number): void {
  if (lamps <= LS.lit) return;
  LS.lit = lamps;
  dragBeep(lamps === GREEN_LAMP);
}
