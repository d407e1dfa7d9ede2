// The vector car is drawn in its own frame: x forward, y down, the hubs at (22, 36) and (96, 36).
import type { Ink } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';

const paths = new Map<string, Path2D>();

/** A shape given as SVG path data; an empty `fill` or `outline` is left out. */
export function shape(data: string, fill: Ink, outline = '', width = 1): void {
  let path = paths.get(data);
  if (!path) {
    path = new Path2D(data);
    paths.set(data, path);
  }
  const { ctx } = shell;
  if (fill) {
    ctx.fillStyle = fill;
    ctx.fill(path);
  }
  if (outline) {
    ctx.strokeStyle = outline;
    ctx.lineWidth = width;
    ctx.stroke(path);
  }
}

export function lines(data: string, colour: string, width = 1): void {
  shape(data, '', colour, width);
}
