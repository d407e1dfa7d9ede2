/** The undersea tunnel's wall, portals and toll sign. Their y runs down to 200, which is the horizon. */

import { box, line, polygon, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { castShadow, shade, stain } from '../pictures/finishes';
import { pictureOf } from '../pictures/sheet';
import { B3_TUNEL } from './layers.data';
import { atNight, b3Kat, b3Sprite, seen } from './pictures';

export const TILE_W = 1100;
export const B3_TUN_H = 340;
export const FLOOR_Y = 200;
export const PORTAL_W = 120;
export const SIGN = { w: 70, h: 80 };
export const NICHE = { w: 150, h: 66 };
export const LAMP_STEP = 132;
export const LAMPS_IN_A_TILE = 8;

const PLAIN = {
  ceiling: '#23282f',
  strips: ['#e8eef6', '#cfd8e2', '#b8c2cc'],
  band: '#30363e',
  panel: '#d9dee3',
  niche: '#8a939d',
  nicheTop: '#747d87',
};

const UNDERSEA: typeof PLAIN = {
  ceiling: '#0a1a3a',
  strips: ['#3aa0ff', '#5cc4ff', '#2a7fe0'],
  band: '#0f2852',
  panel: '#c4d6e8',
  niche: '#6f87a2',
  nicheTop: '#5a7290',
};

type WallColours = typeof PLAIN;
export const wallColours = (undersea: boolean): WallColours => (undersea ? UNDERSEA : PLAIN);

/** The wall's tile ("karo"). Until its picture has come, there is only its ceiling and its wall. */
export function drawTile(undersea: boolean): void {
  const colours = wallColours(undersea);
  const tile = b3Kat(B3_TUNEL[Number(undersea)]);
  // It reaches a little beyond its ends, and under the road.
  for (let x = -TILE_W; x <= TILE_W; x += TILE_W) {
    if (tile) shell.ctx.drawImage(pictureOf(tile), x, -B3_TUN_H, TILE_W + 1, B3_TUN_H + 1);
    else {
      box(colours.ceiling, x, -B3_TUN_H, TILE_W, B3_TUN_H);
      box(colours.panel, x, 100 - FLOOR_Y, TILE_W, FLOOR_Y - 100);
    }
  }
}

const STRIP_ROWS = [46, 64, 80];

/**
 * The vault's strips of light between two x. They are drawn into the picture itself: as part of the wall's columns so
 * long a line would show where each begins on a road that leans.
 */
export function drawStrips(undersea: boolean, left: number, right: number, horizon: number): void {
  const { ctx } = shell;
  const { strips } = wallColours(undersea);
  for (let i = 0; i < strips.length && right > left; i++) {
    const y = horizon - FLOOR_Y + STRIP_ROWS[i];
    ctx.globalAlpha = 0.16;
    box(strips[i], left, y - 4, right - left, 10);
    ctx.globalAlpha = 0.42;
    box(strips[i], left, y - 1, right - left, 4);
    ctx.globalAlpha = 1;
    box(strips[i], left, y, right - left, 2);
  }
}

const nicheOf = (key: string, { niche, nicheTop }: WallColours) =>
  b3Sprite(key, NICHE.w, NICHE.h, () => {
    const { w, h } = NICHE;
    box(niche, 0, 0, w, h);
    polygon('rgba(6,12,22,0.34)', [0, 0, 9, 6, 9, h - 5, 0, h]);
    polygon('rgba(255,255,255,0.14)', [w, 0, w - 9, 6, w - 9, h - 5, w, h]);
    polygon('rgba(6,12,22,0.2)', [0, h, 9, h - 5, w - 9, h - 5, w, h]);
    shade(0, 4, w, 30, castShadow(0.4));
    shade(0, 6, w, 14, [
      [0, 'rgba(56,208,112,0.3)'],
      [1, 'rgba(56,208,112,0)'],
    ]);
    stain(0, 0, w, h, 0.18);
    box(nicheTop, 0, 0, w, 4);
    box('#38d070', 4, 4, 142, 2);
    box('rgba(6,12,22,0.3)', 63.5, 21, 26, 20);
    box('#f08a1c', 62, 18, 26, 20);
    box('rgba(255,255,255,0.3)', 62, 18, 26, 1);
    box('#fff', 70, 26.5, 10, 3);
    box('#fff', 73, 23.5, 4, 9);
  });

const NICHES = { plain: nicheOf('cep|k', PLAIN), undersea: nicheOf('cep|d', UNDERSEA) };

/** The recess with the first-aid box. */
export const nicheSprite = (undersea: boolean): HTMLCanvasElement | null =>
  (undersea ? NICHES.undersea : NICHES.plain)();

/** Draws the picture of what stands at an end of the tunnel, on y 0. At the exit it is that of the entrance from behind. */
export function drawAtEnd(key: string, exit: boolean, x: number): void {
  const sheet = b3Kat(key);
  if (!sheet) return;
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x + (exit ? sheet.w : 0), 0);
  if (exit) ctx.scale(-1, 1);
  ctx.drawImage(pictureOf(sheet), 0, -sheet.h, sheet.w, sheet.h + 1);
  ctx.restore();
}

/** The sign of the toll lane. */
export const b3HGS = b3Sprite('hgs', SIGN.w, SIGN.h, (c) => {
  const night = atNight();
  line('#5c6b80', 3, 35, 80, 35, 34);
  line('rgba(255,255,255,0.3)', 0.8, 34.3, 80, 34.3, 36);
  if (night) box('rgba(255,170,60,0.25)', 4, 2, 62, 36);
  box(night ? '#ff9a2e' : seen('#f0821c'), 7, 5, 56, 30);
  const sheen = verticalGradient(5, 35, [
    [0, 'rgba(255,255,255,0.18)'],
    [1, 'rgba(90,30,0,0.14)'],
  ]);
  box(sheen, 7, 5, 56, 30);
  c.strokeStyle = '#fff';
  c.lineWidth = 1.5;
  c.strokeRect(9, 7, 52, 26);
  label('HGS', 35, 16, boldFont(14), '#fff');
  polygon('#fff', [33, 22, 37, 22, 37, 25, 40, 25, 35, 31, 30, 25, 33, 25]);
  if (night) box('#fff6dc', 26, 1, 18, 2);
});
