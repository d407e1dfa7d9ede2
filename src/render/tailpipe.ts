/** Smoke and flames of the cars that are on show, outside a race. */

import { disc, radialGradient, standAt, standFrom } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { keptGradient } from './bake';

/** A soft ball of radius 1. */
const smoke = keptGradient('showsmoke', () =>
  radialGradient(0, 0, 0, 1, [
    [0.3, 'rgb(204,196,210)'],
    [1, 'rgba(204,196,210,0)'],
  ]),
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
  const place = ctx.getTransform();
  ctx.save();
  each((x, y, radius, alpha) => {
    standFrom(place, x, y, radius);
    ctx.globalAlpha = alpha;
    // Not a rectangle, whose bitmap would be baked anew for every size.
    disc(smoke(), 0, 0, 1);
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
