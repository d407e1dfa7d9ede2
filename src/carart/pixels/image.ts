// The passes of this folder work on plain pixel arrays and need no browser.

import { finish, type Job } from '../../core/job';

/** Red, green, blue and alpha bytes, row by row, not premultiplied. An `ImageData` is one. */
export interface Pixels {
  readonly data: Uint8ClampedArray;
  readonly width: number;
  readonly height: number;
}

export type Xy = readonly [x: number, y: number];
export type Xywh = readonly [x: number, y: number, w: number, h: number];

/** Whole pixels; right and bottom are exclusive. */
export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export const luma = (r: number, g: number, b: number): number => 0.299 * r + 0.587 * g + 0.114 * b;

/** The largest colour channel of the pixel at a byte offset. */
export const brightness = (data: Uint8ClampedArray, at: number): number =>
  Math.max(data[at], data[at + 1], data[at + 2]);

/** The largest less the smallest channel. */
export const saturation = (data: Uint8ClampedArray, at: number): number =>
  brightness(data, at) - Math.min(data[at], data[at + 1], data[at + 2]);

/** The light, colourless body of an unpainted car. */
export function isBodyPx(r: number, g: number, b: number): boolean {
  const max = Math.max(r, g, b);
  const min = Math.min(r, g, b);
  return (max > 135 && max - min < 34) || min > 172;
}

export const isBodyAt = (data: Uint8ClampedArray, at: number): boolean =>
  isBodyPx(data[at], data[at + 1], data[at + 2]);

/** Moves the colour of the pixel at a byte offset a share of the way to another. */
export function mixInto(data: Uint8ClampedArray, at: number, r: number, g: number, b: number, share: number): void {
  data[at] += (r - data[at]) * share;
  data[at + 1] += (g - data[at + 1]) * share;
  data[at + 2] += (b - data[at + 2]) * share;
}

export function blank(width: number, height: number): Pixels {
  return { data: new Uint8ClampedArray(width * height * 4), width, height };
}

export const copyOf = ({ data, width, height }: Pixels): Pixels => ({ data: data.slice(), width, height });

/** A picture's pixels, each as one number: for comparing, copying and clearing them. */
export const wordsOf = ({ data }: Pixels): Int32Array => new Int32Array(data.buffer, data.byteOffset, data.length / 4);

/** Some rows of a picture; `bottom` is exclusive. */
export type Rows = Pick<Box, 'top' | 'bottom'>;

/** The lightest that a studio's background may be, and how far compression makes it stray. */
const GROUND = { lightest: 100, noise: 3 };

/** So many rows are looked at in a step. */
const ROWS_IN_A_STEP = 32;

/** The rows that show more than the studio's dark background, and `margin` more. A car takes only half of its picture. */
export function* findCarRows(image: Pixels, margin = 0): Job<Rows> {
  const { data, width, height } = image;
  if (brightness(data, 0) > GROUND.lightest) return { top: 0, bottom: height };
  const words = wordsOf(image);
  let [top, bottom] = [0, height];
  while (top < height && isGround(data, words, top * width, width)) if (++top % ROWS_IN_A_STEP === 0) yield;
  if (top === height) return { top: 0, bottom };
  while (isGround(data, words, (bottom - 1) * width, width)) if (--bottom % ROWS_IN_A_STEP === 0) yield;
  return { top: Math.max(0, top - margin), bottom: Math.min(height, bottom + margin) };
}

/** The same at once. */
export const carRows = (image: Pixels): Rows => finish(findCarRows(image));

/** Whether some pixels are all like the picture's first. */
function isGround(data: Uint8ClampedArray, words: Int32Array, from: number, count: number): boolean {
  let known = words[0];
  for (let index = from; index < from + count; index++) {
    if (words[index] === known) continue;
    for (let c = 0; c < 4; c++) if (Math.abs(data[index * 4 + c] - data[c]) > GROUND.noise) return false;
    known = words[index];
  }
  return true;
}

/** Some rows of a picture as one of their own, which shares its pixels with the whole. */
export function rowsOf({ data, width }: Pixels, { top, bottom }: Rows): Pixels {
  return { data: data.subarray(top * width * 4, bottom * width * 4), width, height: bottom - top };
}

/** The whole pixels that cover an area, as far as they lie in the picture. */
export function boxIn(
  size: { width: number; height: number },
  left: number,
  top: number,
  right: number,
  bottom: number,
): Box {
  return {
    left: Math.max(0, Math.floor(left)),
    top: Math.max(0, Math.floor(top)),
    right: Math.min(size.width, Math.ceil(right)),
    bottom: Math.min(size.height, Math.ceil(bottom)),
  };
}

export const isEmpty = (box: Box): boolean => box.right <= box.left || box.bottom <= box.top;

/** Visits a box row by row. `index` counts pixels of a picture that is `width` wide. */
export function forBox(box: Box, width: number, visit: (index: number, x: number, y: number) => void): void {
  for (let y = box.top; y < box.bottom; y++) {
    for (let x = box.left; x < box.right; x++) visit(y * width + x, x, y);
  }
}

export function crop(image: Pixels, { left, top, right, bottom }: Box): Pixels {
  const part = blank(right - left, bottom - top);
  for (let y = top; y < bottom; y++) {
    const row = y * image.width;
    part.data.set(image.data.subarray((row + left) * 4, (row + right) * 4), (y - top) * part.width * 4);
  }
  return part;
}

export function paste(image: Pixels, part: Pixels, left: number, top: number): void {
  const rowBytes = part.width * 4;
  for (let y = 0; y < part.height; y++) {
    image.data.set(part.data.subarray(y * rowBytes, (y + 1) * rowBytes), ((top + y) * image.width + left) * 4);
  }
}

/** The smallest value at which a histogram's running count reaches `wanted`. */
export function valueAtCount(histogram: Uint32Array, wanted: number): number {
  let value = 0;
  for (let seen = histogram[0]; seen < wanted && value < histogram.length - 1; seen += histogram[value]) value++;
  return value;
}

const CHUNK = 4096;

/** Works through the pixels of some rows in small pieces. The loop stands in `work`, where the compiler can make it fast. */
export function* inChunks({ top, bottom }: Rows, width: number, work: (from: number, to: number) => void): Job {
  const end = bottom * width;
  for (let from = top * width; from < end; from += CHUNK) {
    yield;
    work(from, Math.min(end, from + CHUNK));
  }
}
