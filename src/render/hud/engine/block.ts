/** The casting that the cutaways share. Everything here counts from the cutaway's corner. */

import { clamp01 } from '../../../core/math';
import { roundRect } from '../../../shell/canvas';
import {
  box,
  fillPath,
  line,
  plate,
  polygon,
  standAt,
  strokePath,
  tint,
  trace,
  verticalGradient,
  withStops,
} from '../../../shell/draw/shapes';
import { keptPicture } from '../../../shell/keptPicture';
import { shell } from '../../../shell/state';
import { S, vehicle } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { OUTLINE } from '../style';

export const CUTAWAY = { w: 280, h: 200 };
export const STEEL = '#a8b4c8';
export const EDGE = '#4a5a74';
export const INTAKE = '#8fb8d8';
export const EXHAUST = '#c99a6a';
const OIL_FILM = 'rgba(140,110,40,0.22)';
export const CRACK = '#05070a';

/** All that any engine's standing parts cover. */
const CASTING = { x: -10, y: -30, w: 300, h: 246 };
const GLOWS_FROM = 0.02;
const CRACK_LINE = [46, 8, 78, 46, 62, 84, 96, 122, 84, 156];
const CRACK_LIGHT = [48, 8, 80, 46, 64, 84];
const WIDE_SUMP = [30, 200, 250, 200, 232, 213, 48, 213];

const blockPaint = keptGradient('eng:block', () =>
  verticalGradient(0, CUTAWAY.h, [
    [0, '#667285'],
    [0.5, '#434d5d'],
    [1, '#2a323f'],
  ]),
);
const headPaint = keptGradient('eng:head', () =>
  verticalGradient(0, 22, [
    [0, '#d9584a'],
    [0.3, '#a82a22'],
    [1, '#5c1512'],
  ]),
);

/** The getter of the shading across a bore that is centred on x 0. */
export function borePaint(width: number): () => CanvasGradient {
  return keptGradient(`eng:bore${width}`, () =>
    withStops(shell.ctx.createLinearGradient(-width / 2, 0, width / 2, 0), [
      [0, '#06080c'],
      [0.35, '#27303f'],
      [1, '#06080c'],
    ]),
  );
}

/** The getter of the shading down the crankcase. */
export function crankcasePaint(top: number, bottom: number): () => CanvasGradient {
  return keptGradient(`eng:case${top}`, () =>
    verticalGradient(top, bottom, [
      [0, '#10151f'],
      [1, '#0a0e15'],
    ]),
  );
}

/** 0 up to 98 °C of coolant, 1 from 130 °C. */
export const overheat = (): number => clamp01((S.waterT - 98) / 32);

/** Lets the current path glow with the engine's heat. */
export function heatGlow(): void {
  const hot = overheat();
  if (hot > GLOWS_FROM) tint('rgb(255,58,24)', hot * 0.17 * (1 + Math.sin(5 * S.time) * 0.25 * hot));
}

export function drawBlockCrack(): void {
  if (!S.blockCracked) return;
  trace(CRACK_LINE);
  strokePath(CRACK, 3);
  trace(CRACK_LIGHT);
  strokePath('rgba(255,255,255,0.08)', 1);
  line(CRACK, 2, 78, 46, 108, 60);
}

/** Paints the current path as the engine's block. */
export function paintBlock(): void {
  fillPath(blockPaint());
  heatGlow();
  strokePath(overheat() > 0.5 ? 'rgba(255,110,80,0.8)' : OUTLINE, 2);
  drawBlockCrack();
}

/**
 * Makes the drawer of an engine's standing parts, which differ from car to car.
 * While the block glows with heat they change in every frame, and are not kept.
 */
export function keptCasting(paint: () => void): () => void {
  const drawKept = keptPicture(CASTING, () => {
    shell.ctx.lineCap = 'round';
    paint();
  });
  return () => (overheat() > GLOWS_FROM ? paint() : drawKept(vehicle.CAR, S.blockCracked));
}

/** The block that fills the whole box, with cooling fins at its right. */
export function drawSquareBlock(): void {
  roundRect(0, 0, CUTAWAY.w, CUTAWAY.h, 10);
  paintBlock();
  for (let fin = 0; fin < 6; fin++) box('rgba(90,110,140,0.35)', 278, 23 + 16 * fin, 7, 2);
}

export function drawHead(x: number, y: number, w: number, h: number): void {
  const ctx = standAt(x, y);
  plate(headPaint(), 0, 0, w, h, 6);
  strokePath('#2a0b0a', 1.5);
  ctx.restore();
}

export function drawSump(outline: readonly number[] = WIDE_SUMP): void {
  polygon('#1a212c', outline);
  shell.ctx.closePath();
  strokePath('#2c3648', 1.5);
}

/** A pool of oil: its extent, and the spacing and wave number of its surface's points. */
export interface OilPool {
  x: number;
  w: number;
  level: number;
  bottom: number;
  step: number;
  waves: number;
}

/** The crank whips the oil up, the more the faster it turns. */
export function drawOil(
  pool: OilPool,
  colour = OIL_FILM,
  phase = 0.7 * S.crank,
  height = 1 + Math.min(3, S.rpm / 2200),
): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(pool.x, pool.bottom);
  for (let along = 0; along <= pool.w; along += pool.step) {
    ctx.lineTo(pool.x + along, pool.level + Math.sin(pool.waves * along + phase) * height);
  }
  ctx.lineTo(pool.x + pool.w, pool.bottom);
  fillPath(colour);
}
