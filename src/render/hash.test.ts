/*
 * Pins the noise and the seeded stream to fixed digits.
 */
import { expect, it } from 'vitest';
import { hash, seededRandom } from './hash';

it('gives the numbers that every other device gives', () => {
  expect([0, 1, 2].map((i) => hash(i).toFixed(6))).toEqual(['0.819312', '0.104682', '0.800107']);
  // Seed 0 is replaced by 1, so both give the same stream.
  for (const seed of [0, 1]) {
    const next = seededRandom(seed);
    expect([next(), next(), next()].map((value) => value.toFixed(6))).toEqual(['0.236456', '0.369271', '0.504242']);
  }
});
