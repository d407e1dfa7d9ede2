/** Renders the material of the rain's sound, in one channel. Every loop joins its own start without a click. */

import type { Job } from '../../core/job';
import { clamp01, lerp, smoothstep, TAU } from '../../core/math';
import { between, randomBelow, randomOf, spread } from '../../core/random';
import type { Hertz, Seconds } from '../nodes';

const RAIN_RATE: Hertz = 22050;

export type Samples = Float32Array<ArrayBuffer>;

const lengthOf = (seconds: Seconds): number => Math.ceil(RAIN_RATE * seconds);
/** The long loops are rendered where they will be played from: each has a megabyte. */
const silentLoop = (ac: BaseAudioContext, seconds: Seconds): AudioBuffer =>
  ac.createBuffer(1, lengthOf(seconds), RAIN_RATE);
export const samplesOf = (buffer: AudioBuffer): Samples => buffer.getChannelData(0);
const TINY = 0.000001;

function energyOf(samples: Samples): number {
  let sum = 0;
  for (let i = 0; i < samples.length; i++) sum += samples[i] * samples[i];
  return sum;
}

function peakOf(samples: Samples): number {
  let peak = TINY;
  for (let i = 0; i < samples.length; i++) peak = Math.max(peak, Math.abs(samples[i]));
  return peak;
}

function amplify(samples: Samples, factor: number): Samples {
  for (let i = 0; i < samples.length; i++) samples[i] *= factor;
  return samples;
}

function centre(samples: Samples): Samples {
  let sum = 0;
  for (let i = 0; i < samples.length; i++) sum += samples[i];
  for (let i = 0; i < samples.length; i++) samples[i] -= sum / samples.length;
  return samples;
}

/** Brings a loop to an RMS level, as far as its peak stays within 0.8, and gives the factor. */
function normalise(samples: Samples, level: number): number {
  const rms = Math.sqrt(energyOf(centre(samples)) / samples.length);
  const factor = Math.min(level / Math.max(TINY, rms), 0.8 / peakOf(samples));
  amplify(samples, factor);
  return factor;
}

/** A slow random swell over the places 0..1 of a loop. */
function wavering(knots: number, low: number, high: number): (place: number) => number {
  const levels = Array.from({ length: knots }, () => between(low, high));
  return (place) => {
    const knot = Math.floor(place * knots);
    return lerp(levels[knot % knots], levels[(knot + 1) % knots], smoothstep(place * knots - knot));
  };
}

function shape(samples: Samples, swell: (place: number) => number): void {
  for (let i = 0; i < samples.length; i++) samples[i] *= swell(i / samples.length);
}

/** Adds a hit to a loop; what passes the end comes in at the start. */
function mixIn(loop: Samples, hit: Samples, start: number, level: number): void {
  for (let i = 0; i < hit.length; i++) loop[(start + i) % loop.length] += hit[i] * level;
}

/** The samples of a loop that are worked on in one step. */
const STRETCH = 2 ** 17;
const BAND_EDGES: readonly Hertz[] = [45, 340, 1600, 4900];

function fillWithNoise(samples: Samples): void {
  for (let i = 0; i < samples.length; i++) samples[i] = spread(1);
}

const SMOOTHING = BAND_EDGES.map((hz) => 1 - Math.exp((-TAU * hz) / RAIN_RATE));

/** Gives white noise the `weights` of the bands; without them, it only moves the filters on, which stand where `bands` says. */
function colour(samples: Samples, bands: Float64Array, weights?: readonly number[]): void {
  const [toRumble, toLow, toMid, toHigh] = SMOOTHING;
  let [rumble, low, mid, high] = bands;
  for (let i = 0; i < samples.length; i++) {
    const white = samples[i];
    rumble += toRumble * (white - rumble);
    low += toLow * (white - low);
    mid += toMid * (white - mid);
    high += toHigh * (white - high);
    if (weights)
      samples[i] =
        weights[0] * (low - rumble) +
        weights[1] * (mid - low) +
        weights[2] * (high - mid) +
        weights[3] * (white - high);
  }
  bands.set([rumble, low, mid, high]);
}

