/** Flat shapes and texts in one call each, on `shell.ctx`. They leave their colour, line width and font set. */
import { TAU } from '../core/math';
import { roundRect } from '../shell/canvas';
import { shell } from '../shell/state';

type Paint = string | CanvasGradient;

/** Saves the context and moves its origin to a prop's base point; the caller restores it. */
export function standAt(x: number, y: number, scale = 1): CanvasRenderingContext2D {
  const { ctx } = shell;
  ctx.save();
  ctx.transform(scale, 0, 0, scale, x, y);
  return ctx;
}

export function box(paint: Paint, x: number, y: number, w: number, h: number): void {
  const { ctx } = shell;
  ctx.fillStyle = paint;
  ctx.fillRect(x, y, w, h);
}

export function oval(paint: Paint, x: number, y: number, rx: number, ry: number, turn = 0): void {
  const { ctx } = shell;
  ctx.fillStyle = paint;
  ctx.beginPath();
  ctx.ellipse(x, y, rx, ry, turn, 0, TAU);
  ctx.fill();
}

export function disc(paint: Paint, x: number, y: number, radius: number): void {
  const { ctx } = shell;
  ctx.fillStyle = paint;
  ctx.beginPath();
  ctx.arc(x, y, radius, 0, TAU);
  ctx.fill();
}

/** Begins a path through points given as x, y, x, y… */
export function trace(points: readonly number[]): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let i = 0; i < points.length; i += 2) ctx.lineTo(points[i], points[i + 1]);
}

export function polygon(paint: Paint, points: readonly number[]): void {
  trace(points);
  fillPath(paint);
}

export function fillPath(paint: Paint): void {
  shell.ctx.fillStyle = paint;
  shell.ctx.fill();
}

export function strokePath(paint: Paint, width: number): void {
  const { ctx } = shell;
  ctx.strokeStyle = paint;
  ctx.lineWidth = width;
  ctx.stroke();
}

export function line(paint: Paint, width: number, x0: number, y0: number, x1: number, y1: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x0, y0);
  ctx.lineTo(x1, y1);
  strokePath(paint, width);
}

/** A filled rounded rectangle; its path stays current for `strokePath`. */
export function plate(paint: Paint, x: number, y: number, w: number, h: number, radius: number): void {
  roundRect(x, y, w, h, radius);
  fillPath(paint);
}

/** A text with its middle on `y`, condensed to `room` if that is given. */
export function label(
  text: string,
  x: number,
  y: number,
  font: string,
  colour: string,
  align: CanvasTextAlign = 'center',
  room?: number,
): void {
  const { ctx } = shell;
  ctx.font = font;
  ctx.fillStyle = colour;
  ctx.textAlign = align;
  ctx.textBaseline = 'middle';
  if (room === undefined) ctx.fillText(text, x, y);
  else ctx.fillText(text, x, y, room);
}

export type Stops = readonly (readonly [at: number, colour: string])[];

export function withStops(gradient: CanvasGradient, stops: Stops): CanvasGradient {
  for (const [at, colour] of stops) gradient.addColorStop(at, colour);
  return gradient;
}

/** A new gradient from `top` down to `bottom`. */
export function verticalGradient(top: number, bottom: number, stops: Stops): CanvasGradient {
  return withStops(shell.ctx.createLinearGradient(0, top, 0, bottom), stops);
}

/** A new gradient between two circles about one centre. */
export function radialGradient(x: number, y: number, inner: number, outer: number, stops: Stops): CanvasGradient {
  return withStops(shell.ctx.createRadialGradient(x, y, inner, x, y, outer), stops);
}
