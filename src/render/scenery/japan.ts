/** Mount Fuji and the thatched farmhouses. */

import { lerpCol, type Rgb } from '../../core/color';
import { clamp01, TAU } from '../../core/math';
import { box, disc, line, polygon, radialGradient, verticalGradient } from '../../shell/draw/shapes';
import { hash } from '../hash';
import { roughNoise } from './noise';
import { bakedProp, litProp } from './props';
import type { Land } from './relief';
import { paintRelief } from './relief';

// biome-ignore format: outlines as x, y pairs
const OUTLINES = {
  gable: [-27, -31, 0, -65, 27, -31],
  thatch: [-35, -31, 0, -72, 35, -31, 27, -29, 0, -63, -27, -29],
  thatchShade: [0, -72, 35, -31, 27, -29, 0, -63],
};
const WINDOW_LIGHT = '#ffd27a';

const FUJI = { half: 120, height: 104, summit: 15 };
const FUJI_ROCK: Rgb = [84, 92, 124];
const FUJI_SNOW: Rgb = [244, 247, 253];

/** The half of the cone that faces the road, furrowed by gullies that run down from the crater. */
const gullies = (x: number, z: number, cells: number) =>
  roughNoise(Math.atan2(x, (1 - z) * FUJI.half + 6) / TAU, 0.012 * z, cells, 3);

const FUJI_LAND: Land = {
  depth: FUJI.half,
  heightAt(x, z) {
    const down = clamp01((Math.hypot(x, (1 - z) * FUJI.half) - FUJI.summit) / (FUJI.half - FUJI.summit));
    return (1 - down) * (FUJI.height * (1 - 0.62 * down) - 2 + (1.2 + 5 * down) * gullies(x, z, 32));
  },
  dress(spot) {
    const level = spot.height / FUJI.height;
    spot.cover(FUJI_ROCK);
    spot.cover(FUJI_SNOW, 22 * (level - 0.68) - 4 * gullies(spot.x, spot.z, 32));
    spot.fog = 0.62 - 0.42 * level;
  },
};

export const drawFuji = bakedProp([-FUJI.half, -FUJI.height - 2, FUJI.half, 0], (c, air, scale) =>
  paintRelief(c, FUJI_LAND, air, -FUJI.half, scale),
);

function paintHouse(v: number): void {
  const wood = v > 0.5 ? '#54402c' : '#41301f';
  const straw = v > 0.6 ? '#86703f' : '#a18850';
  const plaster = verticalGradient(-33, 0, [
    [0, '#8d8270'],
    [0.3, v > 0.4 ? '#ece3cf' : '#d9ceb6'],
    [1, '#bfb39a'],
  ]);
  box(plaster, -24, -33, 48, 33);
  for (let post = -24; post <= 21; post += 22.5) box(wood, post, -33, 3, 33);
  box(wood, -24, -33, 48, 2.5);
  box(wood, -24, -17, 48, 2);

  polygon(wood, OUTLINES.gable);
  for (let y = -36; y > -58; y -= 3) box('rgba(0,0,0,0.25)', (-27 * (y + 64)) / 34, y, (54 * (y + 64)) / 34, 0.6);
  for (const x of [-10, 3]) box('#d9ceb6', x, -43, 7, 6);
  polygon(straw, OUTLINES.thatch);
  for (let stalk = 0; stalk < 260; stalk++) {
    const down = hash(stalk);
    const side = stalk % 2 ? 1 : -1;
    const inward = hash(stalk + 300);
    const x = side * down * (34 - 8 * inward);
    const y = -71 + 8 * inward + down * (39 - 6 * inward);
    line(lerpCol(straw, hash(stalk + 600) > 0.5 ? '#e2cc94' : '#3d3018', 0.45), 0.5, x, y, x + 1.4 * side, y + 2.6);
  }
  polygon('rgba(30,20,8,0.26)', OUTLINES.thatchShade);
  box('#33281a', -3, -76, 6, 7);
  box('#241b12', -7, -19, 14, 19);
  paintWindow('#f7f2e2');
}

function paintWindow(paper: string): void {
  box('#41301f', -20.5, -29.5, 11, 10);
  for (let pane = 0; pane < 4; pane++) box(paper, -19.6 + 4.9 * (pane % 2), -28.6 + 4.4 * (pane >> 1), 4.3, 3.8);
}

function paintHouseLights(): void {
  const glow = radialGradient(-15, -24, 1, 14, [
    [0, 'rgba(255,206,120,0.65)'],
    [1, 'rgba(255,206,120,0)'],
  ]);
  disc(glow, -15, -24, 14);
  box(WINDOW_LIGHT, -6, -17, 12, 8);
  paintWindow(WINDOW_LIGHT);
}

/** The houses differ from these values of `v` on. */
const HOUSES = [0.6, 0.5, 0.4, 0].map((from) => ({
  from,
  draw: litProp([-37, -77, 37, 0], () => paintHouse(from + 0.05), paintHouseLights),
}));

/** A farmhouse; `v` in [0, 1) varies its wood, plaster and thatch. */
export function drawJapanHouse(x: number, baseY: number, s: number, v: number): void {
  let kind = 0;
  while (v < HOUSES[kind].from) kind++;
  HOUSES[kind].draw(x, baseY, s);
}
