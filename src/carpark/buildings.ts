/** The houses of the city behind the car park. Each is decided by its seed, and stands on the lower edge of its rectangle. */

import { hexA, lerpCol } from '../core/color';
import type { Rect } from '../core/geometry';
import { evenFall, paintGlow } from '../render/sticker';
import { box, disc, fillPath, line, polygon, strokePath, verticalGradient } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { mrnd } from './geometry';
import type { Sign } from './state';

export const SIGN_COLOURS = ['#ff2d95', '#00d9ff', '#ffd166', '#39ff14'];
const LAMPS = ['#ffd692', '#ffc070', '#9fd4ff', '#ffe9c4'];
const SIGN_W = 11;
/** Only houses taller than this warn aircraft. */
const BEACON_FROM = 92;

/** A row of houses: their colour at the roof and in the haze at the foot, and their windows' spacing and strength. */
export interface Depth {
  roof: string;
  foot: string;
  pitch: number;
  light: number;
}

const pick = <T>(choices: readonly T[], seed: number): T => choices[Math.floor(mrnd(seed) * choices.length)];

export function paintBeacon(x: number, y: number): void {
  paintGlow('#ff4040', x, y, 5, 5, evenFall(0.55));
  disc('#ff7a6a', x, y, 0.9);
}

/** Offices are lit floor by floor in long bands, flats window by window. */
function paintWindows({ x, y, w, h }: Rect, seed: number, { pitch, light }: Depth): void {
  const offices = mrnd(seed + 3) < 0.45;
  const lamp = pick(LAMPS, seed + 4);
  const columns = Math.floor((w - 3) / pitch);
  const left = x + (w - columns * pitch) / 2;
  for (let top = y + 4; top < y + h - 4; top += 1.25 * pitch) {
    const busy = offices ? mrnd(seed + top) ** 2 * 1.1 : 0.34;
    for (let column = 0; column < columns; column++) {
      const room = seed + 3.1 * top + 13.7 * (offices ? column >> 1 : column);
      const colour = offices || mrnd(room + 1) < 0.8 ? lamp : pick(LAMPS, room + 2);
      const glass = mrnd(room) < busy ? hexA(colour, light * (0.4 + 0.6 * mrnd(room + 5))) : 'rgba(150,160,255,0.06)';
      box(glass, left + (column + 0.15) * pitch, top, (offices ? 0.84 : 0.56) * pitch, (offices ? 0.48 : 0.64) * pitch);
    }
  }
}

function paintRoof({ x, y, w, h }: Rect, seed: number, { roof, light }: Depth): void {
  const kind = mrnd(seed + 7);
  const middle = x + w / 2;
  if (kind < 0.3) {
    box(roof, x + 0.16 * w, y - 6, 0.68 * w, 7);
    box(roof, x + 0.32 * w, y - 11, 0.36 * w, 6);
    box(hexA(LAMPS[0], 0.7 * light), x + 0.2 * w, y - 3.5, 0.6 * w, 1);
    line(roof, 1.1, middle, y - 10, middle, y - 24);
    if (h > BEACON_FROM) paintBeacon(middle, y - 24);
  } else if (kind < 0.5) polygon(roof, [x, y + 1, x, y - 0.3 * w, x + w, y, x + w, y + 1]);
  else if (kind < 0.74) {
    const neon = SIGN_COLOURS[mrnd(seed + 8) < 0.5 ? 0 : 1];
    paintGlow(neon, middle, y, 0.8 * w, 9, evenFall(0.4 * light));
    box(hexA(lerpCol(neon, '#ffffff', 0.35), light), x, y, w, 1.2);
  } else {
    box(roof, x + 0.12 * w, y - 4, 0.3 * w, 5);
    box(roof, x + 0.6 * w, y - 2.5, 0.16 * w, 3);
    line(roof, 0.8, x + 0.24 * w, y, x + 0.24 * w, y - 12);
  }
}

/** A front, a narrow side that catches the sky's light, and something on the roof. */
export function paintTower(house: Rect, seed: number, depth: Depth): void {
  const { x, y, w, h } = house;
  const side = 0.18 * w;
  const wall = verticalGradient(y, y + h, [
    [0, depth.roof],
    [1, depth.foot],
  ]);
  box(wall, x, y, w, h);
  box('rgba(150,120,255,0.1)', x + w - side, y, side, h);
  box('rgba(255,190,230,0.16)', x + w - side, y, 0.6, h);
  paintWindows({ x, y, w: w - side, h }, seed, depth);
  paintRoof(house, seed, depth);
}

/** A vertical sign of made-up glyphs on house number `b`. */
export function paintSign(house: Rect, b: number): Sign {
  const { ctx } = shell;
  const left = house.x + 5;
  const right = left + SIGN_W;
  const top = house.y + 8;
  const h = Math.min(house.h - 22, 54);
  const colour = SIGN_COLOURS[b % SIGN_COLOURS.length];
  const tube = lerpCol(colour, '#ffffff', 0.55);
  ctx.save();
  ctx.beginPath();
  ctx.roundRect(left - 1.5, top - 1.5, SIGN_W + 3, h + 3, 2.5);
  fillPath('#090714');
  ctx.shadowColor = colour;
  ctx.shadowBlur = 6 * shell.RS;
  strokePath(colour, 1.2);
  ctx.lineCap = 'round';
  for (let y = top + 4; y < top + h - 7; y += 11) {
    const seed = 7.3 * y + b;
    const stem = left + 3 + 5 * mrnd(seed);
    const bar = y + 3 * Math.floor(3 * mrnd(seed + 1));
    line(tube, 1.1, left + 2.5, bar, right - 2.5, bar);
    line(tube, 1.1, stem, y, stem, y + 6);
    line(tube, 1.1, stem, y + 3, mrnd(seed + 2) < 0.5 ? left + 2.5 : right - 2.5, y + 6.5);
  }
  ctx.restore();
  return { x: left + SIGN_W / 2, y: top + h / 2, r: 0.9 * h, c: colour, ph: 9 * mrnd(b) };
}
