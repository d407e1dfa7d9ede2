/** The city (şehir) of the Karma route: a strip of buildings, baked once for the day and once for the night. */

import { lerpCol } from '../../core/color';
import { mod } from '../../core/math';
import { shell } from '../../shell/state';
import { bake } from '../bake';
import { sehir2Rnd } from '../hash';
import { ikazCiz, type RoofLamp } from '../lights/roofLamps';
import { box, disc, polygon } from '../paint';
import { render } from '../state';

interface Strip {
  picture: HTMLCanvasElement;
  lamps: RoofLamp[];
}

/** The strips for day (gün) and night (gece), and the layout that they were baked for. */
export const SEHIR2 = { gun: null as Strip | null, gece: null as Strip | null, w: 0, h: 0 };

const DAY = {
  night: false,
  seed: 17,
  walls: ['#b9bfc4', '#aab3bb', '#c7bead', '#b4a893', '#a0aaa5', '#bfb4a2', '#9aa3ad'],
  haze: '#dfe8ee',
  backFade: 0.45,
  frontFade: 0.12,
  shade: '#6f7780',
  shadeAlpha: 0.55,
  roofEdge: 'rgba(255,255,255,0.35)',
};
const NIGHT: typeof DAY = {
  night: true,
  seed: 71,
  walls: ['#232c3f', '#29334a', '#222939', '#2c3546', '#262f40'],
  haze: '#141a26',
  backFade: 0.25,
  frontFade: 0.05,
  shade: '#0b0e14',
  shadeAlpha: 0.9,
  roofEdge: 'rgba(255,255,255,0.05)',
};
type Look = typeof DAY;

const PIXELS_PER_UNIT = 2;
const MOST_LAMPS = 48;

/** A wall's colour, faded towards the haze by the share `k`. */
export const sehir2Karis = (colour: string, k: number, haze: string): string => lerpCol(colour, haze, k);

interface Building {
  w: number;
  h: number;
  back: boolean;
  seed: number;
}

/** What the parts of one building share while it is painted. */
interface Site {
  look: Look;
  back: boolean;
  random: () => number;
  fade: number;
  wall: string;
  side: number;
}

function windowColour({ look, back, random }: Site): string | null {
  const pick = random();
  if (!look.night) return pick < 0.18 ? `rgba(235,245,255,${back ? 0.25 : 0.4})` : `rgba(40,55,75,${back ? 0.1 : 0.2})`;
  if (pick < 0.24) return `rgba(255,216,146,${(0.82 + 0.18 * random()).toFixed(2)})`;
  return pick < 0.33 ? `rgba(196,224,255,${(0.66 + 0.3 * random()).toFixed(2)})` : null;
}

function paintFacade(site: Site, x: number, top: number, w: number, h: number): void {
  const { look, random, side } = site;
  const { ctx } = shell;
  box(site.wall, x, top, w, h);
  ctx.globalAlpha = look.shadeAlpha;
  box(sehir2Karis(look.walls[0], site.fade + 0.1, look.shade), x + w - side, top, side, h);
  ctx.globalAlpha = 1;
  box(look.roofEdge, x, top, w, 1.5);

  const paneW = random() < 0.5 ? 3 : 4;
  const paneH = random() < 0.5 ? 4 : 5;
  const gap = random() < 0.5 ? 2 : 3;
  for (let y = 5; y + paneH <= h - 4; y += paneH + 3) {
    for (let left = 3; left + paneW < w - side; left += paneW + gap) {
      const colour = windowColour(site);
      if (colour) box(colour, x + left, top + y, paneW, paneH);
    }
  }
}

/** Puts a tank, air conditioners, an antenna or a spire on a roof; tells how high above it a lamp belongs. */
function paintRoof({ look, random, fade }: Site, x: number, top: number, w: number, height: number): number {
  const colour = look.night ? '#10141c' : sehir2Karis('#7d858c', fade, look.haze);
  const pick = random();
  if (pick < 0.3) {
    box(colour, x + 0.2 * w, top - 5, 7, 5);
    box(colour, x + 0.2 * w + 1, top - 7, 5, 2);
  } else if (pick < 0.6) {
    const count = random() < 0.5 ? 2 : 3;
    for (let i = 0; i < count && 10 + 9 * i <= w; i++) box(colour, x + 4 + 9 * i, top - 3, 6, 3);
  } else if (pick < 0.8 && height > 55) {
    box(colour, x + w / 2 - 0.6, top - 14, 1.2, 14);
    return 14;
  } else if (height > 70) polygon(colour, [x + 0.3 * w, top, x + 0.5 * w, top - 10, x + 0.7 * w, top]);
  return 3;
}

