import { shell } from '../state';
import { lettersOf } from './lineBreaks';

/** Shortens a text with "…" until it fits a width in the current font; three characters always stay. */
export function setEllipW(text: string, room: number): string {
  const letters = lettersOf(text);
  while (letters.length > 3 && shell.ctx.measureText(letters.join('')).width > room) letters.splice(-2, 2, '…');
  return letters.join('');
}
