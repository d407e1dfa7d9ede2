/** The asphalt, the road between the rows, the light poles and the parking lines. */

import { hexA } from '../../core/color';
import { mod } from '../../core/math';
import { keptGradient } from '../../render/bake';
import { box, line, polygon, strokePath, verticalGradient } from '../../render/paint';
import { shell } from '../../shell/state';
import type { Camera } from './geometry';
import { backStep, FRONT_STEP, MEET_BY, MEET_FY, MEET_HOR, offScreen, PARALLAX } from './geometry';
import { drawCityReflection } from './skyline';
import { evenFall, paintGlow, sticker } from './sticker';

/**
 * Screen y of the roadway. The far sidewalk ends at `top` and the near kerb starts at `bottom`,
 * but the painted lines and the centre dashes in drawRoad have fixed y values and must be moved
 * along with these.
 */
const ROAD = { top: 318, bottom: 380 };
const DASH = { length: 34, period: 64 };
const POLES = [0.1, 0.46, 0.84];
const POLE_TOP = 158;
const LAMP_LIGHT = '#ffe2a8';
const SIDEWALK = '#272d3c';
const KERB_LIGHT = 'rgba(255,255,255,0.12)';
const EDGE_LINE = 'rgba(225,232,245,0.3)';
const BOTTOM_SHADE = 110;

const asphalt = keptGradient('meetgz2', () =>
  verticalGradient(MEET_HOR, shell.DH, [
    [0, '#1d2230'],
    [0.35, '#151923'],
    [1, '#0b0d13'],
  ]),
);
/**
 * Both ends are transparent, so the 34 px box that drawGround fills with it shows no edge. It is
 * strongest at 0.2 of its height, about 1 px above the horizon.
 */
const haze = keptGradient('meethz', () =>
  verticalGradient(MEET_HOR - 8, MEET_HOR + 26, [
    [0, 'rgba(84,74,128,0)'],
    [0.2, 'rgba(84,74,128,0.35)'],
    [1, 'rgba(84,74,128,0)'],
  ]),
);
const road = keptGradient('meetyol', () =>
  verticalGradient(ROAD.top, ROAD.bottom, [
    [0, '#12151e'],
    [1, '#1a1e29'],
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
  // Reaches zero at the y where the cone's polygon ends, so the light has no hard lower edge.
  const cone = verticalGradient(POLE_TOP, MEET_BY + 26, [
    [0, hexA(LAMP_LIGHT, 0.2)],
    [0.45, hexA(LAMP_LIGHT, 0.065)],
    [1, hexA(LAMP_LIGHT, 0)],
  ]);
  polygon(cone, [10, 163, 19, 163, 84, MEET_BY + 26, -52, MEET_BY + 26]);
  paintGlow(LAMP_LIGHT, 15, MEET_BY + 14, 78, 12, evenFall(0.2));
  line('#39425a', 2.5, 0, MEET_BY - 6, 0, POLE_TOP);
  line('#39425a', 2, -1, POLE_TOP, 16, POLE_TOP);
  paintGlow(LAMP_LIGHT, 14.5, 161, 24, 24, [
    [0, 0.6],
    [0.3, 0.18],
    [1, 0],
  ]);
  // Painted last, over its own glow, and as wide as the top of the cone: x 10 to 19.
  box('#fff3d0', 10, 159, 9, 4);
});

function drawRoad(G: Camera): void {
  const { DW } = shell;
  box(SIDEWALK, 0, 306, DW, 12);
  box(KERB_LIGHT, 0, 306, DW, 1.5);
  box(road(), 0, ROAD.top, DW, ROAD.bottom - ROAD.top);
  box('rgba(0,0,0,0.4)', 0, 317, DW, 2);
  box(EDGE_LINE, 0, 320, DW, 2);
  box(EDGE_LINE, 0, 376, DW, 2);
  // Starts at or left of the screen's edge so that a dash cut off there is still drawn. If the
  // scroll comes to 150, the remainder is 22 and dashes start at -22, 42, 106 and so on.
  for (let x = -mod(PARALLAX.centreLine * G.cam, DASH.period); x < DW; x += DASH.period) {
    box('rgba(255,196,92,0.5)', x, 347, DASH.length, 2.5);
  }
  box(SIDEWALK, 0, ROAD.bottom, DW, 8);
  box(KERB_LIGHT, 0, ROAD.bottom, DW, 1.5);
}

/** `count` slanted lines, `step` apart, from (x, bottom) up to `top`. */
function drawParkingLines(count: number, x: number, step: number, bottom: number, top: number, slant: number): void {
  const { ctx } = shell;
  // The lines form one path with a single stroke; stroking inside the loop would paint the earlier
  // translucent lines again and brighten them.
  ctx.beginPath();
  for (let k = 0; k < count; k++) {
    ctx.moveTo(x + k * step, bottom);
    ctx.lineTo(x + k * step + slant, top);
  }
  strokePath('rgba(225,232,245,0.2)', 2);
}

/** Everything on the ground that lies behind the back row. */
export function drawGround(G: Camera): void {
  const { DW, DH } = shell;
  const shift = PARALLAX.back * G.cam;
  // This opaque fill must come first: the city's reflection lies on it, and the haze then covers
  // the seam at the horizon.
  box(asphalt(), 0, MEET_HOR, DW, DH - MEET_HOR);
  drawCityReflection(G);
  box(haze(), 0, MEET_HOR - 8, DW, 34);
  box('rgba(255,255,255,0.025)', 0, MEET_HOR + 28, DW, 306 - MEET_HOR - 28);
  drawRoad(G);
  box('rgba(255,255,255,0.03)', 0, 388, DW, DH - 388);
  for (const share of POLES) {
    const x = share * G.BW - shift;
    // The pool of light reaches much further than the pole, so the margin keeps poles that stand
    // just outside the screen.
    if (!offScreen(x, 0, 90)) lightPole(x, 0, shift);
  }
  drawParkingLines(12, 30 - 14 - shift, backStep(G), MEET_BY + 4, MEET_BY - 22, 5);
}

/**
 * These scroll by the full `G.cam`, unlike the back row's lines, which drawGround shifts by
 * `PARALLAX.back`.
 */
export function drawFrontParkingLines(G: Camera): void {
  drawParkingLines(10, 64 - 20 - G.cam, FRONT_STEP, MEET_FY + 5, MEET_FY - 30, 7);
}

/**
 * Darkens only what is already painted, up to 72% at the lower edge, so it has to follow whatever
 * it should cover.
 */
export function shadeBottom(): void {
  box(bottomShade(), 0, shell.DH - BOTTOM_SHADE, shell.DW, BOTTOM_SHADE);
}