/** Paints a building standing on `ground`; tells the y of its roof lamp. */
function paintBuilding(look: Look, { w, h, back, seed }: Building, x: number, ground: number): number {
  const random = sehir2Rnd(seed);
  const fade = back ? look.backFade : look.frontFade;
  const wall = sehir2Karis(look.walls[Math.floor(random() * look.walls.length)], fade, look.haze);
  const site = { look, back, random, fade, wall, side: Math.max(4, w * (0.16 + 0.08 * random())) };
  const setBack = random() > 0.62 && h > 45;
  const tierW = setBack ? w * (0.45 + 0.25 * random()) : w;
  const tierH = setBack ? h * (0.14 + 0.12 * random()) : 0;
  const tierX = x + (w - tierW) / 2;
  const top = ground - h;
  paintFacade(site, x, top + tierH, w, h - tierH);
  if (setBack) paintFacade(site, tierX, top, tierW, tierH + 1);
  return top - paintRoof(site, tierX, top, tierW, h);
}

/** Room above the strip's nominal height, for the antennas and spires of its tallest buildings. */
const HEADROOM = 16;

/** Bakes (pişir) a strip that is twice `W` wide and tiles without a seam. */
export function sehir2Pisir(night: boolean, W: number, H: number): Strip {
  const look = night ? NIGHT : DAY;
  const span = 2 * W;
  const random = sehir2Rnd(look.seed);
  const lamps: RoofLamp[] = [];
  const tallest = { h: 0, x: 0, y: 0 };

  const paintRow = (back: boolean) => {
    for (let x = back ? 8 : -10; x < span; ) {
      const w = back ? 24 + 40 * random() : 30 + 52 * random();
      const h = back ? 34 + 0.55 * H * random() : 26 + (H - 30) * random();
      const building = { w, h, back, seed: Math.floor(random() * 1e9) };
      const y = paintBuilding(look, building, x, H);
      if (x + w > span) paintBuilding(look, building, x - span, H);
      if (x < 0) paintBuilding(look, building, x + span, H);
      if (night && !back) {
        if (h > H / 2 && lamps.length < MOST_LAMPS)
          lamps.push({ x: x + w / 2, y, ph: ((building.seed % 997) / 997) * 3.1 });
        if (h > tallest.h) Object.assign(tallest, { h, x: x + w / 2, y });
      }
      x += w + (back ? 6 + 20 * random() : 2 + 14 * random());
    }
  };
  const picture = bake(span * PIXELS_PER_UNIT, (H + HEADROOM) * PIXELS_PER_UNIT, PIXELS_PER_UNIT, (c) => {
    c.translate(0, HEADROOM);
    paintRow(true);
    paintRow(false);
    if (night && (!render.ISIK_ON || lamps.length === 0)) disc('rgba(255,70,60,0.95)', tallest.x, tallest.y - 1, 1.6);
  });
  return { picture, lamps };
}

/** Draws the skyline, `H` high and scrolled by `offset`. */
export function sehir2Ciz(offset: number, horizon: number, night: boolean, H: number): void {
  const W = Math.round(shell.DW);
  if (SEHIR2.w !== W || SEHIR2.h !== H) Object.assign(SEHIR2, { gun: null, gece: null, w: W, h: H });
  const kind = night ? 'gece' : 'gun';
  SEHIR2[kind] ??= sehir2Pisir(night, W, H);
  const { picture, lamps } = SEHIR2[kind];

  const span = 2 * W;
  const left = -mod(offset, span);
  const top = horizon - H + 2;
  const first = left > -(render.MSN3_BGL + render.FOVL) ? left - span : left;
  for (let x = first; x < shell.DW + render.FOVR; x += span) {
    shell.ctx.drawImage(picture, x, top - HEADROOM, span, H + HEADROOM);
  }
  ikazCiz(lamps, left, top, span);
}
