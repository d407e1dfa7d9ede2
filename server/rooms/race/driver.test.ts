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
