import type { Hertz, Seconds } from '../../nodes';
import type { FilterRow } from '../filters';

export interface WhineSettings {
  /** The order (sıra) of the fundamental: its turns for each of the crankshaft's. */
  sira: number;
  harm: readonly (readonly [multiple: number, db: number])[];
  /** The band of noise (gürültü) around the fundamental. */
  q: number;
  gurDb: number;
  /** The level's curve (eğri) over rising speeds, what is added to it, and what is left at closed throttle. */
  egri: readonly (readonly [rpm: number, db: number])[];
  seviye: number;
  bosDb: number;
  /** The exponent of the throttle, and the weight of the load. */
  gazUs: number;
  yukK: number;
  /** Time constants of swelling and fading. */
  atak: Seconds;
  birak: Seconds;
  hp: Hertz;
  /** More filters; and how far the sample player's level, followed up to `hz`, pushes the whine back. */
  kompEq?: readonly FilterRow[];
  duck?: { depth: number; hz: Hertz };
}

export const WHINE: WhineSettings = {
  sira: 12.93,
  harm: [
    [1, 0],
    [2, -6],
    [3, -12],
    [4, -11],
  ],
  q: 40,
  gurDb: -12,
  egri: [
    [900, -48],
    [3500, -33],
    [6500, -26],
  ],
  seviye: 0,
  bosDb: -10,
  gazUs: 1,
  yukK: 0.3,
  atak: 0.05,
  birak: 0.12,
  hp: 250,
};

const ROOTS_BLOWER = {
  harm: [
    [1, 0],
    [2, -4],
    [3, -14],
    [4, -20],
  ],
  q: 18,
  gurDb: -9,
  bosDb: -12,
} as const;

/** The hybrid cars that have a supercharger. */
export const __ES_SC = new Map<string, Partial<WhineSettings>>([
  [
    'camarozl1',
    {
      ...ROOTS_BLOWER,
      sira: 10.8,
      egri: [
        [900, -54],
        [3500, -41],
        [6500, -37],
      ],
      hp: 180,
    },
  ],
  [
    'gt500_20',
    {
      ...ROOTS_BLOWER,
      sira: 10.4,
      egri: [
        [900, -54],
        [3500, -41],
        [7500, -36],
      ],
      hp: 170,
    },
  ],
  [
    'fordgt05',
    {
      sira: 17.5,
      harm: [
        [1, 0],
        [2, -3],
        [3, -10],
        [4, -12],
      ],
      q: 45,
      gurDb: -14,
      egri: [
        [900, -51],
        [3500, -38],
        [6500, -34],
      ],
      bosDb: -12,
      hp: 300,
    },
  ],
]);
