/** What is heard of the plane at once: its switches, the ramp's hydraulics and end stops, the tail on the road. */

import { audibleContext, sfxOut } from '../../../audio/buses';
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
  sndTarget,
  strike,
} from '../../../audio/nodes';
import { vib } from '../../../audio/sfx/haptics';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { between } from '../../../core/random';
import { burst, dying, kuSesThud, oneShot } from '../../../crash3d/sound/synthetic';
import { KU } from '../state';

const FLOOR = 0.001;

const tick = oneShot((ac, t) => {
  burst(ac, t, 0.55, 0.03, 6, filter(ac, 'highpass', 1800));
  const tone = oscillator(ac, 'triangle');
  glide(tone.frequency, t, 2600, 1500, 0.04);
  chain(tone, strike(ac, t, 0.18, FLOOR, 0.05), sfxOut());
  play(tone, t, t + 0.06);
});

const thump = oneShot((ac, now) => {
  const t = now + 0.012;
  const tone = oscillator(ac, 'sine');
  glide(tone.frequency, t, 150, 55, 0.09);
  chain(tone, strike(ac, t, 0.3, FLOOR, 0.12), sfxOut());
  play(tone, t, t + 0.14);
});

const clunk = oneShot((ac, t) => {
  const blow = oscillator(ac, 'sine');
  glide(blow.frequency, t, 120, 42, 0.22);
  chain(blow, strike(ac, t, 0.55, FLOOR, 0.3), sfxOut());
  play(blow, t, t + 0.32);
  const ring = oscillator(ac, 'square', between(1500, 2000));
  chain(ring, strike(ac, t, 0.1, FLOOR, 0.12), sfxOut());
  play(ring, t, t + 0.14);
});

export function kuSesTik(): void {
  KU.tikN++;
  tick();
}

/** A switch that has been accepted. */
export function kuSesKlik(): void {
  kuSesTik();
  vib(10);
  thump();
}

/** The ramp has reached an end of its way. */
export function kuSesClunk(): void {
  KU.clunkN++;
  vib(18);
  clunk();
}

export function kuSesHidStop(): void {
  const { hidSes } = KU;
  const { AC } = audio;
  KU.hidSes = null;
  if (!hidSes || !AC) return;
  const now = AC.currentTime;
  hidSes.out.gain.cancelScheduledValues(now);
  sndTarget(hidSes.out.gain, 0, now, 0.04);
  for (const source of hidSes.sources) guard(() => source.stop(now + 0.15));
}

function pump(ac: AudioContext, length: number): void {
  const t = ac.currentTime;
  const out = gain(ac, 0);
  out.gain.setValueAtTime(ALMOST_SILENT, t);
  out.gain.linearRampToValueAtTime(0.13, t + 0.25);
  out.gain.setValueAtTime(0.13, t + length - 0.3);
  out.gain.linearRampToValueAtTime(ALMOST_SILENT, t + length);

  const whine = oscillator(ac, 'sawtooth', 95);
  whine.frequency.setValueAtTime(95, t);
  whine.frequency.linearRampToValueAtTime(118, t + 0.5);
  whine.frequency.linearRampToValueAtTime(104, t + length);
  const hum = oscillator(ac, 'square', 47);
  const muffle = filter(ac, 'lowpass', 520);
  chain(whine, muffle, out, sfxOut());
  chain(hum, muffle);
  const beat = oscillator(ac, 'sine', 11);
  const depth = gain(ac, 0.05);
  chain(beat, depth, out.gain);

  const running = { out, sources: [whine, hum, beat] };
  for (const source of running.sources) play(source, t, t + length + 0.05);
  releaseAfter(whine, hum, muffle, beat, depth, out);
  whine.addEventListener('ended', () => {
    if (KU.hidSes === running) KU.hidSes = null;
  });
  KU.hidSes = running;
}

/** The ramp moves for so many seconds. */
export function kuSesHidrolik(length: number): void {
  kuSesHidStop();
  KU.hidN++;
  const ac = audibleContext();
  if (ac) guard(pump, ac, length);
}

const scrape = oneShot((ac, t) => {
  const source = noise(ac, true);
  const steel = filter(ac, 'bandpass', 2600, 2.2);
  glide(steel.frequency, t, 2600, 1300, 0.45);
  const level = strike(ac, t, 0.42, 0.001, 0.48);
  chain(source, dying(ac, t, 1, 0.5, 1.4), steel, filter(ac, 'highpass', 700), level, sfxOut());
  play(source, t, t + 0.5);
});

/** The tail strikes the road. */
export function kuUyariSurtme(): void {
  scrape();
  kuSesThud(0.5);
}
