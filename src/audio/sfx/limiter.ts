// A hit of the rev limiter (kesici): it closes the engine's gate and plays a short voice of its own.

import { finite } from '../../core/json';
import { clamp, clamp01 } from '../../core/math';
import { between } from '../../core/random';
import { S } from '../../vehicle/state';
import { audibleContext, sfxOut } from '../buses';
import { carFades } from '../carFade';
import { sesProfil } from '../engine/activeProfile';
import { heardGear } from '../engine/heardGear';
import {
  ALMOST_SILENT,
  chain,
  filter,
  gain,
  glide,
  type Hertz,
  noise,
  oscillator,
  play,
  releaseAfter,
  type Seconds,
  strike,
  swell,
} from '../nodes';
import { redLine } from '../profiles/profile';
import type { Envelope } from './blowOffShapes.data';
import { kesAltV, kesKapi } from './limiterGate';
import { crack, growl, type Hit, type HitShape, stutter, warble } from './limiterShapes.data';
import { KES } from './state';

type Voice = (ac: AudioContext, t: Seconds, hit: Hit, out: AudioNode) => void;

/**
 * Any other cylinder count is treated as 4.
 */
const KNOWN_CYLINDERS = [4, 6, 8, 10, 12];

/**
 * Shared by all hits: made on the first one and kept.
 */
let KES_OUT: GainNode | null = null;

/**
 * Gathers what the voices need to know about the engine at this moment. A cylinder fires once in
 * two turns, so 8 cylinders at 6000 rpm give 100 × 4 = 400 firings a second; a rotary counts two
 * per turn, here 200. Quick hits are made quieter: up to 7 a second the root is 1, at 28 it is
 * 0.5.
 */
function kesInfo(rate: number): Hit {
  const P = sesProfil();
  const cylinders = KNOWN_CYLINDERS.includes(P.cylinders) ? P.cylinders : 4;
  const rotary = P.rotors > 0;
  const red = redLine(P);
  const [factoryTurbo] = P.turbo;
  // A speed that is not a finite number falls back to the red line.
  const rpm = clamp(finite(S.rpm, red), 800, 22000);
  return {
    cylinders,
    rotary,
    rate,
    turbo: factoryTurbo > 0,
    firing: (rpm / 60) * (rotary ? 2 : cylinders / 2),
    near: clamp(rpm / red, 0.8, 1.08),
    level: Math.sqrt(7 / Math.max(7, rate)) * (S.nosOn ? 1 : 0.97),
    color: 1 + 0.025 * clamp01(finite(S.spinVis)) + 0.003 * (clamp(heardGear(S.gear), 1, 6) - 1),
  };
}

/**
 * Points are fractions: `at` of the length, `level` of the peak. With a length of 0.05 s, a point
 * at 0.2 is reached after 10 ms.
 */
function kesEnv(ac: AudioContext, t: Seconds, length: Seconds, peak: number, points: Envelope): GainNode {
  const node = gain(ac, 0);
  // Anchors the first ramp at the start of the hit.
  node.gain.setValueAtTime(0, t);
  for (const [at, level] of points) node.gain.linearRampToValueAtTime(peak * level, t + at * length);
  node.gain.linearRampToValueAtTime(0, t + length);
  return node;
}

/** A falling tone and a band of noise, both cut short to fit between the hits. */
const kesVoice =
  (shapeOf: (hit: Hit) => HitShape): Voice =>
  (ac, t, hit, out) => {
    const shape = shapeOf(hit);
    // At most 0.8 of the gap between hits, so one ends before the next: 0.08 s at 10 a second. A
    // rate of 0 counts as 6, which allows 0.133 s.
    const length = Math.min(shape.dur, 0.8 / Math.max(6, hit.rate));
    if (length < 0.006) return;
    const highest = Math.min(9000, 0.4 * ac.sampleRate);
    const pitch = shape.pitch * between(0.985, 1.015);
    // Tone and noise together are scaled down to 0.3: gains that add up to 0.5 are multiplied by
    // 0.6, while smaller sums stay as they are.
    const level = hit.level * between(0.96, 1) * Math.min(1, 0.3 / (shape.toneGain + shape.noiseGain));
    // Both ends of a sweep stay between `lowest` and `highest`; the latter is below half the
    // sample rate, the limit of what can be represented.
    const sweep = (param: AudioParam, lowest: Hertz, from: Hertz, to: Hertz) =>
      glide(param, t, clamp(from, lowest, highest), clamp(to, lowest, highest), length);

    const tone = oscillator(ac, shape.wave);
    const lowPass = filter(ac, 'lowpass', shape.lowpass, 0.55);
    const toneLevel = kesEnv(ac, t, length, shape.toneGain * level, shape.toneEnv);
    sweep(tone.frequency, 35, pitch, pitch * shape.fall);
    sweep(lowPass.frequency, 80, shape.lowpass * hit.color, shape.lowpass * shape.close);
    chain(tone, lowPass, toneLevel, out);
    // The source outlasts its envelope by 2 ms, so it stops in silence, without a click.
    play(tone, t, t + length + 0.002);
    releaseAfter(tone, lowPass, toneLevel);

    const rush = noise(ac, true);
    const band = filter(ac, 'bandpass', shape.noiseHz, shape.q);
    const rushLevel = kesEnv(ac, t, length, shape.noiseGain * level, shape.noiseEnv);
    sweep(band.frequency, 80, shape.noiseHz * hit.color, shape.noiseEnd);
    chain(rush, band, rushLevel, out);
    play(rush, t, t + length + 0.002, between(0, 0.8));
    releaseAfter(rush, band, rushLevel);
  };

