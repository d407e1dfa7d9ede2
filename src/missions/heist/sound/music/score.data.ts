/** The heist's track: 132 beats a minute in four bars of four beats, which begin again and again. */

export const BPM = 132;
export const STEPS_PER_BAR = 16;
/** A sixteenth and a bar, s. */
export const STEP = 60 / BPM / 4;
export const BAR = STEP * STEPS_PER_BAR;

/** The chord of each bar: its bass note, and the arpeggio's note at every step. 69 is the A of 440 Hz. */
export const CHORDS = [
  { bass: 40, arpeggio: [64, 67, 71, 76, 71, 67, 64, 67, 71, 76, 79, 76, 71, 67, 71, 76] },
  { bass: 36, arpeggio: [60, 64, 67, 72, 67, 64, 60, 64, 67, 72, 76, 72, 67, 64, 67, 72] },
  { bass: 38, arpeggio: [62, 66, 69, 74, 69, 66, 62, 66, 69, 74, 78, 74, 69, 66, 69, 74] },
  { bass: 35, arpeggio: [59, 63, 66, 71, 66, 63, 59, 63, 66, 71, 75, 71, 66, 63, 66, 71] },
];

export const LAYERS = ['kick', 'clap', 'hatO', 'hatC', 'bass', 'arp', 'perc', 'fx'] as const;
export type Layer = (typeof LAYERS)[number];

/** How tense the heist is. */
export type Tension = 0 | 1 | 2 | 3;

/** The layers' levels, and the cut-off of the whole (Hz), by tension. */
// biome-ignore format: a table
export const MIX: readonly Readonly<Record<Layer | 'f', number>>[] = [
  { kick: 0,    clap: 0,    hatO: 0.75, hatC: 0,    bass: 0.8,  arp: 0,    perc: 0,    fx: 0.6, f: 1300 },
  { kick: 0.9,  clap: 0,    hatO: 0.6,  hatC: 0,    bass: 0.6,  arp: 0,    perc: 0,    fx: 0.6, f: 2400 },
  { kick: 0.95, clap: 0.55, hatO: 0.5,  hatC: 0.35, bass: 0.62, arp: 0.3,  perc: 0,    fx: 0.6, f: 6500 },
  { kick: 1,    clap: 0.6,  hatO: 0.5,  hatC: 0.42, bass: 0.7,  arp: 0.36, perc: 0.45, fx: 0.7, f: 16000 },
];
/** A factor on all layers. */
export const TRIM = 0.48;
