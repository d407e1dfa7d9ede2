/** Bakes the storm sky's cloud decks. Each is twice as wide as the sky and tiles without a seam. */

import { rgbOf } from '../../../../core/color';
import type { Job } from '../../../../core/job';
import { clamp01, lerp, smoothstep } from '../../../../core/math';
import { freePixels, newSurface } from '../../../../shell/surface';
import { roughNoise, terrainNoise } from '../../../scenery/noise';
import type { Palette } from './palettes.data';

/** Heaped masses, or long bands. */
export type DeckKind = 'a' | 'c';

export interface Deck {
  picture: HTMLCanvasElement;
  /** The heights at which lightning leaks along its cloud bases. */
  leaks: number[];
  /** The share of its height, from the top, below which it is clear. */
  depth: number;
}

/** The sky for which the lightning's sizes are given. */
export const REFERENCE_SKY = { w: 960, h: 196 };

/**
 * From the far bands over the horizon to the ceiling overhead. `middle` and `reach` are shares of the sky's height;
 * a deck has `cells` swells along its length, `flat` times as long as high, and `cover` closes its gaps.
 */
const LAYERS = [
  { middle: 0.58, reach: 0.3, cells: 16, flat: 4.4, cover: 0.1, opacity: 0.7 },
  { middle: 0.3, reach: 0.3, cells: 16, flat: 2.4, cover: 0.3, opacity: 0.92 },
  { middle: 0, reach: 0.3, cells: 8, flat: 2.2, cover: 0.62, opacity: 0.95 },
];
/** Heaps are this much less flat than bands. */
const HEAPED = 0.55;
/** The light comes from below, where the sky is open: it is sought this many design units down, and to the left. */
const LIGHT_STEP = 4;

const ROWS_IN_A_STEP = 6;

/** How thick a row of a deck is; `profile` is its mean. */
function fillRow(row: Float32Array, profile: number, v: number, cells: number): void {
  for (let column = 0; column < row.length; column++) {
    const u = column / row.length;
    const swell = roughNoise(u, v, cells, 2);
    // The billows lean and bend with the swell that carries them, or the noise's own grid would show in them.
    const x = u + 0.6 * v + (0.14 * swell) / cells;
    const y = 0.7 * v + (0.2 * swell) / cells;
    const billows = Math.abs(terrainNoise(x, y, 4 * cells)) + 0.5 * Math.abs(terrainNoise(x, y, 8 * cells));
    row[column] = profile + 0.8 * swell + 0.26 * billows;
  }
}

/** How thick a deck is at each of its pixels; it is clear at 0 and less. */
function* thickness(kind: DeckKind, layer: number, width: number, height: number): Job<Float32Array> {
  const { middle, reach, cells, flat, cover } = LAYERS[layer];
  const squeeze = (flat * (kind === 'a' ? HEAPED : 1)) / width;
  const field = new Float32Array(width * height);
  for (let row = 0; row < height; row++) {
    if (row % ROWS_IN_A_STEP === ROWS_IN_A_STEP - 1) yield;
    const profile = cover - 0.6 * ((row / height - middle) / reach) ** 2;
    const pixels = field.subarray(row * width, (row + 1) * width);
    if (profile < -1.1) pixels.fill(profile);
    else fillRow(pixels, profile, row * squeeze + 0.37 * layer, cells);
  }
  return field;
}

/** Paints a deck of this thickness, and gives its lowest row that is not clear. */
function shadeDeck(
  { data, width }: ImageData,
  field: Float32Array,
  palette: Palette,
  layer: number,
  lit: boolean,
  step: number,
): number {
  const bright = rgbOf(lit ? palette.rim : layer === 0 ? palette.far : palette.deckTop);
  const dark = rgbOf(lit ? palette.lit : layer === 2 ? palette.near : palette.deckBot);
  const { opacity } = LAYERS[layer];
  let lowest = 0;
  for (let pixel = 0; pixel < field.length; pixel++) {
    const here = field[pixel];
    if (here <= 0) continue;
    const column = pixel % width;
    lowest = (pixel - column) / width;
    const towardsLight = field[pixel - column + step * width + ((column + width - step) % width)] ?? here;
    const light = clamp01(0.52 - 0.16 * layer - 0.36 * here + 1.3 * (here - towardsLight));
    for (let channel = 0; channel < 3; channel++)
      data[4 * pixel + channel] = lerp(dark[channel], bright[channel], light);
    data[4 * pixel + 3] = 255 * smoothstep(here / 0.34) * (lit ? 0.2 + 0.8 * light : opacity);
  }
  return lowest;
}

/**
 * Bakes one deck (katman), 0 the farthest, dark or as lightning lights it. `scale` is its pixels to the unit. The two are
 * equally thick, which takes the most time to work out: `known` keeps that by layer.
 */
export function* gok2Katman(
  kind: DeckKind,
  palette: Palette,
  layer: number,
  lit: boolean,
  w: number,
  h: number,
  scale = 1,
  known: Float32Array[] = [],
): Job<Deck> {
  const c = newSurface(Math.ceil(2 * w * scale), Math.ceil(h * scale));
  const { width, height } = c.canvas;
  const { middle, reach } = LAYERS[layer];
  if (known[layer]?.length !== width * height) known[layer] = yield* thickness(kind, layer, width, height);
  yield;
  const image = c.createImageData(width, height);
  const step = Math.max(1, Math.round(LIGHT_STEP * scale));
  const lowest = shadeDeck(image, known[layer], palette, layer, lit, step);
  yield;
  c.putImageData(image, 0, 0);
  freePixels(image);
  return {
    picture: c.canvas,
    leaks: [(middle + 0.3 * reach) * h, (middle + 0.8 * reach) * h],
    depth: Math.min(1, (lowest + 2) / height),
  };
}
