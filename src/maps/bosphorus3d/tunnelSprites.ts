/** The undersea tunnel's wall, portals and toll sign. Their y runs down to 200, which is the horizon. */

import { mod } from '../../core/math';
import { hash } from '../../render/hash';
import { box, disc, line, polygon, radialGradient, standAt, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { castShadow, shade, stain } from '../pictures/finishes';
import { atNight, b3Sprite } from './pictures';

export const TILE_W = 1100;
export const B3_TUN_H = 340;
export const FLOOR_Y = 200;
const TOP_Y = FLOOR_Y - B3_TUN_H;
export const PORTAL_W = 120;
export const SIGN = { w: 70, h: 80 };
export const NICHE = { w: 150, h: 66 };
export const LAMP_STEP = 132;
export const LAMPS_IN_A_TILE = 8;
const PANEL_W = 88;

const PLAIN = {
  ceiling: '#23282f',
  strips: ['#e8eef6', '#cfd8e2', '#b8c2cc'],
  band: '#30363e',
  glow: 'rgba(255,240,205,0.25)',
  lamp: '#fff2d0',
  core: '',
  /** What a lamp throws on the wall, and in the same colour nothing. */
  wash: ['rgba(255,246,222,0.8)', 'rgba(255,246,222,0)'],
  panel: '#d9dee3',
  panelTop: 'rgba(255,240,210,0.08)',
  joint: '#9aa3ad',
  niche: '#8a939d',
  nicheTop: '#747d87',
};

const UNDERSEA: typeof PLAIN = {
  ceiling: '#0a1a3a',
  strips: ['#3aa0ff', '#5cc4ff', '#2a7fe0'],
  band: '#0f2852',
  glow: 'rgba(40,140,255,0.45)',
  lamp: '#2f8fff',
  core: '#9fd2ff',
  wash: ['rgba(150,210,255,0.85)', 'rgba(150,210,255,0)'],
  panel: '#c4d6e8',
  panelTop: 'rgba(60,140,230,0.12)',
  joint: '#8ea6bf',
  niche: '#6f87a2',
  nicheTop: '#5a7290',
};

type WallColours = typeof PLAIN;
export const wallColours = (undersea: boolean): WallColours => (undersea ? UNDERSEA : PLAIN);

const across = (colour: string | CanvasGradient, y: number, h: number) => box(colour, 0, y, TILE_W, h);

function paintCeiling(c: CanvasRenderingContext2D, colours: WallColours): void {
  across(colours.ceiling, TOP_Y, 100 - TOP_Y);
  // The vault is lined in rings, and brightens towards its lights.
  shade(0, -20, TILE_W, 108, [
    [0, 'rgba(255,255,255,0)'],
    [1, 'rgba(200,220,255,0.1)'],
  ]);
  for (let x = 0; x < TILE_W; x += PANEL_W / 2) {
    box(`rgba(0,0,0,${0.1 * hash(x)})`, x, TOP_Y, PANEL_W / 2, 88 - TOP_Y);
    box('rgba(0,0,0,0.3)', x, TOP_Y, 1, 88 - TOP_Y);
    box('rgba(255,255,255,0.05)', x + 1, TOP_Y, 0.5, 88 - TOP_Y);
  }
  stain(0, -20, TILE_W, 108, 0.1);
  colours.strips.forEach((colour, i) => {
    const y = [46, 64, 80][i];
    c.globalAlpha = 0.16;
    across(colour, y - 4, 10);
    c.globalAlpha = 0.42;
    across(colour, y - 1, 4);
    c.globalAlpha = 1;
    across(colour, y, 2);
  });
  across(colours.band, 88, 12);
}

function paintPanels(colours: WallColours): void {
  across(colours.panel, 100, 70);
  across(colours.panelTop, 100, 24);
  for (let x = 0; x < TILE_W; x += PANEL_W) {
    box(`rgba(20,34,56,${0.06 * hash(x + 1)})`, x, 100, PANEL_W, 34);
    box(`rgba(20,34,56,${0.06 * hash(x + 2)})`, x, 136, PANEL_W, 34);
  }
  shade(0, 100, TILE_W, 70, [
    [0, 'rgba(14,24,44,0.42)'],
    [0.4, 'rgba(14,24,44,0.16)'],
    [0.8, 'rgba(24,26,34,0.2)'],
    [1, 'rgba(34,30,28,0.42)'],
  ]);
}

function paintJoints({ joint }: WallColours): void {
  across(joint, 134, 2);
  across('rgba(255,255,255,0.4)', 136, 0.5);
  for (let x = 0; x < TILE_W; x += PANEL_W) {
    box(joint, x, 100, 2, 70);
    box('rgba(255,255,255,0.35)', x + 2, 100, 0.5, 70);
  }
}

function paintLamp(c: CanvasRenderingContext2D, x: number, { glow, lamp, core, wash }: WallColours): void {
  c.save();
  c.beginPath();
  c.rect(0, 100, TILE_W, 70);
  c.clip();
  standAt(x + 55, 100);
  const fan = radialGradient(0, 0, 4, 62, [
    [0, wash[0]],
    [1, wash[1]],
  ]);
  disc(fan, 0, 0, 62);
  c.restore();
  c.restore();
  box(glow, x + 22, 89, 66, 11);
  box(lamp, x + 30, 92, 50, 5);
  if (core) box(core, x + 34, 93, 42, 2);
}

function paintWalkway(): void {
  across('#7d858e', 170, 18);
  across('#5e656d', 188, 12);
  shade(0, 170, TILE_W, 6, castShadow(0.4));
  across('rgba(255,255,255,0.28)', 187, 1);
  shade(0, 188, TILE_W, 5, castShadow(0.3));
  for (let x = 0; x < TILE_W; x += 55) box('rgba(0,0,0,0.22)', x + 40, 170, 0.5, 30);
  stain(0, 170, TILE_W, 30, 0.22);
  for (let x = 0; x < TILE_W; x += 55) box('#f2b23a', x + 10, 178, 6, 3);
}

/** One canvas for the whole tile would take a slow device longer than a frame. */
const PIECES = 4;
export const PIECE_W = TILE_W / PIECES;

const pieceOfTile = (key: string, colours: WallColours, from: number) =>
  b3Sprite(key, PIECE_W, B3_TUN_H, (c) => {
    c.translate(-from, -TOP_Y);
    paintCeiling(c, colours);
    paintPanels(colours);
    for (let lamp = 0; lamp < LAMPS_IN_A_TILE; lamp++) paintLamp(c, lamp * LAMP_STEP, colours);
    paintJoints(colours);
    stain(0, 100, TILE_W, 70, 0.08);
    box('#2e8a4e', 540, 110, 18, 9);
    box('#e8f4ec', 544, 113, 10, 3);
    paintWalkway();
  });

const tileOf = (key: string, colours: WallColours) =>
  Array.from({ length: PIECES }, (_, i) => pieceOfTile(`${key}|${i}`, colours, i * PIECE_W));

const TILES = { plain: tileOf('tun|k', PLAIN), undersea: tileOf('tun|d', UNDERSEA) };

/** A piece of the wall's tile ("karo"); after the last, they begin again. */
export const b3TunelKaro = (undersea: boolean, piece: number): HTMLCanvasElement =>
  (undersea ? TILES.undersea : TILES.plain)[mod(piece, PIECES)]();

/** All of them, to be painted ahead. */
export const TILE_PIECES = [...TILES.plain, ...TILES.undersea];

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
export const nicheSprite = (undersea: boolean): HTMLCanvasElement => (undersea ? NICHES.undersea : NICHES.plain)();

function paintPortal(c: CanvasRenderingContext2D): void {
  const pick = (night: string, day: string) => (atNight() ? night : day);
  box(pick('#3a414a', '#8f979f'), 30, 0, 90, B3_TUN_H);
  box(pick('#2c3239', '#737b83'), 30, 0, 14, B3_TUN_H);
  for (let y = 10; y < 320; y += 34) {
    box(pick('#4a525c', '#a9b1b8'), 44, y, 76, 3);
    shade(44, y + 3, 76, 7, castShadow(0.22));
  }
  c.translate(0, -TOP_Y);
  shade(30, 56, 14, 26, castShadow(0.4));
  box(pick('#262b31', '#5f666d'), 0, 40, 40, 16);
  box('rgba(255,255,255,0.22)', 0, 40, 40, 1);
  box(pick('#1d2126', '#4d5359'), 30, 176, 90, 24);
  box('rgba(255,255,255,0.16)', 30, 176, 90, 1);
  box('rgba(6,12,22,0.3)', 117, TOP_Y, 3, B3_TUN_H);
  stain(0, TOP_Y, PORTAL_W, B3_TUN_H, 0.24);
  box(pick('#ffd27a', '#c9d0d6'), 4, 56, 30, 3);
}

const ENTRANCE = b3Sprite('portal|0', PORTAL_W, B3_TUN_H, paintPortal);
const EXIT = b3Sprite('portal|1', PORTAL_W, B3_TUN_H, (c) => {
  c.transform(-1, 0, 0, 1, PORTAL_W, 0);
  paintPortal(c);
});

export const b3Portal = (exit: boolean): HTMLCanvasElement => (exit ? EXIT : ENTRANCE)();

/** The sign of the toll lane. */
export const b3HGS = b3Sprite('hgs', SIGN.w, SIGN.h, (c) => {
  const night = atNight();
  line('#5c6b80', 3, 35, 80, 35, 34);
  line('rgba(255,255,255,0.3)', 0.8, 34.3, 80, 34.3, 36);
  if (night) box('rgba(255,170,60,0.25)', 4, 2, 62, 36);
  box(night ? '#ff9a2e' : '#f0821c', 7, 5, 56, 30);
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
