// The notes of the three tracks. Each is 64 bars in A: eight sections of eight bars, with a chord for every two bars.
import type { Note } from './track';

type Chord = readonly number[];

const [G3, A3, B3, C4, D4, E4, F4, Fs4, G4, A4] = [195.998, 220, 246.942, 261.626, 293.665, 329.628, 349.228, 369.994, 391.995, 440];
const [C5, D5, E5] = [523.25, 587.33, 659.25];

/** A phrase from its steps and their pitches. */
const phrase = (steps: number[], pitches: number[]): Note[] => steps.map((step, i) => [step, pitches[i]]);

export const MUS_BARS = 64;

/** The first track: its step (a sixteenth at 87 beats a minute), bass roots by bar, chords, and the cowbell's four bars. */
export const MUS_ST = 60 / 87 / 4;
/** The first track's bass notes, Hz. */
export const MUS_ROOT = [55, 55, 65.41, 65.41, 43.65, 43.65, 49, 55];
/** The first track's chords. */
export const MUS_PAD: Chord[] = [
  [A3, C4, E4],
  [A3, C4, E4],
  [174.61, A3, C4],
  [G3, B3, D4],
];
/** The first track's phrases for the cowbell. */
export const MUS_COW = [
  phrase([0, 3, 6, 10, 13], [A4, C5, A4, G4, E4]),
  phrase([2, 6, 9, 12, 14], [G4, A4, C5, D5, C5]),
  phrase([0, 3, 6, 10, 13], [A4, C5, E5, D5, C5]),
  phrase([2, 5, 8, 12, 14], [A4, G4, E4, G4, A4]),
];

interface Section {
  drums: 'none' | 'plain' | 'busy' | 'fourOnTheFloor';
  /** Who plays beside the melody and its chords; `pluck` takes the melody over. */
  parts: readonly ('bass' | 'arp' | 'pluck')[];
  energy: number;
}

/** A track that is played from its tables. Patterns list the steps of a bar. */
export interface Score {
  name: string;
  bpm: number;
  /** A compromise: 1 LU below the bass-heavy first track on headphones, and 4 LU above it on the speaker of a phone. */
  gainTrim: number;
  roots: readonly number[];
  padChords: readonly Chord[];
  /** Four bars each. */
  melodyPhrases: readonly Note[][];
  melodyVoice: 'pluck' | 'cow';
  /** How late hats and plucks come on odd steps, as a share of a step. */
  swing: number;
  kickPattern: readonly number[];
  snarePattern: readonly number[];
  hatPattern: readonly number[];
  fullHatPattern: readonly number[];
  bassPattern: readonly number[];
  /** Steps. */
  bassLength: number;
  sections: readonly Section[];
}

/** A Dorian. A question that climbs to the sixth, an answer that sinks; the second time round it comes home. */
export const COAST_ROAD: Score = {
  name: 'Coast Road',
  bpm: 90,
  gainTrim: 0.8,
  swing: 0.16,
  melodyVoice: 'pluck',
  roots: [55, 55, 73.4162, 73.4162, 61.7354, 61.7354, 48.9994, 55],
  padChords: [
    [A3, C4, E4],
    [A3, D4, Fs4],
    [B3, D4, Fs4],
    [G3, B3, D4],
  ],
  melodyPhrases: [
    phrase([0, 7, 10, 16, 23, 26, 32, 39, 42, 48], [E4, G4, A4, E4, C4, E4, Fs4, A4, Fs4, D4]),
    phrase([0, 7, 10, 16, 32, 39, 42, 48], [D4, Fs4, D4, B3, D4, G4, Fs4, E4]),
    phrase([0, 7, 10, 16, 26, 32, 42, 48], [A4, G4, E4, C4, E4, D4, Fs4, A4]),
    phrase([0, 7, 10, 23, 32, 39, 42, 48], [Fs4, D4, B3, D4, G4, D4, B3, A3]),
  ],
  kickPattern: [0, 7, 10],
  snarePattern: [8],
  hatPattern: [2, 6, 10, 14],
  fullHatPattern: [2, 5, 6, 10, 13, 14],
  bassPattern: [0, 10],
  bassLength: 4,
  sections: [
    { drums: 'plain', parts: [], energy: 0.8 },
    { drums: 'plain', parts: ['bass'], energy: 0.9 },
    { drums: 'plain', parts: ['bass', 'arp'], energy: 0.88 },
    { drums: 'busy', parts: ['bass'], energy: 0.92 },
    { drums: 'none', parts: [], energy: 0.75 },
    { drums: 'fourOnTheFloor', parts: ['bass'], energy: 0.88 },
    { drums: 'busy', parts: ['bass', 'arp'], energy: 0.92 },
    { drums: 'plain', parts: ['bass'], energy: 0.76 },
  ],
};

/** A minor. One bell note a bar, each a note of the chord, and a passing note that leads into every change. */
export const LAST_FERRY: Score = {
  name: 'Last Ferry',
  bpm: 82,
  gainTrim: 0.85,
  swing: 0,
  melodyVoice: 'cow',
  roots: [55, 55, 43.6535, 43.6535, 65.4064, 65.4064, 48.9994, 48.9994],
  padChords: [
    [110, 164.814, C4],
    [87.3071, 130.813, A3],
    [130.813, G3, E4],
    [97.9989, 146.832, B3],
  ],
  melodyPhrases: [
    phrase([0, 16, 26, 32, 48], [E4, A4, G4, F4, C4]),
    phrase([0, 16, 26, 32, 48], [E4, G4, E4, D4, B3]),
    phrase([0, 16, 26, 32, 48], [C4, E4, G4, A4, F4]),
    phrase([0, 16, 26, 32, 48], [G4, E4, C4, D4, G3]),
  ],
  kickPattern: [0, 10],
  snarePattern: [8],
  hatPattern: [2, 6, 10, 14],
  fullHatPattern: [0, 2, 4, 6, 8, 10, 12, 14],
  bassPattern: [0, 10],
  bassLength: 5,
  sections: [
    { drums: 'none', parts: [], energy: 0.78 },
    { drums: 'plain', parts: ['bass'], energy: 0.88 },
    { drums: 'busy', parts: ['bass'], energy: 0.9 },
    { drums: 'busy', parts: ['bass', 'arp'], energy: 0.9 },
    { drums: 'none', parts: ['pluck'], energy: 0.76 },
    { drums: 'plain', parts: ['bass', 'arp'], energy: 0.85 },
    { drums: 'busy', parts: ['bass', 'arp'], energy: 0.9 },
    { drums: 'plain', parts: [], energy: 0.72 },
  ],
};
