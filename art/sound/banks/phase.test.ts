/*
 * Builds loops with known delays and expects cycleStarts to find them again.
 */
import { expect, test } from 'vitest';
import { TAU } from '../../../src/core/math';
import { RATE } from '../measure';
import { cycleStarts } from './phase';
import type { Take } from './takes';

/** Ten cycles that begin `late` of a cycle after the loop. */
function take(rpm: number, gas: 0 | 1, late: number): Take {
  const cycles = 10;
  const length = Math.round((cycles * 120 * RATE) / rpm);
  const wave = new Float32Array(length).map((_, i) => {
    // The part that swings once a cycle matters: the strongest one alone repeats after half a
    // cycle, which would leave two equally good starts.
    const turn = (cycles * i) / length - late;
    return 0.2 * Math.sin(2 * TAU * turn) + 0.1 * Math.sin(TAU * turn) + 0.05 * Math.cos(3 * TAU * turn);
  });
  return { name: `r${rpm}`, rpm, gas, cycles, wave };
}

test('loops are in step where their cycles are alike, whenever they begin', () => {
  const takes = [take(850, 0, 0), take(1000, 1, 0.25), take(1000, 0, 0.5), take(1200, 1, 0.9), take(1200, 0, 0.1)];
  // From seconds back to cycles: 0.03 s at 1000 rpm is 0.25. The first loop is its own model,
  // hence 0.
  const places = cycleStarts(takes).map((start, i) => (start * takes[i].rpm) / 120);
  expect(places.map((place) => place.toFixed(2))).toEqual(['0.00', '0.25', '0.50', '0.90', '0.10']);
});
