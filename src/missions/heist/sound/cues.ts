/** The heist's short sounds. Several are the police chase's too. */

import { audibleContext, sfxOut } from '../../../audio/buses';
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
  type Seconds,
  strike,
  swell,
} from '../../../audio/nodes';
import { vib } from '../../../audio/sfx/haptics';
import { crashSnd } from '../../../audio/sfx/impacts';
import { guard } from '../../../core/guard';
import { msn3EkipN } from '../crew';

export {
  msnBeep as msn3Beep,
  msnChime as msn3Chime,
  msnClick as msn3Click,
  msnScrape as msn3Scrape,
  msnTone as msn3Tone,
} from '../../chase/sound/cues';

/**
 * The tails below end at this level, since an exponential ramp can never arrive at zero.
 */
const FADED = 0.001;

/**
 * Turns a builder into a sound that is called without arguments. The context is looked up at each
 * call, so a cue stays silent while there is none.
 */
const cue = (build: (ac: AudioContext, t: Seconds) => void) => (): void => {
  const ac = audibleContext();
  if (ac) guard(build, ac, ac.currentTime);
};

/** The hook's two claws on steel, and the trailer's frame that answers. */
const hookLands = cue((ac, t) => {
  for (const [after, hz] of [
    [0, 2600],
    [0.07, 1900],
  ]) {
    const claw = oscillator(ac, 'square', hz);
    chain(claw, filter(ac, 'highpass', 1500), strike(ac, t + after, 0.14, FADED, 0.04), sfxOut());
    play(claw, t + after, t + after + 0.05);
  }
  const frame = oscillator(ac, 'sine');
  glide(frame.frequency, t, 140, 60, 0.18);
  chain(frame, strike(ac, t, 0.18, FADED, 0.2), sfxOut());
  play(frame, t, t + 0.22);
});

/**
 * The vibration stands outside the cue, so it is asked for even when no sound can be heard.
 */
export function msn3HookClick(): void {
  vib([30, 40, 30]);
  hookLands();
}

/** A rope that tightens. */
export const msn3Creak = cue((ac, t) => {
  const rope = oscillator(ac, 'sawtooth', 95);
  // A ramp starts from the event before it, so the starting pitch has to be set as an event too.
  rope.frequency.setValueAtTime(95, t);
  rope.frequency.linearRampToValueAtTime(70, t + 0.35);
  chain(rope, filter(ac, 'bandpass', 420, 3), swell(ac, t, 0.09, 0.05, FADED, 0.38, 'exponential'), sfxOut());
  play(rope, t, t + 0.4);
});

const SNAPS: readonly Seconds[] = [0, 0.12, 0.26, 0.38];

/** The ropes tear, one after the other. */
export const msn3RopeSnap = cue((ac, now) => {
  // One tear for each of the crew, four at most: with three they fall at 0, 0.12 and 0.26 s. With
  // none, only the crash below is heard.
  for (const after of SNAPS.slice(0, msn3EkipN())) {
    const t = now + after;
    const source = noise(ac, true);
    chain(source, filter(ac, 'bandpass', 2600, 1.2), swell(ac, t, 0.22, 0.006, FADED, 0.09, 'exponential'), sfxOut());
    play(source, t, t + 0.1);
  }
  crashSnd(0.35);
});

const HORN: readonly Hertz[] = [185, 233];

/** The lorry's horn. */
export const msn3Horn = cue((ac, t) => {
  // Both reeds share this envelope: up within 0.04 s, held until 0.55 s and faded by 0.72 s, just
  // before they stop.
  const level = gain(ac, 0);
  glide(level.gain, t, ALMOST_SILENT, 0.07, 0.04);
  glide(level.gain, t + 0.55, 0.07, FADED, 0.17);
  for (const hz of HORN) {
    const reed = oscillator(ac, 'square', hz);
    chain(reed, filter(ac, 'lowpass', 900), level, sfxOut());
    play(reed, t, t + 0.75);
  }
});
