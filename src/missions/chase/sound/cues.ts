/** The chase's short sounds. */

import { audibleContext, sfxOut } from '../../../audio/buses';
import { chain, filter, type Hertz, noise, oscillator, play, type Seconds, strike } from '../../../audio/nodes';
import { vib } from '../../../audio/sfx/haptics';
import { MSN_CFG } from '../tuning';

const FADED = 0.001;

/** A tone that dies away within `seconds`; it begins after `delay`. */
export function msnTone(hz: Hertz, seconds: Seconds, level = 0.08, type: OscillatorType = 'sine', delay = 0): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime + delay;
  const tone = oscillator(ac, type, hz);
  chain(tone, strike(ac, t, level, FADED, seconds), sfxOut());
  play(tone, t, t + seconds + 0.02);
}

/** The thief is getting away. */
export function msnBeep(): void {
  msnTone(1250, 0.12, 0.09, 'square');
  msnTone(1250, 0.12, 0.09, 'square', 0.16);
  vib([40, 40, 40]);
}

/** Permission is given, or the thief is caught. */
export function msnChime(still = false): void {
  msnTone(660, 0.14, 0.07);
  msnTone(880, 0.22, 0.07, 'sine', 0.13);
  if (!still) vib(25);
}

function burst(hz: Hertz, q: number, level: number, decay: Seconds, length: Seconds): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime;
  const source = noise(ac, true);
  chain(source, filter(ac, 'bandpass', hz, q), strike(ac, t, level, FADED, decay), sfxOut());
  play(source, t, t + length);
}

/** Metal on metal, or on the road. */
export const msnScrape = (): void => burst(1900, 0.8, 0.07, 0.2, 0.22);

/** The radio's key. */
export const msnClick = (): void => burst(1700, 0.9, 0.13, 0.07, 0.08);

/** The two catches of the handcuffs. */
export function msnCuffClick(): void {
  vib([30, 40, 30]);
  const ac = audibleContext();
  if (!ac) return;
  for (const [i, hz] of [3100, 2300].entries()) {
    const t = ac.currentTime + 0.09 * i;
    const tone = oscillator(ac, 'square', hz);
    chain(tone, filter(ac, 'highpass', 1800), strike(ac, t, MSN_CFG.cuffClickVol, FADED, 0.035), sfxOut());
    play(tone, t, t + 0.05);
  }
}
