/** How a structure comes down: it stands, falls as a whole, and breaks into free parts when it hits the road. */

import type { CollapseMesh, CollapsePart } from './format';
import { type RigidPart, restingPart, yk3Adim } from './rigid';

/** What the fall needs of the structure's record. Times are seconds since its trigger. */
export interface FallingStructure {
  id?: number;
  /** Waiting, falling, lying, done; missed and cancelled. */
  st: 'bekle' | 'tetik' | 'enkaz' | 'bitti' | 'kacirdi' | 'iptal';
  zT: number;
  /** The length of the fall, the moment of the impact, and the time that it has lain. */
  tF: number;
  tI: number;
  eT?: number;
  /** A timed fall begins `gs` after the trigger; `bek` holds it up until the player has left. */
  zam?: unknown;
  gs?: number;
  bek?: unknown;
  /** The state of its fall. */
  k3?: Collapse;
}

export interface Collapse {
  /** The coarse level. */
  lo: boolean;
  set: readonly CollapsePart[];
  B: RigidPart[];
  /** The time up to which it has been moved; −1 while it stands. */
  T: number;
  /** Standing, falling, in pieces. */
  faz: 0 | 1 | 2;
  /** Of its random numbers. */
  s: number;
}

/** One kind of structure. */
export interface Fall {
  seed: number;
  /** Ground and buildings stay. */
  stays?(part: CollapsePart): boolean;
  /** Something may break off as the fall begins. */
  begin?(K: Collapse, time: number): void;
  /** Puts a part where it is after a share of the fall. */
  pose(K: Collapse, b: RigidPart, share: number): void;
  /** Throws a part as the whole hits the road, after a fall of so many seconds. */
  release(K: Collapse, b: RigidPart, duration: number): void;
}

const STEP = 1 / 90;
/** Steps of a part in one frame; what is left over is dropped. */
const MOST_STEPS = 48;

/** The next random number of a fall, 0 to 1: the same ones every time. */
export function yk3Rnd(K: Collapse): number {
  K.s = (K.s * 9301 + 49297) % 233280;
  return K.s / 233280;
}

/** A part is on its own from this time on. */
export function yk3Birak1(b: RigidPart, time: number): void {
  b.ser = true;
  b.t = time;
}

/** The time of the fall; −1 while the structure stands. */
export function yk3T({ st, bek, zT, tF, eT = 0 }: FallingStructure): number {
  if (bek) return -1;
  if (st === 'tetik') return zT;
  return st === 'enkaz' ? tF + eT : -1;
}

function standing({ seed }: Fall, { id }: FallingStructure, mesh: CollapseMesh, lo: boolean): Collapse {
  const set = lo ? mesh.G : mesh.P;
  return { lo, set, B: set.map(restingPart), T: -1, faz: 0, s: ((id || 1) * 7919 + seed) % 233280 };
}

function simulate(b: RigidPart, until: number): void {
  for (let step = 0; step < MOST_STEPS && !b.uyku && b.t < until; step++) {
    const h = Math.min(STEP, until - b.t);
    yk3Adim(b, h);
    b.t += h;
  }
  b.t = until;
}

/** Brings a fall up to the structure's time. */
export function advanceFall(fall: Fall, y: FallingStructure, mesh: CollapseMesh, lo: boolean): Collapse {
  const T = yk3T(y);
  let K = y.k3;
  const back = K && T !== -1 && T < K.T - 1e-6;
  if (!K || K.lo !== lo || back || (T < 0 && K.T >= 0)) {
    K = standing(fall, y, mesh, lo);
    y.k3 = K;
  }
  if (T < 0) return K;
  K.T = T;
  const begins = y.zam ? Math.max(0, y.gs ?? 0) : 0;
  const hits = Math.max(begins + 0.05, y.tI);
  if (T < begins) return K;

  if (K.faz === 0) {
    fall.begin?.(K, begins);
    K.faz = 1;
  }
  const falls = (b: RigidPart) => !b.ser && !fall.stays?.(b.p);
  if (K.faz === 1) {
    const impact = T >= hits;
    const share = impact ? 1 : (T - begins) / (hits - begins);
    for (const b of K.B) {
      if (!falls(b)) continue;
      fall.pose(K, b, share);
      if (!impact) continue;
      fall.release(K, b, hits - begins);
      yk3Birak1(b, hits);
    }
    if (impact) K.faz = 2;
  }
  for (const b of K.B) if (b.ser) simulate(b, T);
  return K;
}
