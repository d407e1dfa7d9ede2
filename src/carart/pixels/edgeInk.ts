import type { Rgb } from '../../core/color';
import type { Job } from '../../core/job';
import { brightness, inChunks, mixInto, type Pixels, saturation } from './image';
import { borrowMask, type Mask, returnMask } from './masks';

/** The colour of the outlines in the unpainted pictures. */
const INK: Rgb = [20, 24, 32];
const DARK = 40;
/** From this weight a pixel is all body. */
const SOLID = 250;

interface InkJob {
  painted: Pixels;
  unpainted: Uint8ClampedArray;
  /** How much of each pixel is body, and the pixels that took no paint. */
  weight: Mask;
  keep: Mask;
  /** The widest outline that counts as thin, and how far a fringe pixel looks for body. */
  reach: number;
  strength: number;
  line: Rgb;
}

/** On a dark paint, the pixels that mixed white body with a dark outline would stay as a light seam: darkens them. */
export function* tintDarkEdges(job: InkJob): Job {
  const { painted, unpainted, weight } = job;
  const rows = { top: 0, bottom: painted.height };
  const nearBody = borrowMask(weight.length);
  yield* inChunks(rows, painted.width, (from, to) => markAroundBody(job, nearBody, from, to));
  yield* inChunks(rows, painted.width, (from, to) => {
    for (let index = from; index < to; index++) {
      if (!nearBody[index] || weight[index] >= SOLID || !isPaintable(job, index)) continue;
      const light = brightness(unpainted, index * 4);
      if (light < DARK || light > 180 || saturation(unpainted, index * 4) > 50) continue;
      const anchor = nearestBody(job, index, light + 30);
      if (anchor >= 0) inkFringe(job, index, anchor);
    }
  });
  returnMask(nearBody);
}

const isPaintable = ({ keep, unpainted }: InkJob, index: number): boolean =>
  !keep[index] && unpainted[index * 4 + 3] > 200;

/** Marks the pixels within reach of the body's edge: no others need be searched. */
function markAroundBody({ painted: { width }, weight, reach }: InkJob, near: Mask, from: number, to: number): void {
  for (let i = Math.max(from, width), end = Math.min(to, weight.length - width); i < end; i++) {
    if (weight[i] < SOLID) continue;
    if (weight[i - 1] >= SOLID && weight[i + 1] >= SOLID && weight[i - width] >= SOLID && weight[i + width] >= SOLID)
      continue;
    for (let row = i - reach * width; row <= i + reach * width; row += width) {
      for (let other = row - reach; other <= row + reach; other++) near[other] = 1;
    }
  }
}

function nearestBody(job: InkJob, index: number, least: number): number {
  const {
    painted: { width, height },
    unpainted,
    weight,
    reach,
  } = job;
  const x = index % width;
  const y = (index - x) / width;
  let nearest = -1;
  let best = Number.POSITIVE_INFINITY;
  for (let v = Math.max(0, y - reach); v <= Math.min(height - 1, y + reach); v++) {
    for (let u = Math.max(0, x - reach); u <= Math.min(width - 1, x + reach); u++) {
      const other = v * width + u;
      if (weight[other] < SOLID || !isPaintable(job, other) || brightness(unpainted, other * 4) < least) continue;
      const distance = (u - x) ** 2 + (v - y) ** 2;
      if (distance < best) {
        best = distance;
        nearest = other;
      }
    }
  }
  return nearest;
}

/** The share of body in a pixel that is a mixture of ink and the anchor's colour; 0 for any other. */
function bodyShare(source: Uint8ClampedArray, at: number, anchorAt: number): number {
  let along = 0;
  let length = 0;
  for (let c = 0; c < 3; c++) {
    const towardsBody = source[anchorAt + c] - INK[c];
    along += (source[at + c] - INK[c]) * towardsBody;
    length += towardsBody * towardsBody;
  }
  const share = along / length;
  if (!(share > 0 && share < 0.95)) return 0;
  for (let c = 0; c < 3; c++) {
    if (Math.abs(source[at + c] - INK[c] - share * (source[anchorAt + c] - INK[c])) > 14) return 0;
  }
  return share;
}

/** Byte offsets of the dark pixels that follow a fringe pixel away from the body, if they make only a thin line. */
function thinLine({ painted: { width, height }, unpainted, reach }: InkJob, index: number, anchor: number): number[] {
  const x = index % width;
  const y = Math.floor(index / width);
  const dx = x - (anchor % width);
  const dy = y - Math.floor(anchor / width);
  const length = Math.sqrt(dx * dx + dy * dy);
  const line: number[] = [];
  for (let step = 1; step <= reach + 1; step++) {
    const u = Math.round(x + (dx / length) * step);
    const v = Math.round(y + (dy / length) * step);
    const at = (v * width + u) * 4;
    if (u < 0 || v < 0 || u >= width || v >= height || brightness(unpainted, at) >= DARK) return line;
    line.push(at);
  }
  return [];
}

function inkFringe(job: InkJob, index: number, anchor: number): void {
  const {
    painted: { data },
    unpainted,
    strength,
    line,
  } = job;
  const at = index * 4;
  const anchorAt = anchor * 4;
  const share = bodyShare(unpainted, at, anchorAt);
  if (share === 0) return;
  const outline = thinLine(job, index, anchor);
  for (let c = 0; c < 3; c++) {
    const bodyChange = Math.min(0, data[anchorAt + c] - unpainted[anchorAt + c]);
    const target =
      outline.length > 0
        ? line[c] * (1 - share) + data[anchorAt + c] * share
        : Math.max(0, unpainted[at + c] + share * bodyChange);
    data[at + c] += (target - data[at + c]) * strength;
  }
  for (const darkAt of outline) mixInto(data, darkAt, line[0], line[1], line[2], strength);
}
