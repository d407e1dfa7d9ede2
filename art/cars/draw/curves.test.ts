import { expect, test } from 'vitest';
import { bounds, parse, trace } from './curves';

test('letters count from their landmark, whichever of the two numbers that needs', () => {
  const anchors = { n: (h: number) => 3000 + h, b: (x: number) => 900 + x / 100 };
  expect(parse('n-120,500,30 ~12 1000,b+10', anchors, 8)).toEqual([
    { x: 3380, h: 500, r: 30, bow: 12 },
    { x: 1000, h: 920, r: 8, bow: 0 },
  ]);
});

test.each(['10', '10,x+4', '10,2O', 'n-5,b+5'])('"%s" is refused rather than drawn somewhere', (text) => {
  expect(() => parse(text, { n: (h) => h, b: (x) => x })).toThrow(/Cannot read/);
});

test('a bow goes to the left of travel, and a rounding too large for its edges stays inside the corners', () => {
  expect(bounds(trace(parse('0,0 ~40 1000,0'), false)).h1).toBeCloseTo(40, 0);
  const { x0, h0, x1, h1 } = bounds(trace(parse('0,0 0,100 100,100 100,0', {}, 900), true));
  expect([x0, h0, x1, h1].map(Math.round)).toEqual([0, 0, 100, 100]);
});
