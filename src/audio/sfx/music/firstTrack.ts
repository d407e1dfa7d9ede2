// The first track, arranged by hand.
import type { Seconds } from '../../nodes';
import { mus808, musCow, musHat, musKick, musPadC, musPluck, musRiser, musSnare } from './instruments';
import { MUS_BARS, MUS_COW, MUS_PAD, MUS_ROOT, MUS_ST } from './score.data';
import { STEPS_PER_BAR } from './track';

/**
 * In playing order, eight bars each: `musStep` picks one by bar >> 3, so 64 bars need exactly
 * eight names.
 */
const SECTIONS = ['intro', 'cowbell', 'arpeggio', 'full', 'breakdown', 'build', 'drop', 'comeDown'] as const;
type Section = (typeof SECTIONS)[number];

/** In the intro the chords are all that the speaker of a phone can play. */
const PAD_LEVEL: Partial<Record<Section, number>> = {
  intro: 0.06,
  arpeggio: 0.032,
  full: 0.022,
  breakdown: 0.045,
  build: 0.032,
  drop: 0.022,
  comeDown: 0.032,
};
/**
 * A section missing here gets no arpeggio, as `harmony` skips an undefined level.
 */
const ARPEGGIO_LEVEL: Partial<Record<Section, number>> = { arpeggio: 0.35, full: 0.35, drop: 0.5 };
/**
 * A riser lasts 32 steps, two bars, so these end just as the build (bar 40) and the drop (bar 48)
 * begin.
 */
const RISER_BARS = [38, 46];

const MINOR_THIRD = 1.189;
const FOURTH = 1.335;
const MINOR_CHORD = [1, MINOR_THIRD, 1.498, 2];

interface Beat {
  t: Seconds;
  bar: number;
  step: number;
  section: Section;
}

const lastOfSection = (bar: number): boolean => bar % 8 === 7;
const inFill = ({ bar, step }: Beat): boolean => lastOfSection(bar) && step >= 12;

/**
 * Outside the build, step 13 sounds only in a section's fourth bar: the eighth also passes bar % 4
 * === 3, but there the snare's fill has the last four steps.
 */
function kick(beat: Beat): void {
  const { t, bar, step, section } = beat;
  if (section === 'build') {
    if (step % 4 === 0) musKick(t, 0.85);
  } else if (step === 0) musKick(t, 0.9);
  else if (step === 10) musKick(t, 0.75);
  else if (step === 6 && bar % 2 === 1 && (section === 'full' || section === 'drop')) musKick(t, 0.5);
  else if (step === 13 && bar % 4 === 3 && !inFill(beat)) musKick(t, 0.5);
}

/**
 * The fill swells through 0.14, 0.25, 0.36 and 0.47. The build gets it too, though it has no snare
 * on step 8.
 */
function snare(beat: Beat): void {
  if (inFill(beat)) musSnare(beat.t, 0.14 + 0.11 * (beat.step - 12));
  else if (beat.step === 8 && beat.section !== 'build') musSnare(beat.t, 0.5);
}

/**
 * Gives 0 for no hat. Step 8 is left to the snare, except in the build and the drop, whose
 * sixteenths run on unbroken.
 */
function closedHatLevel({ step, section }: Beat): number {
  const offBeat = step % 4 === 2;
  if (section === 'intro') return offBeat ? 0.5 : 0;
  const sixteenths = section === 'build' || section === 'drop';
  if (step % 2 === 0) return step === 8 && !sixteenths ? 0 : offBeat ? 1 : 0.55;
  if (sixteenths) return 0.35;
  return section !== 'cowbell' && (step === 3 || step === 11) ? 0.4 : 0;
}

function hats(beat: Beat): void {
  const level = closedHatLevel(beat);
  if (level) musHat(beat.t, level);
  if (beat.section !== 'intro' && beat.step === 14 && beat.bar % 2 === 1) musHat(beat.t, 0.8, true);
}

/**
 * In a section's last bar, step 10 rises a minor third, from 55 to 65.4 Hz, before the next
 * section returns to the first root.
 */
function bass({ t, bar, step, section }: Beat): void {
  const root = MUS_ROOT[bar % 8];
  if (section === 'breakdown') {
    if (step === 0) mus808(t, root, 14 * MUS_ST, 0.4);
  } else if (step === 0) mus808(t, root, 6 * MUS_ST, 0.5);
  else if (step === 7) mus808(t, root, 2 * MUS_ST, 0.35);
  else if (step === 10) mus808(t, root * (lastOfSection(bar) ? MINOR_THIRD : 1), 4 * MUS_ST, 0.42);
  else if (step === 12 && section === 'build') mus808(t, root, 2 * MUS_ST, 0.3);
}

function melody({ t, bar, step, section }: Beat): void {
  const hz = MUS_COW[bar % 4].find(([at]) => at === step)?.[1];
  if (!hz) return;
  if (section === 'breakdown') musPluck(t, hz / 2, 0.8);
  else if (section === 'full') musCow(t, hz * (bar % 8 >= 4 ? FOURTH : 1), 1);
  else if (section === 'cowbell' || section === 'drop') musCow(t, hz, 1);
}

function harmony({ t, bar, step, section }: Beat): void {
  const pad = PAD_LEVEL[section];
  const arpeggio = ARPEGGIO_LEVEL[section];
  if (pad && step === 0 && bar % 2 === 0) musPadC(t, MUS_PAD[(bar / 2) % 4], 32 * MUS_ST, pad);
  // Odd steps walk up the chord, and adding the bar shifts where they start: bar 8 begins on the
  // root at 110 Hz, bar 9 on the third at 130.8.
  if (arpeggio && step % 2 === 1) musPluck(t, 2 * MUS_ROOT[bar % 8] * MINOR_CHORD[((step >> 1) + bar) % 4], arpeggio);
  if (step === 0 && RISER_BARS.includes(bar)) musRiser(t, 32 * MUS_ST);
}

/** Schedules the notes of step `n` at time `t`. */
export function musStep(t: Seconds, n: number): void {
  // For n = 600 this gives bar 37, step 8, and 37 >> 3 = 4, the breakdown.
  const bar = Math.floor(n / STEPS_PER_BAR) % MUS_BARS;
  const beat = { t, bar, step: n % STEPS_PER_BAR, section: SECTIONS[bar >> 3] };
  if (beat.section !== 'breakdown') for (const drum of [kick, snare, hats]) drum(beat);
  for (const part of [bass, melody, harmony]) part(beat);
}
