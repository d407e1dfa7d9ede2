/*
 * Does arithmetic on boxes of pixel values that are placed on the sheet: combining, moving,
 * blurring and measuring the distance to an edge. The operations build a new mask and leave their
 * operands' values alone, so masks can be reused and chained; `move` alone shares its data with
 * its source. `soft` and `depth` first copy the values into a wider box, then let `blur` or
 * `nearest` work in place on that copy. Positions are whole sheet pixels, and data runs row by
 * row.
 */
import { clamp } from './curves';

/** A value for each pixel of a box of the sheet, 0 outside it: coverage from 0 to 1, or a height. */
export class Mask {
  constructor(
    readonly x: number,
    readonly y: number,
    readonly w: number,
    readonly h: number,
    readonly data: Float32Array = new Float32Array(w * h),
  ) {}

  at(x: number, y: number): number {
    const u = x - this.x;
    const v = y - this.y;
    return u < 0 || v < 0 || u >= this.w || v >= this.h ? 0 : this.data[v * this.w + u];
  }

  map(fn: (value: number, x: number, y: number) => number): Mask {
    const out = new Mask(this.x, this.y, this.w, this.h);
    for (let y = 0, i = 0; y < this.h; y++) {
      for (let x = 0; x < this.w; x++, i++) out.data[i] = fn(this.data[i], x + this.x, y + this.y);
    }
    return out;
  }

  /** Multiplied by a factor for each covered pixel. */
  fade(factor: (x: number, y: number) => number): Mask {
    return this.map((v, x, y) => (v > 0 ? v * factor(x, y) : 0));
  }

  and(other: Mask): Mask {
    const out = new Mask(this.x, this.y, this.w, this.h);
    this.overlap(other, (at, from, count) => {
      for (let i = 0; i < count; i++) out.data[at + i] = this.data[at + i] * other.data[from + i];
    });
    return out;
  }

  /**
   * Starts from a copy, since pixels outside the other's box must keep their value; `and` starts
   * from zeros because they must lose it.
   */
  not(other: Mask): Mask {
    const out = new Mask(this.x, this.y, this.w, this.h, this.data.slice());
    this.overlap(other, (at, from, count) => {
      for (let i = 0; i < count; i++) out.data[at + i] *= 1 - other.data[from + i];
    });
    return out;
  }

  /**
   * The box spans both masks and any gap between them. Taking the larger value keeps coverage
   * within 1 where they overlap.
   */
  or(other: Mask): Mask {
    const x = Math.min(this.x, other.x);
    const y = Math.min(this.y, other.y);
    const w = Math.max(this.x + this.w, other.x + other.w) - x;
    const h = Math.max(this.y + this.h, other.y + other.h) - y;
    return new Mask(x, y, w, h).map((_, u, v) => Math.max(this.at(u, v), other.at(u, v)));
  }

  /**
   * Shares the data, so a write to either mask shows in both. Rounding keeps positions whole, as
   * indexing needs.
   */
  move(dx: number, dy: number): Mask {
    return new Mask(this.x + Math.round(dx), this.y + Math.round(dy), this.w, this.h, this.data);
  }

  /** Blurred by `sigma` pixels. */
  soft(sigma: number): Mask {
    const out = this.padded(Math.ceil(sigma * 3) + 1);
    blur(out.data, out.w, out.h, sigma);
    return out;
  }

  /** Each covered pixel's distance from the edge, in pixels. */
  depth(): Mask {
    // The ring of zeros gives even a mask that fills its box an edge to measure from.
    const out = this.padded(3).map((v) => (v < 0.5 ? 0 : FAR));
    for (let x = 0; x < out.w; x++) nearest(out.data, x, out.w, out.h);
    for (let y = 0; y < out.h; y++) nearest(out.data, y * out.w, 1, out.w);
    return out.map(Math.sqrt).soft(1.4);
  }

  /** Smaller by `pixels` all round. */
  shrunk(pixels: number): Mask {
    return this.depth().map((v) => clamp(v - pixels, 0, 1));
  }

  /** First and last covered row of a column. */
  span(x: number): [top: number, bottom: number] | undefined {
    // An empty column drives `top` past `bottom` and gives undefined. Holes between the two rows
    // go unnoticed.
    let top = this.y;
    let bottom = this.y + this.h - 1;
    while (top <= bottom && this.at(x, top) < 0.5) top++;
    while (bottom > top && this.at(x, bottom) < 0.5) bottom--;
    return top <= bottom ? [top, bottom] : undefined;
  }

