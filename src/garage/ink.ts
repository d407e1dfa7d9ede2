import type { Rect } from '../core/geometry';
import { TAU } from '../core/math';
import { roundRect } from '../shell/canvas';
import { setEllipW } from '../shell/ellipsis';
import { boldFont } from '../shell/fonts';
import { gradG } from '../shell/gradients';
import { FONT_RDY, shell } from '../shell/state';

// The few strokes that the garage, its dialogs and its race buttons are drawn with.

export const INK = {
  gold: '#ffd166',
  teal: '#4ecdc4',
  blue: '#4ea3cd',
  green: '#54c47a',
  gem: '#39e07a',
  amber: '#e0a34e',
  copper: '#e0985a',
  orange: '#ff9f43',
  red: '#ff6b6b',
  rose: '#ff8a80',
  violet: '#c58cff',
  white: '#e8eef7',
  grey: '#8593a8',
  dim: '#5c6b80',
  line: '#39465c',
  faintLine: '#2c3648',
  plate: '#141a24',
  well: '#0d1219',
} as const;

const MOST_WIDTHS = 600;
/** Text widths by font, then by text; void once the game font has arrived or its scale has changed. */
const widths = { byFont: new Map<string, Map<string, number>>(), fontReady: false, fontScale: 1 };

export function widthOf(text: string, face: string): number {
  if (widths.fontReady !== FONT_RDY.ok || widths.fontScale !== shell.FONT_K) {
    widths.byFont.clear();
    widths.fontReady = FONT_RDY.ok;
    widths.fontScale = shell.FONT_K;
  }
  let known = widths.byFont.get(face);
  if (!known || known.size > MOST_WIDTHS) {
    known = new Map();
    widths.byFont.set(face, known);
  }
  let width = known.get(text);
  if (width === undefined) {
    shell.ctx.font = face;
    width = shell.ctx.measureText(text).width;
    known.set(text, width);
  }
  return width;
}

/** The largest size from `size` down to `floor` at which a text fits. */
export function fittedFont(
  text: string,
  room: number,
  size: number,
  floor: number,
  step = 0.5,
  face = boldFont,
): string {
  let fitted = size;
  while (fitted > floor && widthOf(text, face(fitted)) > room) fitted -= step;
  return face(fitted);
}

/** Writes a text with its middle on `y`; one wider than `room` is shortened with "…". */
export function write(
  text: string,
  x: number,
  y: number,
  face: string,
  colour: string,
  align: CanvasTextAlign = 'left',
  room = 0,
): void {
  const { ctx } = shell;
  const tooWide = room > 0 && widthOf(text, face) > room;
  ctx.font = face;
  ctx.fillStyle = colour;
  ctx.textAlign = align;
  ctx.textBaseline = 'middle';
  ctx.fillText(tooWide ? setEllipW(text, room) : text, x, y);
}

/** Writes a text that first shrinks by up to a third to fit `room`, and only then is shortened. */
export function writeFitted(
  text: string,
  x: number,
  y: number,
  size: number,
  colour: string,
  align: CanvasTextAlign,
  room: number,
  face = boldFont,
): void {
  write(text, x, y, fittedFont(text, room, size, Math.max(7, size * 0.66), 0.5, face), colour, align, room);
}

/** A button's label: bold, in the middle of its rectangle. */
export function writeCentred(text: string, r: Rect, size: number, colour: string): void {
  writeFitted(text, r.x + r.w / 2, r.y + r.h / 2, size, colour, 'center', r.w - 12);
}

/** A rounded rectangle, filled and, with an `outline`, outlined. */
export function plate(r: Rect, radius: number, fill: string | CanvasGradient, outline = '', lineWidth = 1): void {
  roundRect(r.x, r.y, r.w, r.h, radius);
  finishPath(fill, outline, lineWidth);
}

/** A circle; an empty `fill` leaves it open. */
export function disc(
  x: number,
  y: number,
  radius: number,
  fill: string | CanvasGradient,
  outline = '',
  lineWidth = 1,
): void {
  shell.ctx.beginPath();
  shell.ctx.arc(x, y, radius, 0, TAU);
  finishPath(fill, outline, lineWidth);
}

export function rule(x0: number, y0: number, x1: number, y1: number, colour: string, lineWidth = 1): void {
  shell.ctx.beginPath();
  shell.ctx.moveTo(x0, y0);
  shell.ctx.lineTo(x1, y1);
  finishPath('', colour, lineWidth);
}

function finishPath(fill: string | CanvasGradient, outline: string, lineWidth: number): void {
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

/** A fill for `r` that fades from `top` to near-black. */
export function fading(r: Rect, top: string, bottom = '#10151d'): CanvasGradient {
  return gradG(`fade|${r.y}|${r.h}|${top}|${bottom}`, () => {
    const gradient = shell.ctx.createLinearGradient(0, r.y, 0, r.y + r.h);
    gradient.addColorStop(0, top);
    gradient.addColorStop(1, bottom);
    return gradient;
  });
}

/** Covers the whole screen, as behind a dialog. */
export function veil(colour: string): void {
  shell.ctx.fillStyle = colour;
  shell.ctx.fillRect(0, 0, shell.DW, shell.DH);
}

/** The button of the game's dialogs. It leaves the text alignment centred. */
export function ygLikeBtn(r: Rect, label: string, fg: string, bg: string): void {
  plate(r, 12, fading(r, bg), fg, 2);
  write(label, r.x + r.w / 2, r.y + r.h / 2, fittedFont(label, r.w - 16, 14, 9), fg, 'center', r.w - 8);
}
