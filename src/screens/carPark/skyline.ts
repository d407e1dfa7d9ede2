/** The night city behind the car park: painted once for each width, then only copied. */

import type { Rect } from '../../core/geometry';
import { bake } from '../../render/bake';
import { box, disc, fillPath, line, radialGradient, standAt, strokePath, verticalGradient } from '../../render/paint';
import { shell } from '../../shell/state';
import { tvkSifirla } from '../../shell/surface';
import { S } from '../../vehicle/state';
import { MLITE } from '../state';
import type { Camera } from './geometry';
import { MEET_HOR, mrnd, offScreen, PARALLAX } from './geometry';
import type { Sign } from './state';
import { MEET } from './state';
import type { Sticker } from './sticker';
import { copyPixels, evenFall, paintGlow, roundGlow, sticker } from './sticker';

/**
 * The layer reaches 14 units below the horizon. Both rows of buildings stand on H, so their feet
 * run down to the layer's lower edge.
 */
const H = MEET_HOR + 14;
const STARS = 60;
const SIGN_COLOURS = ['#ff2d95', '#00d9ff', '#ffd166', '#39ff14'];
const SIGN_W = 13;
const REFLECTION_H = 84;
const TOWER = { red: '#8f3328', shade: '#5c1f1a' };

/** The width and scale that the layer was painted for. */
const painted = { DW: 0, RS: 0 };
/**
 * Runs parallel to MEET.signs: glow `i` belongs to sign `i`, so the two must be rebuilt together.
 */
let signGlows: Sticker[] = [];
let reflection: Sticker | null = null;

function paintSky(width: number): void {
  const night = verticalGradient(0, H, [
    [0, '#05060d'],
    [0.72, '#0c1322'],
    [1, '#151b2e'],
  ]);
  box(night, 0, 0, width, H);
  // The city's own light on the haze; the skylines would vanish without it.
  const cityLight = verticalGradient(0.2 * H, H, [
    [0, 'rgba(70,60,150,0)'],
    [0.55, 'rgba(84,62,150,0.2)'],
    [1, 'rgba(196,92,140,0.42)'],
  ]);
  box(cityLight, 0, 0, width, H);
  // Alpha, x and y come from the seeds 3n, 3n+1 and 3n+2, so no two stars share one of these: star
  // 2 takes 6, 7 and 8.
  for (let n = 0; n < STARS; n++) {
    const colour = `rgba(205,220,255,${(0.14 + 0.4 * mrnd(3 * n)).toFixed(2)})`;
    box(colour, width * mrnd(3 * n + 1), 0.6 * H * mrnd(3 * n + 2), mrnd(5 * n) > 0.9 ? 1.6 : 1, 1);
  }
}

function paintMoon(x: number, y: number): void {
  const halo = radialGradient(x, y, 6, 34, [
    [0, 'rgba(200,215,245,0.35)'],
    [1, 'rgba(200,215,245,0)'],
  ]);
  disc(halo, x, y, 34);
  disc('#e4eaf5', x, y, 11);
  disc('#bcc5d6', x - 4, y + 3, 2.6);
  disc('#bcc5d6', x + 5, y - 4, 1.8);
}

function paintFarSkyline(width: number): void {
  // Starts left of the edge so that a building, not a gap, meets it. The near skyline uses other
  // seed offsets, which keeps the two rows from repeating each other.
  for (let x = -10, b = 0; x < width; b++) {
    const w = 34 + 60 * mrnd(b + 500);
    const h = 26 + 62 * mrnd(b + 700);
    box('#1b1d38', x, H - 12 - h, w, h + 12);
    x += w + 4 + 26 * mrnd(b + 900);
  }
}

