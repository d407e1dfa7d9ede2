/*
 * Runs `breakLines` over a table of texts in several scripts and compares the lines it returns
 * with those expected, counting columns where a canvas would measure.
 */
import { expect, test } from 'vitest';
import { breakLines, lettersOf } from './lineBreaks';

/** A wide character counts double. */
const widthOf = (text: string) =>
  lettersOf(text).reduce((sum, letter) => sum + (/[\u3000-\u9fff\uac00-\ud7af\uff00-\uffef]/.test(letter) ? 2 : 1), 0);

// The Chinese row shows the count: 保持 takes 4 and 距离， takes 6 with its mark, so together they pass
// the 8 columns and part.
test.each([
  ['at blanks', 'Bring the clutch up', 9, ['Bring the', 'clutch up']],
  ['inside a word that no line could hold', 'Höchstgeschwindigkeit', 9, ['Höchstges', 'chwindigk', 'eit']],
  ['never within a number', 'Приз 5 000 монет', 7, ['Приз', '5\u00a0000', 'монет']],
  ['never inside a Hindi syllable', 'क्लच', 1, ['क्ल', 'च']],
  [
    'in Chinese between words, with no mark at a line’s start',
    '保持距离，注意安全。',
    8,
    ['保持', '距离，', '注意', '安全。'],
  ],
  ['in Japanese with the figure beside its unit', '速度を60km/h以上', 10, ['速度を', '60km/h以上']],
  ['in Japanese after a verb’s ending', '最後の試験で腕を見せろ', 20, ['最後の試験で腕を', '見せろ']],
  ['in Korean at blanks only', '클러치를 천천히 떼세요', 12, ['클러치를', '천천히', '떼세요']],
])('lines end %s', (_, text, room, lines) => {
  expect(breakLines(text, (line) => widthOf(line) <= room)).toEqual(lines);
});
