/** Points of [share of the length, level], after a start at 0. */
export type Envelope = readonly (readonly [at: number, level: number])[];

/** A blow-off made of filtered air and a falling ring. Times are seconds, frequencies Hz from start to end. */
export interface ValveShape {
  duration: number;
  /** Factor on the length in a gear change. */
  shift: number;
  /** A twin's second valve: how much later, and its pitch factor. */
  delay: number;
  second: number;
  filter: BiquadFilterType;
  q: number;
  band: readonly [number, number];
  /** The low-pass over the whole event. */
  cut: readonly [number, number];
  pitch: readonly [number, number, number];
  /** The ring's level beside the air's. */
  tone: number;
  /** Without envelopes, the air leaves in a train of puffs. */
  envelopes?: { air: Envelope; ring: Envelope };
}

export const VALVE_SHAPES: readonly ValveShape[] = [
  {
    duration: 0.55,
    shift: 0.48,
    delay: 0.032,
    second: 0.93,
    filter: 'highpass',
    q: 0.62,
    band: [1050, 430],
    cut: [7600, 2400],
    pitch: [780, 460, 270],
    tone: 0.075,
    envelopes: {
      air: [
        [0.009, 1],
        [0.038, 0.58],
        [0.12, 0.9],
        [0.34, 0.66],
        [0.72, 0.12],
        [0.97, 0.002],
        [1, 0],
      ],
      ring: [
        [0.009, 1],
        [0.055, 0.28],
        [0.18, 0.012],
        [0.24, 0],
        [1, 0],
      ],
    },
  },
  { duration: 0.68, shift: 0.53, delay: 0.025, second: 0.88, filter: 'bandpass', q: 1.1, band: [1850, 650], cut: [4900, 1800], pitch: [420, 330, 155], tone: 0.11 },
  {
    duration: 0.36,
    shift: 0.56,
    delay: 0.022,
    second: 0.94,
    filter: 'bandpass',
    q: 0.72,
    band: [920, 380],
    cut: [2300, 850],
    pitch: [310, 230, 145],
    tone: 0.14,
    envelopes: {
      air: [
        [0.027, 0.62],
        [0.13, 1],
        [0.35, 0.59],
        [0.74, 0.09],
        [0.96, 0.002],
        [1, 0],
      ],
      ring: [
        [0.035, 0.85],
        [0.2, 0.55],
        [0.61, 0.04],
        [0.91, 0],
        [1, 0],
      ],
    },
  },
  {
    duration: 0.82,
    shift: 0.49,
    delay: 0.046,
    second: 0.91,
    filter: 'highpass',
    q: 0.6,
    band: [470, 170],
    cut: [5900, 1550],
    pitch: [2600, 1720, 490],
    tone: 0.095,
    envelopes: {
      air: [
        [0.012, 0.72],
        [0.07, 1],
        [0.27, 0.78],
        [0.59, 0.34],
        [0.88, 0.045],
        [0.98, 0.001],
        [1, 0],
      ],
      ring: [
        [0.045, 0],
        [0.16, 0.82],
        [0.32, 1],
        [0.67, 0.29],
        [0.96, 0.003],
        [1, 0],
      ],
    },
  },
  {
    duration: 0.47,
    shift: 0.52,
    delay: 0.105,
    second: 0.81,
    filter: 'bandpass',
    q: 0.64,
    band: [3100, 1150],
    cut: [6800, 2250],
    pitch: [1950, 1330, 720],
    tone: 0.065,
    envelopes: {
      air: [
        [0.016, 1],
        [0.065, 0.78],
        [0.24, 0.67],
        [0.54, 0.25],
        [0.86, 0.025],
        [0.98, 0.001],
        [1, 0],
      ],
      ring: [
        [0.012, 1],
        [0.07, 0.73],
        [0.26, 0.1],
        [0.55, 0.003],
        [0.7, 0],
        [1, 0],
      ],
    },
  },
];

/** One puff of a train: its air, its ring, and the course of its filter. */
export const PUFF: Record<'air' | 'ring' | 'course', Envelope> = {
  air: [
    [0.12, 1],
    [0.48, 0.52],
    [0.83, 0.018],
    [1, 0.008],
  ],
  ring: [
    [0.2, 1],
    [0.73, 0.025],
    [1, 0.008],
  ],
  course: [
    [0.12, 1],
    [0.83, 0.64],
  ],
};
