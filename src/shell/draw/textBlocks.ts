/** The lines, paragraphs and titled panels of the online screens. Sizes are design units. */

import type { Rect } from '../../core/geometry';
import { cache } from '../cache';
import { roundRect } from '../canvas';
import { boldFont, font, setFont } from '../fonts';
import { INK } from '../palette';
import { shell } from '../state';
import { breakLines } from './lineBreaks';
import { framed } from './panels';
import { box } from './shapes';
import { widthOf, write } from './text';

const TITLE_BAND = 30;

const wrapped = cache<string, readonly string[]>({ scope: 'view', limit: 120 });

/** One line with its middle on `y`, cut with "…" to `width`. */
function lig3Text(
  text: string,
  x: number,
  y: number,
  width: number,
  size: number,
  colour: string = INK.white,
  align: CanvasTextAlign = 'left',
  bold = false,
): void {
  write(text, x, y, bold ? boldFont(size) : font(size), colour, align, width);
}

/** Breaks a text at its line breaks, and then into lines that fit. */
function lig3Wrap(text: string, width: number, size: number, face = font): readonly string[] {
  // A letter's width is in the key so that the arrival of the game's font gives new lines.
  const key = `${face(size)}|${widthOf('M', face(size))}|${width}|${text}`;
  let lines = wrapped.get(key);
  if (!lines) {
    const fits = (line: string) => shell.ctx.measureText(line).width <= width;
    setFont(shell.ctx, face(size));
    lines = text.split(/\r\n|\r|\n/).flatMap((paragraph) => breakLines(paragraph, fits));
    wrapped.set(key, lines);
  }
  return lines;
}

/** A dark panel with its title in a band. */
function lig3Panel(r: Rect, title: string, colour?: string, titleWidth = r.w - 24, titleSize = 14): void {
  const { ctx } = shell;
  framed(r, 10, '#121c2b', colour ?? INK.line);
  ctx.save();
  roundRect(r.x + 1, r.y + 1, r.w - 2, r.h - 2, 9);
  ctx.clip();
  box('#070d17', r.x, r.y, r.w, TITLE_BAND);
  ctx.restore();
  lig3Text(title, r.x + r.w / 2, r.y + TITLE_BAND / 2, titleWidth, titleSize, colour, 'center', true);
}

export { lig3Panel as titledPanel, lig3Text as textLine, lig3Wrap as wrapText };
