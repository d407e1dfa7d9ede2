/** Fire that is painted once: ragged tongues that burn from white over yellow to red. */

import { clamp, TAU } from '../core/math';
import { mulberry32 } from '../core/random';
import { cache } from '../shell/cache';
import type { Stops } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { newSurface } from '../shell/surface';
import { puffSprite } from './view';

/** Pixels of a picture, which shows a flame of half its width and of its whole height. */
const CELL = 96;
/** Flames of different shapes, each at so many moments of its life. */
const SHAPES = 4;
const MOMENTS = 6;
const LICKS = 9;

const HOT: Stops = [
  [0, 'rgba(255,248,214,1)'],
  [0.4, 'rgba(255,224,118,0.7)'],
  [1, 'rgba(255,190,70,0)'],
];
const BODY: Stops = [
  [0, 'rgba(255,172,58,0.9)'],
  [0.45, 'rgba(255,124,30,0.5)'],
  [1, 'rgba(246,84,18,0)'],
];
const EDGE: Stops = [
  [0, 'rgba(240,84,22,0.6)'],
  [0.5, 'rgba(214,58,18,0.28)'],
  [1, 'rgba(180,40,14,0)'],
];
/** From the edge to the core: how wide a lick is in its colour, and how much of it is left at an age. */
const LAYERS = [
  { colour: EDGE, size: 1.5, alpha: (age: number) => 0.5 * (1 - 0.5 * age) },
  { colour: BODY, size: 1.05, alpha: (age: number) => 0.8 * (1 - 0.8 * age) },
  { colour: HOT, size: 0.7, alpha: (age: number) => 0.85 - 1.5 * age },
];

/** One flame: licks over a broad foot, longer and thinner towards its tip, which rise and part as it burns out. */
function paintFlame(c: CanvasRenderingContext2D, shape: number, age: number): void {
  for (const { colour, size, alpha } of LAYERS) {
    const random = mulberry32(97 * shape + 5);
    c.globalAlpha = clamp(alpha(age), 0, 1);
    for (let lick = 0; lick < LICKS; lick++) {
      const height = lick / LICKS;
      const side = (random() - 0.5) * (1 - 0.6 * height) * (1 + 0.4 * age);
      const rx = CELL * (0.175 - 0.095 * height) * (0.8 + 0.4 * random()) * (1 - 0.3 * age) * size;
      const ry = rx * (1.1 + 1.5 * height);
      const x = CELL * (0.5 + 0.3 * side + 0.05 * Math.sin(4 * height + 2 * shape + 2 * age));
      const y = CELL * (0.68 - (0.36 + 0.1 * age) * height);
      c.drawImage(puffSprite(colour, 1), x - rx, y - ry, 2 * rx, 2 * ry);
    }
  }
}

/** What a flame fills of its cell. Each has a canvas of its own: a piece of a larger one is copied far more slowly. */
const CROP = { x: 20, y: 6, w: 56, h: 84 };

/** By shape and moment. Each is painted when it is first asked for, or the frame of a crash would paint them all. */
const FLAMES = cache<number, HTMLCanvasElement>({ scope: 'drive' });

function flamePicture(shape: number, moment: number): HTMLCanvasElement {
  const key = shape * MOMENTS + moment;
  const painted = FLAMES.get(key);
  if (painted) return painted;
  const c = newSurface(CROP.w, CROP.h);
  c.translate(-CROP.x, -CROP.y);
  paintFlame(c, shape, moment / MOMENTS);
  return FLAMES.keep(key, c.canvas);
}

/** The glowing smoke behind flames, without which they would fade into a bright sky. */
const GLOW: Stops = [
  [0, 'rgba(232,104,26,0.85)'],
  [0.45, 'rgba(196,62,16,0.5)'],
  [1, 'rgba(84,28,16,0)'],
];

/** Draws it about a point. */
export function drawFlameGlow(x: number, y: number, radius: number): void {
  shell.ctx.drawImage(puffSprite(GLOW, 1), x - radius, y - radius, 2 * radius, 2 * radius);
}

/**
 * Draws a flame about a point, on a context that adds light. `age` is the share of its life that is gone; any number
 * chooses its `shape`.
 */
export function drawFlame(x: number, y: number, radius: number, age: number, shape: number): void {
  const moment = Math.min(MOMENTS - 1, Math.floor(age * MOMENTS));
  const unit = (2 * radius) / CELL;
  const picture = flamePicture(Math.floor(shape) % SHAPES, moment);
  const left = x - radius + CROP.x * unit;
  const top = y - 1.2 * radius + CROP.y * unit;
  shell.ctx.drawImage(picture, left, top, CROP.w * unit, CROP.h * unit);
}

/** How many flames boil about the heart of a fireball. */
const BOILING = 7;

/** Draws a fireball, whose flames roll outwards as it ages. */
export function drawFireball(x: number, y: number, radius: number, age: number, alpha: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.globalAlpha = alpha;
  drawFlameGlow(x, y, 1.15 * radius);
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = 0.55 * alpha;
  drawFlame(x, y, 1.1 * radius, 0.6 * age, 0);
  for (let i = 0; i < BOILING; i++) {
    const angle = (TAU * i) / BOILING + 0.9 * age;
    const reach = radius * (0.42 + 0.2 * age);
    drawFlame(x + reach * Math.cos(angle), y + 0.8 * reach * Math.sin(angle), 0.85 * radius, 0.8 * age, i);
  }
  ctx.restore();
}
