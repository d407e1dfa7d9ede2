/** The three kinds of weather in which the mission can fly. */

import type { EscapeLevel } from '../../../drive/types/police';
import { kuAtmGrad, type Rgb, type SkyGradient } from './gradient';

export type WeatherId = EscapeLevel['hava'];

export interface Atmosphere {
  gece: boolean;
  yag: boolean;
  /** Of the clouds over the road: the share of places left empty, and their opacity. */
  cov: number;
  bA: number;
  /** The haze at the horizon. */
  pusA: number;
  pus: Rgb;
  /** The light on the plane, as factors of its colours. */
  tn: [number, number, number];
  /** The sky from the road, and from 600 m up. */
  gok: SkyGradient;
  gokHi: SkyGradient;
  /** A cloud in its shadow, between, and in the light. */
  pal: { taban: Rgb; mid: Rgb; lit: Rgb };
}

type SkyColours = readonly [horizon: Rgb, middle: Rgb, zenith: Rgb];

// biome-ignore format: a table
const SKIES: Record<WeatherId, SkyColours> = {
  acik: [[213, 226, 229], [129, 172, 204], [70, 125, 167]],
  gece: [[52, 68, 82], [23, 40, 63], [11, 21, 41]],
  firtina: [[136, 150, 157], [70, 88, 103], [38, 52, 64]],
};

const skies = (id: WeatherId, highUp: number) => ({
  gok: kuAtmGrad(...SKIES[id], 1),
  gokHi: kuAtmGrad(...SKIES[id], highUp),
});

export const KU_HAVA: Readonly<Record<WeatherId, Atmosphere>> = {
  acik: {
    ...{ gece: false, yag: false, cov: 0.5, bA: 1, pusA: 0.34, pus: [204, 217, 220], tn: [1, 1, 1] },
    ...skies('acik', 0.93),
    pal: { taban: [118, 136, 170], mid: [208, 222, 242], lit: [255, 253, 247] },
  },
  gece: {
    ...{ gece: true, yag: false, cov: 0.55, bA: 0.85, pusA: 0.3, pus: [58, 72, 87], tn: [0.5, 0.56, 0.78] },
    ...skies('gece', 0.9),
    pal: { taban: [20, 26, 48], mid: [58, 70, 108], lit: [176, 190, 222] },
  },
  firtina: {
    ...{ gece: false, yag: true, cov: 0.22, bA: 1, pusA: 0.5, pus: [139, 153, 159], tn: [0.7, 0.74, 0.82] },
    ...skies('firtina', 0.9),
    pal: { taban: [30, 34, 44], mid: [88, 95, 110], lit: [160, 167, 180] },
  },
};
