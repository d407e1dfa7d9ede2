/** What stands on the hills, too far off to be more than a few dabs: trees and farms. */

import type { Rgb } from '../../core/color';
import { lerp, mod } from '../../core/math';
import { box, disc, oval, polygon } from '../../shell/draw/shapes';
import { hash } from '../hash';
import { type Air, litColour } from './air';
import type { Land } from './relief';

export interface Settled {
  land: Land;
  period: number;
  /** 0 is the far row of hills. */
  row: number;
  pines: boolean;
  /** How wooded a place is, 0..1. */
  woodsAt(x: number, z: number): number;
}

/** By row: the size of things, the haze before them, and the length of hill that has one place for something. */
const ROWS = [
  { size: 2.3, fog: 0.36, spacing: 5 },
  { size: 3.9, fog: 0.13, spacing: 7 },
];
/** Each place is taken at these depths, from the crest to the foot. */
const DEPTHS = [0.82, 0.5, 0.3, 0.12];
/** Shares of the open places that have a farm, and a lone tree. */
const SHARES = { farm: 0.022, tree: 0.1 };

const LEAVES: Rgb = [52, 98, 50];
const SUNLIT_LEAVES: Rgb = [112, 152, 68];
const NEEDLES: Rgb = [42, 84, 56];
const SNOW: Rgb = [226, 234, 246];
const PLASTER: Rgb = [232, 222, 200];
const TILES: Rgb = [170, 84, 60];

function paintRoundTree(air: Air, x: number, y: number, size: number, fog: number): void {
  oval(litColour(air, LEAVES, 0.15, fog), x, y - 0.7 * size, 0.9 * size, 0.8 * size);
  disc(litColour(air, LEAVES, 0.7, fog), x - 0.2 * size, y - 0.9 * size, 0.62 * size);
  disc(litColour(air, air.snowy ? SNOW : SUNLIT_LEAVES, 0.7, fog), x - 0.34 * size, y - 1.1 * size, 0.34 * size);
}

function paintSpruce(air: Air, x: number, y: number, size: number, fog: number): void {
  const tip = y - 2.3 * size;
  polygon(litColour(air, NEEDLES, 0.15, fog), [x - 0.6 * size, y, x, tip, x + 0.6 * size, y]);
  polygon(litColour(air, air.snowy ? SNOW : NEEDLES, air.snowy ? 0.4 : 0.95, fog), [
    x - 0.6 * size,
    y,
    x,
    tip,
    x - 0.1 * size,
    y - 0.2 * size,
  ]);
}

function paintFarm(air: Air, x: number, y: number, size: number, fog: number): void {
  const eaves = y - size;
  const ridge = eaves - 0.7 * size;
  box(litColour(air, PLASTER, air.dark ? 0.35 : 0.85, fog), x - size, eaves, 2 * size, 1.1 * size);
  polygon(litColour(air, PLASTER, 0.15, fog), [
    x + 0.6 * size,
    y,
    x + 0.6 * size,
    eaves,
    x + size,
    ridge,
    x + 1.4 * size,
    eaves,
    x + 1.4 * size,
    y,
  ]);
  polygon(litColour(air, air.snowy ? SNOW : TILES, 0.75, fog), [
    x - 1.2 * size,
    eaves,
    x - 0.8 * size,
    ridge,
    x + size,
    ridge,
    x + 0.6 * size,
    eaves,
  ]);
  for (const at of [-0.75, -0.25, 0.25])
    box('rgba(30,40,60,0.6)', x + at * size, y - 0.7 * size, 0.26 * size, 0.4 * size);
  if (!air.dark) return;
  for (const reach of [1.5, 1.1, 0.8, 0.5])
    disc('rgba(255,190,100,0.08)', x - 0.1 * size, y - 0.5 * size, reach * size);
  box('#ffd890', x - 0.3 * size, y - 0.7 * size, 0.42 * size, 0.42 * size);
}

export function paintHillside(
  { land, period, row, pines, woodsAt }: Settled,
  air: Air,
  left: number,
  right: number,
): void {
  const { size, fog, spacing } = ROWS[row];
  const places = Math.round(period / spacing);
  const step = period / places;
  const reach = 2 * size + step;
  DEPTHS.forEach((depth, band) => {
    for (let place = Math.floor((left - reach) / step); place * step < right + reach; place++) {
      const seed = mod(place, places) + 1000.3 * band + 0.7 * row;
      const x = (place + hash(seed + 0.1)) * step;
      const z = depth * lerp(0.75, 1.1, hash(seed + 0.2));
      const pick = hash(seed);
      const woods = woodsAt(x, z);
      if (pick > SHARES.tree + 0.8 * woods) continue;
      const y = 1 + 1.5 * woods - land.heightAt(x, z);
      const haze = fog + 0.14 * z;
      const grown = size * lerp(0.65, 1.1, hash(seed + 0.3)) * (1 - 0.25 * z);
      if (pick < SHARES.farm && woods === 0) paintFarm(air, x, y, 1.1 * size, haze);
      else if (pines || air.snowy) paintSpruce(air, x, y, grown, haze);
      else paintRoundTree(air, x, y, grown, haze);
    }
  });
}
