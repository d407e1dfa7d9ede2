/** Fits texts into their room. A text that is known is never measured again. */

import { i18n } from '../../i18n/state';
import { breakLines, lettersOf } from '../../shell/draw/lineBreaks';
import { label } from '../../shell/draw/text';
import { boldFont, font, setFont } from '../../shell/fonts';
import { FONT_RDY, shell } from '../../shell/state';

const MOST_KNOWN = 700;

/** A line and the size at which it fits; several lines and theirs. */
type Fitted = { t: string; px: number };
type Wrapped = { ls: string[]; px: number };

/** The career screen's texts, as they were fitted. */
export const KAR_FIT = { lines: new Map<string, Fitted>(), blocks: new Map<string, Wrapped>() };

export const karFont = (px: number, bold: boolean): string => (bold ? boldFont(px) : font(px));

const fits = (text: string, room: number): boolean => shell.ctx.measureText(text).width <= room;

/** Widths change when the game's font arrives, and with the device class. */
const keyOf = (text: string, px: number, bold: boolean, room: number, minPx: number): string =>
  `${i18n.LANG}|${FONT_RDY.ok}|${shell.FONT_K}|${px}|${bold}|${Math.round(room)}|${minPx}|${text}`;

function remember<T>(cache: Map<string, T>, key: string, result: T): T {
  if (cache.size > MOST_KNOWN) cache.clear();
  cache.set(key, result);
  return result;
}

/** As much of the text as fits with "…" after it; at least one character. */
function cutShort(text: string, room: number): string {
  const characters = lettersOf(text);
  while (characters.length > 1 && !fits(`${characters.join('')}…`, room)) characters.pop();
  return `${characters.join('')}…`;
}

/** One line: shrunk from `px` down to `minPx`, and then cut. */
export function karFit(text: string, px: number, bold: boolean, maxW: number, minPx: number): Fitted {
  const key = keyOf(text, px, bold, maxW, minPx);
  const known = KAR_FIT.lines.get(key);
  if (known) return known;
  let size = px;
  setFont(shell.ctx, karFont(size, bold));
  while (size > minPx && !fits(text, maxW)) setFont(shell.ctx, karFont(--size, bold));
  return remember(KAR_FIT.lines, key, { t: fits(text, maxW) ? text : cutShort(text, maxW), px: size });
}

/** "Wraps" in the current font. A text that needs more than `maxL` lines is `cut`, or else gives null. */
export function karSar(text: string, maxW: number, maxL: number, cut: boolean): string[] | null {
  const lines = breakLines(text, (line) => fits(line, maxW));
  if (lines.length <= maxL) return lines;
  return cut ? [...lines.slice(0, maxL - 1), cutShort(lines[maxL - 1], maxW)] : null;
}

/** At most `maxL` lines: shrunk from `px` down to `minPx`, and then cut. */
export function karWrap(text: string, px: number, bold: boolean, maxW: number, minPx: number, maxL: number): Wrapped {
  const key = `${maxL}|${keyOf(text, px, bold, maxW, minPx)}`;
  const known = KAR_FIT.blocks.get(key);
  if (known) return known;
  for (let size = px; ; size--) {
    setFont(shell.ctx, karFont(size, bold));
    const ls = karSar(text, maxW, maxL, size <= minPx);
    if (ls) return remember(KAR_FIT.blocks, key, { ls, px: size });
  }
}

/** How a line is set: its size and the smallest allowed, its room and colour. It is bold and left unless said. */
interface Setting {
  px: number;
  min: number;
  room: number;
  colour: string;
  align?: CanvasTextAlign;
  regular?: boolean;
}

/** Fits a line and draws it with its middle on `y`. */
export function fittedLine(text: string, x: number, y: number, setting: Setting): void {
  const { px, min, room, colour, align = 'left', regular } = setting;
  const fitted = karFit(text, px, !regular, room, min);
  label(fitted.t, x, y, karFont(fitted.px, !regular), colour, align);
}

/** The width of a bold line once it is fitted. For pictures that are baked: it measures every time. */
export function fittedWidth(text: string, { px, min, room }: Pick<Setting, 'px' | 'min' | 'room'>): number {
  const fitted = karFit(text, px, true, room, min);
  setFont(shell.ctx, boldFont(fitted.px));
  return shell.ctx.measureText(fitted.t).width;
}