/** The red lattice tower, standing on (x, baseY). */
export function meetTower(x: number, baseY: number, scale: number): void {
  const ctx = standAt(x, baseY, scale);
  ctx.lineCap = 'round';
  line(TOWER.red, 3, -22, 0, -4, -120);
  line(TOWER.red, 3, 22, 0, 4, -120);
  // Follows the legs, which narrow from 22 to 4 over 120 units. At 17 units a level the top is
  // level 7.06, so level 7 still gives about 4.15 and the braces end on the legs.
  const halfWidth = (level: number) => 22 - (18 * level) / 7.06;
  for (let level = 0; level < 7; level++) {
    for (const side of [-1, 1]) {
      // Runs from one leg to the opposite one a level higher, so the two sides together make an X.
      line(TOWER.red, 1.3, side * halfWidth(level), -17 * level, -side * halfWidth(level + 1), -17 * (level + 1));
    }
  }
  box(TOWER.shade, -24, -4, 48, 5);
  box(TOWER.shade, -14, -54, 28, 10);
  box(TOWER.shade, -8, -92, 16, 7);
  line(TOWER.red, 2, 0, -120, 0, -150);
  for (let middle = -12; middle <= 12; middle += 4) box('rgba(255,214,140,0.55)', middle - 1, -52, 2, 6);
  paintGlow('#ff4040', 0, -151, 8, 8, evenFall(0.4));
  disc('#ff4040', 0, -151, 1.8);
  ctx.restore();
}

function paintWindows({ x, y, w }: Rect): void {
  for (let wy = y + 7; wy < H - 16; wy += 11) {
    for (let wx = x + 5; wx < x + w - 8; wx += 9) {
      // The seeds come from the window's place, one for being lit and another for the colour. Dark
      // windows are still drawn, only very faintly.
      const lit = mrnd(13.7 * wx + 3.1 * wy) < 0.3;
      const light = mrnd(wx + wy) < 0.15 ? 'rgba(150,205,255,0.55)' : 'rgba(255,214,130,0.42)';
      box(lit ? light : 'rgba(120,140,200,0.045)', wx, wy, 3.4, 5);
    }
  }
}

/** A vertical sign of made-up glyphs on building number `b`. */
function paintSign(building: Rect, b: number): Sign {
  const { ctx } = shell;
  const left = building.x + 8;
  const right = left + SIGN_W;
  const top = building.y + 8;
  // The caller only passes buildings higher than 60, so a sign is higher than 42: a building of 70
  // gets 52, and from 82 on it stays at 64.
  const h = Math.min(building.h - 18, 64);
  const colour = SIGN_COLOURS[b % SIGN_COLOURS.length];
  ctx.beginPath();
  ctx.rect(left - 2, top - 2, SIGN_W + 4, h + 4);
  fillPath('#000');
  strokePath(colour, 1);
  ctx.lineCap = 'round';
  // A full sign of 64 has five glyphs, at 5, 17, 29, 41 and 53 below its top. Seeding by height
  // and building makes them differ.
  for (let y = top + 5; y < top + h - 4; y += 12) {
    const seed = 7.3 * y + b;
    line(colour, 1.6, left + 2, y, right - 2, y + 5 * mrnd(seed) - 2);
    line(colour, 1.6, left + 2 + 6 * mrnd(seed + 1), y + 6, right - 3, y + 3 + 4 * mrnd(seed + 2));
  }
  return { x: left + SIGN_W / 2, y: top + h / 2, r: 0.9 * h, c: colour, ph: 9 * mrnd(b) };
}

function paintNearSkyline(width: number): void {
  // Emptied first, or each repaint would add the same signs again.
  MEET.signs = [];
  for (let x = -20, b = 0; x < width; b++) {
    const w = 52 + 76 * mrnd(b + 51);
    const h = 44 + 88 * mrnd(b + 77);
    const building = { x, y: H - 10 - h, w, h };
    box('#0f1424', x, building.y, w, h + 10);
    box('#090c18', x + w - 5, building.y, 5, h + 10);
    box('rgba(150,165,230,0.16)', x, building.y, w - 5, 1);
    paintWindows(building);
    // Only buildings 1, 4, 7 and so on can carry a sign, and only when they are high enough.
    if (b % 3 === 1 && h > 60) MEET.signs.push(paintSign(building, b));
    x += w + 3 + 18 * mrnd(b + 31);
  }
}

