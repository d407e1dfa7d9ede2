import type { Job } from '../../core/job';
import { clamp, clamp01 } from '../../core/math';
import { ALL_BODY, type Weighed } from './bodyColour';

/** What a metallic paint's clear coat does to each row of the picture. */
export interface Sheen {
  /** Share of white: the sky's reflection just below the belt line. */
  reflection: Float32Array;
  /** Factor on the colour: the darker lower body. */
  shade: Float32Array;
}

const LEAST_BODY_HEIGHT = 10;

/** The sheen between the belt line and the axles. Null when the two are too close to tell. */
export function sheenOf(height: number, beltRow: number, axleRow: number, paintLuma: number): Sheen | null {
  if (axleRow - beltRow < LEAST_BODY_HEIGHT) return null;
  const darkening = 0.16 - 0.08 * clamp01((paintLuma - 130) / 50);
  const depth = (row: number) => clamp((row - beltRow) / (axleRow - beltRow), -0.3, 1);
  const byRow = (value: (depth: number) => number) => new Float32Array(height).map((_, row) => value(depth(row)));
  return {
    reflection: byRow((u) => 0.4 * Math.exp(-(((u - 0.16) / 0.09) ** 2))),
    shade: byRow((u) => 1 - darkening * clamp01((u - 0.52) / 0.1)),
  };
}

/** The row at which the flank between two columns ends and the windows begin; null when it doesn't show. */
export function* measureBelt(
  { image, rows, weight }: Weighed,
  fromX: number,
  toX: number,
  scale: number,
): Job<number | null> {
  const { data, width, height } = image;
  const isBody = (x: number, y: number) => weight[y * width + x] > ALL_BODY / 2 && data[(y * width + x) * 4 + 3] > 200;
  // Door lines and trim are crossed; a window is not.
  const longestGap = Math.max(3, Math.round(14 * scale));
  const tops: number[] = [];
  const last = Math.min(width - 1, Math.round(Math.max(fromX, toX)));
  for (let x = Math.max(0, Math.round(Math.min(fromX, toX))); x <= last; x += 4) {
    yield;
    let sill = rows.bottom - 1;
    while (sill >= rows.top && !isBody(x, sill)) sill--;
    let top = sill;
    for (let y = sill - 1; y >= 0 && top - y <= longestGap + 1; y--) if (isBody(x, y)) top = y;
    if (sill - top >= 0.1 * height) tops.push(top);
  }
  return tops.length > 3 ? tops.sort((a, b) => a - b)[tops.length >> 1] : null;
}
