/** What stands in the sky, painted once for each weather. */

import { TAU } from '../../../core/math';
import { type Stops, withStops } from '../../../shell/draw/shapes';
import { newSurface } from '../../../shell/surface';
import { type Rgb, rgba } from './gradient';
import { kuAtmHash as H } from './noise';

type Context = CanvasRenderingContext2D;

/** A new picture to paint on. */
export const kuAtmKanvas = (w: number, h: number): Context => newSurface(w, h);

function dot(c: Context, paint: string, x: number, y: number, radius: number): void {
  c.fillStyle = paint;
  c.beginPath();
  c.arc(x, y, radius, 0, TAU);
  c.fill();
}

/** A square whose colours run from the radius `inner` outwards. */
function glow(size: number, inner: number, stops: Stops): Context {
  const c = kuAtmKanvas(size, size);
  const middle = size / 2;
  c.fillStyle = withStops(c.createRadialGradient(middle, middle, inner, middle, middle, middle - inner), stops);
  c.fillRect(0, 0, size, size);
  return c;
}

/** Its densest part lies at 58 % of its height. */
const HAZE: readonly (readonly [at: number, alpha: number])[] = [
  [0, 0],
  [0.3, 0.22],
  [0.5, 0.62],
  [0.58, 0.85],
  [0.74, 0.4],
  [1, 0],
];

export function paintHaze(colour: Rgb): HTMLCanvasElement {
  const c = kuAtmKanvas(4, 128);
  c.fillStyle = withStops(
    c.createLinearGradient(0, 0, 0, 128),
    HAZE.map(([at, alpha]) => [at, rgba(colour, alpha)]),
  );
  c.fillRect(0, 0, 4, 128);
  return c.canvas;
}

// biome-ignore format: a table
const SUN: Stops = [
  [0, 'rgba(255,255,250,1)'], [0.045, 'rgba(255,252,236,0.98)'], [0.07, 'rgba(255,244,214,0.55)'],
  [0.22, 'rgba(255,236,196,0.24)'],
  // A halo that faded evenly would show its rim.
  [0.38, 'rgba(255,233,191,0.145)'], [0.56, 'rgba(255,230,187,0.068)'], [0.76, 'rgba(255,228,183,0.018)'], [1, 'rgba(255,226,180,0)'],
];

export const paintSun = (): HTMLCanvasElement => glow(256, 2, SUN).canvas;

// biome-ignore format: a table
const MOONLIGHT: Stops = [[0, 'rgba(210,222,255,0.5)'], [0.3, 'rgba(160,184,236,0.16)'], [1, 'rgba(120,150,220,0)']];
const CRATERS = 7;

export function paintMoon(): HTMLCanvasElement {
  const c = kuAtmKanvas(192, 192);
  c.fillStyle = withStops(c.createRadialGradient(96, 96, 8, 96, 96, 95), MOONLIGHT);
  c.fillRect(0, 0, 192, 192);
  dot(c, 'rgb(233,238,251)', 96, 96, 21);
  for (let i = 0; i < CRATERS; i++)
    dot(c, 'rgba(150,164,196,0.5)', 86 + 22 * H(i, 3), 86 + 22 * H(i, 4), 2 + 3.5 * H(i, 5));
  return c.canvas;
}

/** The tile that stars and city lights repeat on. */
export const TILE = { width: 1024, stars: 512, city: 56 };

interface StarKind {
  count: number;
  seed: number;
  /** Least and greatest brightness and radius. */
  light: readonly [number, number];
  radius: readonly [number, number];
  halo: boolean;
}

export const SMALL_STARS: StarKind = { count: 300, seed: 11, light: [0.25, 0.8], radius: [0.5, 1.3], halo: false };
export const LARGE_STARS: StarKind = { count: 70, seed: 41, light: [0.7, 1], radius: [1.1, 2.1], halo: true };

function starColour(chance: number): Rgb {
  if (chance < 0.2) return [255, 214, 190];
  return chance < 0.5 ? [190, 210, 255] : [236, 240, 255];
}

/** They fade towards the lower edge. */
export function paintStars({ count, seed, light, radius, halo }: StarKind): HTMLCanvasElement {
  const c = kuAtmKanvas(TILE.width, TILE.stars);
  for (let i = 0; i < count; i++) {
    const x = H(i, seed) * TILE.width;
    const y = H(i, seed + 1) ** 0.8 * TILE.stars;
    const fade = Math.min(1, (TILE.stars - y) / (0.32 * TILE.stars));
    const bright = light[0] + (light[1] - light[0]) * H(i, seed + 2);
    const r = radius[0] + (radius[1] - radius[0]) * H(i, seed + 3);
    if (halo) dot(c, `rgba(200,215,255,${0.12 * fade})`, x, y, 3 * r);
    dot(c, rgba(starColour(H(i, seed + 4)), Number((bright * fade).toFixed(3))), x, y, r);
  }
  return c.canvas;
}

const CITY_LIGHTS = 260;

function windowColour(chance: number): string {
  if (chance < 0.5) return 'rgba(255,214,150,0.9)';
  return chance < 0.82 ? 'rgba(255,244,222,0.8)' : 'rgba(150,200,255,0.7)';
}

export function paintCity(): HTMLCanvasElement {
  const c = kuAtmKanvas(TILE.width, TILE.city);
  c.fillStyle = withStops(c.createLinearGradient(0, 18, 0, TILE.city), [
    [0, 'rgba(255,190,110,0)'],
    [1, 'rgba(255,190,110,0.22)'],
  ]);
  c.fillRect(0, 18, TILE.width, TILE.city - 18);
  for (let i = 0; i < CITY_LIGHTS; i++)
    dot(c, windowColour(H(i, 73)), H(i, 71) * TILE.width, TILE.city - 34 * H(i, 72) ** 1.6, 0.7 + 1.1 * H(i, 74));
  return c.canvas;
}

// biome-ignore format: a table
const GAUGE_LIGHT: Stops = [[0, 'rgba(120,255,214,0.95)'], [0.5, 'rgba(70,214,180,0.32)'], [1, 'rgba(40,160,140,0)']];

export const paintGaugeLight = (): HTMLCanvasElement => glow(64, 1, GAUGE_LIGHT).canvas;
