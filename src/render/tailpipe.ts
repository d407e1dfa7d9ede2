/** Smoke and flames of the cars that are on show, outside a race. */

import { cached } from '../shell/cache';
import { disc, radialGradient, standAt } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { bake, keptGradient } from './bake';

const BALL = 64;
/** A soft ball of that radius. It is copied: the browser dithers gradients, and many at one place would show its grid. */
const smoke = cached('view', () =>
  bake(2 * BALL, 2 * BALL, 1, () => {
    const soft = radialGradient(BALL, BALL, 0, BALL, [
      [0.3, 'rgb(204,196,210)'],
      [1, 'rgba(204,196,210,0)'],
    ]);
    disc(soft, BALL, BALL, BALL);
  }),
);

const fire = keptGradient('showfire', () =>
  radialGradient(0, 0, 0, 1, [
    [0, '#fff6d8'],
    [0.25, 'rgba(255,196,80,0.95)'],
    [0.55, 'rgba(255,110,30,0.55)'],
    [1, 'rgba(255,70,20,0)'],
  ]),
);

type DrawPuff = (x: number, y: number, radius: number, alpha: number) => void;

/** Draws a cloud by its puffs. */
export function drawPuffs(each: (draw: DrawPuff) => void): void {
  const { ctx } = shell;
  const ball = smoke();
  ctx.save();
  each((x, y, radius, alpha) => {
    ctx.globalAlpha = alpha;
    ctx.drawImage(ball, x - radius, y - radius, 2 * radius, 2 * radius);
  });
  ctx.restore();
}

/** A flame whose bright part reaches `length` to either side of (x, y). */
export function drawFlame(x: number, y: number, length: number, tilt = 0): void {
  const ctx = standAt(x, y, length);
  ctx.rotate(tilt);
  ctx.scale(1.7, 0.65);
  disc(fire(), 0, 0, 1);
  ctx.restore();
}
