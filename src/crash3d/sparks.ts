/** A spark: a thin streak of hot metal, brightest at its head, which cools from white to red. */

import { line } from '../shell/draw/shapes';

const COOLING = ['#fff4c8', '#ffdf92', '#ffbd56', '#ff9232', '#ea5e20', '#b2381a', '#6e2018'];

/** `age` is the share of its life that is gone; the streak runs from its head to where it was a moment ago. */
export function drawSpark(x: number, y: number, tailX: number, tailY: number, age: number, size = 1): void {
  const heat = Math.min(COOLING.length - 3, Math.floor(Math.max(0, age) * (COOLING.length - 2)));
  line(COOLING[heat + 2], 0.6 * size, x, y, tailX, tailY);
  line(COOLING[heat], 0.95 * size, x, y, x + 0.4 * (tailX - x), y + 0.4 * (tailY - y));
}
