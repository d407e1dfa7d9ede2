/** What the game notes about its own speed. Times are ms; moments are monotonic, and 0 until they have come. */

import { monoNow } from '../core/clock';

/** So many named steps are kept, if they took at least so long; and of their names so much. */
const STEPS = { kept: 8, leastMs: 6, name: 16 };

/** A stretch of race frames. */
export const emptySegment = () => ({
  t0: 0,
  /** Their number, sum and longest; those over 20 and 33 ms; their counts by length. */
  n: 0,
  sum: 0,
  mx: 0,
  o20: 0,
  o33: 0,
  hist: [0, 0, 0, 0, 0, 0, 0],
  /** The time of each phase. */
  ph: {} as Record<string, number>,
  /** The slowest few. */
  slow: [] as { ms: number }[],
});

/** A stretch of menu frames: start, number, sum, longest, those over 33 ms, and the time of their script. */
export const emptyMenuWindow = () => ({ mt0: 0, mn: 0, msum: 0, mmx: 0, mo33: 0, mjs: 0 });

/** Compositions of cars: their number, their time, the part of it between frames, and those that failed. */
export const emptyCompositions = () => ({ n: 0, ms: 0, i: 0, f: 0 });

/** The performance log. */
export const PLOG = {
  /** The server has marked this device; has been told what device it is. */
  on: false,
  meta: false,
  ...emptySegment(),
  ...emptyMenuWindow(),
  cmp: emptyCompositions(),
  /** This race frame's phases and compositions. */
  fph: {} as Record<string, number>,
  fcmp: 0,
  /** Frames of the loading screen: number, sum, longest; whether the last frame was one, and when they ended. */
  mlN: 0,
  mlMs: 0,
  mlMx: 0,
  mlPrev: false,
  mlEndT: Number.NEGATIVE_INFINITY,
  /** The slowest named steps. */
  mls: [] as { k: string; ms: number }[],
  lastEv: '',
};

/** Diagnostics. Here moments are game time, s. */
export const DIAG = {
  /** The last average race frame. */
  lastAvg: 0,
  /** Events that go with the next report. */
  ev: [] as Record<string, string | number>[],
  /** What is known of the device, and what the native shell has last told of it, and when. */
  dev: null as Record<string, unknown> | null,
  nat: null as Record<string, unknown> | null,
  natT: -99,
  /** The overlay's averages, and the count, sums and start of the frames for the next. */
  fps: 0,
  ms: 0,
  js: 0,
  fN: 0,
  fSum: 0,
  fJs: 0,
  fT: 0,
};

/** Keeps the slowest few, slowest first. */
export function keepSlowest<T extends { ms: number }>(list: T[], entry: T, most: number): void {
  list.push(entry);
  list.sort((a, b) => b.ms - a.ms).splice(most);
}

/** Gives the performance log a named step that began at monotonic time `startMs`. */
export function plS(name: string, startMs: number): void {
  const ms = monoNow() - startMs;
  if (PLOG.on && ms >= STEPS.leastMs)
    keepSlowest(PLOG.mls, { k: name.slice(0, STEPS.name), ms: Math.round(ms) }, STEPS.kept);
}
