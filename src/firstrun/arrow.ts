import { fillPath, strokePath } from '../shell/draw/shapes';
import { shell } from '../shell/state';

export interface ArrowLook {
  w: number;
  h: number;
  fill: string;
  outline: string;
  line: number;
}

/** A triangle with its tip on a point; it points down for `direction` 1 and up for -1. */
export function drawArrow(look: ArrowLook, x: number, y: number, direction: 1 | -1): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x, y);
  ctx.lineTo(x - look.w / 2, y - direction * look.h);
  ctx.lineTo(x + look.w / 2, y - direction * look.h);
  ctx.closePath();
  fillPath(look.fill);
  strokePath(look.outline, look.line);
}
