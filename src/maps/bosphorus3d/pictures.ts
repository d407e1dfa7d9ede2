/** The picture store of the Bosphorus. */

import { bake } from '../../render/bake';
import { shell } from '../../shell/state';
import { dulled, isDark, layerTint } from '../pictures/mode';
import type { Sheet } from '../pictures/sheet';
import { PictureStore } from '../pictures/store';
import { B3 } from '../state';
import { B3_SRC, B3_TUNEL } from './layers.data';
import outlines from './outlines.json';

export const bosphorusPictures = new PictureStore({
  state: B3,
  folder: 'bosphorus',
  files: B3_SRC,
  outlines,
  tint: (key, mode) => (B3_TUNEL.includes(key) ? null : layerTint(key, mode)),
  scale: (_key, mode, tier) => (tier === 'lo' && mode !== 'w' ? 0.5 : 1),
  copyScale: (mode) => (mode === 'd' ? 0.5 : 1),
  slicing: { above: () => 4096, columns: 1024, before: 4, after: 4 },
  planned: true,
});

/** A layer as this mode shows it. */
export const b3Kat = (key: string): Sheet | null => bosphorusPictures.kat(key);

export const lowTier = (): boolean => shell.GQUAL === 'lo';
/** A day colour as this weather shows it. */
export const seen = (colour: string): string => (bosphorusPictures.mode === 'd' ? dulled(colour) : colour);
export const atNight = (): boolean => isDark(bosphorusPictures.mode);

/** The getter of a sprite of `w` × `h` design units that is painted once for each mode and tier. */
export function b3Sprite(key: string, w: number, h: number, paint: (c: CanvasRenderingContext2D) => void) {
  const paintSprite = () => {
    const density = lowTier() ? 1 : 2;
    return bake(w * density, h * density, density, paint);
  };
  return () => bosphorusPictures.sprite(key, paintSprite);
}
