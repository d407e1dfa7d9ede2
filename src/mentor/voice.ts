/** The mentor's babble: syllables without words. */

import { audibleContext, sfxOut } from '../audio/buses';
import type { Hertz, Seconds } from '../audio/nodes';
import { ALMOST_SILENT, chain, filter, gain, glide, oscillator, play, releaseAfter, swell } from '../audio/nodes';
import { between } from '../core/random';

const OVERTONE_LEVEL = 0.35;

function syllable(ac: AudioContext, t: Seconds, length: Seconds, pitch: Hertz): void {
  const end = pitch * (Math.random() < 0.5 ? 0.88 : 1.1);
  const tone = oscillator(ac, 'sine');
  const overtone = oscillator(ac, 'triangle');
  const overtoneLevel = gain(ac, OVERTONE_LEVEL);
  const vowel = filter(ac, 'bandpass', between(550, 1400), 2.2);
  const envelope = swell(ac, t, 0.16, 0.014, ALMOST_SILENT, length);
  glide(tone.frequency, t, pitch, end, length);
  glide(overtone.frequency, t, 2 * pitch, 2 * end, length);
  chain(overtone, overtoneLevel, vowel);
  chain(tone, vowel, envelope, sfxOut());
  play(tone, t, t + length + 0.01);
  play(overtone, t, t + length + 0.01);
  releaseAfter(tone, overtone, overtoneLevel, vowel, envelope);
}

export function ustaVoice(syllables: number): void {
  const ac = audibleContext();
  if (!ac) return;
  const pitch = between(150, 190);
  let t = ac.currentTime + 0.12;
  for (let i = 0; i < syllables; i++) {
    const length = between(0.075, 0.125);
    const endsWord = (i + 1) % (3 + (i % 3)) === 0;
    syllable(ac, t, length, pitch * between(0.9, 1.15));
    t += length + (endsWord ? 0.16 : 0.035);
  }
}
