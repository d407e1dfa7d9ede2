import { expect, test } from 'vitest';
import { rehearseOnce } from '../shell/rehearse';
import { shell } from '../shell/state';
import { isItsTurn, keepsLean, leanOf, leanStep } from './lean';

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

test('of all that waits to be painted anew, each frame renews one, and none is left out', () => {
  const renewed: string[] = [];
  const ask = (...keepers: string[]) => {
    shell.last++;
    renewed.push(keepers.filter(isItsTurn).join());
  };
  for (let frame = 0; frame < 6; frame++) ask('wall', 'road', 'beam');
  expect(renewed).toEqual(['wall', 'road', 'beam', 'wall', 'road', 'beam']);
  // What has gone out of view costs a frame at most.
  ask('beam');
  ask('beam');
  expect(renewed.at(-1)).toBe('beam');
  // Behind the loading screen nothing needs to wait.
  rehearseOnce(() => ask('wall', 'road', 'beam'), 1000);
  expect(renewed.at(-1)).toBe('wall,road,beam');
});
