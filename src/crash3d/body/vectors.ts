/** Vectors and rotations that are changed in place. A rotation is nine numbers, row by row; its columns are the axes. */

export type Vec = Float64Array;
type Rotation = Float64Array;

export const vec = (x = 0, y = 0, z = 0): Vec => Float64Array.of(x, y, z);
export const upright = (): Rotation => Float64Array.of(1, 0, 0, 0, 1, 0, 0, 0, 1);

export function setVec(out: Vec, x: number, y: number, z: number): Vec {
  out[0] = x;
  out[1] = y;
  out[2] = z;
  return out;
}

export const cross = (out: Vec, a: Vec, b: Vec): Vec =>
  setVec(out, a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]);

/** One world coordinate of a vector that is given in body axes. */
export const rowTimes = (R: Rotation, row: number, v: Vec): number =>
  R[3 * row] * v[0] + R[3 * row + 1] * v[1] + R[3 * row + 2] * v[2];

const columnTimes = (R: Rotation, column: number, v: Vec): number =>
  R[column] * v[0] + R[column + 3] * v[1] + R[column + 6] * v[2];

export const toWorld = (out: Vec, R: Rotation, v: Vec): Vec =>
  setVec(out, rowTimes(R, 0, v), rowTimes(R, 1, v), rowTimes(R, 2, v));

export const toBody = (out: Vec, R: Rotation, v: Vec): Vec =>
  setVec(out, columnTimes(R, 0, v), columnTimes(R, 1, v), columnTimes(R, 2, v));

function normaliseColumn(R: Rotation, column: number): void {
  const length = Math.sqrt(R[column] ** 2 + R[column + 3] ** 2 + R[column + 6] ** 2) || 1;
  for (let i = column; i < 9; i += 3) R[i] /= length;
}

export function orthonormalise(R: Rotation): void {
  normaliseColumn(R, 0);
  const along = R[0] * R[1] + R[3] * R[4] + R[6] * R[7];
  for (let i = 0; i < 9; i += 3) R[i + 1] -= along * R[i];
  normaliseColumn(R, 1);
  R[2] = R[3] * R[7] - R[6] * R[4];
  R[5] = R[6] * R[1] - R[0] * R[7];
  R[8] = R[0] * R[4] - R[3] * R[1];
}

/** Turns by a spin in body axes for a short time. */
export function spinFor(R: Rotation, w: Vec, seconds: number): void {
  for (let i = 0; i < 9; i += 3) {
    const forward = R[i];
    const up = R[i + 1];
    const across = R[i + 2];
    R[i] += (up * w[2] - across * w[1]) * seconds;
    R[i + 1] += (across * w[0] - forward * w[2]) * seconds;
    R[i + 2] += (forward * w[1] - up * w[0]) * seconds;
  }
  orthonormalise(R);
}

/** Rolls about x, then yaws about y, then pitches about z. */
export function fromAngles(R: Rotation, roll: number, yaw: number, pitch: number): Rotation {
  const cx = Math.cos(roll);
  const sx = Math.sin(roll);
  const cy = Math.cos(yaw);
  const sy = Math.sin(yaw);
  const cz = Math.cos(pitch);
  const sz = Math.sin(pitch);
  R[0] = cz * cy;
  R[1] = cz * sy * sx - sz * cx;
  R[2] = cz * sy * cx + sz * sx;
  R[3] = sz * cy;
  R[4] = sz * sy * sx + cz * cx;
  R[5] = sz * sy * cx - cz * sx;
  R[6] = -sy;
  R[7] = cy * sx;
  R[8] = cy * cx;
  return R;
}

/** The same angle within ±π. */
export const wrapped = (angle: number): number => Math.atan2(Math.sin(angle), Math.cos(angle));