/** The city upside down in the damp asphalt: its lights are smeared into streaks by laying it over itself. */
function reflectionOf(city: HTMLCanvasElement, width: number): Sticker {
  const layers = 12;
  return sticker({ x: 0, y: 0, w: width, h: REFLECTION_H }, (c) => {
    c.save();
    c.globalCompositeOperation = 'lighter';
    // The layers add up, so twelve of them at about 0.14 give 1.7 times the city's brightness
    // where they overlap.
    c.globalAlpha = 1.7 / layers;
    // Turns the city over and flattens it. Its horizon row lands 13.64 units down for layer 0 and
    // at 0 for layer 11, each layer 1.24 higher than the last; that spread makes the streaks.
    c.scale(1, -0.62);
    for (let layer = 0; layer < layers; layer++)
      c.drawImage(city, mrnd(layer) - 0.5, 2 * layer - 22 - MEET_HOR, width, H);
    c.restore();
    // Keeps the streaks only as far as the fade is opaque, so its black never shows. The restore
    // above must come first, or the fade would be flipped and thinned too.
    c.globalCompositeOperation = 'destination-in';
    const fade = verticalGradient(0, REFLECTION_H, [
      [0, 'rgba(0,0,0,0.85)'],
      [0.6, 'rgba(0,0,0,0.45)'],
      [1, 'rgba(0,0,0,0)'],
    ]);
    box(fade, 0, 0, width, REFLECTION_H);
  });
}

export function drawCityReflection(G: Camera): void {
  const shift = PARALLAX.sky * G.cam;
  // Uses the same shift as drawCity, so the lights stay below their buildings. Nothing is drawn
  // until meetBg has made the reflection.
  reflection?.(-shift, MEET_HOR, shift);
}

/** The sky layer for the camera's whole sweep; it is painted again only after a resize. */
export function meetBg(G: Camera): HTMLCanvasElement {
  const { DW, RS } = shell;
  if (MEET.bg && MEET.bgKey && painted.DW === DW && painted.RS === RS) return MEET.bg;
  // Wide enough that the right edge stays covered while G.cam is at most G.pan: a DW of 960 and a
  // sweep of 100.4 give 1069.
  const width = Math.ceil(DW + PARALLAX.sky * G.pan) + 8;
  tvkSifirla(MEET.bg);
  // Painted from back to front. The near skyline also fills MEET.signs, which the glows below are
  // made from.
  MEET.bg = bake(width * RS, H * RS, RS, () => {
    paintSky(width);
    paintMoon(0.79 * width, 44);
    paintFarSkyline(width);
    meetTower(0.6 * width, H - 12, 0.92);
    paintNearSkyline(width);
  });
  MEET.bgKey = `${DW}|${Math.round(G.pan)}`;
  Object.assign(painted, { DW, RS });
  reflection = reflectionOf(MEET.bg, width);
  signGlows = MEET.signs.map(({ c, r }) => roundGlow(c, r, 1));
  return MEET.bg;
}

function flicker({ ph }: Sign): number {
  if (MLITE.statik) return 0.13;
  // The sine is above 0.96 for about 9% of its period, so a sign goes nearly dark for some 0.6 s
  // in every 7 s. The phase keeps the signs out of step.
  const droppedOut = Math.sin(0.9 * S.time + 3 * ph) > 0.96;
  return droppedOut ? 0.02 : 0.1 + 0.08 * Math.sin(9 * S.time + ph);
}

export function drawCity(G: Camera): void {
  const { ctx } = shell;
  const shift = PARALLAX.sky * G.cam;
  // Must come before the loop, as meetBg may replace both the signs and their glows.
  copyPixels(meetBg(G), -shift, 0, shift);
  for (let i = 0; i < MEET.signs.length; i++) {
    const sign = MEET.signs[i];
    if (offScreen(sign.x - shift, 0, sign.r)) continue;
    ctx.globalAlpha = flicker(sign);
    signGlows[i](sign.x - shift, sign.y, shift);
  }
  ctx.globalAlpha = 1;
}