  /** Visits the rows that both masks have, by where each starts in this one's data and in the other's. */
  private overlap(other: Mask, visit: (at: number, from: number, count: number) => void): void {
    const x0 = Math.max(this.x, other.x);
    const count = Math.min(this.x + this.w, other.x + other.w) - x0;
    if (count <= 0) return;
    for (let y = Math.max(this.y, other.y); y < Math.min(this.y + this.h, other.y + other.h); y++)
      visit((y - this.y) * this.w + x0 - this.x, (y - other.y) * other.w + x0 - other.x, count);
  }

  private padded(n: number): Mask {
    const out = new Mask(this.x - n, this.y - n, this.w + 2 * n, this.h + 2 * n);
    for (let y = 0; y < this.h; y++)
      out.data.set(this.data.subarray(y * this.w, (y + 1) * this.w), (y + n) * out.w + n);
    return out;
  }
}

/**
 * Beyond any squared distance here, yet finite: the difference of two infinities in `nearest`
 * would be NaN.
 */
const FAR = 1e10;

/** Three box blurs each way, in place, which together come close to a Gaussian. */
export function blur(data: Float32Array, w: number, h: number, sigma: number): void {
  // Sigma 3 gives radii 2, 3 and 3. Radius 0 would change nothing and is dropped, so a sigma of
  // 0.4 leaves the data as it is.
  const radii = [0, 1, 2].map((i) => Math.floor(Math.sqrt(sigma * sigma + 0.25) - 0.5 + (i + 0.5) / 3)).filter(Boolean);
  if (w > 1) for (const r of radii) blurAcross(data, w, h, r);
  if (h > 1) for (const r of radii) blurDown(data, w, h, r);
}

function blurAcross(data: Float32Array, w: number, h: number, r: number): void {
  const line = new Float32Array(w + 2 * r + 1);
  const share = 1 / (2 * r + 1);
  for (let start = 0; start < w * h; start += w) {
    line.fill(data[start], 0, r);
    line.set(data.subarray(start, start + w), r);
    // Edge values are repeated outwards, once more on this side because the last step of the
    // running sum reads one cell past its window.
    line.fill(data[start + w - 1], r + w);
    let sum = 0;
    for (let i = 0; i <= 2 * r; i++) sum += line[i];
    for (let i = 0; i < w; i++) {
      data[start + i] = sum * share;
      sum += line[i + 2 * r + 1] - line[i];
    }
  }
}

/** All columns at once, since memory is read fastest along the rows. */
function blurDown(data: Float32Array, w: number, h: number, r: number): void {
  const before = data.slice();
  const sums = new Float64Array(w);
  const share = 1 / (2 * r + 1);
  for (let i = -r; i <= r; i++) {
    const row = clamp(i, 0, h - 1) * w;
    for (let x = 0; x < w; x++) sums[x] += before[row + x];
  }
  for (let y = 0; y < h; y++) {
    const [at, next, last] = [y * w, Math.min(h - 1, y + r + 1) * w, Math.max(0, y - r) * w];
    for (let x = 0; x < w; x++) {
      data[at + x] = sums[x] * share;
      sums[x] += before[next + x] - before[last + x];
    }
  }
}

/**
 * Limit for a row or column in `nearest`, including the 3 cells `depth` adds at each end. The
 * scratch arrays are shared by all calls.
 */
const LONGEST = 4096;
const source = new Float64Array(LONGEST);
const apex = new Int32Array(LONGEST);
const border = new Float64Array(LONGEST + 1);

/** Squared distances along one row or column: the lower envelope of a parabola for each pixel. */
function nearest(data: Float32Array, start: number, stride: number, n: number): void {
  for (let i = 0; i < n; i++) source[i] = data[start + i * stride];
  let k = 0;
  apex[0] = 0;
  border[0] = -FAR;
  border[1] = FAR;
  for (let q = 1; q < n; q++) {
    let cross: number;
    do {
      const p = apex[k];
      // Where the parabolas of p and q meet: with both sources 0, p = 0 and q = 4 it is 16 / 8 =
      // 2, halfway. If that is not past the start of p's stretch, p is nowhere lowest and is
      // dropped.
      cross = (source[q] + q * q - source[p] - p * p) / (2 * q - 2 * p);
    } while (cross <= border[k] && --k >= 0);
    apex[++k] = q;
    border[k] = cross;
    border[k + 1] = FAR;
  }
  k = 0;
  for (let q = 0; q < n; q++) {
    // The final border is FAR, which stops this walk at the last parabola.
    while (border[k + 1] < q) k++;
    data[start + q * stride] = (q - apex[k]) ** 2 + source[apex[k]];
  }
}