/** Noise with the given weights of the bands between `BAND_EDGES` and above them. */
function* noiseLoop(
  ac: BaseAudioContext,
  length: Seconds,
  knots: number,
  weights: readonly number[],
): Job<AudioBuffer> {
  const loop = silentLoop(ac, length);
  const samples = samplesOf(loop);
  const swell = wavering(knots, 0.72, 1.22);
  const stretches = Array.from({ length: Math.ceil(samples.length / STRETCH) }, (_, i) =>
    samples.subarray(i * STRETCH, (i + 1) * STRETCH),
  );
  for (const stretch of stretches) {
    yield;
    fillWithNoise(stretch);
  }
  // The filters first run over the whole noise, so that they begin as they will end.
  const bands = new Float64Array(BAND_EDGES.length);
  for (const stretch of stretches) {
    yield;
    colour(stretch, bands);
  }
  for (const stretch of stretches) {
    yield;
    colour(stretch, bands, weights);
  }
  yield;
  shape(samples, swell);
  normalise(samples, 0.2);
  return loop;
}

export const hissLoop = (ac: BaseAudioContext): Job<AudioBuffer> => noiseLoop(ac, 9.731, 13, [0.3, 0.78, 0.4, 0.07]);
export const windLoop = (ac: BaseAudioContext): Job<AudioBuffer> => noiseLoop(ac, 11.327, 9, [0.9, 0.38, 0.09, 0]);

/** A hit's sample at a time, from white noise and that noise smoothed. */
type Wave = (t: Seconds, white: number, smooth: number) => number;

const BRIGHT = { smoothing: 0.2, release: 0.006, peak: 0.78 };
const SOFT = { smoothing: 0.24, release: 0.008, peak: 0.8 };

function hit(length: Seconds, attack: Seconds, wave: Wave, { smoothing, release, peak } = BRIGHT): Samples {
  const samples = new Float32Array(lengthOf(length));
  let smooth = 0;
  for (let i = 0; i < samples.length - 1; i++) {
    const t = i / RAIN_RATE;
    const white = spread(1);
    smooth += smoothing * (white - smooth);
    samples[i] = wave(t, white, smooth) * Math.min(1, t / attack) * clamp01((length - t) / release);
  }
  return amplify(samples, peak / peakOf(samples));
}

const decay = (t: Seconds, tau: Seconds): number => Math.exp(-t / tau);
const sine = (hz: Hertz, t: Seconds): number => Math.sin(TAU * hz * t);
const bank = (size: number, make: (variant: number) => Samples): Samples[] =>
  Array.from({ length: size }, (_, v) => make(v));

/** Drops on the roof: a falling pitch. */
export const plipHits = (): Samples[] =>
  bank(4, (v) => {
    let phase = 0;
    return hit(0.17 + 0.017 * v, 0.0007, (t, white, smooth) => {
      phase += (TAU * (340 + 105 * v) * (1 + 0.65 * decay(t, 0.014))) / RAIN_RATE;
      const body = (Math.sin(phase) + 0.22 * Math.sin(2.17 * phase)) * decay(t, 0.03 + 0.004 * v);
      return 0.67 * body + 0.44 * (0.58 * smooth + 0.16 * white) * decay(t, 0.016);
    });
  });

export const glassHits = (): Samples[] =>
  bank(4, (v) =>
    hit(0.046 + 0.005 * v, 0.0003, (t, white, smooth) => {
      const splash =
        0.62 * (white - smooth) * decay(t, 0.0022) + 0.52 * (0.65 * smooth + 0.2 * white) * decay(t, 0.014);
      return splash + 0.13 * sine(1700 + 470 * v, t) * decay(t, 0.005);
    }),
  );

const tinyHits = (): Samples[] =>
  bank(6, (v) =>
    hit(
      0.013 + 0.002 * v,
      0.0007,
      (t, white, smooth) =>
        (0.7 * white - 0.42 * smooth) * decay(t, 0.0035) + 0.12 * sine(1500 + 370 * v, t) * decay(t, 0.004),
    ),
  );

