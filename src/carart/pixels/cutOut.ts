import type { Rgb } from '../../core/color';
import { finish, type Job } from '../../core/job';
import { type Box, boxIn, findCarRows, forBox, inChunks, type Pixels, rowsOf, wordsOf } from './image';
import { borrowMask, type Mask, returnMask } from './masks';
import { outlineJob } from './outline';
import { kenarYumusat } from './softEdge';

/** A pixel is background within this distance of a corner's colour, on every channel. */
const TOLERANCE = 10;
/** Base pixels that are cleared on every side. */
const BORDER = 8;
/** The corner of the studio floor where a picture may carry a mark: its rows, and its distances from the right edge. */
const RESIDUE = { top: 595, bottom: 710, fromRight: 175, toRight: 55 };

interface CutOptions {
  /** The same picture before painting. Its light body stops the fill where a dark paint would not. */
  unpainted?: Pixels | null;
  /** Clear what is light in the floor's corner. */
  residue?: boolean;
  /** The picture's pixels per base pixel. */
  scaleX?: number;
  scaleY?: number;
  outline?: boolean;
}

/** Makes a car's studio background transparent, in place. */
export function cutOut(image: Pixels, options: CutOptions = {}): void {
  finish(cutOutJob(image, options));
}

/** Cuts a picture out of its background, as work that can be spread over frames. */
export function* cutOutJob(image: Pixels, options: CutOptions = {}): Job {
  const { unpainted, residue, scaleX = 1, scaleY = 1, outline = true } = options;
  const { data, width, height } = image;
  const corners = [0, width - 1, (height - 1) * width, height * width - 1];
  const backgrounds = corners.map((index): Rgb => [data[index * 4], data[index * 4 + 1], data[index * 4 + 2]]);
  const rows = yield* findCarRows(image, 2);
  yield;
  const car = rowsOf(image, rows);
  const mask = yield* backgroundMask(car, unpainted ? rowsOf(unpainted, rows) : car, backgrounds);
  yield;
  wordsOf(image)
    .fill(0, 0, rows.top * width)
    .fill(0, rows.bottom * width);
  const stops = yield* clearBackground(car, mask);
  returnMask(mask);
  yield;
  yield* kenarYumusat(car, backgrounds, stops);
  yield;
  if (residue) clearResidue(image, scaleX, scaleY);
  clearBorder(image, Math.max(1, Math.round(BORDER * scaleX)), Math.max(1, Math.round(BORDER * scaleY)));
  if (outline) yield* outlineJob(image);
}

/** What is known of a pixel during the fill. */
const CAR = 0;
const LIKE_BACKGROUND = 1;
const MET = 2;

function* backgroundMask({ data, width, height }: Pixels, unpainted: Pixels, backgrounds: readonly Rgb[]): Job<Mask> {
  // For each value of a channel, one bit for each background colour that it is near.
  const [red, green, blue] = [0, 1, 2].map((channel) =>
    new Uint8Array(256).map((_, value) =>
      backgrounds.reduce(
        (bits, colour, i) => (Math.abs(value - colour[channel]) <= TOLERANCE ? bits | (1 << i) : bits),
        0,
      ),
    ),
  );
  const mask = borrowMask(width * height);
  yield* inChunks({ top: 0, bottom: height }, width, (from, to) =>
    markAlike(data, unpainted.data, red, green, blue, mask, from, to),
  );
  return mask;
}

function markAlike(
  now: Uint8ClampedArray,
  before: Uint8ClampedArray,
  red: Mask,
  green: Mask,
  blue: Mask,
  mask: Mask,
  from: number,
  to: number,
): void {
  for (let index = from, at = from * 4; index < to; index++, at += 4) {
    const byBlue = blue[now[at + 2]];
    if (!byBlue || !(byBlue & red[now[at]] & green[now[at + 1]])) continue;
    if (now === before || red[before[at]] & green[before[at + 1]] & blue[before[at + 2]]) mask[index] = LIKE_BACKGROUND;
  }
}

/** So many runs are filled in a step. */
const RUNS_AT_ONCE = 256;

/** Fills from the border inwards, a run of a row at a time. Returns the pixels at which the fill stopped. */
function* clearBackground(image: Pixels, mask: Mask): Job<number[]> {
  const { width, height } = image;
  const words = wordsOf(image);
  const stops: number[] = [];
  const seeds: number[] = [];
  /** Looks at some pixels of one row: each run of background among them gets one seed. */
  const meet = (from: number, to: number) => {
    for (let index = from; index <= to; index++) {
      if (mask[index] === CAR) {
        mask[index] = MET;
        stops.push(index);
      } else if (mask[index] === LIKE_BACKGROUND && (index === from || mask[index - 1] !== LIKE_BACKGROUND)) {
        seeds.push(index);
      }
    }
  };
  meet(0, width - 1);
  meet((height - 1) * width, height * width - 1);
  for (let row = 0; row < mask.length; row += width) {
    meet(row, row);
    meet(row + width - 1, row + width - 1);
  }

  const fillRun = (seed: number) => {
    const first = seed - (seed % width);
    const last = first + width - 1;
    let left = seed;
    let right = seed;
    while (left > first && mask[left - 1] === LIKE_BACKGROUND) left--;
    while (right < last && mask[right + 1] === LIKE_BACKGROUND) right++;
    mask.fill(MET, left, right + 1);
    words.fill(0, left, right + 1);
    if (left > first) meet(left - 1, left - 1);
    if (right < last) meet(right + 1, right + 1);
    if (first > 0) meet(left - width, right - width);
    if (last + 1 < mask.length) meet(left + width, right + width);
  };
  const fillSome = () => {
    for (let run = 0; run < RUNS_AT_ONCE && seeds.length > 0; run++) {
      const seed = seeds.pop()!;
      if (mask[seed] === LIKE_BACKGROUND) fillRun(seed);
    }
  };
  while (seeds.length > 0) {
    yield;
    fillSome();
  }
  return stops;
}

function clearResidue(image: Pixels, scaleX: number, scaleY: number): void {
  const { data, width } = image;
  const { top, bottom, fromRight, toRight } = RESIDUE;
  forBox(
    boxIn(image, width - fromRight * scaleX, top * scaleY, width - toRight * scaleX, bottom * scaleY),
    width,
    (index) => {
      if (data[index * 4] > 60 || data[index * 4 + 1] > 60) data[index * 4 + 3] = 0;
    },
  );
}

function clearBorder(image: Pixels, columns: number, rows: number): void {
  const { width, height } = image;
  const words = wordsOf(image);
  const clear = ({ left, top, right, bottom }: Box) => {
    for (let y = top; y < bottom; y++) words.fill(0, y * width + left, y * width + right);
  };
  clear(boxIn(image, 0, 0, width, rows));
  clear(boxIn(image, 0, height - rows, width, height));
  clear(boxIn(image, 0, 0, columns, height));
  clear(boxIn(image, width - columns, 0, width, height));
}
