import { shell } from '../shell/state';
import { oval } from './paint';

/** The shadow under a car in a lane; it is fainter farther away. */
export function carShadow(x: number, groundY: number, halfWidth: number, lane: number): void {
  const { ctx } = shell;
  const opacity = ctx.globalAlpha;
  ctx.globalAlpha = opacity * Math.max(0.14, 0.34 - 0.06 * lane);
  oval('rgb(8,10,14)', x, groundY + 3, halfWidth, 3.4);
  ctx.globalAlpha = opacity;
}
