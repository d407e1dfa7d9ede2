/** The six claps of thunder: layers of filtered noise. */
import type { Hertz, Seconds } from '../nodes';

/** Points that a value passes in straight lines: seconds from the layer's start, and the value. */
export type Course = readonly (readonly [at: Seconds, value: number])[];

/** An envelope that is drawn by chance: it rises within `attack`, then wavers about every `step` as it fades. */
export interface Roll {
  attack: Seconds;
  level: number;
  step: Seconds;
}

export interface ThunderLayer {
  /** Its start within the clap. */
  at: Seconds;
  length: Seconds;
  highPass: Hertz;
  lowPass: readonly [start: Hertz, end: Hertz];
  envelope: Course | Roll;
  /** It bends and travels as `TEAR` says. */
  tear?: true;
}

export const TEAR = {
  rate: {
    from: 0.91,
    course: [
      [0.85, 1.13],
      [3.35, 0.79],
    ],
  },
  pan: {
    from: -0.85,
    course: [
      [1.15, 0.05],
      [2.55, 0.85],
      [3.35, 0.35],
    ],
  },
  highPassEnd: 85,
  lowPassKnee: { at: 1.25, hz: 1700 },
  lowPassQ: 0.65,
} as const;

/** `shake` is the vibration: ms on, off, on… */
// biome-ignore format: a table
export const CLAPS: readonly { shake: readonly number[]; layers: readonly ThunderLayer[] }[] = [
  // Overhead: a crack, a boom and a roll.
  {
    shake: [70, 40, 120],
    layers: [
      { at: 0, length: 0.46, highPass: 160, lowPass: [7200, 650],
        envelope: [[0.0015, 0.58], [0.013, 0.12], [0.023, 0.43], [0.038, 0.07], [0.062, 0.28], [0.11, 0.06],
          [0.24, 0.015], [0.46, 0]] },
      { at: 0.028, length: 1.65, highPass: 38, lowPass: [1400, 170],
        envelope: [[0.024, 0.94], [0.13, 0.58], [0.27, 0.79], [0.48, 0.3], [0.86, 0.19], [1.65, 0]] },
      { at: 0.12, length: 6.9, highPass: 28, lowPass: [720, 115], envelope: { attack: 0.18, level: 1.05, step: 0.22 } },
    ],
  },
  // Near: a boom and two rolls.
  {
    shake: [40, 30, 60, 60, 110],
    layers: [
      { at: 0, length: 1.8, highPass: 65, lowPass: [1150, 240],
        envelope: [[0.065, 0.56], [0.24, 0.28], [0.43, 0.42], [0.8, 0.17], [1.8, 0]] },
      { at: 0.1, length: 7.8, highPass: 30, lowPass: [570, 105], envelope: { attack: 0.45, level: 0.97, step: 0.48 } },
      { at: 0.65, length: 6.7, highPass: 95, lowPass: [950, 190], envelope: { attack: 0.7, level: 0.46, step: 0.66 } },
    ],
  },
  // Far away.
  {
    shake: [25, 25, 25, 25, 45, 40, 90],
    layers: [
      { at: 0, length: 9.5, highPass: 25, lowPass: [290, 85], envelope: { attack: 1.65, level: 0.93, step: 0.85 } },
      { at: 0.55, length: 8.5, highPass: 75, lowPass: [430, 135], envelope: { attack: 2, level: 0.32, step: 1.05 } },
    ],
  },
  // Two cracks; the second rekindles the boom.
  {
    shake: [45, 515, 110, 50, 65],
    layers: [
      { at: 0, length: 0.34, highPass: 190, lowPass: [6500, 850],
        envelope: [[0.002, 0.43], [0.012, 0.09], [0.027, 0.3], [0.055, 0.055], [0.095, 0.16], [0.17, 0.025],
          [0.34, 0]] },
      { at: 0.56, length: 0.62, highPass: 130, lowPass: [8200, 520],
        envelope: [[0.0015, 0.67], [0.016, 0.15], [0.034, 0.51], [0.063, 0.09], [0.1, 0.31], [0.18, 0.065],
          [0.34, 0.025], [0.62, 0]] },
      { at: 0.018, length: 8.2, highPass: 27, lowPass: [1100, 95],
        envelope: [[0.032, 0.67], [0.15, 0.31], [0.36, 0.12], [0.542, 0.08], [0.586, 1.05], [0.7, 0.64],
          [0.9, 0.84], [1.24, 0.39], [1.72, 0.57], [2.25, 0.23], [2.94, 0.37], [3.7, 0.16], [4.48, 0.24],
          [5.45, 0.1], [6.55, 0.13], [8.2, 0]] },
    ],
  },
  // A tear across the sky, then a roll.
  {
    shake: [20, 40, 30, 45, 45, 70, 80],
    layers: [
      { at: 0, length: 3.35, highPass: 260, lowPass: [4800, 330], tear: true,
        envelope: [[0.025, 0.1], [0.11, 0.27], [0.19, 0.08], [0.3, 0.35], [0.39, 0.12], [0.55, 0.41],
          [0.68, 0.14], [0.89, 0.33], [1.04, 0.11], [1.26, 0.28], [1.49, 0.1], [1.73, 0.21], [2.08, 0.07],
          [2.42, 0.13], [2.84, 0.035], [3.35, 0]] },
      { at: 1.05, length: 7.4, highPass: 38, lowPass: [640, 120],
        envelope: [[0.38, 0.22], [0.9, 0.59], [1.35, 0.3], [1.92, 0.66], [2.48, 0.26], [3.13, 0.43],
          [3.95, 0.17], [4.72, 0.27], [5.6, 0.09], [6.3, 0.12], [7.4, 0]] },
    ],
  },
  // A long rumble in four waves.
  {
    shake: [22, 180, 35, 230, 50, 260, 65],
    layers: [
      { at: 0, length: 13.8, highPass: 23, lowPass: [240, 65],
        envelope: [[0.85, 0.14], [1.65, 0.67], [2.45, 0.19], [3.05, 0.055], [3.95, 0.55], [4.75, 0.18],
          [5.45, 0.045], [6.5, 0.73], [7.45, 0.22], [8.35, 0.055], [9.65, 0.49], [10.65, 0.19], [11.8, 0.08],
          [13.8, 0]] },
      { at: 0.45, length: 12.9, highPass: 70, lowPass: [370, 105],
        envelope: [[1.15, 0.2], [2.05, 0.055], [2.6, 0.015], [3.55, 0.18], [4.3, 0.05], [4.95, 0.012],
          [6.05, 0.24], [7, 0.07], [7.9, 0.015], [9.15, 0.16], [10.2, 0.055], [12.9, 0]] },
    ],
  },
];
