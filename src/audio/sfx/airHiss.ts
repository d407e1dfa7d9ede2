import { guard } from '../../core/guard';
import { S } from '../../vehicle/state';
import { sfxOut } from '../buses';
import { ALMOST_SILENT, chain, filter, gain, glide, noise, oscillator, play, swell } from '../nodes';
import { audio } from '../state';

/** Air through a valve: the band that the noise glides through (Hz, s), its peak and length, and the valve's click. */
const LOWERING = { from: 3200, to: 1600, glide: 0.6, peak: 0.22, length: 0.62, click: 90 };
const RISING = { from: 4200, to: 2600, glide: 0.3, peak: 0.15, length: 0.32, click: 140 };

function hiss(ac: AudioContext, sound: typeof LOWERING): void {
  const t = ac.currentTime;
  const air = noise(ac);
  const band = filter(ac, 'bandpass', sound.from, 0.8);
  const level = gain(ac, 0);
  glide(band.frequency, t, sound.from, sound.to, sound.glide);
  glide(level.gain, t, ALMOST_SILENT, sound.peak, 0.012);
  glide(level.gain, t + 0.35 * sound.length, sound.peak, 0.0005, 0.65 * sound.length);
  chain(air, band, filter(ac, 'highpass', 900), level, sfxOut());
  play(air, t, t + sound.length + 0.05);

  const valve = oscillator(ac, 'square', sound.click);
  chain(valve, swell(ac, t, 0.05, 0.004, 0.0005, 0.04, 'exponential'), sfxOut());
  play(valve, t, t + 0.05);
}

/** The hiss of the body going down or up. */
export function airkPssh(down: boolean): void {
  if (audio.AC && !S.muted) guard(hiss, audio.AC, down ? LOWERING : RISING);
}
