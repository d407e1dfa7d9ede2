/** The free parts of a structure: they fly, bounce, lie down flat and come to rest. */

import { clamp } from '../../core/math';
import type { CollapsePart } from './format';

/** Numbers that are changed in place: a vector, or three axes one after another. */
export type Numbers = Float64Array;

export interface RigidPart {
  p: CollapsePart;
  /** Middle, axes, velocity and spin, in the world's directions. */
  c: Numbers;
  R: Numbers;
  v: Numbers;
  w: Numbers;
  /** Free, since it was thrown; the time up to which it has been moved. */
  ser: boolean;
  t: number;
  /** It has touched the ground, and lies still. */
  yer: boolean;
  uyku: boolean;
}

const GRAVITY = 16;
const BOUNCE = 0.28;
/** Parts stay behind the second nearest lane, m. */
const NEAREST = (4.55 - 1.2) * 3.9;

export const restingPart = (p: CollapsePart): RigidPart => ({
  p,
  c: Float64Array.from(p.c),
  R: Float64Array.from(p.R),
  v: new Float64Array(3),
  w: new Float64Array(3),
  ...{ ser: false, t: 0, yer: false, uyku: false },
});

export function setNumbers(out: Numbers, x: number, y: number, z: number): Numbers {
  out[0] = x;
  out[1] = y;
  out[2] = z;
  return out;
}

/** Turns every vector of a list about a unit axis. */
export function yk3Rot(vectors: Numbers, ax: number, ay: number, az: number, angle: number): Numbers {
  const sin = Math.sin(angle);
  const cos = Math.cos(angle);
  for (let i = 0; i < vectors.length; i += 3) {
    const x = vectors[i];
    const y = vectors[i + 1];
    const z = vectors[i + 2];
    const along = (ax * x + ay * y + az * z) * (1 - cos);
    vectors[i] = x * cos + (ay * z - az * y) * sin + ax * along;
    vectors[i + 1] = y * cos + (az * x - ax * z) * sin + ay * along;
    vectors[i + 2] = z * cos + (ax * y - ay * x) * sin + az * along;
  }
  return vectors;
}

/** The height of a part's lowest corner. */
export const yk3MinY = ({ c, R, p: { e } }: Pick<RigidPart, 'c' | 'R' | 'p'>): number =>
  c[1] - Math.abs(R[1]) * e[0] - Math.abs(R[4]) * e[1] - Math.abs(R[7]) * e[2];

function scale(vector: Numbers, factor: number): void {
  for (let i = 0; i < 3; i++) vector[i] *= factor;
}

function hitGround({ v, w }: RigidPart): void {
  if (v[1] >= 0) return;
  v[1] *= -BOUNCE;
  if (v[1] < 0.8) v[1] = 0;
  v[0] *= 0.7;
  v[2] *= 0.7;
  scale(w, 0.72);
}

/** Brings the thinnest way of a part upright; returns how far it still leans. */
function lieDown({ R, v, w, p: { e } }: RigidPart, h: number): number {
  const thinnest = e.indexOf(Math.min(...e)) * 3;
  const side = R[thinnest + 1] >= 0 ? 1 : -1;
  const lean = Math.acos(clamp(R[thinnest + 1] * side, -1, 1));
  if (lean > 0.002) {
    const [x, z] = [R[thinnest + 2] * side, -R[thinnest] * side];
    const length = Math.hypot(x, z) || 1;
    yk3Rot(R, x / length, 0, z / length, -lean * Math.min(1, 7 * h));
  }
  const slowing = Math.max(0, 1 - 3.5 * h);
  v[0] *= slowing;
  v[2] *= slowing;
  scale(w, Math.max(0, 1 - 5 * h));
  return lean;
}

/** Moves a free part by a short time. */
export function yk3Adim(b: RigidPart, h: number): void {
  const { c, R, v, w } = b;
  v[1] -= GRAVITY * h;
  for (let i = 0; i < 3; i++) c[i] += v[i] * h;
  const spin = Math.sqrt(w[0] ** 2 + w[1] ** 2 + w[2] ** 2);
  if (spin > 1e-4) yk3Rot(R, w[0] / spin, w[1] / spin, w[2] / spin, spin * h);
  if (c[2] > NEAREST) {
    c[2] = NEAREST;
    if (v[2] > 0) v[2] *= -0.3;
  }
  const lowest = yk3MinY(b);
  if (lowest < 0) {
    c[1] -= lowest;
    hitGround(b);
    b.yer = true;
  }
  if (!b.yer || lowest >= 0.05) return;
  const lean = lieDown(b, h);
  const still = Math.abs(v[1]) < 0.3 && Math.hypot(v[0], v[2]) < 0.15 && Math.hypot(w[0], w[1], w[2]) < 0.15;
  if (!still || lean >= 0.02) return;
  b.uyku = true;
  v.fill(0);
  w.fill(0);
  c[1] -= yk3MinY(b);
}
