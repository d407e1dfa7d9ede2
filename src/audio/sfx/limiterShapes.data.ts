// The limiter's four tone-and-noise voices, as functions of the engine that hits it.
import { clamp } from '../../core/math';
import type { Envelope } from './blowOffShapes.data';

/** One hit of the limiter. */
export interface Hit {
  cylinders: number;
  turbo: boolean;
  rotary: boolean;
  /** Firing frequency, Hz. */
  firing: number;
  /** The speed as a share of the red line. */
  near: number;
  /** Hits a second; 0 for the first. */
  rate: number;
  /** Falls as the hits come faster, so that their sum stays even. */
  level: number;
  /** Factor on the filters: wheelspin and high gears brighten a little. */
  color: number;
}

export interface HitShape {
  dur: number;
  wave: OscillatorType;
  /** The tone's pitch and low-pass at the start, and their factors at the end. */
  pitch: number;
  fall: number;
  lowpass: number;
  close: number;
  toneGain: number;
  noiseGain: number;
  /** The noise's band at the start and the end. */
  noiseHz: number;
  noiseEnd: number;
  q: number;
  toneEnv: Envelope;
  noiseEnv: Envelope;
}

export const stutter = ({ firing, rotary, turbo }: Hit): HitShape => ({
  dur: 0.096,
  wave: 'triangle',
  pitch: clamp(firing * (rotary ? 0.74 : 0.55), 130, 460),
  fall: 0.79,
  lowpass: rotary ? 1600 : 1250,
  close: 0.7,
  toneGain: 0.18,
  noiseGain: turbo ? 0.1 : 0.025,
  noiseHz: turbo ? 1550 : 950,
  noiseEnd: turbo ? 650 : 550,
  q: 0.85,
  toneEnv: [
    [0.035, 0.65],
    [0.11, 0.45],
    [0.2, 0],
    [0.48, 0],
    [0.59, 1],
    [0.78, 0.55],
  ],
  noiseEnv: [
    [0.035, 1],
    [0.17, 0.05],
    [0.3, 0.76],
    [0.43, 0.03],
    [0.57, 0.49],
    [0.72, 0.02],
    [0.86, 0.12],
  ],
});

export const warble = ({ firing, rotary, turbo, near }: Hit): HitShape => ({
  dur: 0.086,
  wave: 'triangle',
  pitch: clamp(firing * (rotary ? 1.55 : 1.05), 260, 1450),
  fall: 0.94,
  lowpass: (rotary ? 3900 : 3300) * near,
  close: 0.86,
  toneGain: 0.155,
  noiseGain: turbo ? 0.035 : 0.023,
  noiseHz: rotary ? 3100 : 2350,
  noiseEnd: turbo ? 1450 : 1900,
  q: 1.15,
  toneEnv: [
    [0.1, 0.55],
    [0.22, 1],
    [0.34, 0.36],
    [0.47, 0.78],
    [0.59, 0.28],
    [0.72, 0.49],
    [0.87, 0.16],
  ],
  noiseEnv: [
    [0.17, 0.5],
    [0.31, 0.23],
    [0.47, 0.65],
    [0.66, 0.18],
    [0.82, 0.25],
  ],
});

/** A dry crack, and now and then a bang. */
export function crack({ cylinders, rotary, turbo, near }: Hit): HitShape {
  const pitch = (rotary ? 185 : 105 + 4 * (cylinders - 4)) * near;
  const common = { wave: 'sawtooth', lowpass: rotary ? 1450 : 1000, close: 0.36, q: 0.7 } as const;
  const toneEnv = (middle: number): Envelope => [
    [0.025, 1],
    [0.17, 0.74],
    [0.4, middle],
    [0.78, 0.08],
  ];
  if (Math.random() < (turbo ? 0.23 : 0.07)) {
    return {
      ...common,
      dur: 0.118,
      pitch: 0.85 * pitch,
      fall: 0.49,
      toneGain: 0.115,
      noiseGain: 0.18,
      noiseHz: 1850,
      noiseEnd: 210,
      toneEnv: toneEnv(0.61),
      noiseEnv: [
        [0.012, 1],
        [0.085, 0.5],
        [0.2, 0.64],
        [rotary ? 0.28 : 0.38, 0.18],
        [rotary ? 0.4 : 0.53, 0.42],
        [0.77, 0.1],
      ],
    };
  }
  return {
    ...common,
    dur: rotary ? 0.058 : 0.072,
    pitch,
    fall: 0.67,
    toneGain: 0.082,
    noiseGain: 0.125,
    noiseHz: 2450,
    noiseEnd: 460,
    toneEnv: toneEnv(0.25),
    noiseEnv: [
      [0.02, 1],
      [0.12, 0.45],
      [0.27, 0.12],
      [rotary ? 0.38 : 0.53, 0.24],
      [0.78, 0.025],
    ],
  };
}

export function growl({ cylinders, firing, rotary, turbo }: Hit): HitShape {
  const fast = rotary || cylinders >= 10;
  return {
    dur: fast ? 0.076 : 0.104,
    wave: 'sawtooth',
    pitch: clamp(firing * (rotary ? 0.48 : cylinders === 8 ? 0.235 : 0.28), 65, 270),
    fall: fast ? 0.81 : 0.66,
    lowpass: rotary ? 1050 : cylinders >= 10 ? 900 : 540,
    close: turbo ? 0.48 : 0.6,
    toneGain: 0.19,
    noiseGain: turbo ? 0.09 : 0.075,
    noiseHz: rotary ? 650 : 260 + 19 * cylinders,
    noiseEnd: rotary ? 330 : 170,
    q: 0.8,
    toneEnv: [
      [0.035, 0.8],
      [0.13, 1],
      [0.27, 0.48],
      [fast ? 0.36 : 0.44, 0.81],
      [0.62, 0.34],
      [0.82, 0.13],
    ],
    noiseEnv: [
      [0.045, 0.65],
      [0.16, 1],
      [0.3, 0.27],
      [fast ? 0.4 : 0.51, 0.58],
      [0.78, 0.12],
    ],
  };
}
