/** The track's instruments. Each note is computed once, sample by sample, and then played from its buffer. */

import type { Hertz, Seconds } from '../../../../audio/nodes';
import { TAU } from '../../../../core/math';
import { seededNoise } from '../../../../core/random';
import { BAR, CHORDS, STEP } from './score.data';

/** Gives the sample at time `t`; it is asked for every sample in turn. */
type Voice = (t: Seconds) => number;

/**
 * `voice` builds new phases, filters and noise at each call. What it returns carries them from
 * sample to sample, so it serves one rendering only, from the first sample on and without gaps.
 */
export interface Instrument {
  seconds: Seconds;
  voice(rate: Hertz): Voice;
}

/**
 * Twelve notes make an octave, and 69 is 440 Hz: note 40 gives about 82.4 Hz.
 */
const pitch = (note: number): Hertz => 440 * 2 ** ((note - 69) / 12);
const fall = (t: Seconds, pace: number): number => Math.exp(-pace * t);

/** The share by which a low-pass of one pole follows its input. */
const opening = (hz: Hertz, rate: Hertz): number => 1 - Math.exp((-TAU * hz) / rate);

/**
 * The share comes with every input, so the cut-off can move during a note. Subtracting the result
 * from the input leaves the high part, as the cymbals do.
 */
function lowPass(): (input: number, share: number) => number {
  let y = 0;
  return (input, share) => {
    y += share * (input - y);
    return y;
  };
}

/** Gives the function that advances by a share of a cycle, and tells the place in it. */
function cycle(): (step: number) => number {
  // The phase is summed up instead of computed from the time, so a pitch that changes on the way
  // makes no jump in the wave.
  let phase = 0;
  return (step) => {
    phase = (phase + step) % 1;
    return phase;
  };
}

/** Rounds the edge of a wave at phase 0, which would else sound harsh. */
function edge(phase: number, step: number): number {
  // Just after the jump the correction goes from −1 to 0, and just before it from 0 to 1. A saw is
  // thereby drawn to 0 from both sides: at phase 0 it is −1 + 1.
  if (phase < step) {
    const u = phase / step;
    return 2 * u - u * u - 1;
  }
  if (phase <= 1 - step) return 0;
  const u = (phase - 1) / step;
  return u * u + 2 * u + 1;
}

const saw = (phase: number, step: number): number => 2 * phase - 1 - edge(phase, step);
/**
 * A square jumps up at phase 0 and down at 0.5, so the second correction is shifted by half a
 * cycle and has the opposite sign.
 */
const square = (phase: number, step: number): number =>
  (phase < 0.5 ? 1 : -1) - edge(phase, step) + edge((phase + 0.5) % 1, step);

const kick: Instrument = {
  seconds: 0.36,
  voice(rate) {
    const turn = cycle();
    return (t) => {
      // The pitch drops from 155 Hz towards 45 Hz, and `tanh` flattens the peaks.
      const body = Math.tanh(1.6 * Math.sin(TAU * turn((45 + 110 * fall(t, 28)) / rate)));
      // The second part is a click that is gone after 4 ms.
      return 0.95 * body * fall(t, 7.5) + 0.5 * Math.max(0, 1 - t / 0.004);
    };
  },
};

/** Noise above `hz` that dies away. */
const cymbal = (seconds: Seconds, seed: number, hz: Hertz, pace: number, level: number): Instrument => ({
  seconds,
  voice(rate) {
    const [noise, low, share] = [seededNoise(seed), lowPass(), opening(hz, rate)];
    return (t) => {
      const x = noise();
      return (x - low(x, share)) * fall(t, pace) * level;
    };
  },
});

/** Three pairs of hands, the last of which rings on. */
const CLAPS = [
  [0, 160],
  [0.011, 160],
  [0.022, 16],
];

const clap: Instrument = {
  seconds: 0.28,
  voice(rate) {
    const [noise, high, low] = [seededNoise(7), lowPass(), lowPass()];
    const [highShare, lowShare] = [opening(2400, rate), opening(800, rate)];
    return (t) => {
      const first = high(noise(), highShare);
      // What passes below 2400 Hz, less what passes below 800 Hz, leaves the band between them.
      const band = first - low(first, lowShare);
      let level = 0;
      // The loudest clap counts, not the sum, so the level stays at 1 or below where they overlap.
      for (const [onset, pace] of CLAPS) if (t >= onset) level = Math.max(level, fall(t - onset, pace));
      return (2.4 * band * level + 0.35 * Math.sin(TAU * 185 * t) * fall(t, 30)) * 0.9;
    };
  },
};

