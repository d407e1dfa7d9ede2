/*
 * Pins the lane geometry and the drawing order of cars to worked numbers. The second test leaves
 * lanes switched on in the shared state; the others do not depend on that.
 */
import { expect, it } from 'vitest';
import { LNS } from '../drive/lanes';
import { S } from '../vehicle/state';
import { laneGroundY, ownFx, rcZCmp } from './lanes';
import type { CarEntry } from './state';

it('stacks the lanes ever closer towards the horizon', () => {
  expect([0, 1, 2, 3].map((lane) => laneGroundY(lane).toFixed(2))).toEqual(['269.88', '250.88', '233.88', '218.88']);
});

// The point lies 10 above lane 0's ground. Lane 2 scales by 0.89, so it ends 8.9 above 233.88, at
// 224.98.
it('moves a point of the own car into its lane, but only where there are lanes', () => {
  S.laneVis = 2;
  expect(ownFx(220, 259.88)).toEqual({ x: 220, y: 259.88, s: 1 });
  LNS.on = true;
  expect(ownFx(220, 259.88)).toEqual({ x: expect.closeTo(209), y: expect.closeTo(224.98), s: expect.closeTo(0.89) });
});

// In lane 1 the own car sorts at 0.45, between lanes 1 and 0, unless it is forced on top.
it.each([
  [false, [2, 1, 'own', 0]],
  [true, [2, 1, 0, 'own']],
])('orders the cars far to near; own car on top: %s', (ownTop, order) => {
  const draw = () => {};
  const cars: CarEntry[] = [{ ln: 1, own: true, draw }, ...[0, 1, 2].map((ln) => ({ ln, draw }))];
  expect(cars.sort((a, b) => rcZCmp(a, b, ownTop)).map(({ ln, own }) => (own ? 'own' : ln))).toEqual(order);
});
