/** What is heard in the film: the door, the engine and its tyres, and the splash. */

import { audibleContext, motorBusBagla, sfxOut } from '../../audio/buses';
import type { Hertz, Seconds } from '../../audio/nodes';
import {
  ALMOST_SILENT,
  chain,
  filter,
  gain,
  glide,
  noise,
  oscillator,
  play,
  releaseAfter,
  strike,
  swell,
} from '../../audio/nodes';
import type { SoundProfile } from '../../audio/profiles/profile';
import { SND_PROF } from '../../audio/profiles/table';
import { engineTick } from '../../audio/samples';
import { audio } from '../../audio/state';
import { clamp } from '../../core/math';
import { between } from '../../core/random';
import { shell } from '../../shell/state';
import { revTop } from '../../vehicle/revs';
import { S, UPG } from '../../vehicle/state';
import { INTRO, PHASE } from './reel';

/** Plays a source through its nodes to the effects bus. */
function sound(
  source: OscillatorNode | AudioBufferSourceNode,
  t: Seconds,
  length: Seconds,
  ...nodes: AudioNode[]
): void {
  // The nodes are wired in the order given, so a filter has to come before the level that shapes
  // its output. All of them are handed over for release along with the source.
  chain(source, ...nodes, sfxOut());
  play(source, t, t + length);
  releaseAfter(source, ...nodes);
}

function slidingTone(
  ac: AudioContext,
  wave: OscillatorType,
  t: Seconds,
  from: Hertz,
  to: Hertz,
  length: Seconds,
): OscillatorNode {
  const tone = oscillator(ac, wave);
  glide(tone.frequency, t, from, to, length);
  return tone;
}

/**
 * Two layers: a saw wave creaking upwards from 170 to 260 Hz for about half a second, and a short
 * burst of high noise at its start for the latch.
 */
function doorOpens(ac: AudioContext, t: Seconds): void {
  const creak = oscillator(ac, 'sawtooth');
  const level = gain(ac, 0);
  creak.frequency.setValueAtTime(170, t).linearRampToValueAtTime(260, t + 0.42);
  level.gain
    .setValueAtTime(ALMOST_SILENT, t)
    .linearRampToValueAtTime(0.045, t + 0.06)
    .linearRampToValueAtTime(ALMOST_SILENT, t + 0.48);
  sound(creak, t, 0.5, filter(ac, 'bandpass', 900, 4), level);
  sound(noise(ac), t, 0.06, filter(ac, 'highpass', 2500), strike(ac, t, 0.09, ALMOST_SILENT, 0.05));
}

/**
 * A low tone falling from 120 to 42 Hz makes the thud, and filtered noise the click on top of it.
 */
function doorShuts(ac: AudioContext, t: Seconds): void {
  sound(slidingTone(ac, 'triangle', t, 120, 42, 0.22), t, 0.28, strike(ac, t, 0.4, 0.001, 0.26));
  sound(noise(ac), t, 0.1, filter(ac, 'bandpass', 1800, 1.5), strike(ac, t, 0.12, ALMOST_SILENT, 0.09));
}

export function introDoorSfx(open: boolean): void {
  const ac = audibleContext();
  // The start lies 10 ms ahead, so the first points of the envelopes are not already past when
  // they are set. Without a context the film goes on in silence.
  if (ac) (open ? doorOpens : doorShuts)(ac, ac.currentTime + 0.01);
}

const DRIPS = 9;

export function introSplashSfx(): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime + 0.01;
  const wash = filter(ac, 'lowpass', 2400, 0.8);
  // The closing filter turns the bright hiss of the splash into a dull wash within 0.9 s.
  glide(wash.frequency, t, 2400, 380, 0.9);
  sound(noise(ac, true), t, 1.05, wash, swell(ac, t, 0.5, 0.06, ALMOST_SILENT, 1, 'exponential'));
  sound(slidingTone(ac, 'sine', t, 140, 45, 0.35), t, 0.42, strike(ac, t, 0.35, 0.001, 0.4));
  for (let drip = 0; drip < DRIPS; drip++) {
    const at = t + between(0.5, 2.2);
    // A drip slides up to 1.6 times its pitch in 0.05 s, for example from 1000 to 1600 Hz.
    const pitch = between(900, 2700);
    sound(
      slidingTone(ac, 'sine', at, pitch, 1.6 * pitch, 0.05),
      at,
      0.08,
      swell(ac, at, 0.08, 0.008, ALMOST_SILENT, 0.07, 'exponential'),
    );
  }
}

/**
 * An unknown car falls back to the hatch's profile, so callers can read its redline without a
 * check.
 */
export const filmedProfile = (): SoundProfile => SND_PROF[INTRO.car] ?? SND_PROF.hatch;

/** One frame of engine and tyres. They fade as the car leaves the picture. */
export function hearEngine(): void {
  const { graph } = audio;
  if (!graph) return;
  // Full volume up to 0.75 of the screen's width, then falling: with the car at the right edge it
  // is 1 - 0.25 / 0.55, about 0.55. It stops at 0.15, so the engine is still faintly heard until
  // the launch ends.
  const nearness = clamp(1 - (INTRO.carX - 0.75 * shell.DW) / (0.55 * shell.DW), 0.15, 1);
  const volume = S.muted ? 0 : nearness;
  const load = INTRO.ph >= PHASE.burnout ? 0.6 : 0;
  motorBusBagla();
  engineTick(filmedProfile(), INTRO.S, UPG, INTRO.S.rpm / revTop(INTRO.car), load, INTRO.lim, volume);
  // The skid levels are set directly and not through engineTick, so they need the volume, and with
  // it the mute, multiplied in here.
  graph.noiseGain.gain.value = 0.22 * INTRO.skid * volume;
  graph.skidFilt.frequency.value = 1100 + 500 * INTRO.spin;
  graph.skidToneGain.gain.value = 0.06 * INTRO.skid * volume;
}
