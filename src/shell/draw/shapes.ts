/** Flat shapes in one call each, on `shell.ctx`, the paint first. They leave their colour and line width set. */
import { TAU } from '../../core/math';
import { roundRect } from '../canvas';
import { shell } from '../state';
import { fillFromBitmap } from './gradientFill';

export type Ink = string | CanvasGradient;

/** Saves the context and moves its origin to a prop's base point; the caller restores it. */
export function standAt(x: number, y: number, scale = 1): CanvasRenderingContext2D {
  const { ctx } = shell;
  ctx.save();
  ctx.transform(scale, 0, 0, scale, x, y);
  return ctx;
}

/**
 * The same from a transform read before, without a saved state: each is something that the browser's collector has to clear
 * away. (0, 0) at scale 1 leads back to that transform.
 */
export function standFrom({ a, b, c, d, e, f }: DOMMatrix, x: number, y: number, scale: number): void {
  shell.ctx.setTransform(a * scale, b * scale, c * scale, d * scale, a * x + c * y + e, b * x + d * y + f);
}

export function box(paint: Ink, x: number, y: number, w: number, h: number): void {
  const { ctx } = shell;
  ctx.fillStyle = paint;
  if (typeof paint === 'string' || !fillFromBitmap(ctx, paint, x, y, w, h)) ctx.fillRect(x, y, w, h);
}

export function oval(paint: Ink, x: number, y: number, rx: number, ry: number, turn = 0): void {
  const { ctx } = shell;
  ctx.fillStyle = paint;
  ctx.beginPath();
  ctx.ellipse(x, y, rx, ry, turn, 0, TAU);
  ctx.fill();
}

export function disc(paint: Ink, x: number, y: number, radius: number): void {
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

/** Begins a closed path that rounds off every corner of a polygon given as x, y, x, y… */
export function traceRounded(points: readonly number[]): void {
  const { ctx } = shell;
  const last = points.length - 2;
  ctx.beginPath();
  ctx.moveTo((points[last] + points[0]) / 2, (points[last + 1] + points[1]) / 2);
  for (let i = 0; i <= last; i += 2) {
    const next = i === last ? 0 : i + 2;
    ctx.quadraticCurveTo(
      points[i],
      points[i + 1],
      (points[i] + points[next]) / 2,
      (points[i + 1] + points[next + 1]) / 2,
    );
  }
}

export function polygon(paint: Ink, points: readonly number[]): void {
  trace(points);
  fillPath(paint);
}

export function fillPath(paint: Ink): void {
  shell.ctx.fillStyle = paint;
  shell.ctx.fill();
}

export function strokePath(paint: Ink, width: number): void {
  const { ctx } = shell;
  ctx.strokeStyle = paint;
  ctx.lineWidth = width;
  ctx.stroke();
}

export function line(paint: Ink, width: number, x0: number, y0: number, x1: number, y1: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x0, y0);
  ctx.lineTo(x1, y1);
  strokePath(paint, width);
}

/** A filled rounded rectangle; its path stays current for `strokePath`. */
export function plate(paint: Ink, x: number, y: number, w: number, h: number, radius: number): void {
  roundRect(x, y, w, h, radius);
  fillPath(paint);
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

export function arc(paint: string, width: number, x: number, y: number, r: number, from: number, to: number): void {
  shell.ctx.beginPath();
  shell.ctx.arc(x, y, r, from, to);
  strokePath(paint, width);
}

/** Fills the current path once more, translucently. */
export function tint(paint: string | CanvasGradient, alpha: number): void {
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  ctx.globalAlpha = before * Math.min(1, alpha);
  ctx.fillStyle = paint;
  ctx.fill();
  ctx.globalAlpha = before;
}
