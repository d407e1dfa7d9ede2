/** The hiss of the player's nitro shot. It ends by itself if nothing stops it. */

import { guard } from '../../core/guard';
import { NOS_DELAY, NOS_DUR } from '../../vehicle/constants';
import { audibleContext, sfxOut } from '../buses';
import type { Seconds } from '../nodes';
import { ALMOST_SILENT, chain, filter, gain, glide, noise, play } from '../nodes';
import { audio } from '../state';

/**
 * Plays noise through a band-pass that sweeps upwards and a fixed high-pass, under an envelope
 * whose rise and closing fade are both scheduled at the start. The latest voice is kept, so that a
 * stop can cut into that schedule.
 */
const LEVEL = 0.3;
const FADE: Seconds = 0.3;

let NOSS: { source: AudioBufferSourceNode; level: AudioParam } | undefined;

function hiss(ac: AudioContext) {
  const t = ac.currentTime;
  const end = t + NOS_DELAY + NOS_DUR;
  const source = noise(ac, true);
  const band = filter(ac, 'bandpass', 1100, 0.7);
  band.frequency.setValueAtTime(1100, t);
  band.frequency.linearRampToValueAtTime(1900, t + 0.12);
  const envelope = gain(ac, 0);
  glide(envelope.gain, t, ALMOST_SILENT, LEVEL, 0.05);
  glide(envelope.gain, end - FADE, LEVEL, ALMOST_SILENT, FADE);
  chain(source, band, filter(ac, 'highpass', 900), envelope, sfxOut());
  play(source, t, end + 0.1);
  return { source, level: envelope.gain };
}

function fadeOut({ source, level }: ReturnType<typeof hiss>, t: Seconds): void {
  // Read before the schedule is cancelled, so that the fade starts from the level now heard, even
  // halfway through the attack.
  const now = Math.max(ALMOST_SILENT, level.value);
  level.cancelScheduledValues(t);
  glide(level, t, now, ALMOST_SILENT, FADE);
  source.stop(t + FADE + 0.05);
}

/** Starts the nitro's hiss. */
export function nosSfxStart(): void {
  const ac = audibleContext();
  if (!ac || !audio.noiseBuf) return;
  // Only one voice is remembered, so the previous one must be faded before its reference is
  // overwritten.
  nosSfxStop();
  NOSS = guard(hiss, ac);
}

/** Fades the nitro's hiss out. */
export function nosSfxStop(): void {
  const voice = NOSS;
  // Forgotten before the fade, so a second stop does nothing.
  NOSS = undefined;
  if (voice && audio.AC) guard(fadeOut, voice, audio.AC.currentTime);
}
