/*
 * Checks two pure parts of the wheel drawing: how many older copies blur a turning rim, and how a
 * caliper's pixels are parted from the rim's.
 */
import { expect, it } from 'vitest';
import { splitCaliper } from '../../../carart/calipers/split';
import { blurCopies } from './wheels';

it.each([
  ['3 spokes', 12, 1.6, 0, 0],
  ['3 spokes', 12, 0.5, 2, 1],
  ['5 spokes', 0, 1.6, 2, 2],
  ['10 spokes', 2, 0.1, 2, 0],
  ['10 spokes', 2, 0.2, 0, 1],
  ['unknown, taken for 24 spokes', 99, 0.1, 2, 2],
])('a rim of %s (%d) that sweeps %d rad at effects level %d has %d copies', (_, variant, sweep, effects, copies) => {
  // Few spokes allow no copies at effects level 0, while many get at least one once the sweep
  // reaches the rim's gate.
  expect(blurCopies(variant, sweep, effects)).toBe(copies);
});

it("splits a red caliper off its rim, and fills its place from the rim's other side", () => {
  const side = 8;
  // Every pixel is an opaque grey equal to its own index, so a result tells which pixel it came
  // from.
  const rim = new Uint8ClampedArray(4 * side * side).map((_, i) => (i % 4 === 3 ? 255 : i >> 2));
  const pixel = (pixels: Uint8ClampedArray | null, i: number) => [...(pixels?.subarray(4 * i, 4 * i + 4) ?? [])];
  expect(splitCaliper(rim, side)).toBeNull();
  rim.set([200, 20, 20, 255], 4 * 9);
  const caliper = splitCaliper(rim, side);
  expect([pixel(caliper, 9), pixel(caliper, 18), pixel(caliper, 27)]).toEqual([
    [200, 20, 20, 255],
    [18, 18, 18, 255],
    [0, 0, 0, 0],
  ]);
  // Half a turn takes pixel 9, at (1, 1), to (6, 6), which is 54.
  expect(pixel(rim, 9)).toEqual([54, 54, 54, 255]);
});
