/** The night city behind the car park: painted once for each width, then only copied. */

import { bake } from '../render/bake';
import type { Sticker } from '../render/sticker';
import { copyPixels, evenFall, paintGlow, roundGlow, sticker } from '../render/sticker';
import { onRelease } from '../shell/cache';
import { box, disc, line, radialGradient, standAt, verticalGradient } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { tvkSifirla } from '../shell/surface';
import { S } from '../vehicle/state';
import { paintBeacon, paintSign, paintTower, SIGN_COLOURS } from './buildings';
import type { Camera } from './geometry';
import { MEET_HOR, mrnd, offScreen, PARALLAX } from './geometry';
import type { Sign } from './state';
import { MEET, MLITE } from './state';

const H = MEET_HOR + 1;
const STARS = 90;
const CLOUDS = 16;
const REFLECTION_H = 64;
/** Where the tower and the moon stand, as shares of the layer's width. The moon hangs below the menu's top bar. */
const TOWER = { at: 0.6, steel: '#ff7a45', shade: '#7a2a24' };
const MOON = { at: 0.71, y: 102, r: 15 };

/** Three rows of houses, far to near: their look, and the least and the further width, height and gap of one. */
// biome-ignore format: one row a line
const ROWS = [
  { seed: 500, w: [16, 24], h: [40, 58], gap: [-4, 8], roof: '#33286a', foot: '#7a3f8c', pitch: 2.6, light: 0.34 },
  { seed: 900, w: [24, 22], h: [52, 74], gap: [4, 34], roof: '#1a1846', foot: '#452a6c', pitch: 3.4, light: 0.66 },
  { seed: 51, w: [38, 34], h: [24, 86], gap: [6, 40], roof: '#0c0e26', foot: '#1e183e', pitch: 4.6, light: 0.9 },
];

/** The width and scale that the layer was painted for. */
const painted = { DW: 0, RS: 0 };
let signGlows: Sticker[] = [];
let reflection: Sticker | null = null;

onRelease('lasting', () => {
  MEET.bg = reflection = null;
});

function paintSky(width: number): void {
  const night = verticalGradient(0, MEET_HOR, [
    [0, '#060818'],
    [0.35, '#141545'],
    [0.66, '#3d2470'],
    [0.88, '#8f3a86'],
    [1, '#e0648a'],
  ]);
  box(night, 0, 0, width, H);
  for (let n = 0; n < STARS; n++) {
    const colour = `rgba(215,225,255,${(0.2 + 0.6 * mrnd(3 * n)).toFixed(2)})`;
    disc(colour, width * mrnd(3 * n + 1), 0.55 * H * mrnd(3 * n + 2), mrnd(5 * n) > 0.9 ? 0.9 : 0.55);
  }
  for (let n = 0; n < CLOUDS; n++) {
    const [x, y] = [(width * (n + mrnd(n + 300))) / CLOUDS, 50 + 80 * mrnd(n + 320)];
    paintGlow('#c77ad8', x, y, 90 + 90 * mrnd(n + 340), 4 + 6 * mrnd(n + 360), evenFall(0.17));
  }
}

function paintMoon(x: number, y: number): void {
  paintGlow('#cdd6ff', x, y, 90, 90, [
    [0, 0.5],
    [0.22, 0.2],
    [0.55, 0.05],
    [1, 0],
  ]);
  const face = radialGradient(x - 4, y - 4, 2, 1.5 * MOON.r, [
    [0, '#fffdf2'],
    [1, '#cfd3ee'],
  ]);
  disc(face, x, y, MOON.r);
  for (let n = 0; n < 7; n++) {
    const r = 3 + 3.5 * mrnd(n + 20);
    paintGlow('#8f96c4', x + 17 * mrnd(n + 1) - 8.5, y + 17 * mrnd(n + 10) - 8.5, r, r, evenFall(0.45));
  }
}

/** The red lattice tower, standing on (x, baseY). */
export function meetTower(x: number, baseY: number, scale: number): void {
  const ctx = standAt(x, baseY, scale);
  paintGlow(TOWER.steel, 0, -56, 50, 100, evenFall(0.3));
  ctx.lineCap = 'round';
  line(TOWER.steel, 2, -22, 0, -4, -120);
  line(TOWER.steel, 2, 22, 0, 4, -120);
  const halfWidth = (level: number) => 22 - (18 * level) / 7.06;
  for (let level = 0; level < 7; level++) {
    for (const side of [-1, 1]) {
      line(TOWER.steel, 0.9, side * halfWidth(level), -17 * level, -side * halfWidth(level + 1), -17 * (level + 1));
    }
  }
  box(TOWER.shade, -24, -4, 48, 5);
  box(TOWER.shade, -14, -54, 28, 10);
  box(TOWER.shade, -8, -92, 16, 7);
  line(TOWER.steel, 1.4, 0, -120, 0, -150);
  for (let middle = -12; middle <= 12; middle += 4) box('#ffe6b0', middle - 1, -52, 2, 6);
  paintBeacon(0, -151);
  ctx.restore();
}

