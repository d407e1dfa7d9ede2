/** The edge of the open country, just behind the road: a paddock fence, shrubs, stones and long grass. */

import type { Rgb } from '../../core/color';
import { mod } from '../../core/math';
import { box, line, polygon } from '../../shell/draw/shapes';
import { hash, seededRandom } from '../hash';
import { type Air, litColour } from './air';
import { type Leaves, paintCrown } from './foliage';
import { bakedProp } from './props';
import type { Strip } from './strips';

export const WAYSIDE_PARALLAX = 0.76;
/** One post to a slot. The fence stands in stretches of so many slots, or is missing for as long. */
const SLOT = 24;
/**
 * A multiple of STRETCH, so that the period of 1536 units holds eight whole stretches and the
 * fence joins up at the seam.
 */
const SLOTS = 64;
const STRETCH = 8;

const TIMBER: Rgb = [176, 150, 116];
const STONE: Rgb = [150, 148, 144];
const STALKS: Rgb = [122, 152, 70];
const SNOW: Rgb = [232, 238, 248];
// biome-ignore format: a table
const FOLIAGE: Leaves[] = [[[30, 66, 40], [132, 176, 80]], [[40, 70, 36], [172, 186, 88]], [[26, 60, 44], [104, 156, 92]]];

/**
 * From the first shrub to the third the main lobe grows wider and flatter, while the low one moves
 * from the right (9) through the middle (0) to the left (-9).
 */
const SHRUBS = FOLIAGE.map((leaves, i) =>
  bakedProp([-22, -18, 22, 2], (_, air) =>
    paintCrown(
      seededRandom(311 + 97 * i),
      air,
      [
        [0, -5, 8 + 2 * i, 7 - i],
        [9 - 9 * i, -2, 8, 4],
      ],
      leaves,
      !!air.snowy,
    ),
  ),
);

/**
 * Rails run from this post to the next slot's; without `railed` only the post is painted.
 */
function paintFence(air: Air, x: number, railed: boolean): void {
  for (const y of railed ? [-9, -5.4] : []) {
    box(litColour(air, TIMBER, 0.2), x, y, SLOT, 1.4);
    box(litColour(air, air.snowy ? SNOW : TIMBER, 0.8), x, y, SLOT, 0.8);
  }
  box(litColour(air, TIMBER, 0.1), x - 0.9, -11, 1.9, 11);
  box(litColour(air, TIMBER, 0.85), x - 0.9, -11, 1, 11);
}

function paintStone(air: Air, x: number, size: number): void {
  // Even entries are x and move with the stone; odd ones are y and are only scaled, so its foot
  // stays on the base line.
  const at = (points: number[]) => points.map((value, i) => (i % 2 ? value * size : x + value * size));
  polygon(litColour(air, STONE, 0.15), at([-1.2, 0, -0.8, -0.8, 0.1, -1.1, 0.9, -0.7, 1.3, 0]));
  polygon(litColour(air, air.snowy ? SNOW : STONE, 0.85), at([-1.2, 0, -0.8, -0.8, 0.1, -1.1, 0.2, -0.6, -0.3, 0]));
}

/**
 * Squaring `pick` keeps most stalks short: 0.5 gives a height of about 3.4, 1 would give 6.
 */
function paintGrass(air: Air, x: number, seed: number): void {
  for (let stalk = 0; stalk < 22; stalk++) {
    const pick = hash(seed + 0.37 * stalk);
    const foot = x + SLOT * hash(seed + 0.53 * stalk + 9);
    line(
      litColour(air, STALKS, 0.1 + 0.8 * hash(pick)),
      0.6,
      foot,
      0,
      foot + 3 * hash(pick + 1) - 1.2,
      -2.5 - 3.5 * pick * pick,
    );
  }
}

/**
 * Wrapping comes before the division, so slot -1 counts as 63 and falls in stretch 7.
 */
const fenced = (slot: number) => hash(Math.floor(mod(slot, SLOTS) / STRETCH) + 12) < 0.6;

export const WAYSIDE: Strip = {
  period: SLOT * SLOTS,
  height: 20,
  paint(_, air, left, right) {
    // One slot more on either side, since shrubs, stones and grass reach beyond their own slot
    // into this slice.
    const first = Math.floor(left / SLOT) - 1;
    const last = Math.floor(right / SLOT) + 1;
    for (let slot = first; slot <= last; slot++) {
      // The choice hangs on the wrapped slot, the place on the unwrapped one, so neighbouring
      // slices and later periods agree.
      const pick = hash(mod(slot, SLOTS) + 401);
      if (pick < 0.4) SHRUBS[mod(slot, SLOTS) % SHRUBS.length](slot * SLOT, -1, 0.6 + pick);
      else if (pick > 0.85) paintStone(air, slot * SLOT, 30 * (pick - 0.75));
    }
    // A slot just past a fenced stretch gets the closing post, without rails.
    for (let slot = first; slot <= last; slot++)
      if (fenced(slot) || fenced(slot - 1)) paintFence(air, slot * SLOT, fenced(slot));
    if (!air.snowy) for (let slot = first; slot <= last; slot++) paintGrass(air, slot * SLOT, mod(slot, SLOTS));
  },
};
