import { box } from '../../../shell/draw/shapes';
import { CHASE_COL } from '../helpers';

const SPACING = 3;

/** The thief's lives: `lit` of `max` boxes. The last lit one is white during a flash. */
export function msnSegBar(x: number, y: number, w: number, h: number, lit: number, max: number, flash: boolean): void {
  const width = (w - SPACING * (max - 1)) / max;
  const colour = lit <= 1 ? CHASE_COL.alarm : CHASE_COL.warn;
  for (let i = 0; i < max; i++) {
    const fill = i >= lit ? 'rgba(255,255,255,0.16)' : flash && i === lit - 1 ? '#fff' : colour;
    box(fill, x + i * (width + SPACING), y, width, h);
  }
}
