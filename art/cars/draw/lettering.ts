// Racing numbers and one word, as strokes: no typeface has to be installed to draw them.
import { type Point, parse, trace } from './curves';

/** Each on a grid 60 wide and 100 high; strokes are parted by `|`. */
const GLYPHS: Record<string, string> = {
  0: '30,0 0,0,26 0,100,26 60,100,26 60,0,26 30,0',
  1: '12,80 36,100 36,0',
  2: '0,76 0,100,22 60,100,26 60,56,20 0,22,10 0,0 60,0',
  3: '0,100 60,100,24 60,52,20 20,52|20,52 60,52,20 60,0,24 0,0',
  4: '46,0 46,100 0,28 62,28',
  5: '58,100 4,100 2,58 60,58,26 60,0,26 0,0',
  6: '54,100 0,100,30 0,0,24 60,0,24 60,58,24 0,58',
  7: '0,100 60,100 18,0',
  8: '30,52 2,52,20 2,100,22 58,100,22 58,52,20 0,52,22 0,0,24 60,0,24 60,52,22 30,52',
  9: '6,0 60,0,30 60,100,24 0,100,24 0,42,24 60,42',
  C: '60,100 0,100,28 0,0,28 60,0',
  E: '60,100 0,100 0,0 60,0|0,52 48,52',
  I: '30,0 30,100',
  L: '2,100 2,0 60,0',
  O: '30,0 0,0,26 0,100,26 60,100,26 60,0,26 30,0',
  P: '0,0 0,100 60,100,24 60,44,24 0,44',
};
const ADVANCE = 92;
const NARROW = 34;

/** The strokes of a text `tall` mm high, centred on a point. They look right about a fifth as wide as that. */
export function strokes(text: string, [x, h]: Point, tall: number, slant = 0.14): Point[][] {
  const lefts: number[] = [];
  let width = 0;
  for (const letter of text) {
    const saved = letter === 'I' ? NARROW + 22 : letter === '1' ? NARROW / 2 : 0;
    lefts.push(width - saved / 2);
    width += ADVANCE - saved;
  }
  const scale = tall / 100;
  return [...text].flatMap((letter, i) =>
    GLYPHS[letter]
      .split('|')
      .map((stroke) =>
        trace(parse(stroke), false).map(
          ([u, v]): Point => [
            x + (lefts[i] + u - (width - ADVANCE + 60) / 2 + (v - 50) * slant) * scale,
            h + (v - 50) * scale,
          ],
        ),
      ),
  );
}
