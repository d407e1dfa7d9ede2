/** The gear lever in its open gate, which is milled from one plate. */

import { grown, type Point } from '../../core/geometry';
import { clamp } from '../../core/math';
import { disc, fillPath, oval, radialGradient, standAt, strokePath, withStops } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { LEVER } from '../../vehicle/controlLayout';
import {
  gateGeom,
  gateMidX,
  gateSlots,
  gearCol,
  gearPos,
  hasNSocket,
  nearestColumn,
  slotAt,
  slotOf,
} from '../../vehicle/gate';
import { hAssistOn, hasEff, inNeutralBand, nearSocket } from '../../vehicle/gateAssist';
import { S, vehicle } from '../../vehicle/state';
import {
  across,
  aslant,
  bezel,
  brush,
  casting,
  down,
  embossed,
  evenly,
  fillRounded,
  ROD,
  screw,
  traceRect,
  within,
} from '../hud/materials';
import { LIGHT, ORANGE, YELLOW } from '../hud/style';

const CORNER = 16;
const CHANNEL_W = 13;
const SOCKET_R = 10;
/** A gear's figure stands this far beyond the end of its channel. */
const FIGURE_GAP = 19;
const BALL_R = 20;
/** The ball's centre stands this far above the lever's foot. */
const BALL_RISE = 19;
const KNOB_AREA = { x: -BALL_R - 8, y: -BALL_RISE - BALL_R - 8, w: 2 * BALL_R + 24, h: BALL_RISE + BALL_R + 30 };
const MARK_AREA = { x: -14, y: -14, w: 28, h: 28 };

/** Cuts the channels, `widen` wider than they are and `drop` lower. */
function cutChannels(paint: string, widen: number, drop: number): void {
  const { cx, ty, my, by } = gateGeom();
  const ctx = standAt(0, drop);
  ctx.lineCap = 'round';
  ctx.beginPath();
  for (let col = 0; col < cx.length; col++) {
    ctx.moveTo(cx[col], slotAt(col, -1) ? ty : my);
    ctx.lineTo(cx[col], slotAt(col, 1) ? by : my);
  }
  ctx.moveTo(cx[0], my);
  ctx.lineTo(cx[cx.length - 1], my);
  strokePath(paint, CHANNEL_W + widen);
  if (hasNSocket()) disc(paint, gateMidX(), my, SOCKET_R + widen / 2);
  ctx.restore();
}

function paintPlate(): void {
  const face = grown(LEVER, -2.5);
  casting('#000', 6, 2, () =>
    fillRounded(LEVER, CORNER, aslant(LEVER, evenly('#f0f4f9', '#7d8898', '#b4bfcd', '#2f3641'))),
  );
  fillRounded(
    face,
    CORNER - 2.5,
    aslant(face, evenly('#4b5462', '#79849a', '#4a5362', '#353c48', '#525c6c', '#2a303a')),
  );
  within(() => brush(face));
  traceRect(face, CORNER - 2.5);
  strokePath('rgba(0,0,0,0.45)', 0.8);
  for (const x of [face.x + 8.5, face.x + face.w - 8.5]) {
    for (const y of [face.y + 8.5, face.y + face.h - 8.5]) screw(x, y, 2.8);
  }
}

/** Where the letter of neutral stands. */
const neutralMark = (): Point => ({
  x: gateMidX() + (hasNSocket() ? 0 : 29),
  y: gateGeom().my - (hasNSocket() ? 21 : 18),
});

/** The plate with its channels and figures, which only another gearbox changes. */
export function paintGate(): void {
  const { cx, ty, by } = gateGeom();
  paintPlate();
  cutChannels('#d3dbe6', 3.4, 0.7);
  cutChannels('#2a303a', 3, -0.3);
  cutChannels('#020305', 0, 0);
  cutChannels('#0e1218', -7, 1.5);
  for (const { gear, col, row } of gateSlots()) {
    const y = row < 0 ? ty : by;
    disc('#39465c', cx[col], y, 2.6);
    embossed(gear, cx[col], y + FIGURE_GAP * row + 0.5, 15, gear === 'R' ? '#ff9d92' : LIGHT);
  }
  const { x, y } = neutralMark();
  embossed('N', x, y, 13, LIGHT);
}

