/** Matrices of 4 × 4, column by column. */

import { fromAngles, upright } from '../body/vectors';

export type Matrix = Float32Array;

export const kuMat = (): Matrix => Float32Array.of(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);
export const IDENTITY = kuMat();

const turn = upright();

/** Writes into `o` a roll, yaw and pitch about the pivot p, which comes to lie at t. */
// biome-ignore format: three triples
export function kuPlM(
  o: Matrix,
  tx: number, ty: number, tz: number,
  rx: number, ry: number, rz: number,
  px: number, py: number, pz: number,
): Matrix {
  fromAngles(turn, rx, ry, rz);
  o.set(IDENTITY);
  for (let i = 0; i < 9; i++) o[(i % 3) * 4 + Math.floor(i / 3)] = turn[i];
  o[12] = tx - (o[0] * px + o[4] * py + o[8] * pz);
  o[13] = ty - (o[1] * px + o[5] * py + o[9] * pz);
  o[14] = tz - (o[2] * px + o[6] * py + o[10] * pz);
  return o;
}

type Point = readonly [x: number, y: number, z: number];

/** Moves a point. */
export function kuMatUygula(m: Matrix, [x, y, z]: Point): Point {
  const row = (i: number) => m[i] * x + m[i + 4] * y + m[i + 8] * z + m[i + 12];
  return [row(0), row(1), row(2)];
}
