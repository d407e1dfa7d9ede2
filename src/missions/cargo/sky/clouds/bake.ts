/** Paints a cloud in small steps, between the frames: its density, its own shadow, and at last its colours. */

import { clamp, clamp01 } from '../../../../core/math';
import { mixRgb, type Rgb } from '../gradient';
import { kuAtmFbm, kuAtmHash, kuAtmN2 } from '../noise';
import { kuAtmKanvas } from '../textures';
import type { Atmosphere } from '../weathers.data';
import type { Cell, CloudKind } from './kinds.data';
import { kuAtmPuflar, type Puff } from './puffs';

export interface BakeJob {
  t: CloudKind;
  /** Its number among its kind. */
  i: number;
  w: number;
  h: number;
  seed: number;
}

export interface Baking {
  sp: BakeJob;
  g: Generator<void, Cell>;
}

/** Density and light, at half the picture's size. */
interface Grid {
  w: number;
  h: number;
  density: Float32Array;
  light: Float32Array;
}

/** A step does so many rows. */
const ROWS = 8;
/** Towards the light, up and to the left, in grid cells. */
const TO_LIGHT = { x: -1.4, y: -2.2, steps: 6, thickness: 0.2 };

const endsStep = (row: number): boolean => row % ROWS === ROWS - 1;

function cirrusDensity(x: number, y: number, { w, h }: Grid, s: number): number {
  const middle = Math.sin((Math.PI * x) / w) * Math.sin(Math.PI * Math.min(1, (y + 0.5) / h));
  return Math.max(0, kuAtmFbm(0.045 * x + s, 0.55 * y, s, 3) - 0.38) * 2.6 * middle;
}

function heapDensity(x: number, y: number, puffs: readonly Puff[], s: number): number {
  let d = 0;
  for (const [px, py, r, squash, weight] of puffs) {
    const dx = (x - px) / r;
    const dy = (y - py) / (r * squash);
    const q = dx * dx + dy * dy;
    if (q < 1) d += (1 - q) * (1 - q) * weight;
  }
  if (d <= 0.01) return d;
  const n = kuAtmFbm(0.085 * x + 3 * s, 0.085 * y, s, 3);
  return d * (0.5 + 0.9 * n) - 0.1 * (1 - n);
}

/** No cloud is cut off by the edge of its picture. */
function edgeFade(x: number, y: number, { w, h }: Grid): number {
  const fx = Math.min(1, Math.min(x, w - 1 - x) / (0.1 * w));
  const fy = Math.min(1, Math.min(y, h - 1 - y) / (0.08 * h));
  const e = Math.min(fx, fy);
  return e * e * (3 - 2 * e);
}

function* fillDensity({ t, seed }: BakeJob, grid: Grid): Generator<void> {
  const puffs = kuAtmPuflar({ t, seed }, grid.w, grid.h);
  // Heaps have a flat underside.
  const base = t === 'k' || t === 'c' ? 0.8 * grid.h + 3 * (kuAtmHash(seed, 5) - 0.5) : Number.POSITIVE_INFINITY;
  for (let y = 0; y < grid.h; y++) {
    const aboveBase = clamp01((base - y) / 3);
    for (let x = 0; x < grid.w; x++) {
      const d = t === 's' ? cirrusDensity(x, y, grid, seed) : heapDensity(x, y, puffs, seed) * aboveBase;
      if (d > 0) grid.density[y * grid.w + x] = d * edgeFade(x, y, grid);
    }
    if (endsStep(y)) yield;
  }
}

function lightAt(x: number, y: number, { w, h, density }: Grid): number {
  let thickness = 0;
  for (let step = 1; step <= TO_LIGHT.steps; step++) {
    const gx = Math.trunc(x + step * TO_LIGHT.x);
    const gy = Math.trunc(y + step * TO_LIGHT.y);
    if (gx < 0 || gy < 0 || gx >= w || gy >= h) break;
    thickness += density[gy * w + gx];
  }
  return Math.exp(-TO_LIGHT.thickness * thickness);
}