const IMPACTS_IN_A_STEP = 400;

/** A patter of tiny impacts, and the same with every other one left out. */
export function* gritLoops(ac: BaseAudioContext): Job<{ gritFull: AudioBuffer; gritHalf: AudioBuffer }> {
  const hits = tinyHits();
  const [gritFull, gritHalf] = [silentLoop(ac, 7.913), silentLoop(ac, 7.913)];
  const [full, half] = [samplesOf(gritFull), samplesOf(gritHalf)];
  const swell = wavering(11, 0.65, 1.3);
  for (let i = 0; i < 1200; i++) {
    if (i % IMPACTS_IN_A_STEP === 0) yield;
    const [impact, start] = [randomOf(hits), randomBelow(full.length)];
    const level = between(0.025, 0.12) * swell(start / full.length);
    mixIn(full, impact, start, level);
    if (i % 2 === 0) mixIn(half, impact, start, level);
  }
  yield;
  amplify(centre(half), normalise(full, 0.15));
  return { gritFull, gritHalf };
}

/** The wait for the next of events that come `rate` times a second at random, from a draw in 0..1. */
export const randomGap = (draw: number, rate = 1): number => Math.max(0.04, -Math.log(1 - draw) / rate);

function xorshift(seed: number): () => number {
  let state = seed;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    return (state >>> 0) / 2 ** 32;
  };
}

/** Hits mixed into a loop at `rate` per second. At gain g × `k` it is about as loud as such single hits at gain g. */
export interface Bed {
  buffer: AudioBuffer;
  rate: number;
  k: number;
}

/** The mean energy of a level that is drawn evenly within ±3 dB. */
const LEVEL_SPREAD = 1.081;

function bed(ac: BaseAudioContext, hits: Samples[], length: Seconds, rate: number, draw: () => number): Bed {
  const buffer = silentLoop(ac, length);
  const samples = samplesOf(buffer);
  for (let t = randomGap(draw(), rate); t < length; t += randomGap(draw(), rate))
    mixIn(samples, hits[Math.floor(draw() * hits.length)], Math.floor(t * RAIN_RATE), 10 ** ((6 * draw() - 3) / 20));
  const energy = energyOf(samples);
  const perHit = hits.reduce((sum, one) => sum + energyOf(one), 0) / hits.length;
  return { buffer, rate, k: energy > 0 ? Math.sqrt((rate * length * perHit * LEVEL_SPREAD) / energy) : 1 };
}

/** Renders the beds (yatak) that stand in for single drops: sparse, dense, roof. Their pattern is the same at every launch. */
export function* wx4YatakB(ac: BaseAudioContext, glass: Samples[], plips: Samples[]): Generator<Bed, void> {
  const draw = xorshift(0x2545f491);
  yield bed(ac, glass, 11.3, 4, draw);
  yield bed(ac, glass, 17.9, 18, draw);
  yield bed(ac, plips, 13.1, 1.5, draw);
}

/** Kit A's drops, and the roof's texture that is mixed from them. */
export function plainRain(ac: BaseAudioContext): { drops: Samples[]; texture: AudioBuffer } {
  const drops = bank(4, (v) => {
    const hz = 470 + 215 * v;
    const wave: Wave = (t, white, smooth) =>
      0.65 * (white - 0.65 * smooth) * decay(t, 0.019 - 0.002 * v) +
      0.25 * (sine(hz, t) + 0.38 * sine(2.73 * hz, t)) * decay(t, 0.014 - 0.0015 * v);
    return hit(0.15 - 0.022 * v, 0.0008, wave, SOFT);
  });
  const texture = silentLoop(ac, 3.173);
  const samples = samplesOf(texture);
  for (let i = 0; i < 135; i++)
    mixIn(samples, drops[i % drops.length], randomBelow(samples.length), between(0.045, 0.19));
  return { drops, texture };
}

export function rainBuffer(ac: BaseAudioContext, samples: Samples): AudioBuffer {
  const buffer = ac.createBuffer(1, samples.length, RAIN_RATE);
  samplesOf(buffer).set(samples);
  return buffer;
}
