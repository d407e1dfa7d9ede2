import { shell } from '../shell/state';

/** A letter with its marks, and the closing punctuation that must not begin a line. */
const CHARACTER = /.\p{M}*[、。，；：！？）」]*/gu;

/** Breaks a text into lines in the current font: at blanks, and inside a word only when no line could hold it. */
export function ustaWrap(text: string, maxW: number): string[] {
  const fits = (line: string) => shell.ctx.measureText(line).width <= maxW;
  const lines: string[] = [];
  let line = '';
  const add = (piece: string, joint: string) => {
    if (!line) line = piece;
    else if (fits(line + joint + piece)) line += joint + piece;
    else {
      lines.push(line);
      line = piece;
    }
  };
  for (const word of text.split(' ')) {
    const pieces = fits(word) ? [word] : (word.match(CHARACTER) ?? []);
    for (const [index, piece] of pieces.entries()) add(piece, index === 0 ? ' ' : '');
  }
  return line ? [...lines, line] : lines;
}
