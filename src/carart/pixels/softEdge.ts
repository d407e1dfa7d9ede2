import { clamp01 } from '../../core/math';
import { boxIn, forBox, type Pixels, type Rgb } from './image';
import { forNeighbours, type Mask } from './masks';

/** Squared colour distances: the least between interior and background, and the most of a mixture from their line. */
const LEAST_CONTRAST = 400;
const LARGEST_MISS = 576;

type Change = [index: number, colour: number[], opacity: number];

/**
 * Softens a fresh cut ("kenar": edge): the two rings of pixels along it give up their share of background.
 * `stops` are the pixels at which the fill ended. Returns how many pixels changed colour.
 */
export function kenarYumusat(image: Pixels, backgrounds: readonly Rgb[], stops: readonly number[]): number {
  const { data, width, height } = image;
  const inRings = new Uint8Array(width * height);
  const rings: number[] = [];
  const add = (index: number) => {
    if (inRings[index] || data[index * 4 + 3] === 0) return;
    inRings[index] = 1;
    rings.push(index);
  };
  for (const index of stops) add(index);
  const outerRing = [...rings];
  for (const index of outerRing) forNeighbours(index, width, inRings.length, add);

  const changes = rings.map((index) => unmix(image, index, backgrounds, inRings)).filter((change) => change !== null);
  for (const [index, colour, opacity] of changes) {
    if (opacity < 0.04) data[index * 4 + 3] = 0;
    else data.set([...colour, data[index * 4 + 3] * opacity].map(Math.round), index * 4);
  }
  erode(image, outerRing);
  return changes.length;
}

/** The mean colour of the car just inside the rings; null where it is too thin to have one. */
function interiorColour(image: Pixels, index: number, inRings: Mask, reach: number): Rgb | null {
  const { data, width } = image;
  const x = index % width;
  const y = Math.floor(index / width);
  let [r, g, b, count] = [0, 0, 0, 0];
  forBox(boxIn(image, x - reach, y - reach, x + reach + 1, y + reach + 1), width, (other) => {
    if (inRings[other] || data[other * 4 + 3] === 0) return;
    r += data[other * 4];
    g += data[other * 4 + 1];
    b += data[other * 4 + 2];
    count++;
  });
  return count > 0 ? [r / count, g / count, b / count] : null;
}

const minus = (a: Rgb, b: Rgb, factor = 1): Rgb => [a[0] - factor * b[0], a[1] - factor * b[1], a[2] - factor * b[2]];
const dot = (a: Rgb, b: Rgb): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const difference = (a: Rgb, b: Rgb): number => Math.abs(a[0] - b[0]) + Math.abs(a[1] - b[1]) + Math.abs(a[2] - b[2]);

function unmix(image: Pixels, index: number, backgrounds: readonly Rgb[], inRings: Mask): Change | null {
  const interior = interiorColour(image, index, inRings, 2) ?? interiorColour(image, index, inRings, 3);
  if (!interior) return null;
  const pixel: Rgb = [image.data[index * 4], image.data[index * 4 + 1], image.data[index * 4 + 2]];
  const background = backgrounds.reduce((best, key) => (difference(pixel, key) < difference(pixel, best) ? key : best));
  const contrast = minus(interior, background);
  if (dot(contrast, contrast) < LEAST_CONTRAST) return null;

  const offset = minus(pixel, background);
  let share = clamp01(dot(offset, contrast) / dot(contrast, contrast));
  const miss = minus(offset, contrast, share);
  // No mixture but an outline or a detail: it stays as far as it differs from the background.
  if (dot(miss, miss) > LARGEST_MISS) share = Math.max(share, clamp01((Math.max(...offset.map(Math.abs)) - 10) / 24));
  if (share >= 0.97) return null;
  // The floor keeps noise from being blown up.
  return [index, background.map((channel, c) => channel + offset[c] / Math.max(share, 0.3)), share];
}

function erode({ data, width, height }: Pixels, ring: readonly number[]): void {
  const alphas = ring.map((index) => {
    let sum = 4 * data[index * 4 + 3];
    forNeighbours(index, width, width * height, (neighbour) => {
      sum += data[neighbour * 4 + 3];
    });
    return Math.min(data[index * 4 + 3], Math.round(sum / 8));
  });
  ring.forEach((index, i) => {
    data[index * 4 + 3] = alphas[i];
  });
}
