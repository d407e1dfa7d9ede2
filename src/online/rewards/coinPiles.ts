import { oval } from '../../shell/draw/shapes';

/** Coins lying on each other, seen from a little above. Each of the `heights` is a pile; they stand around `x` on `foot`. */
export function drawPiles(heights: readonly number[], x: number, foot: number, radius: number): void {
  const thickness = 0.4 * radius;
  for (const [pile, height] of heights.entries()) {
    const middle = x + (pile - (heights.length - 1) / 2) * 2.1 * radius;
    for (let coin = 0; coin < height; coin++) {
      const y = foot - radius / 3 - thickness * (coin + 1);
      oval('#9a5f0c', middle, y + 0.8 * thickness, radius, radius / 3);
      oval('#ffd95e', middle, y, radius, radius / 3);
      oval('#e8a422', middle, y, 0.7 * radius, 0.22 * radius);
    }
  }
}
