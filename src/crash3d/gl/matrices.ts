/** Matrices of 4 × 4, column by column. */

import { fromAngles, upright } from '../body/vectors';
import type { Triple } from './meshFormat';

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

/** Moves a point. */
export function kuMatUygula(m: Matrix, [x, y, z]: Triple): Triple {
  const row = (i: number) => m[i] * x + m[i + 4] * y + m[i + 8] * z + m[i + 12];
  return [row(0), row(1), row(2)];
}

export const kuMatT = (x: number, y: number, z: number): Matrix => kuPlM(kuMat(), x, y, z, 0, 0, 0, 0, 0, 0);
export const kuMatRx = (angle: number): Matrix => kuPlM(kuMat(), 0, 0, 0, angle, 0, 0, 0, 0, 0);
export const kuMatRy = (angle: number): Matrix => kuPlM(kuMat(), 0, 0, 0, 0, angle, 0, 0, 0, 0);
export const kuMatRz = (angle: number): Matrix => kuPlM(kuMat(), 0, 0, 0, 0, 0, angle, 0, 0, 0);
export const kuMatS = (x: number, y: number, z: number): Matrix =>
  Float32Array.of(x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, 0, 0, 0, 1);

/** Writes the product into `o`, which is neither of the two; b acts first. */
export function multiply(o: Matrix, a: Matrix, b: Matrix): Matrix {
  for (let i = 0; i < 16; i++) {
    const row = i % 4;
    const column = i - row;
    o[i] = a[row] * b[column] + a[row + 4] * b[column + 1] + a[row + 8] * b[column + 2] + a[row + 12] * b[column + 3];
  }
  return o;
}

/** The product; the last acts first. */
export const kuMatCarp = (...matrices: Matrix[]): Matrix => matrices.reduce((a, b) => multiply(kuMat(), a, b));

/** Makes a rotation or a scale act about a hinge. */
export const kuMatMentese = ([x, y, z]: Triple, matrix: Matrix): Matrix =>
  kuMatCarp(kuMatT(x, y, z), matrix, kuMatT(-x, -y, -z));
