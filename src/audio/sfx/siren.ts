/** The voice of a police siren: a swept tone, saturated, shaped like a horn, with two short echoes. */

import { attempt } from '../../core/guard';
import { sfxOut } from '../buses';
import { sesOs2x } from '../lightProfile';
import type { Curve, Seconds } from '../nodes';
import { chain, curve, filter, gain, oscillator, releaseAfter, shaper, sndTarget } from '../nodes';
import { audio } from '../state';

/** How a police siren sounds. */
export const MSN_SIREN = {
  /** The level at which a voice is built. */
  base: 0.085,
  /** The pitch sweeps `c` ± `d` Hz, `f` times a second. */
  modes: {
    wail: { c: 1000, d: 450, f: 0.278 },
    yelp: { c: 1075, d: 475, f: 2.5 },
    pierce: { c: 1200, d: 500, f: 11.1 },
  },
  cycle: [
    ['wail', 7.2],
    ['yelp', 4],
  ],
  /** Time constant of a change of mode, s. */
  tau: 0.08,
  /** The tone: its shares of square and sawtooth, its second and third harmonics, and the saturation's drive. */
  mixSq: 0.7,
  mixSaw: 0.3,
  h2: 0.15,
  h3: 0.33,
  shapeK: 1.4,
  /** Type, Hz, Q and dB of the horn's filters. */
  chain: [
    ['highpass', 350, 0.707, 0],
    ['peaking', 1150, 1.1, 4],
    ['peaking', 2450, 1.8, 2],
    ['lowpass', 6500, 0.707, 0],
  ],
  /** Delay (s) and level. */
  echo: [
    [0.085, 0.02],
    [0.155, 0.01],
  ],
} as const;

type SirenMode = keyof typeof MSN_SIREN.modes;

export interface Siren {
  /** The tone, and the oscillator and depth of its sweep. */
  car: OscillatorNode;
  lfo: OscillatorNode;
  lfoG: GainNode;
  /** For its owner to steer: the last filter, the level, and the output with the echoes. */
  lp: BiquadFilterNode;
  lvl: GainNode;
  bus: GainNode;
  mode: SirenMode;
  /** The step of the cycle, the seconds left of it, and the seconds for which `pierce` overrides it. */
  ci: number;
  cl: number;
  ov: number;
}

const HARMONICS = 16;

function harmonic(n: number): number {
  const { mixSq, mixSaw, h2, h3 } = MSN_SIREN;
  if (n < 4) return [0, 1, h2, h3][n];
  return (2 * mixSq * (n % 2) + mixSaw) / (2 * mixSq + mixSaw) / n;
}

/** Shared by all voices; `wave` is null where the platform refuses it. */
let parts: { wave: PeriodicWave | null; saturation: Curve } | null = null;

function msnSirParts(ac: AudioContext) {
  const { shapeK } = MSN_SIREN;
  const sines = Float32Array.from({ length: HARMONICS + 1 }, (_, n) => harmonic(n));
  return {
    wave: attempt(() => ac.createPeriodicWave(new Float32Array(sines.length), sines), null),
    saturation: curve(1024, (x) => Math.tanh(shapeK * x) / Math.tanh(shapeK)),
  };
}

/** Starts a siren on the effects bus; null without sound. */
export function msnSirBuild(mode: SirenMode, ci = 0): Siren | null {
  const ac = audio.AC;
  const out = sfxOut();
  if (!ac || !out) return null;
  parts ??= msnSirParts(ac);
  const { c, d, f } = MSN_SIREN.modes[mode];
  const tone = oscillator(ac, 'sawtooth', c);
  if (parts.wave) tone.setPeriodicWave(parts.wave);
  const [lfo, lfoG] = [oscillator(ac, 'sine', f), gain(ac, d)];
  const [lvl, bus] = [gain(ac, MSN_SIREN.base), gain(ac, 1)];
  const horn = MSN_SIREN.chain.map(([type, hz, q, db]) => filter(ac, type, hz, q, db));
  chain(lfo, lfoG, tone.frequency);
  chain(tone, shaper(ac, parts.saturation, sesOs2x()), ...horn, lvl, bus, out);
  for (const [seconds, level] of MSN_SIREN.echo) {
    const delay = ac.createDelay(0.5);
    delay.delayTime.value = seconds;
    chain(lvl, delay, gain(ac, level), bus);
  }
  releaseAfter(tone, lfo, bus);
  tone.start();
  lfo.start();
  return { car: tone, lfo, lfoG, lp: horn[horn.length - 1], lvl, bus, mode, ci, cl: MSN_SIREN.cycle[ci][1], ov: 0 };
}

/** Switches a siren to another of its tones. */
export function msnSirSet(siren: Siren, mode: SirenMode): void {
  if (siren.mode === mode) return;
  siren.mode = mode;
  const { c, d, f } = MSN_SIREN.modes[mode];
  const t = siren.bus.context.currentTime;
  sndTarget(siren.car.frequency, c, t, MSN_SIREN.tau);
  sndTarget(siren.lfoG.gain, d, t, MSN_SIREN.tau);
  sndTarget(siren.lfo.frequency, f, t, MSN_SIREN.tau);
}

/** Lets a siren go round its tones. */
export function msnSirCycleTick(siren: Siren, dt: Seconds): void {
  const { cycle } = MSN_SIREN;
  if (siren.ov > 0) siren.ov -= dt;
  else siren.cl -= dt;
  if (siren.cl <= 0) {
    siren.ci = (siren.ci + 1) % cycle.length;
    siren.cl = cycle[siren.ci][1];
  }
  msnSirSet(siren, siren.ov > 0 ? 'pierce' : cycle[siren.ci][0]);
}

/** Fades a siren out and stops it. */
export function msnSirKill({ car, lfo, bus }: Siren): void {
  const t = bus.context.currentTime;
  sndTarget(bus.gain, 0, t, 0.12);
  car.stop(t + 0.7);
  lfo.stop(t + 0.7);
}
