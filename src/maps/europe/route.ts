/** Europe's route: Amsterdam, the polder, the motorway, across and along the Rhine, Bavaria and the Alps. */

import { Course, type Leg } from '../routes/course';
import { EU } from '../state';

// biome-ignore format: a table
export const EU_ROTA: readonly Leg[] = [
  ['ams', 1700], ['ust', 12], ['pld', 1300], ['ust', 12], ['obn', 1500], ['rkp', 800], ['ren', 1500], ['tunel', 560],
  ['bav', 1100], ['tunel', 560],
  ['alp', 2300], ['tunel', 1120],
];

/** Each region's ("bölge") start slots, m from its own start, and the layers that it needs. */
export const EU_BOLGE: Readonly<Record<string, { bas: readonly number[]; kat: readonly string[] }>> = {
  ams: { bas: [150, 700, 1250], kat: ['amsU1', 'amsO1', 'amsY1', 'amsY2', 'kopru', 'tekne', 'euAgac'] },
  pld: { bas: [200, 800], kat: ['pldU1', 'pldO1', 'dgr', 'euAgac'] },
  obn: { bas: [200, 1000], kat: ['obnU1', 'mtr', 'obnO1', 'euAgac'] },
  rkp: { bas: [300], kat: ['rkpK1', 'rkpK2', 'kemer0', 'kemer1', 'ayak'] },
  ren: { bas: [200, 1000], kat: ['renU1', 'sato', 'renO1', 'renO2', 'euAgac'] },
  bav: { bas: [300], kat: ['bavU1', 'bavO1', 'bavY1', 'bavY2', 'euAgac'] },
  alp: { bas: [200, 900, 1700], kat: ['alpU1', 'alpO1', 'alpO2', 'vya', 'tren', 'alpY1', 'alpY2', 'euAgac'] },
};

export const EU_COURSE = new Course({ state: EU, rota: EU_ROTA, starts: EU_BOLGE });

/** Lays another route, as the cargo flight does for its open country; without one, Europe's own again. */
export const euRotaKur = (rota = EU_ROTA): void => EU_COURSE.rotaKur(rota);

/** How far through a tunnel a run distance lies, 0..1; -1 outside. */
export const euTunelU = (d: number): number => EU_COURSE.tunelU(d);
