import { rgbOf } from '../../core/color';
import { finish, type Job } from '../../core/job';
import { clamp01 } from '../../core/math';
import { ALL_BODY, findReference, measureLight, type Weighed, weigh } from './bodyColour';
import { tintDarkEdges } from './edgeInk';
import { boxIn, findCarRows, luma, type Pixels, rowsOf, wordsOf, type Xy } from './image';
import { lacquerTable, silver } from './lacquer';
import { type LampMarks, markLamps } from './lampMasks';
import { borrowCopy, borrowMask, type Mask, returnMask } from './masks';
import { measureBelt, type Sheen, sheenOf } from './metallic';

/** What painting needs to know of a car, in base pixels. */
export interface PaintedCar extends LampMarks {
  /** Rear and front hub. */
  wheels: readonly Xy[];
  wr: number;
  beltY?: number;
}

interface PaintOrder {
  car: PaintedCar;
  /** Shades from the highlight (0) and the colour itself (1) down; the outline's colour; whether it is metallic. */
  paint: { c: readonly string[]; line?: string; met?: boolean | number };
  /** Each wheel's clear radius, base pixels. */
  clear: readonly number[];
  /** The picture's pixels per base pixel. */
  scale: number;
  /** A copy of the picture that stays as it is, if the caller has one anyway. */
  unpainted?: Pixels;
}

/** Recolours a car's body in place and keeps its shading. Alpha never changes. */
export function paintBody(image: Pixels, order: PaintOrder): void {
  finish(paintJob(image, order));
}

/** Paints a car's picture, as work that can be spread over frames. */
export function* paintJob(image: Pixels, { car, paint, clear, scale, unpainted }: PaintOrder): Job {
  const colour = rgbOf(paint.c[1]);
  const hubs = car.wheels.slice(0, 2).map(([x, y]): Xy => [x * scale, y * scale]);
  const reach = Math.max(1, Math.round(2 * scale));
  const rows = yield* findCarRows(image, reach + 2);
  yield;
  const wheels = discs(image, hubs, () => 1.15 * car.wr * scale);
  const reference = yield* findReference(image, wheels, rows);
  returnMask(wheels);
  const body = yield* weigh(image, rows, reference);
  const keep = discs(image, hubs, (wheel) => Math.max(clear[wheel] * scale + 4, 0.82 * car.wr * scale));
  const light = yield* measureLight(body, keep);

  let sheen: Sheen | null = null;
  if (paint.met) {
    const belt = car.beltY === undefined ? yield* measureBelt(body, hubs[0][0], hubs[1][0], scale) : car.beltY * scale;
    if (belt !== null) sheen = sheenOf(image.height, belt, (hubs[0][1] + hubs[1][1]) / 2, luma(...colour));
  }
  yield* markLamps(body, car, scale, Boolean(paint.met), keep);

  const strength = clamp01((140 - luma(...colour)) / 55);
  const painted = rowsOf(image, rows);
  const unpaintedData = unpainted && rowsOf(unpainted, rows).data;
  const before = strength > 0 ? (unpaintedData ?? (yield* borrowCopy(painted.data))) : null;
  const shades = lacquerTable(colour, paint.met ? rgbOf(paint.c[0]) : null, light.mean, light.range);
  const coat: Coat = { shades, sheen, mean: light.mean };
  const words = wordsOf(image);
  for (let row = rows.top; row < rows.bottom; row++) {
    yield;
    paintRow(body, words, keep, row, coat);
  }

  if (before) {
    const inRows = (mask: Mask) => mask.subarray(rows.top * image.width, rows.bottom * image.width);
    const line = rgbOf(paint.line ?? '#040507');
    yield* tintDarkEdges({
      painted,
      unpainted: before,
      weight: inRows(body.weight),
      keep: inRows(keep),
      reach,
      strength,
      line,
    });
    if (!unpainted) returnMask(before);
  }
  returnMask(keep);
  returnMask(body.weight);
}

function discs(image: Pixels, centres: readonly Xy[], radiusOf: (index: number) => number): Mask {
  const mask = borrowMask(image.width * image.height);
  centres.forEach(([cx, cy], wheel) => {
    const radius = radiusOf(wheel);
    const { top, bottom } = boxIn(image, cx - radius, cy - radius, cx + radius, cy + radius);
    for (let y = top; y < bottom; y++) {
      const half = Math.sqrt(Math.max(0, radius * radius - (y - cy) ** 2));
      const left = Math.max(0, Math.floor(cx - half) + 1);
      mask.fill(1, y * image.width + left, y * image.width + Math.min(image.width, Math.ceil(cx + half)));
    }
  });
  return mask;
}

interface Coat {
  /** Red, green and blue for each luma of the bare body. */
  shades: Float32Array;
  sheen: Sheen | null;
  /** The bare body's mean luma. */
  mean: number;
}

/** Within a row a colour always becomes the same paint, and a panel's colour runs on for many pixels. */
function paintRow({ image, weight }: Weighed, words: Int32Array, keep: Mask, row: number, coat: Coat): void {
  let last = -1;
  let lastBefore = 0;
  for (let index = row * image.width, end = index + image.width; index < end; index++) {
    if (keep[index]) {
      silver(image.data, index * 4);
      continue;
    }
    const word = words[index];
    if (last >= 0 && word === lastBefore) {
      words[index] = words[last];
    } else {
      if (weight[index] < ALL_BODY) silver(image.data, index * 4);
      if (weight[index] > 1) paintPixel(image.data, index * 4, row, weight[index] / ALL_BODY, coat);
      last = index;
      lastBefore = word;
    }
  }
}

function paintPixel(data: Uint8ClampedArray, at: number, row: number, weight: number, coat: Coat): void {
  const { shades, sheen, mean } = coat;
  const value = Math.round(luma(data[at], data[at + 1], data[at + 2]));
  // The band follows the metal: where that mirrors the ground there is little of it.
  const reflection = sheen ? sheen.reflection[row] * clamp01((value / mean - 0.6) * 2.5) : 0;
  for (let c = 0; c < 3; c++) {
    let next = shades[value * 3 + c];
    if (sheen) next = (next + (255 - next) * reflection) * sheen.shade[row];
    data[at + c] += (next - data[at + c]) * weight;
  }
}
