/** A sagging cable, and the electricity that leaps from it. */

import type { Point } from '../../core/geometry';
import { TAU } from '../../core/math';
import { spread } from '../../core/random';
import { disc, strokePath, trace } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';

/** x, y, x, y… from its start to its end. */
export type Cable = readonly number[];

/** The parts between its points. */
export const CABLE_PARTS = 16;

const points: number[] = [];
const zigzag: number[] = [];

const GLOW = ['rgb(70,160,255)', 'rgb(120,215,255)', 'rgb(205,170,255)'];

/** Glows and extra arcs are left out at the lowest graphics quality. */
export const rich = (): boolean => shell.GQN > 0;

/** A cable whose middle hangs `sag` lower; it trembles by `tremble`. The next call uses its points again. */
export function kuEgKablo(from: Point, to: Point, sag: number, tremble: number, time: number, k: number): number[] {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const length = Math.hypot(dx, dy) || 1;
  for (let i = 0; i <= CABLE_PARTS; i++) {
    const share = i / CABLE_PARTS;
    const wave = tremble ? Math.sin(share * Math.PI) * Math.sin(55 * time + 9 * share) * tremble * k : 0;
    points[2 * i] = from.x + dx * share - (dy / length) * wave;
    points[2 * i + 1] = from.y + dy * share + (dx / length) * wave + sag * 4 * share * (1 - share);
  }
  return points;
}

function stroke(colour: string, width: number, alpha: number): void {
  shell.ctx.globalAlpha = alpha;
  strokePath(colour, width);
}

/** Sleeve, braid and core; with `glow` it shines in its level's colour. */
export function kuEgKabloCiz(cable: Cable, k: number, alpha: number, glow: boolean, level = 1): void {
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  ctx.lineCap = ctx.lineJoin = 'round';
  trace(cable);
  if (glow) {
    ctx.globalCompositeOperation = 'lighter';
    const power = (0.1 + 0.1 * Math.random()) * (0.8 + 0.45 * level);
    stroke(GLOW[level - 1], (4.6 + 1.8 * level) * k, before * alpha * power);
    ctx.globalCompositeOperation = 'source-over';
  }
  stroke('#080a0e', 3.1 * k, before * alpha);
  ctx.setLineDash([2.3 * k, 2.1 * k]);
  stroke('#606c7e', 2 * k, before * 0.9 * alpha);
  ctx.setLineDash([]);
  stroke('#b0bed0', 0.8 * k, before * 0.85 * alpha);
  ctx.globalAlpha = before;
}

/** A zigzag of electricity, new in every frame. */
export function kuEgYay(from: Point, to: Point, k: number, parts: number, reach: number, width = 1.4): void {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const length = Math.hypot(dx, dy) || 1;
  zigzag.length = 0;
  for (let i = 0; i <= parts; i++) {
    const off = i % parts ? (spread(reach) * k) / length : 0;
    zigzag.push(from.x + (dx * i) / parts - dy * off, from.y + (dy * i) / parts + dx * off);
  }
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.lineCap = ctx.lineJoin = 'round';
  trace(zigzag);
  strokePath('rgba(95,190,255,0.85)', width * k);
  strokePath('rgba(240,250,255,0.95)', 0.42 * width * k);
  ctx.restore();
}

/** The same number from 0 to 1 for the same `n`. */
function kuEgH(n: number): number {
  const noise = Math.sin(127.1 * n + 311.7) * 43758.5453;
  return noise - Math.floor(noise);
}

/** Sparks that fly apart and fall; `life` runs from 0 to 1. The same seed gives the same burst. */
export function kuEgKivilcim({ x, y }: Point, k: number, life: number, count: number, seed: number, reach = 30): void {
  if (life < 0 || life >= 1) return;
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.lineCap = 'round';
  ctx.globalAlpha *= 1 - life;
  const streak = 3.4 * k * (1 - life);
  for (let i = 0; i < count; i++) {
    const angle = TAU * kuEgH(i + seed);
    const way = reach * (0.35 + 0.65 * kuEgH(3 * i + seed)) * k * life;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const headX = x + cos * way;
    const headY = y + sin * way + 46 * k * life * life;
    ctx.beginPath();
    ctx.moveTo(headX, headY);
    ctx.lineTo(headX - cos * streak, headY - sin * streak);
    strokePath(kuEgH(i + 9) > 0.5 ? 'rgb(170,225,255)' : '#ffffff', Math.max(0.8, 1.1 * k));
  }
  ctx.restore();
}

/** Light added to what is there. */
export function glow(paint: string, x: number, y: number, radius: number, alpha = 1): void {
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha *= Math.max(0, alpha);
  disc(paint, x, y, Math.max(0.3, radius));
  ctx.restore();
}
