/** What the instruments and overlays of a race have in common. */
import type { Rect } from '../../core/geometry';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { plate, strokePath } from '../paint';

export const GREEN = '#54c47a';
export const YELLOW = '#ffd166';
export const ORANGE = '#ff9f43';
export const RED = '#ff6b6b';
export const DANGER = '#ff5050';
export const ALARM = '#ff4d3f';
export const TEAL = '#4ecdc4';
export const PURPLE = '#c86bd8';
export const LIGHT = '#e8eef7';
export const PALE = '#c8d2e0';
export const GREY = '#8593a8';
export const DIM = '#5c6b80';
export const OUTLINE = '#39465c';
export const TRACK = '#232b38';
export const WELL = '#10151f';
/** Under the gauges that stand on the road. */
export const GLASS = 'rgba(10,13,19,0.85)';
export const PANEL_FILL = 'rgba(10,13,19,0.9)';

/** True for half of the time; `rate` is in radians a second. */
export const blink = (rate: number): boolean => Math.sin(rate * S.time) > 0;

/** Swings between 0 and 1. */
export const throb = (rate: number): number => 0.5 + 0.5 * Math.sin(rate * S.time);

export function framed(r: Rect, radius: number, fill: string | CanvasGradient, outline: string, width: number): void {
  plate(fill, r.x, r.y, r.w, r.h, radius);
  strokePath(outline, width);
}

/** A text that stands on `y`, condensed to `room`. */
export function caption(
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
  ctx.textBaseline = 'alphabetic';
  if (room === undefined) ctx.fillText(text, x, y);
  else ctx.fillText(text, x, y, room);
}

export function widthOf(text: string, font: string): number {
  shell.ctx.font = font;
  return shell.ctx.measureText(text).width;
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
