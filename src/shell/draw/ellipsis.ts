import { shell } from '../state';
import { lettersOf } from './lineBreaks';

/** Shortens a text with "…" until it fits a width in the current font; three characters always stay. */
export function setEllipW(text: string, room: number): string {
  const letters = lettersOf(text);
  const fits = (tried: string) => shell.ctx.measureText(tried).width <= room;
  if (letters.length <= 3 || fits(text)) return text;
  const cut = (kept: number) => `${letters.slice(0, kept).join('')}…`;
  // Halving the range measures a long text five or six times, not once for each letter that must go.
  let [kept, tooMany] = [2, letters.length - 1];
  while (tooMany - kept > 1) {
    const middle = (kept + tooMany) >> 1;
    if (fits(cut(middle))) kept = middle;
    else tooMany = middle;
  }
  return cut(kept);
}
