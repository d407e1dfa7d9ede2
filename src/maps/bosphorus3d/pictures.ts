/** The picture store of the Bosphorus. */

import { bake } from '../../render/bake';
import { shell } from '../../shell/state';
import { USUAL_TINTS } from '../pictures/mode';
import type { Sheet } from '../pictures/sheet';
import { PictureStore } from '../pictures/store';
import { B3 } from '../state';
import { B3_SRC } from './layers.data';
import outlines from './outlines.json';

export const bosphorusPictures = new PictureStore({
  state: B3,
  folder: 'bosphorus',
  files: B3_SRC,
  outlines,
  tints: USUAL_TINTS,
  scale: (_key, _mode, tier) => (tier === 'lo' ? 0.5 : 1),
  copyScale: (mode) => (mode === 'd' ? 0.5 : 1),
  slicing: { above: () => 4096, before: 4, after: 4 },
  planned: true,
});

/** A layer as this mode shows it. */
export const b3Kat = (key: string): Sheet | null => bosphorusPictures.kat(key);

export const lowTier = (): boolean => shell.GQUAL === 'lo';
export const atNight = (): boolean => bosphorusPictures.mode === 'n';

/** The getter of a sprite of `w` × `h` design units that is painted once for each mode and tier. */
export function b3Sprite(key: string, w: number, h: number, paint: (c: CanvasRenderingContext2D) => void) {
  return (): HTMLCanvasElement => {
    const density = lowTier() ? 1 : 2;
    return bosphorusPictures.baked(key) ?? bosphorusPictures.keep(key, bake(w * density, h * density, density, paint));
  };
}
