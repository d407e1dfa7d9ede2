/** The rear bumper scraping the road under the front lift of a launch. */

import { guard } from '../../core/guard';
import { clamp, clamp01 } from '../../core/math';
import { between } from '../../core/random';
import { S } from '../../vehicle/state';
import { sfxOut } from '../buses';
import { carFades } from '../carFade';
import type { Seconds } from '../nodes';
import { ALMOST_SILENT, chain, filter, gain, jump, release, runningNoise, sndTarget } from '../nodes';
import { audio } from '../state';
import type { ScrapeVoice } from './state';
import { KFX_L } from './state';

/** A silent voice is kept this long for the next scrape. */
const LINGER: Seconds = 1.5;

/**
 * One noise source feeds two paths: a broad band that goes straight to `g`, and a narrow ringing
 * band that passes `tick` first. Both gains start at 0, so a new voice is silent until `scrape`
 * raises them. Without an output it returns null, and the next frame with a level tries again.
 */
function buildScrape(ac: AudioContext): ScrapeVoice | null {
  const out = sfxOut();
  if (!out) return null;
  const src = runningNoise(ac);
  const [rough, ring] = [filter(ac, 'bandpass', 900, 0.65), filter(ac, 'bandpass', 2800, 22)];
  const [tick, g] = [gain(ac, 0), gain(ac, 0)];
  chain(src, rough, g, out);
  chain(src, ring, tick, g);
  return { src, rough, ring, tick, g, wait: 0, idle: 0, on: false };
}

function scrape(voice: ScrapeVoice, t: Seconds, dt: Seconds, strength: number): void {
  voice.idle = 0;
  voice.g.gain.cancelScheduledValues(t);
  sndTarget(voice.g.gain, KFX_L.sg * strength, t, 0.025);
  sndTarget(voice.rough.frequency, 900 + 1700 * strength, t, 0.045);
  // A long frame counts as 0.05 s at most.
  voice.wait -= clamp(dt, 0, 0.05);
  if (voice.wait > 0) return;
  // The gap is 0.075 s plus a random, exponentially spread part: on average 0.083 s more at
  // strength 1, and 0.143 s at 0.5. `1 - Math.random()` is never 0, so the logarithm stays finite.
  // A tick is over after 0.065 s, before the next can start.
  voice.wait = 0.075 - Math.log(1 - Math.random()) / (2 + 10 * strength);
  sndTarget(voice.ring.frequency, between(1900, 4500), t, 0.003);
  const tick = voice.tick.gain;
  jump(tick, 0, t);
  tick.linearRampToValueAtTime(between(0.5, 1.1), t + 0.002);
  tick.exponentialRampToValueAtTime(ALMOST_SILENT, t + 0.055);
  // An exponential ramp cannot reach 0, so the last step is set by hand.
  tick.setValueAtTime(0, t + 0.065);
}

function rest(voice: ScrapeVoice, t: Seconds, dt: Seconds): void {
  // `on` still holds the previous frame's state here, so the fade is scheduled once, and the
  // frames after it count towards `LINGER`.
  if (voice.on) {
    voice.g.gain.cancelScheduledValues(t);
    sndTarget(voice.g.gain, 0, t, 0.02);
    // If the scrape resumes within 0.15 s, `scrape` cancels this pending zero, which would
    // otherwise cut the new sound.
    voice.g.gain.setValueAtTime(0, t + 0.15);
    return;
  }
  voice.idle += dt;
  if (voice.idle <= LINGER) return;
  release(voice.src, voice.g);
  KFX_L.sx = null;
}

/** Moves the sound of the scraping bumper to a level; 0 fades it out. */
export function kfxSnd(dt: number, level: number): void {
  const { AC } = audio;
  if (!AC) return;
  const strength = S.muted || carFades() ? 0 : clamp01(level);
  if (strength > 0) KFX_L.sx ??= guard(buildScrape, AC) ?? null;
  const voice = KFX_L.sx;
  if (!voice) return;
  if (strength > 0) scrape(voice, AC.currentTime, dt, strength);
  else rest(voice, AC.currentTime, dt);
  voice.on = strength > 0;
}

export function stopBumperScrape(): void {
  const scrape = KFX_L.sx;
  KFX_L.sx = null;
  if (scrape) release(scrape.src, scrape.g);
}
