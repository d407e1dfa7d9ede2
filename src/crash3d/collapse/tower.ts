/** The water tower: it tips over its front legs towards the road, and its tank bursts there. */

import { type Collapse, type Fall, yk3Birak1, yk3Rnd } from './fall';
import type { CollapsePart, PartKind } from './format';
import { type Numbers, type RigidPart, restingPart, setNumbers, yk3MinY, yk3Rot } from './rigid';

const length = Math.hypot(0.45, 1);
/** It falls towards the road, and a little back. */
export const FALL = { x: -0.45 / length, z: 1 / length };
/** The front legs stand so far from the middle, m; the tank is so high. */
const LEGS = 2.1;
const TANK_HEIGHT = 8.9;
const HINGE = { x: LEGS * FALL.x, z: LEGS * FALL.z };
/** The tower lies once one of these is so near the ground, m. */
const LANDS: ReadonlySet<PartKind> = new Set(['tank', 'cati', 'pist', 'dip']);
const LANDED = 0.12;

/** Puts a part where it is when the whole tower leans by an angle. */
export function yk3Rijit({ c, R, p }: RigidPart, angle: number): void {
  R.set(p.R);
  yk3Rot(R, FALL.z, 0, -FALL.x, angle);
  setNumbers(c, p.c[0] - HINGE.x, p.c[1], p.c[2] - HINGE.z);
  yk3Rot(c, FALL.z, 0, -FALL.x, angle);
  c[0] += HINGE.x;
  c[2] += HINGE.z;
}

const LEANS = new Map<readonly CollapsePart[], number>();

/** How far the tower leans when it lies on the road. */
export function yk3ThI(set: readonly CollapsePart[]): number {
  const known = LEANS.get(set);
  if (known !== undefined) return known;
  const parts = set.filter(({ tip }) => LANDS.has(tip)).map(restingPart);
  let lean = 1.45;
  for (let angle = 0.6; angle < 1.6; angle += 0.005) {
    for (const part of parts) yk3Rijit(part, angle);
    if (!parts.some((part) => yk3MinY(part) <= LANDED)) continue;
    lean = angle;
    break;
  }
  LEANS.set(set, lean);
  return lean;
}

/** The front legs break, and are thrown along the road. */
function breakLegs(K: Collapse, time: number): void {
  for (const b of K.B) {
    if (b.p.tip !== 'kafesAOn') continue;
    const r = yk3Rnd(K);
    setNumbers(b.v, 4.5 + 2.5 * r, 1.2 + yk3Rnd(K), 0.8 + 1.2 * yk3Rnd(K));
    setNumbers(b.w, (yk3Rnd(K) - 0.5) * 2, (yk3Rnd(K) - 0.5) * 2, -(2.5 + 2 * r));
    yk3Birak1(b, time);
  }
}

/** Adds to a velocity what a part of this kind is thrown with, away from the tank; returns the strength of its spin. */
function burst(K: Collapse, tip: PartKind, v: Numbers, awayX: number, awayZ: number): number {
  const add = (x: number, y: number, z: number) => setNumbers(v, v[0] + x, v[1] + y, v[2] + z);
  const q = yk3Rnd(K);
  if (tip === 'tank') {
    add(awayX * (5 + 4 * q), 3 + 4 * yk3Rnd(K), awayZ * (4 + 3 * q));
    return 5 + 6 * yk3Rnd(K);
  }
  if (tip === 'cati') {
    add(FALL.x * 3 + (q - 0.5) * 2, 4 + 2 * yk3Rnd(K), FALL.z * (2 + 2 * q));
    return 3 + 3 * yk3Rnd(K);
  }
  if (tip === 'pist' || tip === 'dip') {
    add(awayX * (2.5 + 3 * q) + 2 * FALL.x, 2.5 + 2 * yk3Rnd(K), awayZ * (2 + 2 * q) + 2 * FALL.z);
    return 3 + 3 * yk3Rnd(K);
  }
  add((q - 0.5) * 2, 0.5 + yk3Rnd(K), (yk3Rnd(K) - 0.5) * 1.5);
  return 1 + 2 * yk3Rnd(K);
}

/** What the hinge gives a part: a share of its speed, and no more than this, m/s. */
const HINGE_SPEED = { share: 0.3, most: 7, spin: 0.25 };
const tank = new Float64Array(3);

function release(K: Collapse, b: RigidPart, duration: number): void {
  const lean = yk3ThI(K.set);
  const turning = Math.min(6, (2 * lean) / duration);
  const { c, v, w, p } = b;
  const [x, y, z] = [c[0] - HINGE.x, c[1], c[2] - HINGE.z];
  // The axis is (FALL.z, 0, -FALL.x).
  setNumbers(v, FALL.x * y, -FALL.x * x - FALL.z * z, FALL.z * y);
  const speed = Math.hypot(v[0], v[1], v[2]) * turning * HINGE_SPEED.share;
  const factor = turning * HINGE_SPEED.share * Math.min(1, HINGE_SPEED.most / (speed || 1));
  setNumbers(v, v[0] * factor, v[1] * factor, v[2] * factor);

  yk3Rot(setNumbers(tank, -HINGE.x, TANK_HEIGHT, -HINGE.z), FALL.z, 0, -FALL.x, lean);
  const [rx, rz] = [c[0] - tank[0] - HINGE.x, c[2] - tank[2] - HINGE.z];
  const away = Math.hypot(rx, rz) || 1;
  const spin = burst(K, p.tip, v, rx / away, rz / away);
  setNumbers(w, yk3Rnd(K) - 0.5, yk3Rnd(K) - 0.5, yk3Rnd(K) - 0.5);
  const size = Math.hypot(w[0], w[1], w[2]) || 1;
  const along = turning * HINGE_SPEED.spin;
  setNumbers(w, (w[0] * spin) / size + FALL.z * along, (w[1] * spin) / size, (w[2] * spin) / size - FALL.x * along);
}

export const TOWER_FALL: Fall = {
  seed: 13,
  begin: breakLegs,
  pose: (K, b, share) => yk3Rijit(b, yk3ThI(K.set) * share * share),
  release,
};
