// What a hit of the rev limiter (kesici) does to the engine's own sound: a short gate, and a hold on its pitch.

import { clamp01, lerp } from '../../core/math';
import type { Seconds } from '../nodes';
import type { SoundProfile } from '../profiles/profile';
import { audio } from '../state';
import { KES, sfx } from './state';

interface Gate {
  /** Factors on the engine's level and low-pass while the gate is closed. */
  floor: number;
  lp: number;
  /** The share of the rev ceiling at which the heard speed is held; 0 for no hold. */
  hold: number;
  /** How long a hit closes the gate, and how fast it moves. */
  off: Seconds;
  tau: Seconds;
}

const KES_P: readonly (Gate | null)[] = [
  null,
  { floor: 0.06, lp: 0.22, hold: 0.97, off: 0.045, tau: 0.004 },
  { floor: 0.45, lp: 0.62, hold: 0.985, off: 0.03, tau: 0.007 },
  { floor: 0.01, lp: 0.12, hold: 0, off: 0.075, tau: 0.003 },
  { floor: 0.22, lp: 0.33, hold: 0.94, off: 0.085, tau: 0.012 },
  { floor: 0.08, lp: 0.2, hold: 0.975, off: 0.035, tau: 0.004 },
  { floor: 0.07, lp: 0.21, hold: 0.973, off: 0.04, tau: 0.004 },
];

const HOLD: Seconds = 0.25;
/** The engine's limiter value in a full cut. */
const CUT = 0.15;

/** The limiter's character, 1 to 6: it picks both gate and voice. Every car has the sixth, a blend of 1 and 5. */
export const kesAltV = (): number => sfx.limiterOverride ?? 6;

/** The gate (kapı) in force. */
export function kesKapi(): Gate | null {
  return KES_P[kesAltV()] ?? null;
}

/** How far a limiter value (1: running free) cuts the engine, 0 to 1. */
export const cutAmount = (lim: number): number => clamp01((1 - lim) / (1 - CUT));

/** What a cut leaves of the engine's level. */
export const cutLevel = ({ red: [, floor] }: SoundProfile, lim: number): number =>
  lerp(1, kesKapi()?.floor ?? floor, cutAmount(lim));

/** The least heard speed just now, as a share of the rev ceiling: the note does not sag between hits. */
export function limiterHold(): number {
  const justHit = audio.AC !== null && KES.last > 0 && audio.AC.currentTime - KES.last < HOLD;
  return justHit ? (kesKapi()?.hold ?? 0) : 0;
}
