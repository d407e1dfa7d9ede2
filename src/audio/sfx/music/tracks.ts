/*
 * Puts together the list of tracks that the scheduler picks from. One plays through its own
 * hand-written step function; the others share an interpreter that reads their score tables. What
 * a step sounds like follows from its number and the score alone, so the scheduler can drop steps
 * or go back to a chord's start without resetting anything here.
 */
import type { Seconds } from '../../nodes';
import { musStep } from './firstTrack';
import { mus808, musCow, musHat, musKick, musPadC, musPluck, musSnare } from './instruments';
import { COAST_ROAD, LAST_FERRY, MUS_BARS, MUS_ST, type Score } from './score.data';
import { STEPS_PER_BAR, type Track } from './track';

const stepOf = (score: Score): Seconds => 60 / score.bpm / 4;

/** Schedules the notes of step `n` of a score at time `t`. */
function musStepT(t: Seconds, n: number, score: Score): void {
  const bar = Math.floor(n / STEPS_PER_BAR) % MUS_BARS;
  const step = n % STEPS_PER_BAR;
  const { drums, parts, energy } = score.sections[bar >> 3];
  const level = score.gainTrim * energy;
  const chord = score.padChords[(bar % 8) >> 1];
  // Only odd steps move, and only later: at 90 beats a minute a swing of 0.16 is about 27 ms.
  // Kick, snare, bass, chords and cowbell stay on `t`.
  const swung = t + (step % 2) * score.swing * stepOf(score);

  if (drums !== 'none') {
    if (drums === 'fourOnTheFloor' ? step % 4 === 0 : score.kickPattern.includes(step)) musKick(t, 0.7 * level);
    if (score.snarePattern.includes(step)) musSnare(t, 0.4 * level);
    const hats = drums === 'busy' ? score.fullHatPattern : score.hatPattern;
    if (hats.includes(step)) musHat(swung, (step % 4 === 2 ? 0.17 : 0.11) * level, step === 14 && bar % 4 === 3);
  }
  if (parts.includes('bass') && score.bassPattern.includes(step)) {
    mus808(t, score.roots[bar % score.roots.length], score.bassLength * stepOf(score), 0.43 * level);
  }
  // Of all parts only the chords fill a phone's speaker, so no section is without them.
  if (step === 0 && bar % 2 === 0) musPadC(t, chord, 30 * stepOf(score), 0.13 * level);

  // Phrase steps count through four bars, 0 to 63: bar 21, step 10 looks up step 26 of the second
  // phrase.
  const phrase = score.melodyPhrases[(bar >> 2) % score.melodyPhrases.length];
  const hz = phrase.find(([at]) => at === (bar % 4) * STEPS_PER_BAR + step)?.[1];
  if (hz && (score.melodyVoice === 'pluck' || parts.includes('pluck'))) musPluck(swung, hz, 0.29 * level);
  else if (hz) musCow(t, hz, 0.2 * level);
  else if (parts.includes('arp') && step % 8 === 6) musPluck(swung, 2 * chord[(bar + (step >> 3)) % 3], 0.13 * level);
}

function track(name: string, stepDuration: Seconds, play: Track['play']): Track {
  return { name, stepDuration, barCount: MUS_BARS, ready: true, nextStep: 0, play };
}

/**
 * Built once, since the scheduler tells the track that has just ended by identity.
 */
export const MUS_TRACKS: readonly Track[] = [
  track('Night Shift', MUS_ST, musStep),
  ...[COAST_ROAD, LAST_FERRY].map((score) => track(score.name, stepOf(score), (t, n) => musStepT(t, n, score))),
];
