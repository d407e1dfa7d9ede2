import type { Rect } from '../core/geometry';

/** How a level has been going since it was last won. */
export interface FailRecord {
  n: number;
  /** The classes of the last failures, oldest first. */
  h: string[];
  /** `n` and the wall time at the last tip. */
  tipN: number;
  tipAt: number;
}

/** The mentor ("usta"). `seen`, `fails` and `off` are stored. */
export const MENTOR = {
  /** A bubble shows: for `t` of `dur` seconds so far. */
  on: false,
  t: 0,
  dur: 0,
  /** Its translated text, wrapped at the first draw, and the key it is counted under. */
  text: '',
  lines: null as string[] | null,
  key: '',
  counted: false,
  /** Where it was last drawn. */
  bubble: null as Rect | null,
  /** Opening of the mouth, 0..1, and the phase of this bubble's gestures. */
  mouth: 0,
  gseed: 0,

  seen: {} as Record<string, number | undefined>,
  fails: {} as Record<string, FailRecord | undefined>,
  off: false,

  /** Ordinary texts shown in this run; game time of the last bubble's end and of the last braking. */
  runN: 0,
  closedAt: -99,
  lastBrakeT: -99,

  /** Seconds of overheating, and whether this run's advice has been tried. */
  heatT: 0,
  heatSaid: false,
  /** Fading sums of the heat from boost, load and the rest. */
  boostAcc: 0,
  gasAcc: 0,
  otherAcc: 0,
  /** Fading seconds at high revs, with the wastegate tuned up, and of the window itself. */
  hiAcc: 0,
  wgAcc: 0,
  winAcc: 0,
};
