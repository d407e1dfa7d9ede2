/** Europe's picture files, and the size at which each is held. */

import type { Tier } from '../../shell/state';
import type { MapMode } from '../pictures/mode';
import { filesOf, isCoarse } from '../routes/files';
import { EU_BOLGE } from './route';
import { EU_BUILT } from './transitions';

/** The far and middle layers, whose night pictures have half the density. */
// biome-ignore format: a table
const EU_OSK = [
  'amsU1', 'amsO1', 'pldU1', 'pldO1', 'dgr', 'obnU1', 'mtr', 'obnO1', 'rkpK1', 'rkpK2', 'renU1', 'sato', 'renO1', 'renO2',
  'bavU1', 'bavO1', 'alpU1', 'alpO1', 'alpO2', 'vya',
];
const UNLIT = ['bavU1', 'alpU1', 'ayak'];

export const EU_SRC = filesOf({
  layers: [...EU_BUILT, ...Object.values(EU_BOLGE).flatMap(({ kat }) => kat)],
  near: [...EU_BUILT, 'kemer0', 'kemer1', 'ayak', 'euAgac'],
  coarse: EU_OSK,
  unlit: UNLIT,
});

/** The share of its size at which a file is held as the base ("temel") of what is drawn. */
export function euTemel(file: string, mode: MapMode, tier: Tier): number {
  const halved = tier === 'lo' || (tier === 'mid' && mode === 'd');
  return halved && !isCoarse(file, EU_SRC) ? 0.5 : 1;
}
