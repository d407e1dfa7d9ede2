// A blow-off from a shape: for each valve, noise → filter → air and sine → ring, all through one closing low-pass.

import { clamp, clamp01 } from '../../core/math';
import { between } from '../../core/random';
import { sfxOut } from '../buses';
import { chain, filter, gain, glide, type Hertz, noise, oscillator, play, releaseAfter, type Seconds } from '../nodes';
import { type Envelope, PUFF, type ValveShape } from './blowOffShapes.data';
import type { TurboSize } from './turbo.data';

/** One release of pressure. */
export interface Release {
  /** Bar. */
  boost: number;
  /** In a gear change, not at a lift. */
  shift: boolean;
  /** The engine's speed as a share of its ceiling. */
  speed: number;
  size: TurboSize;
  twin: boolean;
}

const BY_SIZE = {
  kucuk: { pitch: 1.24, length: 0.87 },
  orta: { pitch: 1, length: 1 },
  buyuk: { pitch: 0.78, length: 1.12 },
};

interface Valve {
  t: Seconds;
  length: Seconds;
  level: number;
  tuning: number;
}

const playable = (ac: AudioContext, hz: Hertz): Hertz => clamp(hz, 30, 0.44 * ac.sampleRate);

/** Falls are exponential, as air leaves; rises, and steps to or from nothing, are straight. */
function bovEnvelope(ac: AudioContext, { t, length }: Valve, peak: number, points: Envelope): GainNode {
  const node = gain(ac, 0);
  node.gain.setValueAtTime(0, t);
  let before = 0;
  for (const [at, level] of points) {
    if (level > 0 && level < before) node.gain.exponentialRampToValueAtTime(level * peak, t + at * length);
    else node.gain.linearRampToValueAtTime(level * peak, t + at * length);
    before = level;
  }
  return node;
}

/** Puffs that grow longer, softer and lower: their envelopes, and the air filter's course as factors on its start. */
function flutter(count: number): { air: Envelope; ring: Envelope; course: Envelope } {
  const weights = Array.from({ length: count }, (_, k) => 1.19 ** k);
  const whole = weights.reduce((sum, weight) => sum + weight) / 0.96;
  const train = (shape: Envelope, fall: number): Envelope => {
    let start = 0;
    return weights.flatMap((weight, k) => {
      const points = shape.map(([at, level]) => [start + (at * weight) / whole, level * fall ** k] as const);
      start += weight / whole;
      return points;
    });
  };
  return {
    air: [...train(PUFF.air, 0.73), [1, 0]],
    ring: [...train(PUFF.ring, 0.73), [1, 0]],
    course: train(PUFF.course, 0.86),
  };
}

/** Plays one valve into `out`, and gives the source that ends last. */
function openValve(ac: AudioContext, valve: Valve, shape: ValveShape, puffs: number, out: AudioNode): OscillatorNode {
  const { t, length, level, tuning } = valve;
  const tuned = (hz: Hertz) => playable(ac, hz * tuning);
  const [from, to] = shape.band;
  const { air, ring, course } = shape.envelopes ? { ...shape.envelopes, course: [[1, to / from]] } : flutter(puffs);

  const rush = noise(ac);
  const band = filter(ac, shape.filter, tuned(from), shape.q);
  band.frequency.setValueAtTime(tuned(from), t);
  for (const [at, factor] of course) band.frequency.exponentialRampToValueAtTime(tuned(from * factor), t + at * length);
  const airLevel = bovEnvelope(ac, valve, level, air);
  chain(rush, band, airLevel, out);
  play(rush, t, t + length + 0.01, between(0, clamp(1 - length - 0.012, 0, 0.79)));

  const tone = oscillator(ac, 'sine');
  glide(tone.frequency, t, tuned(shape.pitch[0]), tuned(shape.pitch[1]), 0.24 * length);
  tone.frequency.exponentialRampToValueAtTime(tuned(shape.pitch[2]), t + length);
  const ringLevel = bovEnvelope(ac, valve, level * shape.tone, ring);
  chain(tone, ringLevel, out);
  play(tone, t, t + length + 0.01);
  releaseAfter(tone, band, airLevel, ringLevel);
  return tone;
}

/** Plays one release of the blow-off valve at the audio time `t`. */
export function bovRender(
  ac: AudioContext,
  t: Seconds,
  { shift, size, twin, ...release }: Release,
  shape: ValveShape,
): void {
  const boost = clamp01(release.boost);
  if (!boost) return;
  const tuning = BY_SIZE[size].pitch * (0.84 + 0.16 * clamp01(release.speed)) * (0.9 + 0.1 * boost);
  const length = Math.min(
    0.94,
    shape.duration * (0.3 + 0.7 * Math.sqrt(boost)) * BY_SIZE[size].length * (shift ? shape.shift : 1),
  );
  const lag = twin ? shape.delay * (0.65 + 0.35 * boost) * (shift ? 0.65 : 1) : 0;
  const level = 0.285 * boost ** 0.8 * (shift ? 0.94 : 1);

  const cut = filter(ac, 'lowpass', shape.cut[0], 0.62);
  glide(cut.frequency, t, playable(ac, shape.cut[0] * tuning), playable(ac, shape.cut[1] * tuning), length + lag);
  chain(cut, sfxOut());

  const valves: Valve[] = [{ t, length, level: level * (twin ? 0.56 : 1), tuning }];
  if (twin) valves.push({ t: t + lag, length: 0.94 * length, level: 0.44 * level, tuning: tuning * shape.second });
  const puffs = shift ? 3 : 3 + Math.floor(3 * boost);
  let open = valves.length;
  for (const valve of valves) {
    openValve(ac, valve, shape, puffs, cut).addEventListener('ended', () => --open || cut.disconnect());
  }
}
