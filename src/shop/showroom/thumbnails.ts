import { cutOutOtherCar } from '../../carart/background';
import type { Pixels } from '../../carart/pixels/image';
import { mixInto } from '../../carart/pixels/image';
import { drawStockRim, RIM_IN_TYRE } from '../../carart/stockRims';
import type { Surface } from '../../carart/surfaces';
import { fillCircle, pixelsOf, readableCopy } from '../../carart/surfaces';
import { monoNow } from '../../core/clock';
import { rgbOf } from '../../core/color';
import { report } from '../../core/guard';
import type { Job } from '../../core/job';
import { own } from '../../core/json';
import { clamp01 } from '../../core/math';
import { FABR } from '../../garage/factoryColours.data';
import { cache, onRelease } from '../../shell/cache';
import { slab } from '../../shell/draw/panels';
import { img, imgOk } from '../../shell/images';
import { paintNow } from '../../shell/paintNow';
import { Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { CARS, tireRadius } from '../../vehicle/cars';
import { PAINTS } from '../../vehicle/paints.data';
import { currentHero, gyCfg, shopCfgArr, shrunk, skinWornBy } from '../cars/looks';
import type { Thumbnail } from '../state';
import { SHOP_THUMBS } from '../state';
import { ASQ, asqIste, asqUygun, IN_VIEW, PHOTO_H, PHOTO_W } from './photoQueue';

// The cards' small pictures, built between frames. Composing a car takes too long for a list of them, so nothing here ever does.

const SIZE = { W: PHOTO_W, H: PHOTO_H };
const RETRY_MS = 2000;
const MOST_BUILDS = 3;
/** What the recolouring takes for body: opaque, light and grey enough. `white` is the level that gets the full colour. */
const BODY_PIXEL = { alpha: 40, level: 110, spread: 40, white: 215, brightest: 1.12 };
/** Darker pixels, down to this level, take a share of the colour; else every line would have a grey fringe. */
const FRINGE_LEVEL = 60;
const PAINTED_IN_A_STEP = 8000;

/** Shrunk copies of the big pictures, each with the key of the picture that it was made from. */
export const AS_TC = cache<string, Thumbnail & { key: string }>({ scope: 'lasting' });

/** Recoloured base pictures: the colour ("renk"), when the last of `n` builds was tried, and its result. */
export const AS_TH = cache<string, { rk: string; t: number; n: number; made: Thumbnail | null }>({ scope: 'lasting' });

/** The pictures that are being built, by car: one after another, as each may hold large ones, and at most one in two frames. */
const builds = new Jobs({ oneByOne: true, apartMs: 33 });
onRelease('menus', () => builds.clear());

function want(car: string, build: (car: string) => Job): void {
  if (!builds.has(car)) builds.add(car, build(car));
}

function* harvest(car: string): Job {
  const hero = currentHero(car);
  if (!hero?.key) return;
  const cv = shrunk(hero.cv, PHOTO_W, PHOTO_H);
  paintNow(cv);
  yield;
  AS_TC.set(car, { cv, ok: true, ...SIZE, key: hero.key });
}

/** The thumbnail harvested ("hasat") from the car's big picture. */
export function asHasat(car: string): Thumbnail | null {
  const known = AS_TC.get(car);
  const hero = currentHero(car);
  if (!hero?.key) return known?.key === `${car}@${gyCfg(car)}` ? known : null;
  if (known?.key !== hero.key) want(car, harvest);
  return known ?? null;
}

/** The colour of a car's cheap thumbnail; empty for none. */
export function asRenk(car: string): string {
  if (skinWornBy(car)) return '';
  const [paint] = shopCfgArr(car);
  return (paint > 0 && PAINTS[paint]?.c[1]) || (own(FABR, car)?.[0] ?? '');
}

/** Paints ("boya") the white body in some of the pixels, keeping its shading; glass, tyres and coloured details stay. */
function asBoya({ data }: Pixels, colour: string, from: number, to: number): void {
  const [red, green, blue] = rgbOf(colour);
  for (let at = 4 * from; at < 4 * to; at += 4) {
    const r = data[at];
    const g = data[at + 1];
    const b = data[at + 2];
    const level = (r + g + b) / 3;
    const spread = Math.max(r, g, b) - Math.min(r, g, b);
    if (data[at + 3] < BODY_PIXEL.alpha || level < FRINGE_LEVEL || spread > BODY_PIXEL.spread) continue;
    const shade = Math.min(BODY_PIXEL.brightest, level / BODY_PIXEL.white);
    const share = clamp01((level - FRINGE_LEVEL) / (BODY_PIXEL.level - FRINGE_LEVEL));
    mixInto(data, at, red * shade, green * shade, blue * shade, share);
  }
}

/** Paints the stock wheels ("teker") on a picture of a car that fills the surface. */
export function asTeker(g: Surface, car: string): void {
  const C = CARS[car];
  const scale = g.canvas.width / C.W;
  C.wheels.forEach(([x, y], wheel) => {
    const tyre = tireRadius(C, wheel) * scale;
    fillCircle(g, x * scale, y * scale, tyre, '#121418');
    drawStockRim(g, x * scale, y * scale, RIM_IN_TYRE * tyre, car);
  });
}

type Base = HTMLCanvasElement | HTMLImageElement | ImageBitmap;

function* cheapPicture(car: string, base: Base, colour: string): Job<Thumbnail> {
  const surface = readableCopy(base, PHOTO_W, PHOTO_H);
  const pixels = pixelsOf(surface);
  yield;
  // Without its studio background it matches the harvested pictures beside it.
  yield* cutOutOtherCar(pixels, car, false);
  const count = pixels.width * pixels.height;
  for (let from = 0; colour && from < count; from += PAINTED_IN_A_STEP) {
    yield;
    asBoya(pixels, colour, from, Math.min(from + PAINTED_IN_A_STEP, count));
  }
  yield;
  surface.putImageData(pixels, 0, 0);
  asTeker(surface, car);
  return { cv: surface.canvas, ok: true, ...SIZE };
}

/** The base picture to build from. Asking has it brought. */
function baseOf(car: string): Base | null {
  const decoded = ASQ.sb.get(car);
  if (decoded) return decoded;
  if (asqUygun(car)) {
    asqIste(car, IN_VIEW);
    return null;
  }
  const { base } = CARS[car];
  return imgOk(base) ? img(base) : null;
}

function* buildCheap(car: string): Job {
  const base = baseOf(car);
  if (!base) return;
  const colour = asRenk(car);
  const known = AS_TH.get(car);
  let made: Thumbnail | null = null;
  try {
    made = yield* cheapPicture(car, base, colour);
  } catch (error) {
    report(error);
  }
  AS_TH.set(car, { rk: colour, t: monoNow(), n: known?.rk === colour ? known.n + 1 : 1, made });
}

/** The cheap thumbnail, from the base ("taban") picture. A car in a skin never shows its stock body. */
export function asTaban(car: string): Thumbnail | null {
  if (skinWornBy(car) || !Object.hasOwn(CARS, car)) return null;
  const known = AS_TH.get(car);
  const done = known && (known.made || known.n >= MOST_BUILDS || monoNow() - known.t < RETRY_MS);
  if (!(done && known.rk === asRenk(car)) && baseOf(car)) want(car, buildCheap);
  return known?.made ?? null;
}

/** The best thumbnail there is. */
export function asThumb(car: string): Thumbnail | null {
  const composed = SHOP_THUMBS.get(car);
  return composed && composed.cfg === gyCfg(car) ? composed : (asHasat(car) ?? asTaban(car));
}

/** Draws a car's picture ("resim"), or a car's outline while there is none. */
export function asResim(car: string, x: number, y: number, w: number, h: number): void {
  const thumbnail = asThumb(car);
  if (thumbnail) {
    shell.ctx.drawImage(thumbnail.cv, x, y, w, h);
    return;
  }
  slab(x + 0.14 * w, y + 0.46 * h, 0.72 * w, 0.26 * h, 0.1 * h, '#1f2633');
  slab(x + 0.32 * w, y + 0.3 * h, 0.34 * w, 0.22 * h, 0.08 * h, '#1f2633');
}
