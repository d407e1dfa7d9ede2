/*
 * Sets rain and tunnel depth on shared objects, then undoes both after the test.
 */
import { afterEach, expect, it } from 'vitest';
import { curModule } from '../maps/current';
import { DRY, isikYagis, RAIN } from './darkness';
import { weather } from './state';

afterEach(() => {
  weather.RAINY = false;
  curModule().state.ici = 0;
});

it('rains through the lamps of cars in the open, and not in a tunnel', () => {
  weather.RAINY = true;
  // 0.2 still rains, as only depths above 0.5 count as tunnel.
  const falling = [0, 0.2, 1].map((depth) => {
    curModule().state.ici = depth;
    return isikYagis();
  });
  expect(falling).toEqual([RAIN, RAIN, DRY]);
});
