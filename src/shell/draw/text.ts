/** Texts on `shell.ctx`: measured, fitted and written. They leave their font, colour and alignment set. */
import type { Rect } from '../../core/geometry';
import { ask, rehearsal } from '../ask';
import { cache } from '../cache';
import { boldFont, setFont } from '../fonts';
import { FONT_RDY, shell } from '../state';
import { setEllipW } from './ellipsis';
import { breakLines } from './lineBreaks';

const MOST_WIDTHS = 600;

/** The texts that rehearsed menus have written, by font. */
const written = cache<string, true>({ scope: 'menus' });
/** How many have been left out there. What is laid out by the widths of texts is to be laid out again after each. */
export const leftOutTexts = { count: 0 };

function leaveOut(key: string): boolean {
  const late = !(written.get(key) ?? ask(() => written.keep(key, true)));
  if (late) leftOutTexts.count++;
  return late;
}

/**
 * Whether a rehearsed menu leaves a new text for the next time: the first writing takes long, above all in a language
 * whose letters the game font lacks. A race writes other figures in each frame, and would never be complete.
 */
const isLate = (text: string, face: string): boolean =>
  rehearsal.on && shell.SCREEN !== 'game' && leaveOut(face + text);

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
    if (isLate(text, face)) return 1;
    const { ctx } = shell;
    ctx.save();
    setFont(ctx, face);
    width = ctx.measureText(text).width;
    ctx.restore();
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
  const width = widthOf(text, face(size));
  if (width <= room) return face(size);
  // A width grows evenly with the size. To measure a new text at every size on the way down would take long.
  const fitting = Math.ceil((size * (1 - room / width)) / step - 0.02);
  let fitted = size - step * Math.min(fitting, Math.ceil((size - floor) / step));
  while (fitted > floor && widthOf(text, face(fitted)) > room) fitted -= step;
  return face(fitted);
}

/** Breaks a text into lines that fit. */
export const linesWithin = (text: string, width: number, face: string): string[] =>
  breakLines(text, (line) => widthOf(line, face) <= width);

/** The same in the font that is set. */
const ustaWrap = (text: string, maxW: number): string[] =>
  breakLines(text, (line) => shell.ctx.measureText(line).width <= maxW);

export { ustaWrap as linesAsSet };

/**
 * Draws a part of a race with letters. The browser registers each state that is saved under a font, and takes longer to
 * collect its memory the more there are: what comes after this part is not under its font.
 */
export function lettered(draw: () => void): void {
  const { ctx } = shell;
  ctx.save();
  draw();
  ctx.restore();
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
  label(room > 0 ? asKisa(text, room, face) : text, x, y, face, colour, align);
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

const MOST_SHORTENED = 600;

const shortened = new Map<string, string>();

/** A text made short ("kısa") enough for a width. */
export function asKisa(text: string, room: number, face: string): string {
  const width = widthOf(text, face);
  if (width <= room) return text;
  // The width is in the key so that a change of font scale gives a new cut.
  const key = `${face}|${room}|${width}|${text}`;
  let short = shortened.get(key);
  if (short === undefined) {
    if (shortened.size > MOST_SHORTENED) shortened.clear();
    setFont(shell.ctx, face);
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

/** A text with its middle on `y`, condensed to `room` if that is given. */
export const label = writerOn('middle');

/** A text that stands on `y`, condensed to `room` if that is given. */
export const caption = writerOn('alphabetic');

function writerOn(baseline: CanvasTextBaseline) {
  return (
    text: string,
    x: number,
    y: number,
    face: string,
    colour: string,
    align: CanvasTextAlign = 'center',
    room?: number,
  ): void => {
    if (isLate(text, face)) return;
    const { ctx } = shell;
    setFont(ctx, face);
    ctx.fillStyle = colour;
    ctx.textAlign = align;
    ctx.textBaseline = baseline;
    if (room === undefined) ctx.fillText(text, x, y);
    else ctx.fillText(text, x, y, room);
  };
}
