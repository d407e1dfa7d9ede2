/** The USA's route: San Francisco, the Golden Gate, the desert, Los Angeles, the plains and New York. */

import { Course, type Leg } from '../routes/course';
import { US } from '../state';

// biome-ignore format: a table
const US_ROTA: readonly Leg[] = [
  ['sf', 1800], ['gg', 1100], ['tunel', 560],
  ['col', 1600], ['ust', 12], ['la', 2600], ['tunel', 560],
  ['krs', 1200], ['ust', 12], ['ny', 2400], ['tunel', 560],
];

/** Each region's ("bölge") start slots, m from its own start, and the layers that it needs. */
// biome-ignore format: a table
export const US_BOLGE: Readonly<Record<string, { bas: readonly number[]; kat: readonly string[] }>> = {
  sf: { bas: [150, 700, 1250], kat: ['sfU1', 'sfO1', 'sfO2', 'sfY1', 'sfY2', 'sfY3', 'ggUz', 'tramvay', 'usAgac'] },
  gg: { bas: [300], kat: ['ggK1', 'ggK2', 'ggK3', 'kopruKule'] },
  col: { bas: [200, 900], kat: ['colU1', 'colO1', 'colO2', 'laAgac'] },
  la: { bas: [200, 1000, 1800], kat: ['laU1', 'hwd', 'ladt', 'laO1', 'laO2', 'kavsak', 'laY1', 'laY2', 'laY3', 'laAgac', 'usAgac'] },
  krs: { bas: [300], kat: ['krsU1', 'krsO1', 'usAgac'] },
  ny: { bas: [200, 1000, 1800], kat: ['nyU1', 'bk', 'nyO1', 'nyY1', 'nyY2', 'taksi', 'usAgac'] },
};

export const US_COURSE = new Course({ state: US, rota: US_ROTA, starts: US_BOLGE });

/** How far through a tunnel a run distance lies, 0..1; -1 outside. */
export const usTunelU = (d: number): number => US_COURSE.tunelU(d);
