import { saveAndClip } from '../../carart/photoFrame';
import type { PeerComposite } from '../../carart/state';
import type { Surface } from '../../carart/surfaces';
import { copiedPixels, fillCircle } from '../../carart/surfaces';
import type { Rect } from '../../core/geometry';
import { attempt } from '../../core/guard';
import { _L } from '../../i18n/text';
import { ask } from '../../shell/ask';
import { cache } from '../../shell/cache';
import { withStops } from '../../shell/draw/shapes';
import { write } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { faceSprite } from '../../shell/gradients';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { freeSoon, newSurface, withContext } from '../../shell/surface';
import { asElips } from '../showroom/shadow';
import { skinHero } from '../skinPreview';

// A skin on its car in a small photo studio.

/** The floor line, as a share of the picture's height. */
const FLOOR = 0.76;
const FLOOR_RGB = '16,17,22';
const PAINTED_ALPHA = 40;

/** The row on which the tyres stand. */
function lowestPaintedRow(picture: HTMLCanvasElement): number {
  const { data, width, height } = copiedPixels(picture);
  for (let y = height - 1; y >= 0; y--) {
    for (let x = 0; x < width; x += 2) if (data[4 * (y * width + x) + 3] > PAINTED_ALPHA) return y + 1;
  }
  return height;
}

function paintStudio(g: Surface, w: number, h: number): void {
  const floor = FLOOR * h;
  const light = (x: number, y: number, radius: number, alpha: number): CanvasGradient =>
    withStops(g.createRadialGradient(x, y, 0, x, y, radius), [
      [0, `rgba(255,214,160,${alpha})`],
      [1, 'rgba(255,214,160,0)'],
    ]);
  g.fillStyle = '#1a1d26';
  g.fillRect(0, 0, w, floor);
  g.fillStyle = light(w / 2, 0.1 * h, 0.6 * w, 0.34);
  g.fillRect(0, 0, w, floor);
  g.fillStyle = `rgb(${FLOOR_RGB})`;
  g.fillRect(0, floor, w, h - floor);
  g.fillStyle = 'rgba(255,255,255,0.08)';
  g.fillRect(0, floor, w, 1);
  g.save();
  g.transform(1, 0, 0, 0.28, w / 2, floor);
  fillCircle(g, 0, 0, 0.42 * w, light(0, 0, 0.42 * w, 0.22));
  g.restore();
}

function paintCar(g: Surface, { cv: small, hi }: PeerComposite, w: number, h: number): void {
  const floor = FLOOR * h;
  const car = hi ?? small;
  // Reading the large copy would take longer than a frame.
  const bottom = (attempt(() => lowestPaintedRow(small), small.height) * car.height) / small.height;
  const scale = Math.min((0.9 * w) / car.width, (floor - 0.06 * h) / bottom);
  const carW = car.width * scale;
  const carH = bottom * scale;
  const place = (): void => g.drawImage(car, 0, 0, car.width, bottom, (w - carW) / 2, floor - carH, carW, carH);
  g.imageSmoothingQuality = 'high';

  g.save();
  g.transform(1, 0, 0, -1, 0, 2 * floor);
  g.globalAlpha = 0.28;
  place();
  g.restore();
  const fade = g.createLinearGradient(0, floor, 0, floor + 0.55 * carH);
  g.fillStyle = withStops(fade, [
    [0, `rgba(${FLOOR_RGB},0.15)`],
    [1, `rgb(${FLOOR_RGB})`],
  ]);
  g.fillRect(0, floor, w, h - floor);
  withContext(g, () => asElips(w / 2, floor + 1.5, 0.44 * carW, Math.max(2, 0.035 * carH), 0.7, 0.5));
  place();
}

/** Photos by skin and size. They outlive the composites, of which the cache holds fewer than there are skins. */
const ALBUMS = {
  card: cache<string, HTMLCanvasElement>({ scope: 'menus', limit: 24, free: freeSoon }),
  preview: cache<string, HTMLCanvasElement>({ scope: 'menus', limit: 4, free: freeSoon }),
};
type PhotoSize = keyof typeof ALBUMS;

function photograph(w: number, h: number, paint: (g: Surface) => void): HTMLCanvasElement {
  const g = newSurface(Math.round(w * shell.RS), Math.round(h * shell.RS));
  g.scale(g.canvas.width / w, g.canvas.height / h);
  paintStudio(g, w, h);
  paint(g);
  return g.canvas;
}

function takePhoto(key: string, id: string, w: number, h: number, size: PhotoSize): HTMLCanvasElement | null {
  const hero = skinHero(id, size === 'preview');
  return (
    hero &&
    ALBUMS[size].keep(
      key,
      photograph(w, h, (g) => paintCar(g, hero, w, h)),
    )
  );
}

function photoOf(id: string, w: number, h: number, size: PhotoSize): HTMLCanvasElement | null {
  const key = `${id}|${w}|${shell.RS}`;
  return ALBUMS[size].use(key) ?? ask(() => takePhoto(key, id, w, h, size), null);
}

/** The studio stays empty until the car has been composed: the skin's own picture is cropped and on other wheels. */
export function drawSkinThumb(id: string, r: Rect, size: PhotoSize = 'card'): void {
  const { ctx } = shell;
  const photo = photoOf(id, r.w, r.h, size);
  saveAndClip(r, 8);
  if (photo) ctx.drawImage(photo, r.x, r.y, r.w, r.h);
  else {
    const empty = faceSprite(`studio|${r.w}`, r.w, r.h, (g) => paintStudio(g, r.w, r.h));
    ctx.drawImage(empty.cv, r.x, r.y, empty.w, empty.h);
    write(_L('yükleniyor…'), r.x + r.w / 2, r.y + r.h / 2, font(10), INK.grey, 'center');
  }
  ctx.restore();
}
