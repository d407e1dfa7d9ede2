/*
 * Pins the route's table, its nearest-section lookups, the drawn grade and the prop limits to
 * metres worked out by hand from the pattern's lengths.
 */
import { expect, it } from 'vitest';
import { europeanFoot } from './far';
import { B3_BOL, B3_PER, b3Bolum, b3Derinlik, b3DipW, b3Egim, b3KenarOk, b3Yakin, nearestBridge } from './route';

const stretchesOf = (kind: string) => B3_BOL.filter(({ tip }) => tip === kind).map(({ a, b }) => [a, b]);

it('crosses the strait six times in a period, so that the shores alternate', () => {
  expect(B3_PER).toBe(16_930);
  expect(stretchesOf('kopru').map(([start]) => start)).toEqual([400, 2800, 8865, 11_265]);
  expect(stretchesOf('tunel').flat()).toEqual([5200, 7365, 13_665, 15_830]);
  expect([0, 2000, 7365, 15_830].map((d) => b3Bolum(d).yaka)).toEqual(['avrupa', 'asya', 'asya', 'avrupa']);
  // Section 3 arrives in Europe and section 9 leaves it, so the foot, 20 m inside the span, is at
  // 900 - 20 and at 20.
  expect([europeanFoot(B3_BOL[3]), europeanFoot(B3_BOL[9])]).toEqual([880, 20]);
});

it('finds what is nearest, also in the periods before and after', () => {
  // `.a` is read at once because `b3Yakin` reuses one result object. The choice flips at 10,515,
  // midway between the two tunnels' middles.
  expect([10_000, 10_600, -1200, 20_000].map((d) => b3Yakin(d, 'tunel').a)).toEqual([5200, 13_665, -3265, 22_130]);
  expect(nearestBridge(Number.NaN)).toMatchObject({ on: 0, t: 0, startM: 400, towerM: [580, 1120], cycle: 0, k: 0 });
  expect(nearestBridge(B3_PER + 3025)).toMatchObject({ on: 1, t: 0.25, local: 3025, cycle: 1, k: 1 });
});

it('dives 33 m, runs flat under the sea, and comes up as far', () => {
  const grades = { 5199: 0, 5500: -0.11, 6400: 0, 7265: 0.11, 7377: 0.055, 7390: 0 };
  for (const [metre, grade] of Object.entries(grades)) expect(b3Egim(+metre), metre).toBeCloseTo(grade, 4);
  // The descent averages half of 0.11 over 600 m, which makes 33 m. The climb matches it: 180 m at
  // half grade and 210 m at full.
  expect(b3Derinlik(6400)).toBeCloseTo(33, 1);
  expect(Math.abs(b3Derinlik(7364.9))).toBeLessThan(0.1);
  expect([600, 615, 1000, 1775].map((along) => b3DipW(along, 2165))).toEqual([0, 0.5, 1, 0]);
});

it('keeps roadside props away from the tunnel and its toll sign', () => {
  expect([5120, 5125, 5187, 5189, 7376, 7378].map(b3KenarOk)).toEqual([true, false, true, false, false, true]);
});
