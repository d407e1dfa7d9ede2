/** How the maps' tunnels sound. */

import type { Acoustics, ImpulseRecipe } from '../drive/maps/echo';

/** The echo begins as the car's nose passes the portal, so many metres ahead of the drawn distance. */
const NOSE = 2;

// biome-ignore format: seconds and amplitude, in pairs
const ROCK: ImpulseRecipe = {
  sn: 2.4,
  reflections: [[0.014, 0.85], [0.028, 0.7], [0.042, 0.58], [0.056, 0.46], [0.07, 0.37], [0.084, 0.29], [0.031, 0.4], [0.059, 0.3]],
  brightness: 0.3,
  seeds: [1234, 2211],
};

// biome-ignore format: seconds and amplitude, in pairs
const CONCRETE: ImpulseRecipe = {
  sn: 2.6,
  reflections: [[0.012, 0.85], [0.024, 0.7], [0.036, 0.58], [0.048, 0.46], [0.06, 0.37], [0.072, 0.29], [0.027, 0.4], [0.051, 0.3]],
  brightness: 0.45,
  seeds: [4321, 5298],
};

/** Bare rock, on the fjord and in Japan. */
export const ROCK_TUNNEL: Acoustics = {
  chain: 'EKO',
  max: 0.9,
  gecikme: 0.12,
  geri: 0.34,
  lp: 2200,
  tap: 0.55,
  character: { lowPassHz: 1700, peakHz: 240, peakDb: 6, peakQ: 0.9, earlySeconds: 0.028, early: 0.38, direct: 0.5 },
  impulse: ROCK,
};

/** The echo ("eko") of the bright concrete tube under the Bosphorus. */
export const B3EKO: Acoustics = {
  chain: 'EKO',
  max: 1.045,
  gecikme: 0.12,
  geri: 0.38,
  lp: 2600,
  tap: 0.68,
  character: { lowPassHz: 2600, peakHz: 340, peakDb: 4, peakQ: 1, earlySeconds: 0.031, early: 0.36, direct: 0.55 },
  impulse: CONCRETE,
};

const MOTORWAY = { max: 0.95, gecikme: 0.12, geri: 0.38, lp: 2600, tap: 0.62, impulse: CONCRETE };

export const USA_TUNNEL: Acoustics = {
  ...MOTORWAY,
  chain: 'USEKO',
  character: { lowPassHz: 2200, peakHz: 280, peakDb: 5, peakQ: 1, earlySeconds: 0.024, early: 0.35, direct: 0.55 },
};

export const EUROPE_TUNNEL: Acoustics = {
  ...MOTORWAY,
  chain: 'EUEKO',
  character: { lowPassHz: 2300, peakHz: 300, peakDb: 4.5, peakQ: 1, earlySeconds: 0.027, early: 0.33, direct: 0.55 },
};

/** The wanted echo of a map whose tunnels have it all or not at all; `tunelU` is negative outside them. */
export const fromPortalToPortal =
  (tunelU: (d: number) => number) =>
  (d: number): number =>
    Number.isFinite(d) && tunelU(d + NOSE) >= 0 ? 1 : 0;
