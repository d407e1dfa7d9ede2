import { freeBuffer } from '../../core/buffers';
import type { Job } from '../../core/job';

/** One byte for each pixel, row by row. */
export type Mask = Uint8Array;

/** Fresh memory costs more than the passes that fill it, so big masks are used again. */
const spares: ArrayBufferLike[] = [];
const MOST_SPARES = 8;
/** Sizes are rounded up to this, so that a mask made for one car fits the next. */
const SIZE_STEP = 1408 * 768;

const sizeFor = (count: number): number => Math.ceil(count / SIZE_STEP) * SIZE_STEP;

function takeSpare(count: number): ArrayBufferLike | null {
  const fitting = spares.findIndex(({ byteLength }) => byteLength === sizeFor(count));
  return fitting < 0 ? null : spares.splice(fitting, 1)[0];
}

/** An empty mask, to be given back when the pass is done. One that is not is simply collected. */
export function borrowMask(count: number): Mask {
  const spare = takeSpare(count);
  return spare ? new Uint8Array(spare, 0, count).fill(0) : new Uint8Array(new ArrayBuffer(sizeFor(count)), 0, count);
}

/** Room for a picture's bytes in such memory. It may hold others until it is filled. */
export const borrowBytes = (length: number): Uint8ClampedArray =>
  new Uint8ClampedArray(takeSpare(length) ?? new ArrayBuffer(sizeFor(length)), 0, length);

/** So many bytes of fresh memory are filled in a step. */
const COPIED_AT_ONCE = 1 << 19;

/** A copy of a picture's bytes in such memory. */
export function* borrowCopy(data: Uint8ClampedArray): Job<Uint8ClampedArray> {
  const copy = borrowBytes(data.length);
  for (let from = 0; from < data.length; from += COPIED_AT_ONCE) {
    yield;
    copy.set(data.subarray(from, from + COPIED_AT_ONCE), from);
  }
  return copy;
}

export function returnMask({ buffer }: Mask | Uint8ClampedArray): void {
  spares.push(buffer);
  if (spares.length > MOST_SPARES) spares.splice(0, 1).forEach(freeBuffer);
}

/** Frees one of the spare masks. To give megabytes back takes a slow device its time. Tells whether there are more. */
export function releaseSpareMask(): boolean {
  spares.splice(0, 1).forEach(freeBuffer);
  return spares.length > 0;
}

/** Calls `visit` for the pixels left of, right of, above and below a pixel, where there are any. */
export function forNeighbours(index: number, width: number, count: number, visit: (neighbour: number) => void): void {
  const x = index % width;
  if (x > 0) visit(index - 1);
  if (x < width - 1) visit(index + 1);
  if (index >= width) visit(index - width);
  if (index + width < count) visit(index + width);
}

/**
 * Spreads from the pixels on `stack`, which it uses up, through their four neighbours. `claim` says whether a pixel
 * joins; it must refuse one that it has taken before.
 */
export function floodFrom(stack: number[], width: number, height: number, claim: (index: number) => boolean): void {
  const visit = (neighbour: number) => {
    if (claim(neighbour)) stack.push(neighbour);
  };
  for (let index = stack.pop(); index !== undefined; index = stack.pop()) {
    forNeighbours(index, width, width * height, visit);
  }
}

/** The pixels that pass `isOpen` and are joined, through others that do, to one that also passes `isSeed`. */
export function flood(
  width: number,
  height: number,
  isOpen: (index: number) => boolean,
  isSeed: (x: number, y: number) => boolean,
): Mask {
  const reached = new Uint8Array(width * height);
  const claim = (index: number) => {
    if (reached[index] || !isOpen(index)) return false;
    reached[index] = 1;
    return true;
  };
  const seeds: number[] = [];
  for (let y = 0, index = 0; y < height; y++) {
    for (let x = 0; x < width; x++, index++) if (isSeed(x, y) && claim(index)) seeds.push(index);
  }
  floodFrom(seeds, width, height, claim);
  return reached;
}

/** For each pixel, how many marks lie in the square that reaches `radius` to every side of it. */
export function countNearby(mask: Mask, width: number, height: number, radius: number): Uint16Array {
  const alongRows = new Uint16Array(mask.length);
  for (let y = 0; y < height; y++) {
    const row = y * width;
    for (let x = -radius, sum = 0; x < width; x++) {
      if (x + radius < width) sum += mask[row + x + radius];
      if (x > radius) sum -= mask[row + x - radius - 1];
      if (x >= 0) alongRows[row + x] = sum;
    }
  }
  const counts = new Uint16Array(mask.length);
  const sums = new Uint16Array(width);
  for (let y = -radius; y < height; y++) {
    if (y + radius < height) for (let x = 0; x < width; x++) sums[x] += alongRows[(y + radius) * width + x];
    if (y > radius) for (let x = 0; x < width; x++) sums[x] -= alongRows[(y - radius - 1) * width + x];
    if (y >= 0) counts.set(sums, y * width);
  }
  return counts;
}

/** The mask of the pixels that pass a test. */
export function maskOf(count: number, test: (index: number) => boolean): Mask {
  const mask = new Uint8Array(count);
  for (let index = 0; index < count; index++) if (test(index)) mask[index] = 1;
  return mask;
}
