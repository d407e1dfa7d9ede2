import type { PeerComposite } from '../../carart/state';
import type { Surface } from '../../carart/surfaces';
import { fillCircle, pixelsOf, readableSurface } from '../../carart/surfaces';
import type { Rect } from '../../core/geometry';
import { attempt } from '../../core/guard';
import type { Job } from '../../core/job';
import { _L } from '../../i18n/text';
import { comesLater } from '../../shell/ask';
import { cache, onRelease } from '../../shell/cache';
import { withStops } from '../../shell/draw/shapes';
import { write } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { faceSprite } from '../../shell/gradients';
import { paintNow } from '../../shell/paintNow';
import { INK } from '../../shell/palette';
import { Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { freeSoon, newSurface, tvkSifirla, withContext } from '../../shell/surface';
import { copyAt } from '../../shell/uiSprites';
import { asElips } from '../showroom/shadow';
import { skinHero } from '../skinPreview';

// A skin on its car in a small photo studio.

/** The floor line, as a share of the picture's height, and the longest car, as one of its width. */
const FLOOR = 0.76;
const CAR_SHARE = 0.9;
const FLOOR_RGB = '16,17,22';
const PAINTED_ALPHA = 40;

/** The row on which the tyres stand. Only the lower half is read. */
function lowestPaintedRow(picture: HTMLCanvasElement): number {
  const top = picture.height >> 1;
  const copy = readableSurface(picture.width, picture.height - top);
  copy.drawImage(picture, 0, -top);
  const { data, width, height } = pixelsOf(copy);
  tvkSifirla(copy.canvas);
  for (let y = height - 1; y >= 0; y--) {
    for (let x = 0; x < width; x += 2) if (data[4 * (y * width + x) + 3] > PAINTED_ALPHA) return top + y + 1;
  }
  return picture.height;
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

const RADIUS = 8;

/** Once, so that the picture need not be clipped in every frame. */
function roundCorners(g: Surface, w: number, h: number, radius: number): void {
  g.globalCompositeOperation = 'destination-in';
  g.fillStyle = '#000';
  g.beginPath();
  g.roundRect(0, 0, w, h, radius);
  g.fill();
}

/** The car down to its tyres, as large as it stands in the picture. */
function* sizedCar({ cv: small, hi }: PeerComposite, w: number, h: number): Job<HTMLCanvasElement> {
  const car = hi ?? small;
  // Reading the large copy would take longer than a frame.
  const bottom = (attempt(() => lowestPaintedRow(small), small.height) * car.height) / small.height;
  yield;
  const scale = Math.min((CAR_SHARE * w) / car.width, ((FLOOR - 0.06) * h) / bottom);
  const g = newSurface(Math.round(car.width * scale), Math.round(bottom * scale));
  g.imageSmoothingQuality = 'high';
  g.drawImage(car, 0, 0, car.width, bottom, 0, 0, g.canvas.width, g.canvas.height);
  paintNow(g.canvas);
  yield;
  return g.canvas;
}

/** Over its mirror image in the floor and its shadow. */
function paintCar(g: Surface, car: HTMLCanvasElement, w: number, h: number): void {
  const floor = Math.round(FLOOR * h);
  const x = Math.round((w - car.width) / 2);
  g.save();
  g.transform(1, 0, 0, -1, 0, 2 * floor);
  g.globalAlpha = 0.28;
  g.drawImage(car, x, floor - car.height);
  g.restore();
  const fade = g.createLinearGradient(0, floor, 0, floor + 0.55 * car.height);
  g.fillStyle = withStops(fade, [
    [0, `rgba(${FLOOR_RGB},0.15)`],
    [1, `rgb(${FLOOR_RGB})`],
  ]);
  g.fillRect(0, floor, w, h - floor);
  const most = Math.max(2 * shell.RS, 0.035 * car.height);
  withContext(g, () => asElips(w / 2, floor + 1.5 * shell.RS, 0.44 * car.width, most, 0.7, 0.5));
  g.drawImage(car, x, floor - car.height);
}

/** Photos by skin and size. They outlive the composites, of which the cache holds fewer than there are skins. */
const ALBUMS = {
  card: cache<string, HTMLCanvasElement>({ scope: 'menus', limit: 24, free: freeSoon }),
  preview: cache<string, HTMLCanvasElement>({ scope: 'menus', limit: 4, free: freeSoon }),
};
type PhotoSize = keyof typeof ALBUMS;

/** The photos that are being taken: the shop's large picture alone would take a slow device two frames. */
const photos = new Jobs({ oneByOne: true });
onRelease('menus', () => photos.clear());

function* takePhoto(hero: PeerComposite, { w, h }: Rect, keep: (photo: HTMLCanvasElement) => void): Job {
  const [width, height] = [Math.round(w * shell.RS), Math.round(h * shell.RS)];
  const car = yield* sizedCar(hero, width, height);
  const g = newSurface(width, height);
  g.save();
  g.scale(width / w, height / h);
  paintStudio(g, w, h);
  g.restore();
  paintNow(g.canvas);
  yield;
  paintCar(g, car, width, height);
  roundCorners(g, width, height, RADIUS * shell.RS);
  paintNow(g.canvas);
  tvkSifirla(car);
  keep(g.canvas);
}

/** Whether a photo is on its way. It can't be taken before the car has been composed. */
function isTaken(key: string, id: string, r: Rect, size: PhotoSize): boolean {
  if (photos.has(key)) return true;
  const shownWidth = size === 'preview' ? CAR_SHARE * r.w * shell.RS : 0;
  const hero = photos.hasFailed(key) ? null : skinHero(id, shownWidth);
  const keep = (photo: HTMLCanvasElement) => ALBUMS[size].keep(key, photo);
  if (hero) photos.add(key, takePhoto(hero, r, keep));
  return hero !== null;
}

export type Photo = HTMLCanvasElement | null;

/** A skin's photo for `r`. Null until the car has been composed: the skin's own picture is cropped and on other wheels. */
export function skinPhoto(id: string, r: Rect, size: PhotoSize = 'card'): Photo {
  const key = `${id}|${r.w}|${shell.RS}`;
  const known = ALBUMS[size].use(key);
  if (!known && isTaken(key, id, r, size)) {
    photos.hurry(key);
    comesLater();
  }
  return known ?? null;
}

/** Draws a photo on whole pixels, or else the empty studio. */
export function drawSkinPhoto(photo: Photo, r: Rect): void {
  const { ctx } = shell;
  if (photo) {
    copyAt(photo, r);
    return;
  }
  const empty = faceSprite(`studio|${r.w}`, r.w, r.h, (g) => {
    paintStudio(g, r.w, r.h);
    roundCorners(g, r.w, r.h, RADIUS);
  });
  ctx.drawImage(empty.cv, r.x, r.y, empty.w, empty.h);
  write(_L('yükleniyor…'), r.x + r.w / 2, r.y + r.h / 2, font(10), INK.grey, 'center');
}