function* fillLight(grid: Grid): Generator<void> {
  for (let y = 0; y < grid.h; y++) {
    for (let x = 0; x < grid.w; x++) grid.light[y * grid.w + x] = lightAt(x, y, grid);
    if (endsStep(y)) yield;
  }
}

/** The four cells around a point of the grid, and how much they count. */
const at = { cell: 0, below: 0, x: 0, y: 0, fx: 0, fy: 0 };

function lookUp(x: number, y: number, { w, h }: Grid): void {
  const gx = clamp(x / 2 - 0.25, 0, w - 1.001);
  const gy = clamp(y / 2 - 0.25, 0, h - 1.001);
  at.x = Math.trunc(gx);
  at.y = Math.trunc(gy);
  at.fx = gx - at.x;
  at.fy = gy - at.y;
  at.cell = at.y * w + at.x;
  at.below = at.cell + w;
}

function sample(values: Float32Array): number {
  const { cell, below, fx, fy } = at;
  const upper = values[cell] * (1 - fx) + values[cell + 1] * fx;
  const lower = values[below] * (1 - fx) + values[below + 1] * fx;
  return upper * (1 - fy) + lower * fy;
}

/** How bright a heap is at the point just looked up: lit from above, dark below, and thin at its rim. */
function shadeOf({ t, h }: BakeJob, grid: Grid, y: number, d: number): number {
  const light = sample(grid.light);
  const under = grid.density[Math.min(grid.h - 1, at.y + 3) * grid.w + at.x];
  const over = at.y > 2 ? grid.density[(at.y - 3) * grid.w + at.x] : 0;
  const up = clamp01(0.5 + 1.6 * (under - over));
  const belly = t === 'b' ? 0 : clamp01((y / h - 0.5) / 0.3);
  const rim = 0.22 * (1 - clamp01(d / 0.7)) * light;
  return clamp01((0.3 + 0.7 * light) * (0.5 + 0.5 * up) * (1 - 0.38 * belly) + rim);
}

const CIRRUS_SHADE = 0.72;

function colourOf(shade: number, { taban, mid, lit }: Atmosphere['pal']): Rgb {
  return shade < 0.5 ? mixRgb(taban, mid, 2 * shade) : mixRgb(mid, lit, 2 * shade - 1);
}

function paintPixel(job: BakeJob, grid: Grid, pal: Atmosphere['pal'], x: number, y: number, data: ImageData): void {
  const { t, w, seed: s } = job;
  const cirrus = t === 's';
  lookUp(x, y, grid);
  let d = sample(grid.density);
  if (d < 0.02) return;
  d += (kuAtmN2(0.11 * x + 5 * s, 0.11 * y, s + 9) - 0.5) * (cirrus ? 0.3 : 0.26) * Math.min(1, 3 * d);
  const opacity = clamp01(cirrus ? (d - 0.06) / 0.5 : (d - 0.16) / 0.34);
  if (opacity <= 0.004) return;
  const colour = colourOf(cirrus ? CIRRUS_SHADE : shadeOf(job, grid, y, d), pal);
  const p = 4 * (y * w + x);
  data.data.set(colour, p);
  data.data[p + 3] = opacity * 255 * (t === 'b' ? 0.7 : 1);
}

/** Each `next()` does a small piece of the work; the last gives the cloud. */
export function* kuAtmBakeGen(job: BakeJob, { pal }: Pick<Atmosphere, 'pal'>): Generator<void, Cell> {
  const { t, w, h } = job;
  const [gw, gh] = [Math.floor(w / 2), Math.floor(h / 2)];
  const grid: Grid = { w: gw, h: gh, density: new Float32Array(gw * gh), light: new Float32Array(gw * gh) };
  yield* fillDensity(job, grid);
  if (t !== 's') yield* fillLight(grid);

  const c = kuAtmKanvas(w, h);
  const data = c.createImageData(w, h);
  for (let y = 0; y < h; y++) {
    for (let x = 0; x < w; x++) paintPixel(job, grid, pal, x, y, data);
    if (endsStep(y)) yield;
  }
  c.putImageData(data, 0, 0);
  return { c: c.canvas, w, h };
}
