// The patrol car's measures: millimetres of its model, pixels of its side picture, and units of its mesh.
import type { Body } from '../cars/body/body';

/** x, y, z; in millimetres they are forward, up and to the far side. */
export type Vec = readonly [number, number, number];

/** Pixels of the side picture in a mesh unit, the column of mesh x 0, and the row and the mesh y of the ground. */
export const PICTURE = { perUnit: 680, middle: 670.35, groundRow: 589.7, groundY: -0.3077 };
export const HALF_WIDTH = 940;
/** The body box. It is as long as the game believes the picture's car to be, so that both have one middle. */
export const BOX = { xmn: -0.9817, xmx: 0.9817, ymn: PICTURE.groundY, ymx: 0.3077, zmn: -0.38, zmx: 0.38 };
/** Half the width of the light bar, mm. */
export const BAR_HALF = 520;

export const columnOf = (x: number): number => PICTURE.middle - x * PICTURE.perUnit;
export const rowOf = (y: number): number => PICTURE.groundRow - (y - PICTURE.groundY) * PICTURE.perUnit;

/** From millimetres to the mesh, whose nose is at -x. */
export function toMesh(body: Body, [x, h, z]: Vec): Vec {
  const [column, row] = body.toPicture([x, h]);
  const { perUnit, middle, groundRow, groundY } = PICTURE;
  return [(middle - column) / perUnit, groundY + (groundRow - row) / perUnit, (z * body.placing.scale) / perUnit];
}

const each = (of: (axis: number) => number): Vec => [of(0), of(1), of(2)];
export const minus = (a: Vec, b: Vec): Vec => each((i) => a[i] - b[i]);
export const along = (from: Vec, direction: Vec, length: number): Vec => each((i) => from[i] + direction[i] * length);
export const between = (a: Vec, b: Vec, share: number): Vec => along(a, minus(b, a), share);
export const dot = (a: Vec, b: Vec): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
export const cross = (a: Vec, b: Vec): Vec =>
  each((i) => a[(i + 1) % 3] * b[(i + 2) % 3] - a[(i + 2) % 3] * b[(i + 1) % 3]);
export const unit = (a: Vec): Vec => each((i) => a[i] / (Math.hypot(...a) || 1));
