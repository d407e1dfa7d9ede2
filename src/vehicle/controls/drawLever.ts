/** The gear lever in its H gate, or the paddles. */

import type { Point, Rect } from '../../core/geometry';
import { clamp, TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { roundRect } from '../../shell/canvas';
import { fillPath, strokePath } from '../../shell/draw/shapes';
import { boldFont } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { LEVER, paddleMode, paddleRects } from '../controlLayout';
import { gateGeom, gateMidX, gateSlots, gearCol, gearPos, hasNSocket, nearestColumn, slotAt } from '../gate';
import { S, vehicle } from '../state';
import { hAssistOn, hasEff, nearSocket } from './assist';
import { inNeutralBand } from './lever';
import { circle, inscribe, shading } from './pen';

const AMBER = '#ffd166';
const DIM_MARK = '#39465c';
const DIM_TEXT = '#5c6b80';
const GREY = '#8593a8';
const GROOVE = '#0a0d13';
const BALL_R = 20;
/** The ball's centre stands this far above the lever's foot. */
const BALL_RISE = 19;

const slotShading = shading('lever', () => [LEVER.y, LEVER.y + LEVER.h], '#1a2230', '#10151e');
const paddleSpan = () => [0, paddleRects().up.h] as const;
const paddleShading = shading('paddle', paddleSpan, '#1c2636', '#111823');
const grindingPaddleShading = shading('paddleGrind', paddleSpan, '#3a2a1a', '#111823');

function ballShading(): CanvasGradient {
  const gradient = shell.ctx.createRadialGradient(-6, -BALL_RISE - 7, 2, 0, -BALL_RISE, BALL_R);
  gradient.addColorStop(0, '#f4f7fb');
  gradient.addColorStop(0.6, '#aab6c8');
  gradient.addColorStop(1, '#4f5b6e');
  return gradient;
}

function drawPaddle({ x, y, w, h }: Rect, arrow: string, caption: string): void {
  const { ctx } = shell;
  ctx.translate(x, y);
  roundRect(0, 0, w, h, 12);
  fillPath(S.grindFlash > 0 ? grindingPaddleShading() : paddleShading());
  strokePath(DIM_MARK, 1.5);
  inscribe(arrow, w / 2, h / 2 - 7, boldFont(28), '#8fd0ff');
  inscribe(caption, w / 2, h - 12, boldFont(9), GREY, w - 12);
  ctx.translate(-x, -y);
}

function drawPaddles(): void {
  const { up, down } = paddleRects();
  drawPaddle(up, '▲', _L('YUKARI'));
  drawPaddle(down, '▼', _L('AŞAĞI'));

  const x = LEVER.x + LEVER.w / 2;
  const y = LEVER.y + LEVER.h / 2;
  const neutral = S.gear === 'N';
  roundRect(x - 26, y - 22, 52, 44, 8);
  fillPath(GROOVE);
  strokePath(neutral ? DIM_TEXT : AMBER, 1.5);
  inscribe(S.gear, x, y + 1, boldFont(26), neutral ? GREY : AMBER);
}

function drawChannels(): void {
  const { ctx } = shell;
  const { cx, ty, my, by } = gateGeom();
  ctx.beginPath();
  for (let col = 0; col < cx.length; col++) {
    ctx.moveTo(cx[col], slotAt(col, -1) ? ty : my);
    ctx.lineTo(cx[col], slotAt(col, 1) ? by : my);
  }
  ctx.moveTo(cx[0], my);
  ctx.lineTo(cx[cx.length - 1], my);
  strokePath(GROOVE, 13);
  strokePath('#232b38', 7);
}

/** The gate's sockets, with that of the gear engaged lit. */
function drawMarkers(): void {
  const { cx, ty, my, by } = gateGeom();
  for (const { gear, col, row } of gateSlots()) {
    const current = gear === S.gear;
    const y = row < 0 ? ty : by;
    circle(cx[col], y, current ? 4.5 : 3);
    fillPath(current ? AMBER : DIM_MARK);
    // The lever at rest would hide half of its gear's figure, which the ball shows anyway.
    if (current && !vehicle.LEVER_DRAG) continue;
    inscribe(gear, cx[col], y + 15 * row, boldFont(12), current ? AMBER : DIM_TEXT);
  }
  const neutral = S.gear === 'N';
  if (hasNSocket()) {
    circle(gateMidX(), my, 9);
    fillPath(GROOVE);
    strokePath(neutral ? AMBER : DIM_MARK, 1.5);
  }
  // At rest in neutral the ball would cut the letter in half, and shows an N itself.
  if (neutral && !vehicle.LEVER_DRAG) return;
  inscribe('N', gateMidX() + 19, my - 12, boldFont(11), neutral ? AMBER : DIM_TEXT);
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

/** Boot, stick and ball, standing on the origin. */
function drawKnob(): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.ellipse(0, 9, 13, 5, 0, 0, TAU / 2);
  ctx.lineTo(-5, -2);
  ctx.lineTo(5, -2);
  ctx.closePath();
  fillPath('#151a23');
  strokePath('#39465c', 1);

  ctx.beginPath();
  ctx.moveTo(0, 4);
  ctx.lineTo(0, -10);
  strokePath('#aab6c8', 6);

  circle(0, -BALL_RISE, BALL_R);
  fillPath(gradG('leverBall', ballShading));
  strokePath('#1a1f27', 1.5);
  inscribe(S.gear, 0, 1 - BALL_RISE, boldFont(18), '#1a1f27');
}

function takePen(): void {
  const { ctx } = shell;
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  ctx.lineCap = 'round';
}

const traceBox = (): void => roundRect(LEVER.x, LEVER.y, LEVER.w, LEVER.h, 16);

/** The box with its gate, which only another gearbox changes. */
export function drawLeverBox(): void {
  takePen();
  traceBox();
  fillPath(slotShading());
  strokePath('#2c3648', 2);
  if (!paddleMode()) drawChannels();
}

const drawFittings = keptPicture(LEVER, () => {
  takePen();
  if (paddleMode()) drawPaddles();
  else drawMarkers();
});

const drawKeptKnob = keptPicture(
  { x: -BALL_R, y: -BALL_RISE - BALL_R, w: 2 * BALL_R, h: BALL_RISE + BALL_R + 14 },
  () => {
    takePen();
    drawKnob();
  },
);

export function drawLever(): void {
  const { ctx } = shell;
  const grinding = S.grindFlash > 0;
  if (grinding) {
    traceBox();
    strokePath('#ff9f43', 2);
  }
  if (paddleMode()) {
    drawFittings(S.gear, grinding);
    return;
  }
  drawFittings(S.gear, !vehicle.LEVER_DRAG, gateSlots());
  const { x, y } = knobPosition();
  ctx.translate(x, y);
  drawKeptKnob(S.gear);
  ctx.translate(-x, -y);
}
