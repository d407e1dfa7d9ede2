/** The moving parts of an upright cylinder whose axis is x 0. */

import { box, fillPath, line, oval, plate, strokePath, tint } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { OUTLINE } from '../style';
import { EXHAUST, INTAKE } from './block';
import { idleFlicker, markBroken, NITRO_FLAME, onThrottle, petrolFlame, tintHotPart } from './combustion';

const VALVE_LIFT = 6;
/** A cylinder flashes while the cosine of its crank's angle is above this. */
const NEAR_THE_TOP = 0.92;

export interface PistonShape {
  w: number;
  h: number;
  /** The upper ring groove, below the crown. */
  groove: number;
  crack: readonly number[];
  paint: () => CanvasGradient;
}

function drawValve(x: number, top: number, lift: number, colour: string): void {
  line(colour, 2.5, x, top - 8, x, top + 2 + lift);
  oval(colour, x, top + 3 + lift, 6, 2.2);
}

/** How far a valve is open, 0..1. The cam turns at half the crank's speed. */
export function valveOpening(camPhase: number, exhaust: boolean): number {
  return Math.max(0, Math.sin(S.crank * 0.5 + camPhase + (exhaust ? 0.8 * Math.PI : 0)));
}

export function drawValves(top: number, camPhase: number): void {
  drawValve(-11, top, VALVE_LIFT * valveOpening(camPhase, false), INTAKE);
  drawValve(11, top, VALVE_LIFT * valveOpening(camPhase, true), EXHAUST);
}

export function drawBore(paint: CanvasGradient, top: number, w: number, h: number): void {
  shell.ctx.beginPath();
  shell.ctx.rect(-w / 2, top, w, h);
  fillPath(paint);
  strokePath(OUTLINE, 1.5);
}

/** How far a rod of this length reaches along the axis when its pin stands `aside` of it. */
export const rodReach = (length: number, aside: number): number => Math.sqrt(Math.max(1, length ** 2 - aside ** 2));

export function drawPiston(shape: PistonShape, top: number, index: number, broken: boolean): void {
  const { ctx } = shell;
  ctx.translate(0, top);
  const half = shape.w / 2;
  plate(shape.paint(), -half, 0, shape.w, shape.h, 4);
  tintHotPart();
  if (S.nosOn) tint('rgb(96,185,255)', 0.25 + 0.15 * Math.abs(Math.sin(30 * S.time + index)));
  // Rectangles leave the piston's path as it is, for the mark of a break.
  box('#0d1119', 2 - half, shape.groove - 0.5, shape.w - 4, 1);
  box('#0d1119', 2 - half, shape.groove + 4.5, shape.w - 4, 1);
  if (broken) markBroken(shape.crack);
  ctx.translate(0, -top);
}

/** The fire between `top` and the piston's crown; `turn` is the cylinder's place in the idle's round. */
export function drawChamber(w: number, top: number, crown: number, angle: number, index: number, turn: number): void {
  if (!S.running) return;
  shell.ctx.beginPath();
  shell.ctx.rect(-w / 2, top, w, Math.max(4, crown - top));
  if (!onThrottle()) tint('rgb(255,180,85)', 0.13 * idleFlicker(index, turn));
  else if (Math.cos(angle) <= NEAR_THE_TOP) return;
  else if (S.nosOn) tint(`rgb(${NITRO_FLAME})`, 0.4 + 0.45 * S.gas);
  else tint(`rgb(${petrolFlame()})`, 0.25 + 0.4 * S.gas + 0.15 * S.boost);
}
