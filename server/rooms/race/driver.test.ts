import { expect, test } from 'vitest';
import { GREEN_AFTER } from '../../../src/rules/netRaces';
import { fastestAt } from '../../../src/rules/pace';
import { Driver } from './driver';

const DIST = 500;
const STATE_S = 0.1;
const SPEED = 55;
const fastest = (metres: number) => fastestAt('hatch', metres);

/** What a finish is worth after such a race. `placeAt` gives the metres at a time since the start. */
function judged(placeAt: (t: number) => number) {
  const driver = new Driver('ada', 0);
  let [t, before] = [0, placeAt(0)];
  for (; before < DIST; t += STATE_S) {
    const d = placeAt(t);
    driver.drive({ ts: 100 + t, d, v: Math.min(SPEED, (d - before) / STATE_S) }, fastest, 1000 * t);
    before = d;
  }
  return driver.judge({ time: t - STATE_S - GREEN_AFTER }, DIST, t);
}

test('a run-up from behind the line brings no more than it can', () => {
  // Back for 2 s, and at the line again with green.
  const honest = (t: number) => (t < 2 ? -2.5 * t : 1.5 * (t - 2) ** 2 - 5);
  expect(judged(honest)).toMatchObject({ foul: 0 });
  // At one bound as far behind as a car needs for that speed.
  const rogue = (t: number) => (t < GREEN_AFTER ? -900 : SPEED * (t - GREEN_AFTER));
  expect(judged(rogue)).toContain(' m in ');
});

test('a shove is no fault, up to the speed of whoever gave it, and once', () => {
  const [ada, bob] = [new Driver('ada', 0), new Driver('bob', 0)];
  const cars = new Map([ada, bob].map((driver) => [driver, { ts: 0, d: 0, v: 0 }]));
  const drive = (driver: Driver, v: number) => {
    const { ts, d } = cars.get(driver) ?? { ts: 0, d: 0 };
    const state = { ts: ts + STATE_S, d: d + v * STATE_S, v };
    cars.set(driver, state);
    driver.drive(state, fastest, 1000 * state.ts);
    return state;
  };
  // One rolls along, and the other comes from far behind.
  for (let t = 0; t < 15; t += STATE_S) {
    drive(ada, t < GREEN_AFTER ? 0 : Math.min(10, 4 * (t - GREEN_AFTER)));
    drive(bob, 0);
  }
  for (let v = 0; drive(bob, v).d < drive(ada, 10).d; ) v = Math.min(30, v + 4 * STATE_S);
  expect(bob.bump(ada, 34)).toBe(30);
  drive(ada, 22);
  expect([ada.fault, bob.fault]).toEqual(['', '']);
  drive(ada, 10);
  drive(ada, 22);
  expect(ada.fault).toContain('22 m/s');
  expect(ada.bump(bob, 22)).toBe(0);
});

test('where it matters, a finish counts for no less than its arrival allows, and a penalty comes on top', () => {
  // The car has crossed the line 20 s after green by its own clock, and 25 s by the server's.
  const driver = new Driver('ada', 0);
  const at = (t: number) => Math.max(0, t - GREEN_AFTER) ** 2 * (DIST / 400);
  for (let t = 0; t <= 24; t += STATE_S)
    driver.drive({ ts: t, d: at(t), v: 2 * Math.sqrt((at(t) * DIST) / 400) }, fastest, 1000 * t + 5000);
  expect(driver.judge({ time: 20 }, DIST, 29)).toMatchObject({ time: 20 });
  expect(driver.judge({ time: 20 }, DIST, 29, 3)).toMatchObject({ time: 22 });
  expect(driver.judge({ time: 23, u: 1 }, DIST, 29, 3)).toMatchObject({ time: 25, foul: 1 });
  expect(driver.judge({ time: 20 }, DIST, 26, 3)).toMatchObject({ time: 20 });
});

test('all pings of an honest game go on, also those that a stall has held back; of a flood one a second', () => {
  const passed = (times: number[]) => {
    const driver = new Driver('ada', 0);
    return times.filter((s) => driver.mayPing(1000 * s)).length;
  };
  expect(passed([0, 2, 4, ...Array(7).fill(18), 18.5, 20])).toBe(12);
  expect(passed(Array.from({ length: 3000 }, (_, n) => n / 50))).toBe(67);
});
