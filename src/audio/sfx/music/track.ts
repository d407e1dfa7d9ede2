/** A note of a phrase. */
export type Note = readonly [step: number, hz: number];

/** What the scheduler needs of a track. A step is a sixteenth note. */
export interface Track {
  name: string;
  /** Seconds. */
  stepDuration: number;
  barCount: number;
  /** May be picked. */
  ready: boolean;
  /** The step that plays next. */
  nextStep: number;
  /** Schedules the notes of step `n` at audio time `t`. */
  play(t: number, n: number): void;
}

export const STEPS_PER_BAR = 16;
export const STEPS_PER_CHORD = 2 * STEPS_PER_BAR;

export const loopLength = (track: Track): number => track.barCount * STEPS_PER_BAR;
