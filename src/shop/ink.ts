import type { Rect } from '../core/geometry';
import { clamp01 } from '../core/math';
import { fittedFont, INK, plate, widthOf, write } from '../garage/ink';
import { setEllipW } from '../shell/ellipsis';
import { shell } from '../shell/state';

// The shops' own strokes. Cards are drawn by the dozen, so these take numbers and measure no text twice.

const MOST_SHORTENED = 600;
const shortened = new Map<string, string>();
const scratch: Rect = { x: 0, y: 0, w: 0, h: 0 };

/** A text made short ("kısa") enough for a width. */
export function asKisa(text: string, room: number, face: string): string {
  const width = widthOf(text, face);
  if (width <= room) return text;
  // The width is in the key so that a change of font scale gives a new cut.
  const key = `${face}|${room}|${width}|${text}`;
  let short = shortened.get(key);
  if (short === undefined) {
    if (shortened.size > MOST_SHORTENED) shortened.clear();
    shell.ctx.font = face;
    short = setEllipW(text, room);
    shortened.set(key, short);
  }
  return short;
}

/** Writes a text with its middle on `y`, shortened to `room`. */
export function writeCut(
  text: string,
  x: number,
  y: number,
  face: string,
  colour: string,
  room: number,
  align: CanvasTextAlign = 'left',
): void {
  write(asKisa(text, room, face), x, y, face, colour, align);
}

/** A rounded rectangle; an empty `fill` or `outline` is left out. */
export function slab(
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  fill: string | CanvasGradient,
  outline = '',
  lineWidth = 1,
): void {
  scratch.x = x;
  scratch.y = y;
  scratch.w = w;
  scratch.h = h;
  plate(scratch, radius, fill, outline, lineWidth);
}

/** The colour of every scroll bar's thumb. */
export const SCROLL_THUMB = 'rgba(133,147,168,0.35)';

/** The thumb of a scroll bar that runs down from `top`. */
export function drawScrollThumb(x: number, top: number, track: number, length: number, share: number): void {
  slab(x, top + (track - length) * clamp01(share), 3, length, 1.5, SCROLL_THUMB);
}

/** Shows a message line for as long as it has left. */
export function drawShopMessage(message: { t: string; ttl: number }, x: number, y: number, size: number): void {
  if (message.ttl <= 0) return;
  message.ttl -= shell.FDT;
  const face = fittedFont(message.t, shell.DW - 80, size, 9);
  const w = widthOf(message.t, face) + 28;
  slab(x - w / 2, y - 11, w, 22, 11, 'rgba(10,13,19,0.92)', 'rgba(255,159,67,0.5)');
  write(message.t, x, y + 0.5, face, INK.orange, 'center');
}
