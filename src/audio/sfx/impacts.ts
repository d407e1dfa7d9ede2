/** The sounds of flying metal and of a crash. */

import { guard } from '../../core/guard';
import { between, spread } from '../../core/random';
import { audibleContext, sfxOut } from '../buses';
import type { Seconds } from '../nodes';
import { chain, filter, glide, oscillator, play, player, stepBack, strike } from '../nodes';
import { audio } from '../state';

function ring(ac: AudioContext, wait: Seconds): void {
  const t = ac.currentTime + wait;
  const tone = oscillator(ac, 'square');
  glide(tone.frequency, t, between(2600, 3500), 1900, 0.08);
  chain(tone, filter(ac, 'bandpass', 3200, 6), strike(ac, t, 0.14, 0.001, 0.14), sfxOut());
  play(tone, t, t + 0.16);
}

export function clink(wait: Seconds = 0): void {
  const ac = audibleContext();
  if (ac) guard(ring, ac, wait);
}

function thump(ac: AudioContext, level: number): void {
  const t = ac.currentTime;
  const tone = oscillator(ac, 'sine');
  glide(tone.frequency, t, 90, 38, 0.28);
  chain(tone, strike(ac, t, 0.5 * level, 0.001, 0.32), sfxOut());
  play(tone, t, t + 0.34);
}

/** Noise that dies away. Making it takes as long as a frame. */
export function crunchNoise(ac: BaseAudioContext, noise = () => spread(1)): AudioBuffer {
  const buffer = ac.createBuffer(1, Math.ceil(0.45 * ac.sampleRate), ac.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < samples.length; i++) samples[i] = noise() * (1 - i / samples.length) ** 1.6;
  return buffer;
}

function crunch(ac: AudioContext, level: number, noise = crunchNoise(ac)): void {
  const t = ac.currentTime;
  const source = player(ac, noise);
  const muffle = filter(ac, 'lowpass', 2600);
  glide(muffle.frequency, t, 2600, 500, 0.4);
  // On a phone this is all there is of a crash: as loud as an engine with the foot down.
  chain(source, muffle, strike(ac, t, 0.9 * level, 0.001, 0.45), sfxOut());
  play(source, t, t + 0.46);
}

/** How far engine and tyres step back for the hardest crash. They return as it dies away, or it would leave a hole. */
const BEHIND_CRASH = { depth: 0.75, hold: 0.06, recovery: 0.06 };

/** Not on the motor bus itself: the next pop would end it. */
function clearTheWay(ac: AudioContext, level: number): void {
  const { depth, hold, recovery } = BEHIND_CRASH;
  if (audio.motorEntrance) stepBack(audio.motorEntrance.gain, ac.currentTime, depth * level, hold, recovery);
}

/** `noise` is a `crunchNoise` that was made before. */
export function crashSnd(strength: number, noise?: AudioBuffer): void {
  const ac = audibleContext();
  if (!ac) return;
  const level = 0.6 + 0.4 * Math.min(1, strength);
  guard(clearTheWay, ac, level);
  guard(thump, ac, level);
  guard(crunch, ac, level, noise);
  clink();
  clink(between(0.06, 0.11));
}
