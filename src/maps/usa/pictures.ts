/** The USA's picture files, and the size at which each is held. */

import type { Tier } from '../../shell/state';
import type { MapMode } from '../pictures/mode';
import { filesOf, isCoarse, isNightPicture } from '../routes/files';
import { US_BOLGE } from './route';
import { US_BUILT } from './transitions';

/** The far and middle layers, whose night pictures have half the density. */
// biome-ignore format: a table
const US_OSK = [
  'sfU1', 'sfO1', 'sfO2', 'ggUz', 'ggK1', 'ggK2', 'ggK3', 'colU1', 'colO1', 'colO2', 'laU1', 'hwd', 'ladt', 'laO1', 'laO2',
  'kavsak', 'krsU1', 'krsO1', 'nyU1', 'bk', 'nyO1',
];
const UNLIT = ['colU1'];

export const US_SRC = filesOf({
  layers: [...US_BUILT, ...Object.values(US_BOLGE).flatMap(({ kat }) => kat)],
  near: [...US_BUILT, 'kopruKule', 'laAgac', 'usAgac'],
  coarse: US_OSK,
  unlit: UNLIT,
});

/** These keep their full ("tam") size on the low tier, for their lettering and their fine steelwork. */
const US_LO_TAM = ['hwd', 'bk', 'ggK1', 'ggK2', 'ggK3', 'kavsak'];

/** The pixels to the unit that the low tier aims at ("hedef"). */
function usLoHedef(layer: string): number {
  if (US_LO_TAM.includes(layer)) return Number.POSITIVE_INFINITY;
  return /U\d+$/.test(layer) || layer === 'ggUz' ? 0.5 : 1;
}

/** The share of its size at which a file is decoded. */
export function usLoF(file: string, mode: MapMode, tier: Tier): number {
  if (isCoarse(file, US_SRC) || tier === 'hi') return 1;
  const layer = isNightPicture(file) ? file.slice(0, -1) : file;
  // In dull light a picture only feeds its tinted copy of half the size.
  return Math.min(mode === 'd' ? 0.5 : 1, tier === 'lo' ? usLoHedef(layer) / US_SRC[file] : 1);
}
