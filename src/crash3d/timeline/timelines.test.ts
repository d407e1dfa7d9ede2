/*
 * Samples the crash timelines over their whole length, checking that poses run on without jumps,
 * that landings come when expected, and that loose wheels and the simulated body behave. Scripted
 * poses depend on the time alone, but a simulated crash carries its body forward from call to
 * call.
 */
import { expect, test } from 'vitest';
import { TAU } from '../../core/math';
import { REST_POSE } from '../pose';
import { taklaKur } from './choice';
import { ezSec } from './crush';

const near = (...values: number[]) => values.map((value) => expect.closeTo(value, 2));

// The two crush speeds lie on either side of 200 km/h: 55.5 m/s is 199.8, and 55.6 is 200.16.
test.each([
  ['a rollover', taklaKur('yan', { n: 2, yon: -1 }), 3.9, { roll: -2 * TAU, sy: 1 }, [1.45, 2.34, 3.28, 3.52]],
  ['a flip', taklaKur('dik', { n: 1, son: true }), 2.68, { rot: 1.5 * TAU, ileri: 1 }, [0.05, 1.205, 1.76, 2.075]],
  ['a soft crush', taklaKur('ezil', { vary: ezSec(55.5) }), 2.7, { ezil: 0.22, tek: 0 }, [0.05, 0.956, 1.057]],
  ['a hard crush', taklaKur('ezil', { vary: ezSec(55.6) }), 3, { ezil: 0.4, tek: 2 }, [0.05, 0.956, 1.057]],
])('%s starts at rest, never jumps, and ends on time', (_, crash, length, end, landings) => {
  expect(crash.poz(0)).toEqual(REST_POSE);
  let before = REST_POSE;
  for (let t = 0.005; t < length - 0.005; t += 0.005) {
    // `poz` refills one record, so without a copy `before` would be the same object and no jump
    // could show.
    const pose = { ...crash.poz(t) };
    for (const key of ['h', 'rot', 'roll', 'ileri', 'ezil', 'kaput'] as const) {
      // The limit must exceed the rollover's drop of about 0.12 m as its last roll ends.
      expect(Math.abs(pose[key] - before[key]), `${key} at ${t}`).toBeLessThan(0.13);
    }
    before = pose;
  }
  expect(crash.bitti).toBe(false);
  expect(crash.poz(length + 0.001)).toMatchObject({ ...end, h: 0, bitti: true });
  expect(crash.temaslar()).toEqual(near(...landings));
});

test('only a hard crush sheds its wheels, which bounce and roll out', () => {
  expect(taklaKur('ezil').ezTeker(1, 0).on).toBe(false);
  const crush = taklaKur('ezil', { vary: 'V1N' });
  expect(crush.ezTeker(0.19, 0).on).toBe(false);
  // Half the flight of a 0.9 m bounce after the impact's 0.2 s, so the wheel is at its peak.
  expect(crush.ezTeker(0.2 + Math.sqrt(1.8 / 9.81), 0).y).toBeCloseTo(0.9);
  expect([crush.ezTeker(3, 0), crush.ezTeker(3, 1)]).toMatchObject([
    { x: 8, y: 0 },
    { x: 11, y: 0 },
  ]);
});

test('a simulated crash moves once for each moment, and keeps to its lanes', () => {
  const geo = { dvz: 9, yan: true };
  const crash = taklaKur('fizik', { v0: 20, seed: 1, geo, lane0: 1, laneMin: 0.8, laneMax: 2 });
  const { ileriM } = crash.poz(0.05);
  expect(crash.poz(0.05).ileriM).toBe(ileriM);
  for (let t = 0.06; !crash.poz(t).bitti; t += 0.02) expect(crash.fizikLane()).toBeGreaterThan(0.799);
  expect(crash.B.bordurN).toBeGreaterThan(0);
});
