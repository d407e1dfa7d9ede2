import { breakLines } from '../shell/draw/lineBreaks';
import { shell } from '../shell/state';

/** Breaks a text into lines in the current font. */
export const ustaWrap = (text: string, maxW: number): string[] =>
  breakLines(text, (line) => shell.ctx.measureText(line).width <= maxW);
