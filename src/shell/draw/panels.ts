/** Shapes with a fill and an outline, on `shell.ctx`, the place first. An empty `fill` or `outline` is left out. */

import { monoNow } from '../../core/clock';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { TAU } from '../../core/math';
import { roundRect } from '../canvas';
import { gradG } from '../gradients';
import { INK } from '../palette';
import { shell } from '../state';
import { type Ink, strokePath } from './shapes';

function finishPath(fill: Ink, outline: string, lineWidth: number): void {
  const { ctx } = shell;
  if (fill) {
    ctx.fillStyle = fill;
    ctx.fill();
  }
  if (outline) {
    ctx.strokeStyle = outline;
    ctx.lineWidth = lineWidth;
    ctx.stroke();
  }
}

/** A rounded rectangle. */
export function framed(r: Rect, radius: number, fill: Ink, outline = '', lineWidth = 1): void {
  roundRect(r.x, r.y, r.w, r.h, radius);
  finishPath(fill, outline, lineWidth);
}

/** A rounded rectangle from numbers, for what is drawn by the dozen. */
export function slab(
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  fill: Ink,
  outline = '',
  lineWidth = 1,
): void {
  roundRect(x, y, w, h, radius);
  finishPath(fill, outline, lineWidth);
}

export function framedDisc(x: number, y: number, radius: number, fill: Ink, outline = '', lineWidth = 1): void {
  shell.ctx.beginPath();
  shell.ctx.arc(x, y, radius, 0, TAU);
  finishPath(fill, outline, lineWidth);
}

export function framedOval(x: number, y: number, rx: number, ry: number, fill: Ink, outline = '', lineWidth = 1): void {
  shell.ctx.beginPath();
  shell.ctx.ellipse(x, y, rx, ry, 0, 0, TAU);
  finishPath(fill, outline, lineWidth);
}

export function framedArc(
  x: number,
  y: number,
  radius: number,
  from: number,
  to: number,
  fill: Ink,
  outline = '',
  lineWidth = 1,
): void {
  shell.ctx.beginPath();
  shell.ctx.arc(x, y, radius, from, to);
  finishPath(fill, outline, lineWidth);
}

export function rule(x0: number, y0: number, x1: number, y1: number, colour: string, lineWidth = 1): void {
  shell.ctx.beginPath();
  shell.ctx.moveTo(x0, y0);
  shell.ctx.lineTo(x1, y1);
  finishPath('', colour, lineWidth);
}

/** A fill for `r` that fades from `top` to near-black. */
export function fading(r: Rect, top: string, bottom = '#10151d'): CanvasGradient {
  return gradG(`fade|${r.y}|${r.h}|${top}|${bottom}`, () => {
    const gradient = shell.ctx.createLinearGradient(0, r.y, 0, r.y + r.h);
    gradient.addColorStop(0, top);
    gradient.addColorStop(1, bottom);
    return gradient;
  });
}

/** The dark ground on which a screen groups what belongs together, with a fine edge in its accent. */
export function panel(r: Rect, accent: string = INK.grey, radius = 16): void {
  framed(r, radius, fading(r, '#141c2a', '#0a0e16'), hexA(accent, 0.45), 1.5);
}

/** The box of a dialog, outlined in the colour of what it says. */
export function dialogBox(r: Rect, outline: string, lineWidth = 2): void {
  framed(r, 16, fading(r, '#1a2233', '#0f141d'), outline, lineWidth);
}

/** Covers the whole screen, as behind a dialog. */
export function veil(colour: string): void {
  shell.ctx.fillStyle = colour;
  shell.ctx.fillRect(0, 0, shell.DW, shell.DH);
}

/** A gold frame `out` units around a button, whose opacity swings from `least` by `swing`, a radian in `ms`. */
export function pulsingFrame(r: Rect, out: number, least: number, swing: number, ms: number): void {
  const { ctx } = shell;
  ctx.globalAlpha = least + swing * (0.5 + 0.5 * Math.sin(monoNow() / ms));
  roundRect(r.x - out, r.y - out, r.w + 2 * out, r.h + 2 * out, 12 + out);
  strokePath('#ffd166', 3);
  ctx.globalAlpha = 1;
}