const riser: Instrument = {
  seconds: BAR,
  voice(rate) {
    const [noise, high, low] = [seededNoise(5), lowPass(), lowPass()];
    return (t) => {
      const risen = (t / BAR) ** 2;
      // Halfway through the bar `risen` is 0.25, and the cut-off 2050 Hz.
      const share = opening(300 + 7000 * risen, rate);
      const first = high(noise(), share);
      // The last factor closes the final 20 ms, so that the loudest moment does not end in a
      // click.
      return (first - low(first, share)) * 2.2 * risen * 0.55 * Math.min(1, (BAR - t) / 0.02);
    };
  },
};

const tom = (seconds: Seconds, hz: Hertz): Instrument => ({
  seconds,
  voice(rate) {
    const turn = cycle();
    // The pitch sinks towards 70% of `hz`: from 170 to 119 Hz for the high one.
    return (t) => Math.sin(TAU * turn((hz * (0.7 + 0.3 * fall(t, 20))) / rate)) * fall(t, 14) * 0.85;
  },
});

const rim: Instrument = {
  seconds: 0.06,
  voice: () => (t) => (0.6 * Math.sin(TAU * 1720 * t) + 0.4 * Math.sin(TAU * 830 * t)) * fall(t, 90) * 0.7,
};

/**
 * A little shorter than a sixteenth, so that a bass note is over before the next step.
 */
const BASS_SECONDS = 0.95 * STEP;

const bass = (note: number): Instrument => ({
  seconds: BASS_SECONDS,
  voice(rate) {
    const step = pitch(note) / rate;
    // Each oscillator needs a cycle of its own; a shared one would advance several times in a
    // sample.
    const [first, second, sub, soft] = [cycle(), cycle(), cycle(), lowPass()];
    return (t) => {
      // The second saw is 0.7% sharper, so the two drift against each other and sound wider.
      const saws = (saw(first(step), step) + saw(second(1.007 * step), 1.007 * step)) / 2;
      const body = 0.9 * soft(saws, opening(260 + 1500 * fall(t, 26), rate)) + 0.55 * Math.sin(TAU * sub(step));
      // Short ramps at both ends, 3 ms and 6 ms, keep the note from clicking.
      const level = Math.min(1, t / 0.003) * fall(t, 9) * Math.min(1, (BASS_SECONDS - t) / 0.006);
      return Math.tanh(1.4 * body) * level * 0.8;
    };
  },
});

const arpeggio = (note: number): Instrument => ({
  seconds: 0.16,
  voice(rate) {
    const step = pitch(note) / rate;
    const [first, second, soft] = [cycle(), cycle(), lowPass()];
    return (t) => {
      const mixed = 0.55 * square(first(step), step) + 0.45 * saw(second(1.0045 * step), 1.0045 * step);
      const heard = soft(mixed, opening(900 + 4200 * fall(t, 22), rate));
      return heard * Math.min(1, t / 0.002) * fall(t, 16) * 0.45;
    };
  },
});

/** E minor. */
const STAB = [
  [40, 0.3],
  [52, 0.22],
  [59, 0.2],
  [67, 0.18],
];

const stab: Instrument = {
  seconds: 1.2 * BAR,
  voice(rate) {
    const soft = lowPass();
    // The levels add up to 0.9, so the four saws together stay near full scale before `tanh`.
    const notes = STAB.map(([note, level]) => ({ turn: cycle(), step: pitch(note) / rate, level }));
    return (t) => {
      let sum = 0;
      for (const { turn, step, level } of notes) sum += level * saw(turn(step), step);
      const heard = soft(sum, opening(600 + 5000 * fall(t, 3), rate));
      return Math.tanh(1.4 * heard) * Math.min(1, t / 0.004) * fall(t, 1.9) * 0.75;
    };
  },
};

/**
 * The player puts together the same names, such as `b40` or `a64`. A name that differs there finds
 * no buffer, and its note is left out.
 */
const notes = (name: string, of: number[], make: (note: number) => Instrument): [string, Instrument][] =>
  of.map((note) => [`${name}${note}`, make(note)]);

/** In the order in which they are made: those with which the track begins are the first. */
export const INSTRUMENTS: ReadonlyMap<string, Instrument> = new Map([
  ['kick', kick],
  ['hatC', cymbal(0.05, 11, 7000, 70, 0.8)],
  ['hatO', cymbal(0.16, 13, 7000, 18, 0.8)],
  ...notes(
    'b',
    CHORDS.map((chord) => chord.bass),
    bass,
  ),
  ['clap', clap],
  ['crash', cymbal(1.6, 99, 4500, 2.4, 0.55)],
  ['riser', riser],
  ...notes('a', [...new Set(CHORDS.flatMap((chord) => chord.arpeggio))], arpeggio),
  ['tomH', tom(0.22, 170)],
  ['tomL', tom(0.26, 115)],
  ['rim', rim],
  ['stab', stab],
]);
