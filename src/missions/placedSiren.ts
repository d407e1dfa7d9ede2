/** A police car's siren as it is heard from where that car is: fainter and duller with distance, and shifted in pitch. */

import { type Seconds, sndTarget } from '../audio/nodes';
import type { Siren } from '../audio/sfx/siren';
import { clamp } from '../core/math';

export interface PlacedSiren extends Siren {
  /** Seconds since it was last steered, and its distance then (m); −1 before the first time. */
  acc: Seconds;
  pd: number;
}

/** Full within `d0` metres; the cut-off falls from `lpMax` to `lpMin` Hz, halving over `lpD` metres. */
export interface Earshot {
  gain: number;
  d0: number;
  lpMax: number;
  lpMin: number;
  lpD: number;
  /** The speed of sound, and the fastest approach that counts, m/s. */
  c: number;
  vrMax: number;
}

/** A siren's parameters are steered so many seconds apart, never in every frame. */
export const SIREN_STEERED_EVERY = 0.04;

/** `level` is a factor on the loudness. */
export function placeSiren(voice: PlacedSiren, distance: number, earshot: Earshot, level = 1): void {
  const { gain, d0, lpMax, lpMin, lpD, c, vrMax } = earshot;
  const t = voice.bus.context.currentTime;
  const closing = voice.pd < 0 ? 0 : clamp((voice.pd - distance) / voice.acc, -vrMax, vrMax);
  voice.pd = distance;
  sndTarget(voice.lvl.gain, gain * Math.min(1, 2 / (1 + distance / d0)) * level, t, 0.08);
  sndTarget(voice.lp.frequency, Math.max(lpMin, lpMax / (1 + distance / lpD)), t, 0.08);
  sndTarget(voice.car.detune, 1200 * Math.log2(c / (c - closing)), t, 0.06);
}
