/** The lamps of a start. */

import { clamp } from '../core/math';

/** The number of lamps that are lit at green. */
export const GREEN_LAMP = 4;

/** Lamps lit this long after the tree was armed: the first at 1.2 s, then one every 0.7 s. */
export const lampsAfter = (seconds: number): number =>
  clamp(Math.floor((seconds - 1.2) / 0.7 + 1e-9) + 1, 0, GREEN_LAMP);
