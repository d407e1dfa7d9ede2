/** The bridges' towers ("kule") and anchorages. */

import { lerpCol } from '../../core/color';
import { box, fillPath, line, standAt } from '../../shell/draw/shapes';
import { HORIZON, ROAD_H, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { WEDGE } from '../bosphorus/concrete';
import { BOGAZ_FAR_DX, DECK_DROP, SADDLE_HEIGHT } from '../bosphorus/geometry';
import { bogazAnkraj } from '../bosphorus/structures';
import { castShadow, shade, stain } from '../pictures/finishes';
import { SNOW } from '../pictures/mode';
import { B3_KP, b3LedRenk, type Design, paintOf } from './designs';
import { atNight, b3Sprite, bosphorusPictures, lowTier } from './pictures';

const BOTTOM = ROAD_Y + ROAD_H + 10;
const DECK = HORIZON + DECK_DROP;
/** The widest band sticks out this far. */
const OVERHANG = 6;
/** The share of a leg's width that faces the light. */
const FACE = 0.72;
const JOINT_STEP = 44;

const widthOf = (design: Design, near: boolean): number => (near ? design.w : design.wf);
const topOf = (design: Design, near: boolean): number => design.top - (near ? 22 : 4);

function paintBand(colour: string, w: number, overhang: number, y: number, h: number): void {
  shade(0, y + h, w, 12, castShadow(0.3));
  box(colour, -overhang, y, w + 2 * overhang, h);
  box('rgba(6,12,22,0.16)', FACE * w + overhang / 2, y, (1 - FACE) * w + overhang / 2, h);
  box('rgba(255,255,255,0.3)', -overhang, y, w + 2 * overhang, 1);
}

function paintLeg(design: Design, near: boolean): void {
  const [face, shadow, bands] = paintOf(design);
  const w = widthOf(design, near);
  const top = topOf(design, near);
  const k = near ? 1 : 0.78;
  box(near ? face : lerpCol(face, shadow, 0.5), 0, top, w, BOTTOM - top);
  box(shadow, FACE * w, top, (1 - FACE) * w, BOTTOM - top);
  box('rgba(255,255,255,0.22)', FACE * w - 1.5, top, 1.5, BOTTOM - top);
  box('rgba(6,12,22,0.1)', 0, top, 2, BOTTOM - top);
  for (let y = top + 30; !lowTier() && y < DECK; y += JOINT_STEP) {
    box(near ? 'rgba(0,0,0,0.16)' : 'rgba(0,0,0,0.11)', 0, y - 0.5, FACE * w, 1);
    shade(0, y, FACE * w, 16, castShadow(0.05));
    for (let x = 4; x < FACE * w - 3; x += 4) box('rgba(0,0,0,0.16)', x, y + 2, 0.8, 0.8);
  }
  paintBand(bands, w, 6 * k, top + 6, 16);
  if (design.middleBand) paintBand(bands, w, 4 * k, (top + HORIZON) / 2 - 8, 11);
  paintBand(bands, w, 5 * k, HORIZON - 38, 14);
  shade(-OVERHANG, top, w + 2 * OVERHANG, BOTTOM - top, [
    [0.35, 'rgba(20,40,60,0)'],
    [1, 'rgba(20,40,60,0.26)'],
  ]);
  stain(-OVERHANG, top, w + 2 * OVERHANG, BOTTOM - top, 0.13);
}

const legOf = (design: Design, near: boolean) =>
  b3Sprite(`leg|${design.aski}|${near}`, widthOf(design, near) + 2 * OVERHANG, BOTTOM - topOf(design, near), (c) => {
    c.translate(OVERHANG, -topOf(design, near));
    paintLeg(design, near);
  });

/** For each design, the sprites of its far and its near leg. */
export const LEGS = B3_KP.map((design) => [legOf(design, false), legOf(design, true)]);

/** The beam over the road, from the near leg to the far one. */
function drawPortalBeam(towerX: number, design: Design): void {
  const { ctx } = shell;
  const nearX = towerX + design.w / 2;
  const farX = towerX + BOGAZ_FAR_DX + design.wf / 2;
  ctx.beginPath();
  ctx.moveTo(nearX, topOf(design, true) + 6);
  ctx.lineTo(farX, topOf(design, false) + 6);
  ctx.lineTo(farX, topOf(design, false) + 18);
  ctx.lineTo(nearX, topOf(design, true) + 18);
  fillPath(atNight() ? 'rgba(90,102,114,0.85)' : 'rgba(190,200,206,0.9)');
}

function lightLeg(x: number, w: number, top: number, near: boolean, colour: string): void {
  const { ctx } = shell;
  ctx.globalAlpha = near ? 0.85 : 0.6;
  box(colour, x + 3, top + 22, 3, DECK - top - 40);
  box(colour, x + FACE * w - 6, top + 22, 3, DECK - top - 40);
  box(colour, x - 4, top + 20, w + 8, 2);
  ctx.globalAlpha = 0.14;
  box(colour, x - 2, top + 20, FACE * w, DECK - top - 36);
  ctx.globalAlpha = 1;
  box('rgba(255,90,90,0.55)', x + w / 2 - 6, top - 5.5, 12, 11);
}

export function b3Kule(towerX: number, design: Design, near: boolean): void {
  const w = widthOf(design, near);
  const top = topOf(design, near);
  const x = towerX - w / 2 + (near ? 0 : BOGAZ_FAR_DX);
  const leg = LEGS[B3_KP.indexOf(design)][near ? 1 : 0]();
  shell.ctx.drawImage(leg, x - OVERHANG, top, w + 2 * OVERHANG, BOTTOM - top);
  if (near) drawPortalBeam(towerX, design);
  box('#f04a4a', x + w / 2 - 3, top - 2.5, 6, 5);
  if (atNight()) lightLeg(x, w, top, near, b3LedRenk(design));
}

/** A band across the wedge, `y` below its tip. */
function wedgeBand(colour: string, y: number, h: number): void {
  const { ctx } = shell;
  const { heel, toe, height } = WEDGE;
  ctx.beginPath();
  ctx.moveTo((-heel * y) / height, y);
  ctx.lineTo((toe * y) / height, y);
  ctx.lineTo((toe * (y + h)) / height, y + h);
  ctx.lineTo((-heel * (y + h)) / height, y + h);
  fillPath(colour);
}

/** Where the cable's strands end in the wedge, as shares of its toe and of its height. */
// biome-ignore format: a table
const STRANDS = [[0.2, 0.34], [0.12, 0.38], [0.27, 0.3]];

/** The plain bridge's anchorage, dressed in a design's paint. Its long slope faces the span. */
export function b3Ankraj(endX: number, design: Design, facesRight: boolean, near: boolean): void {
  const night = atNight();
  bogazAnkraj(endX, HORIZON, night, lowTier(), facesRight, near);
  const paint = paintOf(design);
  const { toe, height } = WEDGE;
  const s = near ? 1 : 0.72;
  const ctx = standAt(near ? endX : endX + BOGAZ_FAR_DX, DECK - SADDLE_HEIGHT * s, s);
  ctx.scale(facesRight ? 1 : -1, 1);
  ctx.beginPath();
  ctx.moveTo(3, 6);
  ctx.lineTo(toe, height);
  ctx.lineTo(0.7 * toe, height);
  // The concrete's joints and stains show through the paint, and through the snow.
  ctx.globalAlpha = 0.6;
  fillPath(bosphorusPictures.mode === 'w' ? SNOW : paint[1]);
  wedgeBand(paint[2], SADDLE_HEIGHT - 3, 6);
  wedgeBand(paint[2], (SADDLE_HEIGHT + height) / 2, 5);
  ctx.globalAlpha = 1;
  box(paint[2], -19, -13, 38, 5);
  wedgeBand(night ? 'rgba(0,0,0,0.35)' : 'rgba(40,52,60,0.28)', height - 14, 14);
  for (let i = 0; i < (lowTier() ? 1 : STRANDS.length); i++) {
    line(night ? '#8b97a2' : '#3e4c58', 3, 0, -2, STRANDS[i][0] * toe, STRANDS[i][1] * height);
  }
  for (let share = 0.25; !lowTier() && share < 1; share += 0.25) {
    box(night ? 'rgba(0,0,0,0.22)' : 'rgba(0,0,0,0.12)', share * toe - 0.5, share * height, 1, (1 - share) * height);
  }
  ctx.globalAlpha = 0.7;
  if (night) box(b3LedRenk(design), -19, -14, 38, 2);
  ctx.restore();
}
