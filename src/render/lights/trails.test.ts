/*
 * Checks the target length and opacity that izHedef computes from speed, nitro, braking, darkness
 * and effects tier.
 */
import { expect, it } from 'vitest';
import { izHedef } from './trails';

// Growth stops at 220 km/h, so braking under nitro at 300 gives 220 * 0.85 * 1.75 = 327.25, and
// opacity 0.5 * 1.7 * 1.6 = 1.36 is capped at 0.95.
it.each([
  ['at a crawl', 20, false, false, 1, 2, 0, 0],
  ['at 110', 110, false, false, 1, 2, 111.3, 0.2525],
  ['at 220', 220, false, false, 1, 2, 220, 0.5],
  ['under nitro', 220, true, false, 1, 2, 385, 0.8],
  ['braking', 220, false, true, 1, 2, 187, 0.85],
  ['braking under nitro', 300, true, true, 1, 2, 327.25, 0.95],
  ['by day', 220, false, false, 0, 2, 220, 0.075],
  ['without effects', 220, false, false, 1, 0, 0, 0],
])('the light trail %s', (_, kmh, nitro, braking, darkness, tier, length, alpha) => {
  // No row expects -1, so a length or opacity left unwritten fails.
  const { L, a } = izHedef(kmh, nitro, braking, darkness, tier, { L: -1, a: -1, h: -1 });
  expect(L).toBeCloseTo(length, 1);
  expect(a).toBeCloseTo(alpha, 3);
});
