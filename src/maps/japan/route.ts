/** Japan's route: Tokyo (`kent`), a bridge over the bay (`kopru`), the countryside (`kir`) and Kyoto. */

import { Course, type Leg } from '../routes/course';
import { JP } from '../state';

/** The pattern ("desen") that repeats. */
// biome-ignore format: a table
const JP_DESEN: readonly Leg[] = [['kent', 1800], ['kopru', 900], ['kir', 2600], ['tunel', 420], ['kyoto', 2200], ['tunel', 420]];
/** Every run begins so far into Tokyo, m. */
const JP_OFS = 200;

/** The layers that each region ("bölge") needs. */
export const JP_BOLGE_K: Readonly<Record<string, readonly string[]>> = {
  kent: ['tkU1', 'tkO1', 'tkO2', 'tkY1', 'tkY2', 'tkY3', 'tkYa1', 'tkYa2', 'kule', 'gokagaci'],
  kopru: ['koy1', 'koy2', 'kopruKule'],
  kir: ['fuji', 'kirU1', 'tkUz', 'kirO1', 'kirO2', 'kirO3', 'tarla1', 'tarla2', 'agac'],
  kyoto: ['kirU1', 'kyO1', 'kyO2', 'kyO3', 'agac'],
};

export const JP_COURSE = new Course({ state: JP, rota: JP_DESEN, ofs: JP_OFS });

/** How far through a tunnel a run distance lies, 0..1; -1 outside. */
export const jpTunelU = (d: number): number => JP_COURSE.tunelU(d);
