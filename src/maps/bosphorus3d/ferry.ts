/** The ferry (vapur) that stands in for every ship on the Bosphorus 3D map: `vapurCiz` is that map's `drawShip`. */
import { guard } from '../../core/guard';
import { bake } from '../../render/bake';
import { onPicturesLost } from '../../shell/cache';
import { box, standAt } from '../../shell/draw/shapes';
import { img, imgOk } from '../../shell/images';
import { isDark, type MapMode, mapMode } from '../pictures/mode';

type Picture = HTMLImageElement | HTMLCanvasElement;

const HULL = 'ferry';
const WINDOWS = 'ferry_lights';
const TINTS = { n: 'rgba(14,22,46,0.62)', d: 'rgba(74,82,94,0.40)', w: 'rgba(24,36,70,0.56)' };

/** `dw` is the drawn width at scale 1; `c` the copy tinted for the light `mod`. */
export const VAPUR_B3 = { on: true, dw: 168, mod: '', c: null as Picture | null };
onPicturesLost(() => (VAPUR_B3.c = null));

export function preloadFerry(): void {
  img(HULL);
  img(WINDOWS);
}

/** Whether the ferry is switched on and its picture has come. */
export function vapurOk(): boolean {
  return VAPUR_B3.on && imgOk(HULL);
}

function tinted(mode: MapMode): Picture {
  const hull = img(HULL);
  if (mode === 'g') return hull;
  const { naturalWidth: w, naturalHeight: h } = hull;
  return bake(w, h, 1, (c) => {
    c.drawImage(hull, 0, 0);
    c.globalCompositeOperation = 'source-atop';
    box(TINTS[mode], 0, 0, w, h);
    c.globalCompositeOperation = 'source-over';
    if (isDark(mode) && imgOk(WINDOWS)) c.drawImage(img(WINDOWS), 0, 0, w, h);
  });
}

/** The ferry's picture, tinted for a light. */
export function vapurKopya(mode: MapMode): Picture {
  if (!VAPUR_B3.c || VAPUR_B3.mod !== mode) {
    VAPUR_B3.c = tinted(mode);
    VAPUR_B3.mod = mode;
  }
  return VAPUR_B3.c;
}

/** Draws the ferry on the waterline of the drawn ships, mirrored if `ayna`; false until its picture has come. */
export function vapurCiz(x: number, y: number, s: number, ayna: boolean): boolean {
  if (!vapurOk()) return false;
  const picture = guard(vapurKopya, mapMode());
  if (!picture) return false;
  const w = VAPUR_B3.dw;
  const h = (w * picture.height) / picture.width;
  const ctx = standAt(x, y, s);
  if (ayna) ctx.scale(-1, 1);
  ctx.drawImage(picture, -w / 2, 3 - h, w, h);
  ctx.restore();
  return true;
}
