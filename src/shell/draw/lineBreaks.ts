/** Where a text may be parted, in any script. */

import { i18n } from '../../i18n/state';

/** Japanese and Chinese put no blanks between their words. */
const UNSPACED = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u;
/** What must not begin a line, and what must not end one. */
const CLOSING = /^[\p{Pe}\p{Pf}\p{Po}ー…]/u;
const OPENING = /[\p{Ps}\p{Pi}\d¿¡]$/u;
/** Japanese particles and endings stay with the word before them, unless a mark parts the two. */
const ENDING = /^\p{Script=Hiragana}{1,3}$/u;
const MARK_AT_END = /\p{P}$/u;
/** Marks and joiners bind several characters into one letter. */
const COMPOUND = /[\p{M}\u200d]/u;
/** Some languages write a blank between thousands, which parts no words. */
const THOUSANDS = /(\d) (?=\d{3}\b)/g;

const segmenters = new Map<string, Intl.Segmenter | null>();

/** Old browsers have none, and get their texts parted by characters. */
function segmenterOf(granularity: 'grapheme' | 'word'): Intl.Segmenter | null {
  let segmenter = segmenters.get(granularity);
  if (segmenter === undefined) {
    segmenter = 'Segmenter' in Intl ? new Intl.Segmenter(undefined, { granularity }) : null;
    segmenters.set(granularity, segmenter);
  }
  return segmenter;
}

function segments(text: string, granularity: 'grapheme' | 'word'): string[] {
  const segmenter = segmenterOf(granularity);
  return segmenter ? Array.from(segmenter.segment(text), ({ segment }) => segment) : [...text];
}

/** The letters as a reader sees them: a Hindi syllable or a composed emoji is one. */
export const lettersOf = (text: string): string[] => (COMPOUND.test(text) ? segments(text, 'grapheme') : [...text]);

/** The room between letters as a canvas takes it. Hindi letters join, and get none. */
export const letterSpace = (units: number): string => `${i18n.LANG === 'hi' ? 0 : units}px`;

/** The pieces of a text without blanks between which a line may end. */
function unspacedWords(text: string): string[] {
  const words: string[] = [];
  for (const segment of segments(text, 'word')) {
    const before = words.at(-1);
    const belongs = ENDING.test(segment) && before && !MARK_AT_END.test(before);
    const mayPart = before && !belongs && !CLOSING.test(segment) && !OPENING.test(before);
    if (mayPart && (UNSPACED.test(segment) || UNSPACED.test(before))) words.push(segment);
    else if (before === undefined) words.push(segment);
    else words[words.length - 1] += segment;
  }
  return words;
}

/** Fills lines that satisfy `fits`: parted between words, and inside one only where no line could hold it. */
export function breakLines(text: string, fits: (line: string) => boolean): string[] {
  const lines: string[] = [];
  let line = '';
  function add(piece: string, joint: string): void {
    const longer = line ? line + joint + piece : piece;
    if (line && !fits(longer)) {
      lines.push(line);
      line = piece;
    } else line = longer;
  }
  for (const word of text.replace(THOUSANDS, '$1\u00a0').split(' ')) {
    const pieces = (UNSPACED.test(word) ? unspacedWords(word) : [word]).flatMap((piece) =>
      fits(piece) ? [piece] : lettersOf(piece),
    );
    pieces.forEach((piece, i) => {
      add(piece, i === 0 ? ' ' : '');
    });
  }
  return [...lines, line];
}
