// Banks of cumulus as they stand over the horizon: heaps of spheres, carved by noise, and lit by a sun on the upper left.
import { chance, layered, lumps, smooth } from './noise';

/** Pixels. Depth and noise are measured in the same. */
export interface Size {
  w: number;
  h: number;
}

/** Shade, 0 dark to 1 lit, and opacity of each pixel. */
export interface Shaded extends Size {
  shade: Float32Array;
  alpha: Float32Array;
}

/** A heap: its middle and width as shares of the picture's width, and its height as a share of the picture's. */
export type Heap = readonly [middle: number, width: number, height: number];

interface Sphere {
  x: number;
  y: number;
  z: number;
  r: number;
}

/** The grid of densities is coarser than the picture by this. */
const GRID = 2;
const DEPTH = 64;
/** The clouds' flat underside, as a share of the height from the top. */
const BASE = 0.86;
/** Towards the sun: left, up, and towards the eye. */
const SUN = { x: -0.66, y: -0.72, z: -0.2 };

function spheresOf(heaps: readonly Heap[], { w, h }: Size, seed: number): Sphere[] {
  const base = BASE * h;
  return heaps.flatMap(([middle, width, height], i) =>
    Array.from({ length: 46 }, (_, n): Sphere => {
      const dice = (k: number) => chance(seed + i, n, k);
      const across = 2 * dice(1) - 1;
      const tall = height * h * (1 - Math.abs(across) ** 1.6);
      const up = dice(2) ** 1.2;
      const r = (0.13 + 0.19 * dice(3)) * Math.min(width * w, 1.5 * height * h) * (1 - 0.45 * up);
      return { x: (middle + (across * width) / 2) * w, y: base - up * tall * 0.9, z: (dice(4) - 0.5) * DEPTH * 1.2, r };
    }),
  );
}

class Grid {
  readonly w: number;
  readonly h: number;
  readonly d = DEPTH / GRID;
  readonly density: Float32Array;
  readonly light: Float32Array;

  constructor(size: Size) {
    this.w = Math.ceil(size.w / GRID);
    this.h = Math.ceil(size.h / GRID);
    this.density = new Float32Array(this.w * this.h * this.d);
    this.light = new Float32Array(this.density.length);
  }

  private at(x: number, y: number, z: number): number {
    const inside = x >= 0 && y >= 0 && z >= 0 && x < this.w && y < this.h && z < this.d;
    return inside ? (z * this.h + y) * this.w + x : -1;
  }

  each(visit: (x: number, y: number, z: number, cell: number) => void): void {
    let cell = 0;
    for (let z = 0; z < this.d; z++)
      for (let y = 0; y < this.h; y++) for (let x = 0; x < this.w; x++) visit(x, y, z, cell++);
  }

  /** Between the cells, in grid units. */
  sample(values: Float32Array, x: number, y: number, z: number): number {
    const [xi, yi, zi] = [Math.floor(x), Math.floor(y), Math.floor(z)];
    const [u, v, w] = [x - xi, y - yi, z - zi];
    let sum = 0;
    for (let k = 0; k < 8; k++) {
      const [i, j, l] = [k & 1, (k >> 1) & 1, k >> 2];
      const cell = this.at(xi + i, yi + j, zi + l);
      if (cell >= 0) sum += values[cell] * (i ? u : 1 - u) * (j ? v : 1 - v) * (l ? w : 1 - w);
    }
    return sum;
  }
}

const clamp01 = (value: number) => Math.min(1, Math.max(0, value));

function fillDensity(grid: Grid, spheres: readonly Sphere[], { w, h }: Size, seed: number): void {
  grid.each((gx, gy, gz, cell) => {
    const [x, y, z] = [gx * GRID, gy * GRID, gz * GRID - DEPTH / 2];
    let body = 0;
    for (const sphere of spheres) {
      // Whatever towers up stands on cloud.
      const dy = (y - sphere.y) * (y > sphere.y ? 0.72 : 1.1);
      const d = Math.hypot(x - sphere.x, dy, z - sphere.z) / sphere.r;
      if (d < 1.25) body = Math.max(body, 1.25 - d);
    }
    if (body <= 0) return;
    const billows = layered(lumps, x / 30 + seed, y / 30, z / 30, 4);
    const ragged = layered(smooth, x / 40, y / 12 + seed, z / 40, 2) - 0.5;
    const aboveBase = clamp01((BASE * h + 7 * ragged - y) / 7);
    const sides = clamp01(Math.min(x, w - x) / (0.05 * w));
    grid.density[cell] = clamp01((body - 0.62 + 1.25 * (billows - 0.42)) * 3.2) * aboveBase * sides;
  });
}

function fillLight(grid: Grid): void {
  grid.each((x, y, z, cell) => {
    if (grid.density[cell] <= 0) return;
    let depth = 0;
    for (let step = 1, way = 1.2; step <= 12; step++, way += 1 + 0.25 * step)
      depth += grid.sample(grid.density, x + SUN.x * way, y + SUN.y * way, z + SUN.z * way) * (1 + 0.25 * step);
    // Light that has been scattered once goes deeper into the cloud.
    grid.light[cell] = 0.72 * Math.exp(-0.34 * depth) + 0.28 * Math.exp(-0.07 * depth);
  });
}

export function cumulus(size: Size, heaps: readonly Heap[], seed: number): Shaded {
  const { w, h } = size;
  const grid = new Grid(size);
  fillDensity(grid, spheresOf(heaps, size, seed), size, seed);
  fillLight(grid);
  const picture: Shaded = { w, h, shade: new Float32Array(w * h), alpha: new Float32Array(w * h) };
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      let [through, shade] = [1, 0];
      for (let z = 0; z < grid.d && through > 0.01; z += 0.5) {
        const density = grid.sample(grid.density, x / GRID, y / GRID, z);
        if (density <= 0) continue;
        const absorbed = through * (1 - Math.exp(-0.55 * density));
        const light = grid.sample(grid.light, x / GRID, y / GRID, z) / Math.max(0.25, clamp01(density * 4));
        const sky = 0.05 + 0.4 * (1 - y / (BASE * h));
        shade += absorbed * clamp01(sky + 0.84 * light);
        through -= absorbed;
      }
      const alpha = 1 - through;
      picture.alpha[y * w + x] = alpha;
      picture.shade[y * w + x] = alpha > 0 ? shade / alpha : 0;
    }
  return picture;
}
