import type { Rgb } from '../../core/color';
import type { Job } from '../../core/job';
import { clamp01 } from '../../core/math';
import type { Pixels } from './image';
import { borrowMask, forNeighbours, type Mask, returnMask } from './masks';

/** Squared colour distances: the least between interior and background, and the most of a mixture from their line. */
const LEAST_CONTRAST = 400;
const LARGEST_MISS = 576;

/** Ring pixels between two pauses. */
const BATCH = 256;

/**
 * Softens a fresh cut ("kenar": edge): the two rings of pixels along it give up their share of background.
 * `stops` are the pixels at which the fill ended.
 */
export function* kenarYumusat(image: Pixels, backgrounds: readonly Rgb[], stops: readonly number[]): Job {
  const { data, width, height } = image;
  const inRings = borrowMask(width * height);
  const rings: number[] = [];
  const add = (index: number) => {
    if (inRings[index] || data[index * 4 + 3] === 0) return;
    inRings[index] = 1;
    rings.push(index);
  };
  for (const index of stops) add(index);
  const outerRing = [...rings];
  for (const index of outerRing) forNeighbours(index, width, inRings.length, add);

  // A ring pixel depends on none of the others, so each can be changed at once.
  for (let i = 0; i < rings.length; i++) {
    if (i % BATCH === 0) yield;
    const index = rings[i];
    if (findInterior(image, index, inRings, 2) || findInterior(image, index, inRings, 3))
      unmix(data, index * 4, backgrounds);
  }
  returnMask(inRings);
  erode(image, outerRing);
}

/** The answer of `findInterior`. */
const interior = new Float64Array(3);

/** Measures the mean colour of the car just inside the rings; false where it is too thin to have one. */
function findInterior({ data, width, height }: Pixels, index: number, inRings: Mask, reach: number): boolean {
  const x = index % width;
  const y = (index - x) / width;
  let r = 0;
  let g = 0;
  let b = 0;
  let count = 0;
  for (let v = Math.max(0, y - reach); v <= Math.min(height - 1, y + reach); v++) {
    for (let u = Math.max(0, x - reach); u <= Math.min(width - 1, x + reach); u++) {
      const other = v * width + u;
      if (inRings[other] || data[other * 4 + 3] === 0) continue;
      r += data[other * 4];
      g += data[other * 4 + 1];
      b += data[other * 4 + 2];
      count++;
    }
  }
  interior[0] = r / count;
  interior[1] = g / count;
  interior[2] = b / count;
  return count > 0;
}

const difference = (data: Uint8ClampedArray, at: number, colour: Rgb): number =>
  Math.abs(data[at] - colour[0]) + Math.abs(data[at + 1] - colour[1]) + Math.abs(data[at + 2] - colour[2]);

/** Takes the background out of a pixel that mixes it with the interior. */
function unmix(data: Uint8ClampedArray, at: number, backgrounds: readonly Rgb[]): void {
  let background = backgrounds[0];
  for (const key of backgrounds) if (difference(data, at, key) < difference(data, at, background)) background = key;
  // Seen from the background: the squared distances of interior and pixel, their product, and the pixel's largest step.
  let contrast = 0;
  let distance = 0;
  let along = 0;
  let largest = 0;
  for (let c = 0; c < 3; c++) {
    const inwards = interior[c] - background[c];
    const offset = data[at + c] - background[c];
    contrast += inwards * inwards;
    distance += offset * offset;
    along += offset * inwards;
    largest = Math.max(largest, Math.abs(offset));
  }
  if (contrast < LEAST_CONTRAST) return;

  let share = clamp01(along / contrast);
  const miss = distance - 2 * share * along + share * share * contrast;
  // No mixture but an outline or a detail: it stays as far as it differs from the background.
  if (miss > LARGEST_MISS) share = Math.max(share, clamp01((largest - 10) / 24));
  if (share >= 0.97) return;
  // The floor keeps noise from being blown up.
  for (let c = 0; c < 3; c++) data[at + c] = background[c] + (data[at + c] - background[c]) / Math.max(share, 0.3);
  data[at + 3] *= share < 0.04 ? 0 : share;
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
