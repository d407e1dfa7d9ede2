/** How the thief's car slows down after a takedown, and where that lets it stop. */

import { MSN } from './state';
import { MSN_CFG } from './tuning';

/** The speed at which it counts as standing, m/s. */
export const AT_REST = 0.06;
export const COARSE_STEP = 0.05;
const MOST_STEPS = 2400;

/** The full deceleration of a kind of takedown, m/s². */
export function msnCrashA0(mode: string = MSN.mode): number {
  if (mode === 'spike') return MSN_CFG.spkDecel;
  return mode === 'pit' ? MSN_CFG.crashDecel : MSN_CFG.crashDecelSq;
}

/** The same as the end positioner wants it. */
export const msnCrashA = (): number => msnCrashA0() * (MSN.endK > 0 ? MSN.endK : 1);

/** The share of it that acts `t` seconds after the takedown: it ramps in, and tapers so that the car creeps to rest. */
export function brakingShare(t: number, speed: number): number {
  const { crashRamp, crashTail, crashTaperV } = MSN_CFG;
  return Math.min(1, t / crashRamp) * Math.min(1, Math.max(crashTail, speed / crashTaperV));
}

/** The metres that a wreck still slides from the time `since` on, reckoned in steps of `h` seconds. */
export function slideLength(speed: number, full: number, since: number, h: number): number {
  let v = speed;
  let length = 0;
  for (let step = 0, t = since; step < MOST_STEPS && v > AT_REST && t < MSN_CFG.crashMaxT; step++, t += h) {
    v = Math.max(0, v - full * brakingShare(t, v) * h);
    length += v * h;
  }
  return length;
}
