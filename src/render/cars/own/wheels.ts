/** The own car's wheels: tyre, brake, a rim that blurs with speed, and snow chains. */

import { kaliperTeker } from '../../../carart/calipers/drawing';
import { TYRE_DISC_MARGIN } from '../../../carart/ownCar';
import type { SpriteSet, WheelGeo } from '../../../carart/state';
import { drawCentred } from '../../../carart/surfaces';
import { clamp, clamp01, TAU } from '../../../core/math';
import { bodyVar } from '../../../garage/variants';
import { disc, standAt, strokePath } from '../../../shell/draw/shapes';
import { ART_SCALE } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { WHEEL_R } from '../../../vehicle/constants';
import { S } from '../../../vehicle/state';
import { kfxFront } from '../../fx/skins/lift';
import { KFX_Q } from '../../fx/state';
import { TSUS } from '../../state';
import { wheelBlurGate, wheelSpokes } from '../spokes';

export const REAR = 0;
export const FRONT = 1;

/** The most that a rim is smeared, rad; and how fast full wheelspin turns it, rad/s. */
const WIDEST_SWEEP = 1.6;
const SPIN_RATE = 40;
/** A rim with no more spokes than this leaves ghosts behind; one with more is averaged into a disc. */
const FEW_SPOKES = 5;
const GHOST_ALPHA = 0.38;
const CHAIN_DASH = [3, 5];
const CHAIN_LINKS = 6;

const isDriven = (C: Car, wheel: number): boolean => C.drive !== (wheel === FRONT ? 'rwd' : 'fwd');

export const wheelAngle = (C: Car, wheel: number): number =>
  isDriven(C, wheel) ? S.wheelAngD + S.spinAng : S.wheelAng;

/** A hub in the car's frame, lifted by the suspension. */
export const hubX = (C: Car, { cx }: WheelGeo): number => (cx - C.ox) * ART_SCALE;
const hubY = (C: Car, { cy }: WheelGeo, wheel: number): number =>
  (cy - C.oy) * ART_SCALE - (wheel === FRONT ? TSUS.f : TSUS.r);

/** The angle by which a wheel turns in this frame. */
function sweepOf(C: Car, wheel: number): number {
  const rolling = S.lockup ? 0 : Math.abs(S.speed) / WHEEL_R;
  const rate = isDriven(C, wheel) ? Math.abs(rolling * (1 - 0.92 * S.dragVis)) + SPIN_RATE * S.spinVis : rolling;
  return Math.min(WIDEST_SWEEP, rate * shell.FDT);
}

/** How many older copies of a rim are drawn with it. */
export function blurCopies(variant: number, sweep: number, effects: number): number {
  if (sweep < wheelBlurGate(variant)) return 0;
  return wheelSpokes(variant) > FEW_SPOKES ? clamp(effects, 1, 2) : Math.min(effects, sweep < 0.8 ? 1 : 2);
}

function drawRim(picture: CanvasImageSource, x: number, y: number, radius: number, angle: number, sweep: number): void {
  const variant = bodyVar('wheels');
  const spokes = wheelSpokes(variant);
  const copies = blurCopies(variant, sweep, shell.EQN);
  const averaged = spokes > FEW_SPOKES;
  // Beyond half a spoke in a frame the rim would seem to turn backwards: it is smeared over a whole one.
  const span = averaged && sweep >= Math.PI / spokes ? TAU / spokes : sweep;
  const step = span / (copies + 1);
  const ctx = standAt(x, y);
  const opacity = ctx.globalAlpha;
  for (let age = copies; age >= 0; age--) {
    ctx.globalAlpha = opacity * (averaged ? 1 / (copies - age + 1) : age > 0 ? GHOST_ALPHA : 1);
    ctx.rotate(age === copies ? angle - step * copies : step);
    drawCentred(ctx, picture, 0, 0, radius);
  }
  ctx.restore();
}

/** Hot brakes behind a rim that has no gaps to show them through. */
function drawBrakeHeat(x: number, y: number, tyre: number): void {
  const heat = clamp01((S.brakeT - 100) / 160);
  if (heat <= 0.05) return;
  const { ctx } = shell;
  const { round } = Math;
  const glow = `rgba(${round(70 + 185 * heat)},${round(74 - 15 * heat)},${round(84 - 35 * heat)},${(0.62 * heat).toFixed(2)})`;
  disc(glow, x, y, 0.44 * tyre);
  if (heat <= 0.2) return;
  ctx.beginPath();
  ctx.arc(x, y, 0.4 * tyre, 0, TAU);
  strokePath(`rgba(255,${round(130 - 70 * heat)},50,${0.3 + 0.45 * heat})`, 1.6);
}

/** Where a wheel turns, in the car's frame. The next call overwrites the result. */
export function hubPlace(C: Car, geometry: WheelGeo, wheel: number): Readonly<typeof KFX_Q> {
  KFX_Q.x = hubX(C, geometry);
  KFX_Q.y = hubY(C, geometry, wheel);
  if (wheel === FRONT) kfxFront(KFX_Q.x, KFX_Q.y);
  return KFX_Q;
}

function drawChains(C: Car, x: number, y: number, angle: number): void {
  const steel = 'rgba(200,210,222,0.9)';
  const ctx = standAt(x, y);
  ctx.rotate(angle);
  ctx.setLineDash(CHAIN_DASH);
  ctx.beginPath();
  ctx.arc(0, 0, (C.wr - 14) * ART_SCALE, 0, TAU);
  strokePath(steel, 2);
  ctx.beginPath();
  for (let link = 0; link < CHAIN_LINKS; link++) {
    ctx.moveTo(4, 0);
    ctx.lineTo((C.wr - 10) * ART_SCALE, 0);
    ctx.rotate(TAU / CHAIN_LINKS);
  }
  ctx.stroke();
  ctx.restore();
}

export function drawOwnWheel(C: Car, sprites: SpriteSet, wheels: readonly WheelGeo[], wheel: number): void {
  const { ctx } = shell;
  const geometry = wheels[wheel];
  const { x, y } = hubPlace(C, geometry, wheel);
  const angle = wheelAngle(C, wheel);
  const tyre = sprites.tires[wheel];
  const rim = sprites.rims[wheel];
  const caliper = sprites.kals[wheel];

  if (tyre) drawCentred(ctx, tyre.cv, x, y, tyre.r * ART_SCALE);
  const holed = kaliperTeker(sprites, wheel, geometry, ART_SCALE, x, y, C);
  if (rim) drawRim((holed ?? rim).cv, x, y, rim.r * ART_SCALE, angle, sweepOf(C, wheel));
  if (caliper) drawCentred(ctx, caliper.cv, x, y, caliper.r * ART_SCALE);
  if (!holed) drawBrakeHeat(x, y, (geometry.rT + TYRE_DISC_MARGIN) * ART_SCALE);
  if (S.chain) drawChains(C, x, y, angle);
}
