import { expect, test } from 'vitest';
import { keepsLean, leanOf, leanStep } from './lean';

test('a kept lean is exact on the level, and else a pixel off at most where a picture ends', () => {
  expect(leanOf(1.6, 0, 7, leanStep(95))).toBe(0);
  for (let id = 0; id < 40; id++) {
    for (let angle = -0.14; angle < 0.14; angle += 0.013) {
      const [a, b] = [1.6 * Math.cos(angle), 1.6 * Math.sin(angle)];
      expect(keepsLean(a, b)).toBe(true);
      for (const reach of [40, 95]) {
        const off = Math.abs(leanOf(a, b, id, leanStep(reach)) - angle);
        expect(off * reach).toBeLessThan(1.13);
      }
    }
  }
  expect(keepsLean(0.9, 0.5)).toBe(false);
  expect(keepsLean(-1, 0)).toBe(false);
});
