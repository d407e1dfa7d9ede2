/** The numbers of the tyre smoke. Lists of three go by effects level. */
import type { SmokeVersion } from './version';

/** The tyre smoke's tuning. */
export const TS3_CFG = {
  /** Puffs per second at full wheelspin: core, cloud, carpet, rear fog. */
  rate: [
    [9, 13, 3, 3],
    [16, 24, 7, 5],
    [24, 36, 11, 7],
  ],
  /** The largest diameter in device pixels. */
  maxPx: [64, 84, 104],
  /** A texture's side in pixels, and how many there are of each tone. */
  tex: 96,
  variants: 6,
};

export const CORE = 0;
export const BILLOW = 1;
export const CARPET = 2;
export const REAR_FOG = 3;
/** Lies low over the marks of locked wheels. */
export const TRAIL = 4;

type Range = readonly [from: number, to: number];

/** Lengths are in units at scale 1. Across, negative is against the direction of travel. */
interface PuffKind {
  dx: Range;
  dy: Range;
  vx: Range;
  vy: Range;
  /** Radius at birth and at the end; `byPower` is the share of the latter that depends on the wheelspin. */
  r0: Range;
  r1: Range;
  byPower: number;
  life: Range;
  /** Opacity without wheelspin, and what full wheelspin adds. */
  opacity: Range;
  flat: Range;
  /** The chance to be in front of the car. */
  front: number;
  /** Largest turning rate, rad/s, and upward acceleration, units/s². */
  turn: number;
  lift: number;
  /** Factor on the largest diameter. */
  room: number;
  /** Factors on life, end radius and rate in the versions with a fog bank. */
  dense: readonly [life: number, radius: number, rate: number];
}

// biome-ignore format: a table
export const PUFF_KINDS: readonly PuffKind[] = [
  { dx: [-3.6, 2.4], dy: [0, -2], vx: [-50, -120], vy: [-12, -34], r0: [3, 5.5], r1: [20, 32], byPower: 0,
    life: [0.4, 0.7], opacity: [0.75, 0.2], flat: [0.85, 0.85], front: 0.7, turn: 0.25, lift: 9, room: 1, dense: [1.2, 1.05, 1.15] },
  { dx: [-5.6, 2.4], dy: [0, -3], vx: [-35, -110], vy: [-14, -46], r0: [5, 9], r1: [40, 66], byPower: 0.3,
    life: [1.2, 2.3], opacity: [0.42, 0.2], flat: [0.9, 1.05], front: 0.55, turn: 0.55, lift: 9, room: 1, dense: [1.7, 1.2, 1.3] },
  { dx: [-7.2, 4.8], dy: [1, 1], vx: [-45, -105], vy: [-1, -5], r0: [12, 18], r1: [58, 84], byPower: 0.4,
    life: [1.5, 2.5], opacity: [0.34, 0.18], flat: [0.38, 0.48], front: 0.35, turn: 0.075, lift: 0, room: 1, dense: [1.7, 1.2, 1.4] },
  { dx: [0, 0], dy: [0, -14], vx: [-10, -35], vy: [-2, -10], r0: [20, 30], r1: [70, 100], byPower: 0.4,
    life: [2.6, 4], opacity: [0.36, 0.2], flat: [0.62, 0.74], front: 0.4, turn: 0.0625, lift: 3, room: 1.35, dense: [2.2, 1.2, 1.9] },
  { dx: [-3, 3], dy: [1, 1], vx: [-4, -14], vy: [-0.5, -2], r0: [6, 10], r1: [34, 56], byPower: 0.4,
    life: [3.8, 6.2], opacity: [0.26, 0.14], flat: [0.32, 0.4], front: 0.4, turn: 0.05, lift: 0.8, room: 1.35, dense: [1.7, 1.2, 1] },
];

export interface SmokeStyle {
  cap: readonly number[];
  /** Factors on a puff's life, opacity, end radius and largest diameter, and on the rates of spin and brake smoke. */
  life: number;
  opacity: number;
  radius: number;
  room: number;
  spinRate: number;
  brakeRate: number;
  /** Metres between two puffs of the trail. */
  trailGap: number;
  /** How fast the fog bank gathers and clears, per second; null in a version without one. */
  bank: { gathers: number; clears: number } | null;
}

const PLAIN: SmokeStyle = { cap: [50, 100, 156], life: 1, opacity: 1, radius: 1, room: 1, spinRate: 1, brakeRate: 1, trailGap: 0.7, bank: null };
const LINGERING = { gathers: 0.45, clears: 0.05 };

/** By version. Version 2 emits nothing here: what is left over fades as in version 3. */
// biome-ignore format: a table
export const SMOKE_STYLES: Record<SmokeVersion, SmokeStyle> = {
  2: PLAIN,
  3: PLAIN,
  4: { ...PLAIN, cap: [70, 140, 220], bank: { gathers: 0.3, clears: 0.1 } },
  5: { cap: [90, 180, 280], life: 1.35, opacity: 1.15, radius: 1.12, room: 1, spinRate: 1.6, brakeRate: 1.6, trailGap: 0.45, bank: LINGERING },
  6: { cap: [40, 80, 120], life: 1.25, opacity: 1.3, radius: 1.06, room: 0.85, spinRate: 0.85, brakeRate: 0.9, trailGap: 0.8, bank: LINGERING },
};
