/** Smooth noise for baked pictures. It repeats along x, so that they tile without a seam. */
import { TAU } from '../../core/math';
import { hash } from '../hash';

const SIDE = 64;
const angles = Array.from({ length: SIDE * SIDE }, (_, i) => TAU * hash(0.37 * i));
const SLOPE_X = Float32Array.from(angles, Math.cos);
const SLOPE_Y = Float32Array.from(angles, Math.sin);

function corner(column: number, row: number, dx: number, dy: number): number {
  const i = ((row + 23 * (column >> 6)) & (SIDE - 1)) * SIDE + (column & (SIDE - 1));
  return SLOPE_X[i] * dx + SLOPE_Y[i] * dy;
}

/** About -1..1. Along `u` it repeats every 1, with `cells` (a power of two) swells in that length; `v` has the same unit. */
export function terrainNoise(u: number, v: number, cells: number): number {
  const x = u * cells;
  const y = v * cells + 0.31 * cells + 0.4;
  const column = Math.floor(x);
  const row = Math.floor(y);
  const dx = x - column;
  const dy = y - row;
  const left = column & (cells - 1);
  const right = (column + 1) & (cells - 1);
  const across = dx * dx * (3 - 2 * dx);
  const a = corner(left, row, dx, dy);
  const b = corner(left, row + 1, dx, dy - 1);
  const top = a + (corner(right, row, dx - 1, dy) - a) * across;
  const bottom = b + (corner(right, row + 1, dx - 1, dy - 1) - b) * across;
  return 1.6 * (top + (bottom - top) * dy * dy * (3 - 2 * dy));
}

/** Noise with ever finer and fainter copies of itself added. */
export function roughNoise(u: number, v: number, cells: number, octaves: number): number {
  let sum = 0;
  for (let octave = 0; octave < octaves; octave++) sum += terrainNoise(u, v, cells << octave) / (1 << octave);
  return 0.7 * sum;
}

/** About 0..1, in sharp crests that carry finer ones, with smooth valleys between them. */
export function ridgedNoise(u: number, v: number, cells: number, octaves: number): number {
  let sum = 0;
  let weight = 0.64;
  for (let octave = 0; octave < octaves; octave++) {
    const crest = 1 - Math.abs(terrainNoise(u, v, cells << octave));
    sum += crest * crest * weight;
    weight *= 0.24 + 0.25 * crest;
  }
  return sum;
}
