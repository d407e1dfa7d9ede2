/** One building of a skyline, standing on y 0. Its seed decides its looks, so it comes out alike in every tile. */
import { type Rgb, rgbOf } from '../../core/color';
import { lerp } from '../../core/math';
import { box, polygon, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { sehir2Rnd } from '../hash';
import { type Air, litColour } from './air';

export interface Building {
  x: number;
  w: number;
  h: number;
  /** In the back row. */
  back: boolean;
  /** The haze before it, 0..1. */
  fog: number;
  seed: number;
}

const WALLS = ['#b9bfc4', '#aab3bb', '#c7bead', '#b4a893', '#a0aaa5', '#bfb4a2', '#9aa3ad', '#b58f78'];
const NIGHT_WALLS = ['#232c3f', '#29334a', '#222939', '#2c3546', '#262f40'];
const GLASS = { dark: '#3c5a7c', sky: '#a9cdec' };
const ROOF_GEAR = '#7d858c';
/** Towers from this height on may be floodlit, this far down from the top. */
const CROWN = { from: 62, depth: 15, colours: ['90,200,255', '255,190,110', '255,96,170', '150,130,255'] };
const WINDOW_LIGHTS = { warm: '255,208,128', cool: '200,228,255' };

/** A wall's colour, faded towards the haze by the share `k`. */
export function sehir2Karis(colour: Rgb, k: number, haze: Rgb): Rgb {
  return [lerp(colour[0], haze[0], k), lerp(colour[1], haze[1], k), lerp(colour[2], haze[2], k)];
}

/** What the parts of one building share while it is painted. */
interface Site {
  night: boolean;
  random: () => number;
  fog: number;
  wall: Rgb;
  /** A tower that is all glass. */
  glazed: boolean;
  /** Width of the side that faces away from the light. */
  side: number;
  /** Windows beyond these are not painted. */
  left: number;
  right: number;
  shade(colour: Rgb, light: number): string;
}

function paintWindow(site: Site, x: number, y: number, w: number, h: number, litShare: number): void {
  const { ctx } = shell;
  const pick = site.random();
  const lit = site.night && pick < litShare;
  const brightness = lit ? site.random() : 0;
  if (x + w + 1 < site.left || x - 1 > site.right) return;
  if (!site.night) {
    ctx.globalAlpha = site.glazed ? 0.1 + 0.25 * pick : 0.8;
    box(site.shade(rgbOf(pick < 0.18 ? GLASS.sky : GLASS.dark), 0.45 + 0.4 * pick), x, y, w, h);
  } else if (lit) {
    const light = `rgb(${pick < (site.glazed ? 0.3 : 0.8) * litShare ? WINDOW_LIGHTS.warm : WINDOW_LIGHTS.cool})`;
    const strength = (1 - 0.9 * site.fog) * (0.7 + 0.45 * brightness);
    ctx.globalAlpha = 0.13 * strength;
    box(light, x - 1, y - 1, w + 2, h + 2);
    ctx.globalAlpha = Math.min(1, strength);
    box(light, x, y, w, h);
  } else box('rgba(8,12,26,0.3)', x, y, w, h);
  ctx.globalAlpha = 1;
}

function paintFacade(site: Site, x: number, top: number, w: number, h: number): void {
  const { random, side, wall, glazed, shade } = site;
  const front = w - side;
  const mirror = glazed && !site.night;
  const face = verticalGradient(top, top + h, [
    [0, mirror ? shade(rgbOf(GLASS.sky), 0.6) : shade(wall, 0.92)],
    [1, mirror ? shade(rgbOf(GLASS.dark), 0.6) : shade(wall, 0.6)],
  ]);
  box(face, x, top, w, h);
  box(shade(mirror ? rgbOf(GLASS.dark) : wall, mirror ? 0.4 : 0.12), x + front, top, side, h);

  const storey = random() < 0.5 ? 4 : 4.6;
  const bays = Math.max(2, Math.round((front - 3) / (random() < 0.5 ? 3.4 : 4.4)));
  const bay = (front - 3) / bays;
  const pane = bay * (glazed || random() < 0.3 ? 0.88 : 0.55);
  for (let y = top + 3.5; y + storey <= top + h; y += storey) {
    const litShare = 0.08 + 0.55 * random() ** 3;
    for (let i = 0; i < bays; i++) {
      paintWindow(site, x + 1.5 + (i + 0.5) * bay - pane / 2, y, pane, storey * (glazed ? 0.7 : 0.52), litShare);
    }
    box('rgba(20,32,56,0.2)', x + front + 1, y, side - 2, 0.5 * storey);
  }
  box(shade(wall, 1.15), x - 0.4, top, front + 0.4, 1.2);
  box('rgba(10,18,36,0.22)', x, top + 1.2, w, 0.8);
}

/** Puts a tank, air conditioners, an antenna or a spire on a roof; tells how high above it a lamp belongs. */
function paintRoof({ night, random, shade, wall }: Site, x: number, top: number, w: number, height: number): number {
  const colour = shade(night ? wall : rgbOf(ROOF_GEAR), 0.5);
  const pick = random();
  if (pick < 0.3) {
    box(colour, x + 0.2 * w, top - 4, 7, 4);
    box(colour, x + 0.2 * w + 1, top - 5.5, 5, 2);
  } else if (pick < 0.6) {
    const count = random() < 0.5 ? 2 : 3;
    for (let i = 0; i < count && 10 + 9 * i <= w; i++) box(colour, x + 4 + 9 * i, top - 2.4, 6, 2.4);
  } else if (pick < 0.8 && height > 55) {
    polygon(colour, [x + w / 2 - 1, top, x + w / 2 - 0.3, top - 14, x + w / 2 + 0.3, top - 14, x + w / 2 + 1, top]);
    return 14;
  } else if (height > 70) {
    polygon(colour, [x + 0.3 * w, top, x + 0.5 * w, top - 10, x + 0.7 * w, top]);
    return 10;
  }
  return 1;
}

/** The coloured floodlight on a tower's top storeys. */
function paintCrownLight({ fog }: Site, colour: string, x: number, top: number, w: number): void {
  const wash = verticalGradient(top, top + CROWN.depth, [
    [0, `rgba(${colour},${0.6 - 0.5 * fog})`],
    [1, `rgba(${colour},0)`],
  ]);
  box(wash, x, top, w, CROWN.depth);
  box(`rgba(${colour},${1 - 0.6 * fog})`, x, top, w, 0.9);
}

/** Paints a building with its left wall at `x`, for a slice from `left` to `right`; tells the y of its roof lamp. */
export function paintBuilding(
  { w, h, fog, seed }: Building,
  x: number,
  air: Air,
  night: boolean,
  left: number,
  right: number,
): number {
  const random = sehir2Rnd(seed);
  const walls = night ? NIGHT_WALLS : WALLS;
  const wall = walls[Math.floor(random() * walls.length)];
  const site: Site = {
    night,
    random,
    fog,
    left,
    right,
    wall: night ? sehir2Karis(rgbOf(wall), fog, air.haze) : rgbOf(wall),
    glazed: random() < 0.5 && h > 58,
    side: Math.max(4, w * (0.16 + 0.08 * random())),
    shade: (colour, light) =>
      night
        ? `rgb(${colour.map((value) => Math.round(value * (0.6 + 0.5 * light)))})`
        : litColour(air, colour, light, fog),
  };
  const setBack = random() > 0.62 && h > 45;
  const tierW = setBack ? w * (0.45 + 0.25 * random()) : w;
  const tierH = setBack ? h * (0.14 + 0.12 * random()) : 0;
  const tierX = x + (w - tierW) / 2;
  if (setBack) paintFacade({ ...site, side: (site.side * tierW) / w }, tierX, -h, tierW, tierH + 1);
  paintFacade(site, x, tierH - h, w, h - tierH);
  if (night && h > CROWN.from && seed % 3 !== 0)
    paintCrownLight(site, CROWN.colours[seed % CROWN.colours.length], tierX, -h, tierW);
  return -h - paintRoof(site, tierX, -h, tierW, h);
}