/** Three quick ticks of a compressor that has nowhere to blow. */
function chatter(ac: AudioContext, t: Seconds, level: number): AudioNode[] {
  const band = filter(ac, 'bandpass', 3400, 2.2);
  glide(band.frequency, t, 3400, 2000, 0.1);
  const ticks = gain(ac, 0);
  ticks.gain.setValueAtTime(0, t);
  // The ticks peak at 16, 42 and 68 ms, at 0.11, 0.082 and 0.054 of `level`. Each rise starts
  // where the previous ramp ended, so the second climbs from 30 to 42 ms.
  for (let k = 0; k < 3; k++) {
    const at = t + 0.012 + 0.026 * k;
    ticks.gain.linearRampToValueAtTime((0.11 - 0.028 * k) * level, at + 0.004);
    ticks.gain.linearRampToValueAtTime(ALMOST_SILENT, at + 0.018);
  }
  return [band, ticks];
}

/** A low thump and a burst of body, with a turbo's chatter or the tick of a valve. Some hits are big ones. */
const thump: Voice = (ac, t, hit, out) => {
  const level = 0.9 * hit.level;
  // With a turbo at 12 hits a second the chance is 0.16 × 0.6, about one in ten.
  const big = Math.random() < (hit.turbo ? 0.16 : 0.08) * (hit.rate > 9 ? 0.6 : 1);

  const tone = oscillator(ac, 'sine');
  const hz = clamp(hit.firing * 0.5, 38, 190);
  glide(tone.frequency, t, 1.25 * hz, 0.7 * hz, 0.06);
  const toneLevel = swell(ac, t, (big ? 0.3 : 0.19) * level, 0.006, 0.001, big ? 0.11 : 0.065);
  chain(tone, toneLevel, out);
  play(tone, t, t + 0.13);
  releaseAfter(tone, toneLevel);

  const rush = noise(ac);
  rush.playbackRate.value = between(0.9, 1.1);
  // At 400 firings a second 450 Hz is capped to 420, and 8 cylinders lower that to 336.
  const bodyHz = clamp(90 + 0.9 * hit.firing, 90, 420) * (hit.cylinders >= 8 ? 0.8 : 1);
  const body = [
    filter(ac, 'bandpass', bodyHz, 1.2),
    swell(ac, t, (big ? 0.5 : 0.24) * level, 0.004, 0.001, big ? 0.12 : 0.055),
  ];
  const edge = hit.turbo
    ? chatter(ac, t, level)
    : [filter(ac, 'highpass', 5000, 0.7), strike(ac, t, 0.16 * level, 0.001, 0.014)];
  chain(rush, ...body, out);
  chain(rush, ...edge, out);
  // Long enough for the slowest branch: the chatter ends at 82 ms, and the body of a big hit at
  // 120.
  play(rush, t, t + (big ? 0.15 : 0.1), between(0, 0.8));
  releaseAfter(rush, ...body, ...edge);
};

/** The voices of each limiter character. */
export const LIMITER_VOICES: Readonly<Record<number, Voice[]>> = {
  1: [kesVoice(stutter)],
  2: [kesVoice(warble)],
  3: [kesVoice(crack)],
  4: [kesVoice(growl)],
  5: [thump],
  6: [kesVoice(stutter), thump],
};

/** One hit of the rev limiter. */
export function limiterPop(): void {
  const ac = audibleContext();
  // Asked for before the checks below, so `kesKapi` runs even when no voice may sound.
  const gate = kesKapi();
  if (!ac || !gate || carFades()) return;
  const t = ac.currentTime;
  const pause = t - KES.last;
  // Hits 0.1 s apart give a rate of 10. A first hit, or one after half a second or more, gives 0,
  // which the voices treat as slow; a pause of 0 would otherwise divide by zero.
  KES.rate = pause > 0 && pause < 0.5 ? 1 / pause : 0;
  KES.last = t;
  KES.gateEnd = t + gate.off;

  const voices = LIMITER_VOICES[kesAltV()];
  if (!KES_OUT) {
    // Two voices sounding together get less gain than a single one.
    KES_OUT = gain(ac, voices.length > 1 ? 1.6 : 2.4);
    chain(KES_OUT, sfxOut());
  }
  const hit = kesInfo(KES.rate);
  // Both voices of a pair share one `hit`, so they agree on pitch and level.
  for (const voice of voices) voice(ac, t, hit, KES_OUT);
}
