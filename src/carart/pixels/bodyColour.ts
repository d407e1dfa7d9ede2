import type { Job } from '../../core/job';
import { clamp01 } from '../../core/math';
import { brightness, carRows, inChunks, luma, type Pixels, type Rows, valueAtCount, wordsOf } from './image';
import { borrowMask, type Mask } from './masks';

/** The colour that most of a car's body has. */
interface Reference {
  /** Its channels as shares of the largest. */
  r: number;
  g: number;
  b: number;
  /** Its largest channel. */
  peak: number;
  luma: number;
}

const DARKEST_SAMPLE = 110;
const FEWEST_SAMPLES = 41;

/** The commonest light colour outside `ignored`; null when there is hardly any. */
export function* findReference(image: Pixels, ignored: Mask, rows = carRows(image)): Job<Reference | null> {
  const { data, width } = image;
  // Count, red, green and blue for each of 16 × 16 × 16 colours.
  const bins = new Uint32Array(4096 * 4);
  let leader = 0;
  yield* inChunks(rows, width, (from, to) => {
    for (let index = from; index < to; index += 2) {
      const at = index * 4;
      if (ignored[index] || data[at + 3] < 200 || brightness(data, at) < DARKEST_SAMPLE) continue;
      const bin = (((data[at] >> 4) << 8) | ((data[at + 1] >> 4) << 4) | (data[at + 2] >> 4)) * 4;
      bins[bin + 1] += data[at];
      bins[bin + 2] += data[at + 1];
      bins[bin + 3] += data[at + 2];
      if (++bins[bin] > bins[leader]) leader = bin;
    }
  });
  const count = bins[leader];
  if (count < FEWEST_SAMPLES) return null;
  const [r, g, b] = [1, 2, 3].map((channel) => bins[leader + channel] / count);
  const peak = Math.max(r, g, b);
  return { r: r / peak, g: g / peak, b: b / peak, peak, luma: luma(r, g, b) };
}

/** The soft form of `isBodyPx`: how surely a colour is light grey or white, 0..1. */
export function greyWeight(r: number, g: number, b: number): number {
  const max = Math.max(r, g, b);
  if (max <= 135) return 0;
  const min = Math.min(r, g, b);
  const grey = Math.min(1, (max - 135) / 12) * clamp01((34 - (max - min)) / 8);
  return Math.min(1, Math.max(grey, (min - 172) / 10));
}

/** How far a colour's hue is from the reference's. */
export function hueDistance(r: number, g: number, b: number, reference: Reference): number {
  const max = Math.max(r, g, b, 1);
  return Math.max(Math.abs(r / max - reference.r), Math.abs(g / max - reference.g), Math.abs(b / max - reference.b));
}

/** How much of a pixel is body, 0..1: light greys, and the reference's hue down into the shade. */
export function alphaOf(r: number, g: number, b: number, reference: Reference | null): number {
  const grey = greyWeight(r, g, b);
  if (grey >= 1 || !reference) return grey;
  const lit = (Math.max(r, g, b) - reference.peak * 0.42) / Math.max(6, reference.peak * 0.1);
  if (lit <= 0) return grey;
  return Math.max(grey, Math.min(1, lit) * clamp01((0.12 - hueDistance(r, g, b, reference)) / 0.035));
}

/** The weight of a pixel that is all body. */
export const ALL_BODY = 255;

/** A picture with the body weight of each of its pixels, in a borrowed mask. */
export interface Weighed {
  image: Pixels;
  /** All that is body lies in these. */
  rows: Rows;
  reference: Reference | null;
  weight: Mask;
}

export function* weigh(image: Pixels, rows: Rows, reference: Reference | null): Job<Weighed> {
  const words = wordsOf(image);
  const weight = borrowMask(words.length);
  yield* inChunks(rows, image.width, (from, to) => weighRun(image.data, words, reference, weight, from, to));
  return { image, rows, reference, weight };
}

/** Most pixels are like the one before. */
function weighRun(
  data: Uint8ClampedArray,
  words: Int32Array,
  reference: Reference | null,
  weight: Mask,
  from: number,
  to: number,
): void {
  let share = 0;
  for (let index = from, at = from * 4; index < to; index++, at += 4) {
    if (index === from || words[index] !== words[index - 1])
      share = (ALL_BODY * alphaOf(data[at], data[at + 1], data[at + 2], reference) + 0.5) | 0;
    weight[index] = share;
  }
}

/** The body's mean luma, and how far its highlights reach above that. */
interface BodyLight {
  mean: number;
  range: number;
}

export function* measureLight(
  { image: { data, width }, rows, reference, weight }: Weighed,
  ignored: Mask,
): Job<BodyLight> {
  const histogram = new Uint32Array(256);
  let sum = 0;
  let count = 0;
  yield* inChunks(rows, width, (from, to) => {
    // A fraction that outlives the function becomes an object whenever it changes.
    let total = sum;
    for (let index = from; index < to; index += 4) {
      if (weight[index] <= ALL_BODY / 2 || ignored[index]) continue;
      const value = luma(data[index * 4], data[index * 4 + 1], data[index * 4 + 2]);
      histogram[Math.floor(value)]++;
      total += value;
      count++;
    }
    sum = total;
  });
  const top = count > 0 ? valueAtCount(histogram, 0.98 * count) : 255;
  const mean = Math.max(40, count > 0 ? sum / count : (reference?.luma ?? 225));
  return { mean, range: Math.max(55, top - mean) };
}
