/** Bushes and conifers for the slopes at the tunnels' mouths, leaf by leaf. `seed` makes each the same at every bake. */

import { lerpCol } from '../../core/color';
import { clamp01, TAU } from '../../core/math';
import { gok2Rnd } from '../../render/hash';
import { line, oval, polygon } from '../../shell/draw/shapes';
import { shadow } from './brushes';
import { ink } from './stage';

/** A green in the shade (0), as it is (0.5) or in the sun (1). */
function lit(green: string, sun: number): string {
  const share = 2 * clamp01(sun) - 1;
  return share < 0 ? lerpCol(green, '#06120c', -0.62 * share) : lerpCol(green, ink('#d8e690', '#34465a'), 0.5 * share);
}

const randomFrom = (seed: number) => gok2Rnd(7919 * (seed + 17));

/** A ball of leaves. */
export function leaves(green: string, x: number, y: number, rx: number, ry: number, seed: number): void {
  const random = randomFrom(seed);
  oval(lit(green, 0.22), x, y, 0.9 * rx, 0.9 * ry);
  for (let leaf = 0; leaf < 8 + 0.9 * rx * ry; leaf++) {
    const angle = TAU * random();
    const out = Math.sqrt(random());
    const dx = out * Math.cos(angle);
    const dy = out * Math.sin(angle);
    const sun = 0.48 - 0.17 * dx - 0.3 * dy + 0.36 * (random() - 0.5);
    oval(lit(green, sun), x + rx * dx, y + ry * dy, 0.9 + 0.7 * random(), 0.6 + 0.4 * random(), angle);
  }
}

/** The same with its shadow on the ground. */
export function shrub(green: string, x: number, y: number, rx: number, ry: number, seed: number): void {
  oval(shadow(0.28), x + 0.3 * rx, y + 0.7 * ry, 1.1 * rx, 0.55 * ry);
  leaves(green, x, y, rx, ry, seed);
}

/** A cone of needles from `foot` up to `tip`, lighter on its left. */
export function needles(green: string, x: number, foot: number, tip: number, half: number, seed: number): void {
  const random = randomFrom(seed);
  polygon(lit(green, 0.36), [x - 0.85 * half, foot, x, tip, x, foot]);
  polygon(lit(green, 0.12), [x, foot, x, tip, x + 0.85 * half, foot]);
  for (let twig = 0; twig < 4 + 0.36 * half * (foot - tip); twig++) {
    const down = Math.sqrt(random());
    const side = 2 * random() - 1;
    const twigX = x + 0.9 * side * half * down;
    const twigY = tip + (foot - tip) * down - 1;
    const sun = 0.42 - 0.26 * side + 0.36 * (random() - 0.5);
    line(lit(green, sun), 0.9, twigX, twigY, twigX + 1.8 * side, twigY + 1.4 + random());
  }
}
