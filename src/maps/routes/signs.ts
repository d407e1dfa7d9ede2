/** Road signs' boards and lettering. Place names stand as they are in every language. */

import { roundRect } from '../../shell/canvas';
import { plate, strokePath, tint, verticalGradient } from '../../shell/draw/shapes';
import { fittedFont, write } from '../../shell/draw/text';
import { shadow, sheen } from './brushes';

const SMALLEST_LETTERS = 8;

/** An enamel board with a line `inset` from its edge. */
export function paintBoard(
  ground: string,
  border: string,
  [x, y, w, h]: readonly [x: number, y: number, w: number, h: number],
  inset: number,
  lineWidth: number,
): void {
  plate(ground, x, y, w, h, 2);
  // biome-ignore format: a table
  tint(verticalGradient(y, y + h, [[0, sheen(0.14)], [0.45, sheen(0)], [0.46, shadow(0)], [1, shadow(0.16)]]), 1);
  roundRect(x + inset, y + inset, w - 2 * inset, h - 2 * inset, 1.5);
  strokePath(border, lineWidth);
}

/** Writes ("yazı") a text about a point, a size smaller at a time until it fits `room`. */
export function yazi(text: string, colour: string, x: number, y: number, size: number, room = Infinity): void {
  write(text, x, y, fittedFont(text, room, size, SMALLEST_LETTERS, 1), colour, 'center');
}

/** Bars that stand for words too small to read: x, y, length, thickness. */
export function paintWordBars(colour: string, bars: readonly (readonly [number, number, number, number])[]): void {
  for (const [x, y, w, h] of bars) plate(colour, x, y, w, h, 1);
}
