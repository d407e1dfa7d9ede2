// The vector car is drawn in its own frame: x forward, y down, the hubs at (22, 36) and (96, 36).
import { TAU } from '../../core/math';
import { roundRect } from '../../shell/canvas';
import { shell } from '../../shell/state';

type Fill = string | CanvasGradient;

const paths = new Map<string, Path2D>();

/** A shape given as SVG path data; an empty `fill` or `outline` is left out. */
export function shape(data: string, fill: Fill, outline = '', width = 1): void {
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

function finishPath(fill: Fill, outline: string, width: number): void {
  const { ctx } = shell;
  if (fill) {
    ctx.fillStyle = fill;
    ctx.fill();
  }
  if (outline) {
    ctx.strokeStyle = outline;
    ctx.lineWidth = width;
    ctx.stroke();
  }
}

export function box(
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  fill: Fill,
  outline = '',
  width = 1,
): void {
  roundRect(x, y, w, h, radius);
  finishPath(fill, outline, width);
}

export function oval(x: number, y: number, rx: number, ry: number, fill: Fill, outline = '', width = 1): void {
  shell.ctx.beginPath();
  shell.ctx.ellipse(x, y, rx, ry, 0, 0, TAU);
  finishPath(fill, outline, width);
}

export function arc(
  x: number,
  y: number,
  radius: number,
  from: number,
  to: number,
  fill: Fill,
  outline = '',
  width = 1,
): void {
  shell.ctx.beginPath();
  shell.ctx.arc(x, y, radius, from, to);
  finishPath(fill, outline, width);
}
