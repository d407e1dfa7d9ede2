/** The quay, the asphalt, the road between the rows, the light poles and the parking lines. */

import { hexA } from '../core/color';
import { mod } from '../core/math';
import { keptGradient } from '../render/bake';
import { evenFall, paintGlow, sticker } from '../render/sticker';
import { box, line, polygon, strokePath, verticalGradient } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import type { Camera } from './geometry';
import { backStep, FRONT_STEP, MEET_BY, MEET_FY, offScreen, PARALLAX } from './geometry';

const ROAD = { top: 318, bottom: 380 };
const DASH = { length: 34, period: 64 };
const POLES = [0.1, 0.46, 0.84];
const POLE_TOP = 158;
const LAMP_LIGHT = '#ffe2a8';
const SIDEWALK = '#363850';
const KERB_LIGHT = 'rgba(255,255,255,0.12)';
const EDGE_LINE = 'rgba(225,232,245,0.3)';
const BOTTOM_SHADE = 110;
/** The wall between the car park and the bay: the rows of its rail, top and foot, and the length of one stretch. */
const QUAY = { rail: 246, top: 259, foot: 269, stretch: 240 };

const asphalt = keptGradient('meetgz2', () =>
  verticalGradient(QUAY.foot, shell.DH, [
    [0, '#2f2c4c'],
    [0.16, '#23243a'],
    [0.55, '#202236'],
    [1, '#0b0d16'],
  ]),
);
const road = keptGradient('meetyol', () =>
  verticalGradient(ROAD.top, ROAD.bottom, [
    [0, '#151726'],
    [1, '#1f2234'],
  ]),
);
const bottomShade = keptGradient('meetbt', () =>
  verticalGradient(shell.DH - BOTTOM_SHADE, shell.DH, [
    [0, 'rgba(5,6,10,0)'],
    [1, 'rgba(5,6,10,0.72)'],
  ]),
);

/** A pole with its cone and pool of light; the origin lies above its foot, at the top of the screen. */
const lightPole = sticker({ x: -66, y: POLE_TOP - 24, w: 162, h: MEET_BY + 52 - POLE_TOP }, () => {
  const cone = verticalGradient(POLE_TOP, MEET_BY + 26, [
    [0, hexA(LAMP_LIGHT, 0.2)],
    [0.45, hexA(LAMP_LIGHT, 0.065)],
    [1, hexA(LAMP_LIGHT, 0)],
  ]);
  polygon(cone, [10, 163, 19, 163, 84, MEET_BY + 26, -52, MEET_BY + 26]);
  paintGlow(LAMP_LIGHT, 15, MEET_BY + 14, 78, 12, evenFall(0.2));
  line('#0e0f1e', 2.5, 0, MEET_BY - 6, 0, POLE_TOP);
  line('#0e0f1e', 2, -1, POLE_TOP, 16, POLE_TOP);
  paintGlow(LAMP_LIGHT, 14.5, 161, 24, 24, [
    [0, 0.6],
    [0.3, 0.18],
    [1, 0],
  ]);
  box('#fff3d0', 10, 159, 9, 4);
});

/** One stretch of the quay; it overlaps the next a little, so that no seam opens between them. */
const quay = sticker({ x: 0, y: QUAY.rail - 1, w: QUAY.stretch + 2, h: QUAY.foot - QUAY.rail + 8 }, () => {
  const { rail, top, foot, stretch } = QUAY;
  const length = stretch + 2;
  for (let x = 10; x < stretch; x += 20) box('#0d0d1e', x, rail, 1.2, top - rail);
  box('#0d0d1e', 0, rail + 6.5, length, 0.7);
  box('#0d0d1e', 0, rail, length, 1.8);
  box('#a87fb8', 0, rail, length, 0.6);
  box('#1b1a30', 0, top, length, foot - top);
  box('#5a4c78', 0, top, length, 1.4);
  for (let x = 30; x < stretch; x += 60) {
    box('#100f20', x + 29, top + 1.4, 0.8, foot - top - 1.4);
    paintGlow(LAMP_LIGHT, x, foot, 24, 7, evenFall(0.26));
    box('#ffe9bd', x - 2.5, top + 4, 5, 1.3);
  }
});

function drawRoad(G: Camera): void {
  const { DW } = shell;
  box(SIDEWALK, 0, 306, DW, 12);
  box(KERB_LIGHT, 0, 306, DW, 1.5);
  box(road(), 0, ROAD.top, DW, ROAD.bottom - ROAD.top);
  box('rgba(0,0,0,0.4)', 0, 317, DW, 2);
  box(EDGE_LINE, 0, 320, DW, 2);
  box(EDGE_LINE, 0, 376, DW, 2);
  for (let x = -mod(PARALLAX.centreLine * G.cam, DASH.period); x < DW; x += DASH.period) {
    box('rgba(255,196,92,0.5)', x, 347, DASH.length, 2.5);
  }
  box(SIDEWALK, 0, ROAD.bottom, DW, 8);
  box(KERB_LIGHT, 0, ROAD.bottom, DW, 1.5);
}

/** `count` slanted lines, `step` apart, from (x, bottom) up to `top`. */
function drawParkingLines(count: number, x: number, step: number, bottom: number, top: number, slant: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let k = 0; k < count; k++) {
    ctx.moveTo(x + k * step, bottom);
    ctx.lineTo(x + k * step + slant, top);
  }
  strokePath('rgba(225,232,245,0.2)', 2);
}

/** What lies on the ground behind the back row. */
export function drawGround(G: Camera): void {
  const { DW, DH } = shell;
  const shift = PARALLAX.back * G.cam;
  box(asphalt(), 0, QUAY.foot - 1, DW, DH - QUAY.foot + 1);
  for (let x = -mod(shift, QUAY.stretch); x < DW; x += QUAY.stretch) quay(x, 0, shift);
  drawRoad(G);
  for (const share of POLES) {
    const x = share * G.BW - shift;
    if (!offScreen(x, 0, 90)) lightPole(x, 0, shift);
  }
  drawParkingLines(12, 30 - 14 - shift, backStep(G), MEET_BY + 4, MEET_BY - 22, 5);
}

export function drawFrontParkingLines(G: Camera): void {
  drawParkingLines(10, 64 - 20 - G.cam, FRONT_STEP, MEET_FY + 5, MEET_FY - 30, 7);
}

export function shadeBottom(): void {
  box(bottomShade(), 0, shell.DH - BOTTOM_SHADE, shell.DW, BOTTOM_SHADE);
}