/** How high a house may be here: the city stays low under the moon and before the tower. */
function headroom(x: number, w: number, width: number): number {
  const clearOf = (share: number) => Math.abs(x + w / 2 - share * width) - w / 2;
  return Math.min(52 + 1.4 * Math.max(0, clearOf(MOON.at) - 24), 30 + 2.4 * Math.max(0, clearOf(TOWER.at) - 20));
}

function paintRow(row: (typeof ROWS)[number], width: number, withSigns = false): void {
  for (let x = -20, b = 0; x < width; b++) {
    const seed = row.seed + 17 * b;
    const w = row.w[0] + row.w[1] * mrnd(seed);
    const h = Math.min(row.h[0] + row.h[1] * mrnd(seed + 1), headroom(x, w, width));
    const house = { x, y: MEET_HOR - h, w, h };
    paintTower(house, seed, row);
    if (withSigns && h > 56) MEET.signs.push(paintSign(house, MEET.signs.length));
    x += w + row.gap[0] + row.gap[1] * mrnd(seed + 2);
  }
}

/** The far shore: a line of street lamps, and the glow of shops between them. */
function paintShore(width: number): void {
  box('#0b0a1c', 0, MEET_HOR - 3, width, H);
  for (let x = 4; x < width; x += 13) {
    if (mrnd(x) < 0.3) {
      const colour = SIGN_COLOURS[Math.floor(3 * mrnd(x + 1))];
      paintGlow(colour, x + 6, MEET_HOR - 5, 22, 13, evenFall(0.4));
      box(colour, x + 2, MEET_HOR - 7, 8, 2.6);
    }
    paintGlow('#ffc878', x, MEET_HOR - 5, 4.5, 4.5, evenFall(0.6));
    disc('#fff0cf', x, MEET_HOR - 5, 0.8);
  }
}

function paintCity(width: number): void {
  const [far, middle, near] = ROWS;
  MEET.signs = [];
  paintSky(width);
  paintMoon(MOON.at * width, MOON.y);
  paintRow(far, width);
  paintRow(middle, width);
  meetTower(TOWER.at * width, MEET_HOR - 4, 0.86);
  paintRow(near, width, true);
  paintShore(width);
}

/** The city upside down in the bay, cut into ripples that sway more the nearer they are. */
function reflectionOf(city: HTMLCanvasElement, width: number): Sticker {
  const ripple = 0.8;
  const pixels = city.width / width;
  return sticker({ x: 0, y: 0, w: width, h: REFLECTION_H }, (c) => {
    box('#0d0e26', 0, 0, width, REFLECTION_H);
    for (let y = 0; y < REFLECTION_H; y += ripple) {
      // Each ripple mirrors the shore's lamps as well as the houses above them, which draws the lamps out into streaks.
      const sway = (mrnd(y) - 0.5) * (3 + 0.2 * y);
      c.globalCompositeOperation = 'source-over';
      c.globalAlpha = 0.4 + 0.25 * mrnd(y + 1);
      c.drawImage(city, 0, (MEET_HOR - 8 - 2 * y) * pixels, city.width, 2 * pixels, sway, y, width, ripple);
      c.globalCompositeOperation = 'lighter';
      c.globalAlpha = 0.6 * mrnd(y + 2) * (1 - y / REFLECTION_H) ** 2;
      c.drawImage(city, 0, (MEET_HOR - 6) * pixels, city.width, 2 * pixels, sway, y, width, ripple);
    }
  });
}

export function drawCityReflection(G: Camera): void {
  const shift = PARALLAX.sky * G.cam;
  reflection?.(-shift, MEET_HOR, shift);
}

/** The sky layer for the camera's whole sweep; it is painted again only after a resize. */
export function meetBg(G: Camera): HTMLCanvasElement {
  const { DW, RS } = shell;
  if (MEET.bg && MEET.bgKey && painted.DW === DW && painted.RS === RS) return MEET.bg;
  const width = Math.ceil(DW + PARALLAX.sky * G.pan) + 8;
  tvkSifirla(MEET.bg);
  MEET.bg = bake(width * RS, H * RS, RS, () => paintCity(width));
  MEET.bgKey = `${DW}|${Math.round(G.pan)}`;
  Object.assign(painted, { DW, RS });
  reflection = reflectionOf(MEET.bg, width);
  signGlows = MEET.signs.map(({ c, r }) => roundGlow(c, r, 1));
  return MEET.bg;
}

function flicker({ ph }: Sign): number {
  if (MLITE.statik) return 0.13;
  const droppedOut = Math.sin(0.9 * S.time + 3 * ph) > 0.96;
  return droppedOut ? 0.02 : 0.1 + 0.08 * Math.sin(9 * S.time + ph);
}

export function drawFarCity(G: Camera): void {
  const { ctx } = shell;
  const shift = PARALLAX.sky * G.cam;
  copyPixels(meetBg(G), -shift, 0, shift);
  for (let i = 0; i < MEET.signs.length; i++) {
    const sign = MEET.signs[i];
    signGlows[i].expect();
    if (offScreen(sign.x - shift, 0, sign.r)) continue;
    ctx.globalAlpha = flicker(sign);
    signGlows[i](sign.x - shift, sign.y, shift);
  }
  ctx.globalAlpha = 1;
}
