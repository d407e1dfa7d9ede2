/** The water ("su") under a bridge, and the moon ("ay") in it. */

import type { Rgb } from '../../core/color';
import type { Job } from '../../core/job';
import { clamp01, lerp } from '../../core/math';
import { fovInvX } from '../../render/camera';
import { seededRandom } from '../../render/hash';
import { MOON } from '../../render/world/sky/moon';
import { box, oval } from '../../shell/draw/shapes';
import { HORIZON } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { moonlit, USUAL_TINTS } from '../pictures/mode';
import { tint } from '../pictures/sheet';
import { beginLight, endLight } from './lights';
import { atOnce, canvasOf, drawRepeated, type Sprite } from './sprites';
import { ink, type Span, stage } from './stage';

/** The water reaches so far above the horizon, and is so high in all. */
const SU_TOP = 40;
const SU_H = 440;

/** Channels of 0..1: in the haze, a little nearer, at the horizon, and in the deep. */
type WaterColours = readonly [Rgb, Rgb, Rgb, Rgb];

// biome-ignore format: a table
export const SEA: WaterColours = [[0.55, 0.69, 0.76], [0.31, 0.52, 0.63], [0.24, 0.45, 0.58], [0.14, 0.32, 0.45]];

/** The water's colour ("renk") `r` units below the horizon. */
function suRenk([haze, far, near, deep]: WaterColours, r: number): string {
  const mix = (from: Rgb, to: Rgb, share: number) =>
    `rgb(${from.map((channel, i) => Math.round(255 * lerp(channel, to[i], share)))})`;
  if (r > 0) return mix(near, deep, clamp01(r / 160) ** 0.7);
  const t = clamp01((r + SU_TOP) / SU_TOP);
  return t < 0.3 ? mix(haze, far, t / 0.3) : mix(far, near, (t - 0.3) / 0.7);
}

/** One column of water, to be stretched across the view. */
export function waterColumn(colours: WaterColours): Sprite {
  const paint = atOnce(() => {
    for (let y = 0; y < SU_H; y++) box(suRenk(colours, y - SU_TOP + 0.5), 0, y, 1, 1);
    const colour = USUAL_TINTS[stage.store.mode];
    if (colour) tint(shell.ctx, colour);
  });
  return { key: 'su', left: 0, top: -SU_TOP, w: 1, h: SU_H, paint, ownLight: true };
}

const RIPPLE_W = 640;
const WAVELETS_IN_A_STEP = 250;

/** A belt of wavelets `length` long, which lies from `top` above the horizon. */
function ripples(top: number, h: number, length: number): Sprite {
  function* paint(): Job {
    const random = seededRandom(977 * top);
    const thickness = 0.22 + length / 40;
    for (let n = 0; n < (RIPPLE_W * h) / (2.4 * length); n++) {
      if (n % WAVELETS_IN_A_STEP === WAVELETS_IN_A_STEP - 1) yield;
      const half = length * (0.3 + 0.7 * random());
      const x = half + (RIPPLE_W - 2 * half) * random();
      const y = thickness + (h - 3 * thickness) * random();
      shell.ctx.globalAlpha = (0.06 + 0.24 * random() ** 2) * (stage.store.mode === 'g' ? 1 : 0.6);
      oval(ink('#f0f8ff', '#7f98c8'), x, y, half, thickness);
      oval('#08203a', x + 0.3 * half, y + 1.4 * thickness, half, thickness);
    }
  }
  return { key: `su${top}`, left: 0, top: -top, w: RIPPLE_W, h, paint, ownLight: true };
}

/** The nearer a belt lies, the longer are its waves and the faster it passes. */
const BELTS = [
  { sprite: ripples(39, 12, 3), p: 0.07 },
  { sprite: ripples(28, 13, 6), p: 0.11 },
  { sprite: ripples(16, 16, 10), p: 0.17 },
];
export const RIPPLES = BELTS.map(({ sprite }) => sprite);

export function drawWater(column: Sprite, B: Span): void {
  const { ctx } = shell;
  const smoothing = ctx.imageSmoothingEnabled;
  // Every row is of one colour, which no filter improves.
  ctx.imageSmoothingEnabled = false;
  const water = canvasOf(column);
  if (water) ctx.drawImage(water, B.xa, HORIZON - SU_TOP, B.xb - B.xa, SU_H);
  ctx.imageSmoothingEnabled = smoothing;
  if (shell.GQUAL === 'lo') return;
  for (const { sprite, p } of BELTS) drawRepeated(sprite, -(stage.px + 20 * S.time) * p, B.xa, B.xb);
}

const moonX = (): number => fovInvX(MOON.x) - S.wOff;

/** The column of shimmering strokes under the moon, which keeps its place on the screen. */
function ayCiz(g: CanvasRenderingContext2D, strength = 1): void {
  const x = moonX();
  const t = S.time;
  const { globalAlpha } = g;
  g.fillStyle = '#d6e2ff';
  for (let y = 2; y <= 36; y += 2) {
    const w = (8 + (34 * y) / 38) * (0.6 + 0.4 * Math.abs(Math.sin(1.7 * y + 2.1 * t)));
    g.globalAlpha = globalAlpha * strength * (1 - y / 40) * (0.35 + 0.35 * Math.abs(Math.sin(2.3 * y + 3 * t)));
    g.fillRect(x - w / 2 + 3 * Math.sin(0.9 * y + 1.3 * t), HORIZON - SU_TOP + y + 2, w, 1.2);
  }
  g.globalAlpha = globalAlpha;
}

export function drawMoonlight(): void {
  if (!moonlit()) return;
  ayCiz(shell.ctx, 0.75);
  if (!beginLight()) return;
  ayCiz(shell.ctx);
  endLight();
}
