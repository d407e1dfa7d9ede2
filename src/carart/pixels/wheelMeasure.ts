import type { Job } from '../../core/job';
import { TAU } from '../../core/math';
import { boxIn, brightness, forBox, isBodyAt, type Pixels, valueAtCount, type Xy } from './image';

/** The byte offset of the pixel nearest to a point; -1 outside the picture. */
function offsetAt({ width, height }: Pixels, x: number, y: number): number {
  const column = Math.round(x);
  const row = Math.round(y);
  return column < 0 || row < 0 || column >= width || row >= height ? -1 : (row * width + column) * 4;
}

const CLEAR_RAYS = 24;
const CLEAR_MARGIN = 3;

/** The radius of the largest upper half circle around a hub that touches no body, less a margin. */
export function clearRadius(image: Pixels, [x, y]: Xy, wr: number): number {
  const isClear = (radius: number) => {
    for (let ray = 0; ray <= CLEAR_RAYS; ray++) {
      const angle = Math.PI * (1 + ray / CLEAR_RAYS);
      const at = offsetAt(image, x + Math.cos(angle) * radius, y + Math.sin(angle) * radius);
      if (at < 0 || (image.data[at + 3] > 8 && isBodyAt(image.data, at))) return false;
    }
    return true;
  };
  const least = Math.round(0.34 * wr);
  let radius = Math.round(0.95 * wr);
  while (radius > least && !isClear(radius)) radius--;
  return Math.max(least, radius - CLEAR_MARGIN);
}

const FEWEST_WHEEL_PIXELS = 400;
const COARSE_REACH = 14;

const isWheelAt = (data: Uint8ClampedArray, at: number): boolean => data[at + 3] > 60 && !isBodyAt(data, at);

/** The median brightness of a wheel; null when too little of it shows. */
function medianBrightness(image: Pixels, x: number, y: number, reach: number): number | null {
  const histogram = new Uint32Array(256);
  let total = 0;
  forBox(boxIn(image, x - reach, y - reach, x + reach + 1, y + reach + 1), image.width, (index) => {
    if (!isWheelAt(image.data, index * 4)) return;
    histogram[brightness(image.data, index * 4)]++;
    total++;
  });
  return total < FEWEST_WHEEL_PIXELS ? null : valueAtCount(histogram, total / 2);
}

/** The centre, near a nominal one, around which the rim's bright edge is roundest. Null when there is no telling. */
export function* scanStockWheel(
  image: Pixels,
  nx: number,
  ny: number,
  wr: number,
): Job<{ cx: number; cy: number } | null> {
  const median = medianBrightness(image, nx, ny, Math.round(0.92 * wr));
  if (median === null) return null;
  const { data, width } = image;
  const isLit = (at: number) => at >= 0 && at < data.length && brightness(data, at) > median + 8 && isWheelAt(data, at);
  const [coarse, fine] = [16, 24].map((count) => raysOf(count, wr, width));

  const best = { cx: nx, cy: ny, variance: Number.POSITIVE_INFINITY };
  const tryCentre = (cx: number, cy: number, rays: Int32Array[]) => {
    const variance = edgeVariance((cy * width + cx) * 4, rays, isLit);
    if (variance < best.variance) Object.assign(best, { cx, cy, variance });
  };
  for (let dy = -COARSE_REACH; dy <= COARSE_REACH; dy += 2) {
    for (let dx = -COARSE_REACH; dx <= COARSE_REACH; dx += 2) tryCentre(nx + dx, ny + dy, coarse);
    yield;
  }
  if (best.variance === Number.POSITIVE_INFINITY) return null;
  for (let dy = -2; dy <= 2; dy++) for (let dx = -2; dx <= 2; dx++) tryCentre(best.cx + dx, best.cy + dy, fine);
  return Math.hypot(best.cx - nx, best.cy - ny) > 0.35 * wr ? null : { cx: best.cx, cy: best.cy };
}

/** For each ray, the byte offsets from a centre to its pixels, from the tyre inwards. */
function raysOf(count: number, wr: number, width: number): Int32Array[] {
  const outermost = Math.round(0.98 * wr);
  return Array.from({ length: count }, (_, ray) => {
    const [cos, sin] = [Math.cos((ray * TAU) / count), Math.sin((ray * TAU) / count)];
    return new Int32Array(outermost - Math.round(0.2 * wr) + 1).map(
      (_, step) => (Math.round(sin * (outermost - step)) * width + Math.round(cos * (outermost - step))) * 4,
    );
  });
}

/** The variance of the distance to the outermost lit pixel over all rays; infinite when too few find one. */
function edgeVariance(centre: number, rays: readonly Int32Array[], isLit: (at: number) => boolean): number {
  let count = 0;
  let sum = 0;
  let squares = 0;
  for (const ray of rays) {
    let step = 0;
    while (step < ray.length && !isLit(centre + ray[step])) step++;
    if (step === ray.length) continue;
    count++;
    sum += step;
    squares += step * step;
  }
  return count < 0.8 * rays.length ? Number.POSITIVE_INFINITY : squares / count - (sum / count) ** 2;
}

/** A found centre is believed only this close to the nominal one, on each axis. */
export const WHEEL_SCAN_TOL = 6;

/** Where a fresh wheel is put: on the picture's own where that can be found, else on the nominal hub. */
export function* findHub(image: Pixels, [x, y]: Xy, wr: number): Job<Xy> {
  const found = yield* scanStockWheel(image, Math.round(x), Math.round(y), wr);
  const believed = found && Math.abs(found.cx - x) <= WHEEL_SCAN_TOL && Math.abs(found.cy - y) <= WHEEL_SCAN_TOL;
  return believed ? [found.cx, found.cy] : [Math.round(x), Math.round(y)];
}
