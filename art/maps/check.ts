/*
 * Measures a layer's finished picture files against what the map table says of them and returns
 * the faults as sentences. `faultsOf` first compares file sizes, then reads pictures scaled to one
 * pixel per design unit, so that rows and columns in the tests are the table's units. Day pictures
 * are tested for seams and outline; night and winter pictures are held against the day's outline,
 * and lights and lamps only against their size. The generators yield faults in place of throwing,
 * so one run can report several.
 */
import sharp from 'sharp';
import { daysOf, type Layer, picturesOf } from './table';

type PixelTest = (alpha: number, x: number, y: number) => boolean;

/** A picture's pixels, four bytes each. */
class Pixels {
  readonly key: string;
  readonly width: number;
  readonly height: number;
  private readonly data: Uint8Array;

  constructor(key: string, data: Uint8Array, width: number) {
    this.key = key;
    this.data = data;
    this.width = width;
    this.height = data.length / 4 / width;
  }

  alpha(x: number, y: number): number {
    return this.data[(y * this.width + x) * 4 + 3];
  }

  /** Its weakest colour, which only white has high. */
  whiteness(x: number, y: number): number {
    const at = (y * this.width + x) * 4;
    return Math.min(this.data[at], this.data[at + 1], this.data[at + 2]);
  }

  /** Alpha, and the colours multiplied by it, down one column. */
  column(x: number): number[] {
    // `i >> 2` is the row and `i % 4` the channel. Weighting by alpha keeps the colour hidden
    // under clear pixels from counting as a step.
    return Array.from({ length: this.height * 4 }, (_, i) => {
      const y = i >> 2;
      return (this.alpha(x, y) * (i % 4 === 3 ? 255 : this.data[(y * this.width + x) * 4 + (i % 4)])) / 255;
    });
  }

  /** How many pixels of a rectangle pass the test. */
  count(left: number, top: number, width: number, height: number, test: PixelTest): number {
    let n = 0;
    for (let y = top; y < top + height; y++) {
      for (let x = left; x < left + width; x++) n += +test(this.alpha(x, y), x, y);
    }
    return n;
  }
}

/** At one pixel per unit, which makes day and night comparable. */
async function read(key: string, file: string, width: number, height: number): Promise<Pixels> {
  const data = await sharp(file)
    .resize(width, height, { fit: 'fill', kernel: 'linear' })
    .ensureAlpha()
    .raw()
    .toBuffer();
  return new Pixels(key, data, width);
}

const shows = (alpha: number) => alpha > 40;
const apart = (a: number[], b: number[]) => a.reduce((sum, value, i) => sum + Math.abs(value - b[i]), 0) / a.length;

/** A seam shows when it is a far greater step than any between the columns beside it. */
function joins(left: Pixels, right: Pixels): boolean {
  const beside = [1, 2, 3, 4, 5, 6].flatMap((i) => [
    apart(left.column(left.width - i), left.column(left.width - i - 1)),
    apart(right.column(i - 1), right.column(i)),
  ]);
  // Where white ground jumps from 15 to 5 of 20 rows, the step averages 127.5; with level ground
  // beside it the limit is only 1.5. The added constant keeps flat pictures from failing over tiny
  // differences.
  return apart(left.column(left.width - 1), right.column(0)) <= 1.5 * Math.max(...beside) + 1.5;
}

function* seams(layer: Layer, tiles: Pixels[]): Generator<string> {
  for (const [i, left] of tiles.entries()) {
    // A ring's last tile wraps to the first, which for a single tile is itself; without `tiled`
    // the last has no neighbour to test. Under `any` each tile is tested against all, itself
    // included, so five tiles make 25 pairs.
    const next = tiles[i + 1] ?? (layer.tiled ? tiles[0] : undefined);
    for (const right of layer.tiled === 'any' ? tiles : next ? [next] : []) {
      if (!joins(left, right)) yield `${left.key} does not join ${right.key}`;
    }
  }
}

function* outline({ solid = 0, free, cell, patch, towering }: Layer, day: Pixels): Generator<string> {
  const { key, width, height } = day;
  if (!day.count(0, 0, width, height, shows)) yield `${key} is empty`;
  if (day.count(0, height - solid, width, solid, (alpha) => alpha < 240)) {
    yield `${key} has holes in its lowest ${solid} rows`;
  }
  if (patch) {
    // Even places are shares of the width, odd ones of the height: [0.04, 0.26, 0.66, 0.92] of
    // 2000 x 156 gives left 80, top 41, right 1320, bottom 144.
    const [left, top, right, bottom] = patch.map((share, i) => Math.round(share * (i % 2 ? height : width)));
    const inPatch = (test: PixelTest) => day.count(left, top, right - left, bottom - top, test);
    if (inPatch((alpha) => alpha < 240)) yield `${key} has holes in its patch`;
    if (inPatch((_, x, y) => day.whiteness(x, y) > 205) > 0.01 * inPatch(shows)) yield `${key} has snow in its patch`;
  }
  // `free: 0` tests the sides over their full height, whereas leaving it out tests nothing, hence
  // the comparison with undefined.
  if (free !== undefined && [0, width - 1].some((x) => day.count(x, 0, 1, height - free, shows))) {
    yield `${key} is cut by a side edge`;
  }
  // What fills the frame, such as a tunnel's lining, is meant to reach the top.
  if (!towering && solid < height && day.count(0, 0, width, 1, shows)) yield `${key} is cut by its upper edge`;
  for (let x = 0; cell && x < width; x += cell) {
    if (day.count(x, 0, 1, height, shows)) yield `${key} has something across the left edge of cell ${x / cell}`;
  }
}

function sameOutline(day: Pixels, other: Pixels): boolean {
  let differing = 0;
  for (let y = 0; y < day.height; y++) {
    for (let x = 0; x < day.width; x++) differing += +(Math.abs(day.alpha(x, y) - other.alpha(x, y)) > 128);
  }
  // Fewer than one pixel in a thousand may differ: for 40 x 20 the limit is 0.8, so a single one
  // fails.
  return differing < day.width * day.height * 0.001;
}

/** What is wrong with a layer's files, one sentence each. */
export async function faultsOf(layer: Layer, fileOf: (key: string) => string): Promise<string[]> {
  const faults: string[] = [];
  for (const { key, width, density } of picturesOf(layer)) {
    const found = await sharp(fileOf(key)).metadata();
    const [is, should] = [`${found.width} x ${found.height}`, `${width * density} x ${layer.height * density}`];
    if (is !== should) faults.push(`${key} is ${is}, not ${should}`);
  }
  const load = (suffix: string) =>
    Promise.all(daysOf(layer).map(({ key, width }) => read(key + suffix, fileOf(key + suffix), width, layer.height)));
  const days = await load('');
  faults.push(...seams(layer, days), ...days.flatMap((day) => [...outline(layer, day)]));
  for (const [suffix, density] of [
    ['N', layer.night],
    ['W', layer.winter ?? 1],
  ] as const) {
    // A density of 0 or none means that there are no such files to read.
    for (const [i, other] of (density ? await load(suffix) : []).entries()) {
      if (!sameOutline(days[i], other)) faults.push(`${other.key} has another outline than ${days[i].key}`);
    }
  }
  return faults;
}
