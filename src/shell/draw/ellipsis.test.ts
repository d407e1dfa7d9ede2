/*
 * Cuts texts with setEllipW on a stub context where each letter that lettersOf finds is one unit
 * wide, so a row's room counts letters, ellipsis included: 11 keeps ten and the "…".
 */
import { expect, test } from 'vitest';
import { shell } from '../state';
import { setEllipW } from './ellipsis';
import { lettersOf } from './lineBreaks';

test.each([
  ['whole if it fits', 'Vites kutusu', 12, 'Vites kutusu'],
  ['after the last letter that fits', 'Vites kutusu', 11, 'Vites kutu…'],
  ['after any other', 'Vites kutusu', 4, 'Vit…'],
  ['but keeps three characters', 'Vites kutusu', 1, 'Vi…'],
  ['never inside a Hindi syllable', 'क्लच क्लच', 4, 'क्लच …'],
])('a text is cut %s', (_, text, room, short) => {
  const measureText = (tried: string) => ({ width: lettersOf(tried).length });
  Object.assign(shell, { ctx: { measureText } });
  expect(setEllipW(text, room)).toBe(short);
});
