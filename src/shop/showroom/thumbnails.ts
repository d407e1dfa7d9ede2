import { cutOutCar } from '../../carart/background';
import type { Pixels } from '../../carart/pixels/image';
import { mixInto } from '../../carart/pixels/image';
import { drawStockRim, RIM_IN_TYRE } from '../../carart/stockRims';
import type { Surface } from '../../carart/surfaces';
import { fillCircle, readableCopy, rework } from '../../carart/surfaces';
import { monoNow } from '../../core/clock';
import { rgbOf } from '../../core/color';
import { guard } from '../../core/guard';
import { own } from '../../core/json';
import { clamp01 } from '../../core/math';
import { FABR } from '../../garage/factoryColours.data';
import { cache } from '../../shell/cache';
import { slab } from '../../shell/draw/panels';
import { img, imgOk } from '../../shell/images';
import { leftOut } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { CARS, tireRadius } from '../../vehicle/cars';
import { PAINTS } from '../../vehicle/paints.data';
import { currentHero, gyCfg, shopCfgArr, shrunk, skinWornBy } from '../cars/looks';
import type { Thumbnail } from '../state';
import { SHOP_THUMBS } from '../state';
import { ASQ, asqIste, asqUygun, IN_VIEW, PHOTO_H, PHOTO_W } from './photoQueue';
import { ASEC } from './state';

// The cards' small pictures. Composing a car takes too long for a list of them, so nothing here ever does.

const SIZE = { W: PHOTO_W, H: PHOTO_H };
const RETRY_MS = 2000;
const MOST_BUILDS = 3;
/** What the recolouring takes for body: opaque, light and grey enough. `white` is the level that gets the full colour. */
const BODY_PIXEL = { alpha: 40, level: 110, spread: 40, white: 215, brightest: 1.12 };
/** Darker pixels, down to this level, take a share of the colour; else every line would have a grey fringe. */
const FRINGE_LEVEL = 60;

/** Shrunk copies of the big pictures, each with the key of the picture that it was made from. */
export const AS_TC = cache<string, Thumbnail & { key: string }>({ scope: 'lasting' });

/** Recoloured base pictures: the colour ("renk"), when the last of `n` builds was tried, and its result. */
export const AS_TH = cache<string, { rk: string; t: number; n: number; made: Thumbnail | null }>({ scope: 'lasting' });

/** Takes the two-frame token and one of the cycle's builds, if both are there. */
function takeToken(): boolean {
  if (!ASEC.tb || ASQ.bt <= 0 || leftOut()) return false;
  ASEC.tb = 0;
  ASQ.bt--;
  return true;
}

/** Harvests ("hasat") a thumbnail from the car's big picture. */
export function asHasat(car: string): Thumbnail | null {
  const known = AS_TC.get(car);
  const hero = currentHero(car);
  if (!hero?.key) return known?.key === `${car}@${gyCfg(car)}` ? known : null;
  if (known?.key === hero.key || !takeToken()) return known ?? null;
  const cv = guard(shrunk, hero.cv, PHOTO_W, PHOTO_H);
  if (!cv) return null;
  const thumbnail = { cv, ok: true, ...SIZE, key: hero.key };
  AS_TC.set(car, thumbnail);
  return thumbnail;
}

/** The colour of a car's cheap thumbnail; empty for none. */
export function asRenk(car: string): string {
  if (skinWornBy(car)) return '';
  const [paint] = shopCfgArr(car);
  return (paint > 0 && PAINTS[paint]?.c[1]) || (own(FABR, car)?.[0] ?? '');
}

/** Paints ("boya") the white body, keeping its shading; glass, tyres and coloured details stay. */
export function asBoya({ data }: Pixels, colour: string): void {
  const [red, green, blue] = rgbOf(colour);
  for (let at = 0; at < data.length; at += 4) {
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

function buildCheap(car: string, base: HTMLCanvasElement | HTMLImageElement, colour: string): Thumbnail {
  const surface = readableCopy(base, PHOTO_W, PHOTO_H);
  rework(surface, (pixels) => {
    // Without its studio background it matches the harvested pictures beside it.
    cutOutCar(pixels, car, false);
    if (colour) asBoya(pixels, colour);
  });
  asTeker(surface, car);
  return { cv: surface.canvas, ok: true, ...SIZE };
}

/** The base picture to build from, if it has come and this frame has room for a build. */
function takeBase(car: string): HTMLCanvasElement | HTMLImageElement | null {
  const decoded = ASQ.sb.get(car);
  if (decoded) {
    if (ASQ.bt <= 0 || leftOut()) return null;
    ASQ.bt--;
    return decoded;
  }
  if (asqUygun(car)) {
    asqIste(car, IN_VIEW);
    return null;
  }
  const { base } = CARS[car];
  return ASEC.tb && imgOk(base) && takeToken() ? img(base) : null;
}

/** The cheap thumbnail, from the base ("taban") picture. A car in a skin never shows its stock body. */
export function asTaban(car: string): Thumbnail | null {
  if (skinWornBy(car) || !Object.hasOwn(CARS, car)) return null;
  const colour = asRenk(car);
  const known = AS_TH.get(car);
  const sameColour = known?.rk === colour;
  if (sameColour && (known.made || known.n >= MOST_BUILDS || monoNow() - known.t < RETRY_MS)) return known.made;
  const base = takeBase(car);
  if (!base) return known?.made ?? null;
  const made = guard(buildCheap, car, base, colour) ?? null;
  AS_TH.set(car, { rk: colour, t: monoNow(), n: sameColour ? known.n + 1 : 1, made });
  return made;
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
