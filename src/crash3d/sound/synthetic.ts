/** Impacts, an explosion and a squeal that need no recording. Each takes a strength. */

import { audibleContext, sfxOut } from '../../audio/buses';
import { chain, filter, glide, noise, oscillator, play, strike, swell } from '../../audio/nodes';
import { guard } from '../../core/guard';
import { between } from '../../core/random';

/**
 * An exponential ramp in Web Audio cannot reach zero, so the fades are handed this small level
 * instead.
 */
const FLOOR = 0.001;

/**
 * Wraps a builder so that it does nothing without an audible context or with a strength of zero or
 * less. All its nodes are timed from one reading of the clock.
 */
export const oneShot =
  (build: (ac: AudioContext, t: number, k: number) => void) =>
  (k = 1): void => {
    const ac = audibleContext();
    if (ac && k > 0) guard(build, ac, ac.currentTime, k);
  };

/**
 * The caller must start and stop the tone that is returned.
 */
function fallingTone(ac: AudioContext, t: number, hz: readonly [number, number], fall: number, out: GainNode) {
  const tone = oscillator(ac, 'sine');
  glide(tone.frequency, t, hz[0], hz[1], fall);
  chain(tone, out, sfxOut());
  return tone;
}

/** A level that dies away by a power of the time left. */
export function dying(ac: AudioContext, t: number, level: number, length: number, power: number): GainNode {
  const fade = ac.createGain();
  fade.gain.setValueAtTime(level, t);
  // Twelve straight pieces follow the curve. With a power of 2 the level is a quarter at half
  // time, and the last piece ends at exactly zero.
  for (let i = 1; i <= 12; i++) fade.gain.linearRampToValueAtTime(level * (1 - i / 12) ** power, t + (length * i) / 12);
  return fade;
}

/** White noise that dies away like that. */
export function burst(
  ac: AudioContext,
  t: number,
  level: number,
  length: number,
  power: number,
  muffle: BiquadFilterNode,
) {
  const source = noise(ac, true);
  chain(source, dying(ac, t, level, length, power), muffle, sfxOut());
  play(source, t, t + length);
}

/** A dull blow with a ring of metal. */
export const kuSesDarbe = oneShot((ac, t, k) => {
  play(fallingTone(ac, t, [110, 48], 0.18, strike(ac, t, 0.5 * k, FLOOR, 0.22)), t, t + 0.25);
  const ring = oscillator(ac, 'square', between(1900, 2500));
  chain(ring, strike(ac, t, 0.05 * k, FLOOR, 0.16), sfxOut());
  play(ring, t, t + 0.18);
});

export const kuSesThud = oneShot((ac, t, k) => {
  play(fallingTone(ac, t, [95, 42], 0.22, strike(ac, t, 0.75 * k, FLOOR, 0.3)), t, t + 0.32);
  burst(ac, t, 0.6 * k, 0.18, 3, filter(ac, 'lowpass', 420));
});

export const kuSesPatla = oneShot((ac, t, k) => {
  const muffle = filter(ac, 'lowpass', 2400);
  glide(muffle.frequency, t, 2400, 180, 1.4);
  burst(ac, t, 0.9 * k, 1.5, 2, muffle);
  // The blow passes through `oneShot` again, with a clock reading of its own. An explosion of
  // strength 1 gets a blow of 1.6.
  kuSesDarbe(1.6 * k);
});

const SQUEAL_BANDS = [
  { q: 6, from: 2700, to: 1500 },
  { q: 9, from: 4100, to: 2600 },
];

const squeal = oneShot((ac, t, k) => {
  const source = noise(ac, true);
  // Both bands feed this one level, so it is connected to the output once, after the loop.
  const level = swell(ac, t, 0.45 * k, 0.03, FLOOR, 1.05, 'exponential');
  for (const { q, from, to } of SQUEAL_BANDS) {
    const band = filter(ac, 'bandpass', from, q);
    glide(band.frequency, t, from, to, 1);
    chain(source, band, level);
  }
  chain(level, sfxOut());
  play(source, t, t + 1.1);
});

/**
 * A strength of zero counts as 1 here, while a negative one stays silent.
 */
export const kuSesLastik = (k = 1): void => squeal(k || 1);