const drawLitFigure = keptPicture(MARK_AREA, () =>
  casting(YELLOW, 6, 0, () => label(S.gear, 0, 0, boldFont(S.gear === 'N' ? 13 : 15), YELLOW)),
);

/** Lights the figure of the gear engaged. A spectator may see a gear that the gate doesn't have. */
function drawEngagedMark(): void {
  const slot = slotOf(S.gear);
  if (!slot && S.gear !== 'N') return;
  const { x, y } = slot ? gearPos(S.gear) : neutralMark();
  if (slot) disc(YELLOW, x, y, 4);
  const ctx = standAt(x, slot ? y + FIGURE_GAP * slot.row + 0.5 : y);
  drawLitFigure(S.gear);
  ctx.restore();
}

/** Where the lever's foot stands: it follows the finger, but only along the gate's channels. */
function knobPosition(): Point {
  const finger = vehicle.LEVER_DRAG;
  if (!finger) return gearPos(S.gear);
  const { cx, ty, my, by } = gateGeom();
  const free = hasEff() === 'N';
  if (inNeutralBand(finger)) {
    const inSocket = hAssistOn() && free && nearSocket(finger);
    return { x: inSocket ? gateMidX() : clamp(finger.x, cx[0], cx[cx.length - 1]), y: my };
  }
  return { x: cx[free ? nearestColumn(finger.x) : gearCol(S.gear)], y: clamp(finger.y, ty, by) };
}

/** A polished ball round the origin, with the gear in its enamel cap. */
function paintBall(): void {
  const { ctx } = shell;
  const steel = withStops(ctx.createRadialGradient(-7, -9, 1, -1, -2, BALL_R + 2), [
    [0, '#ffffff'],
    [0.35, '#d3dbe6'],
    [0.72, '#6f7b8d'],
    [0.9, '#2a313c'],
    [1, '#77849a'],
  ]);
  casting(vehicle.LEVER_DRAG ? YELLOW : 'rgba(0,0,0,0)', 7, 0, () => disc(steel, 0, 0, BALL_R));
  strokePath('#0b0e13', 0.9);
  ctx.translate(0, -1.5);
  bezel(11.6, 12.8);
  disc(radialGradient(0, 5, 0, 16, evenly('#232c3a', '#06080c')), 0, 0, 11.6);
  oval('rgba(255,255,255,0.13)', -1.5, -6, 8, 4, -0.2);
  label(S.gear, 0, 1.2, boldFont(18), S.gear === 'N' ? LIGHT : YELLOW);
}

/** Shadow, collar, stick and ball, standing on the origin. */
const drawKnob = keptPicture(KNOB_AREA, () => {
  const stick = { x: -4, y: -8, w: 8, h: 16 };
  const ferrule = { x: -7, y: -4, w: 14, h: 8 };
  disc(radialGradient(5, -6, 10, 26, evenly('rgba(0,0,0,0.6)', 'rgba(0,0,0,0)')), 5, -6, 26);
  oval('#04060a', 0, 8, 9, 4.5);
  strokePath('#566172', 1);
  fillRounded(stick, 3, across(stick, ROD));
  fillRounded(ferrule, 2.5, across(ferrule, ROD));
  fillPath(down(ferrule, evenly('#000', 'rgba(0,0,0,0.5)', 'rgba(0,0,0,0)')));
  const ctx = standAt(0, -BALL_RISE);
  paintBall();
  ctx.restore();
});

export function drawLever(): void {
  if (S.grindFlash > 0) {
    traceRect(LEVER, CORNER);
    strokePath(ORANGE, 3);
  }
  drawEngagedMark();
  const { x, y } = knobPosition();
  const ctx = standAt(x, y);
  drawKnob(S.gear, !vehicle.LEVER_DRAG);
  ctx.restore();
}
