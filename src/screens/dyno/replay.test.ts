/*
 * Plays whole dynamometer runs frame by frame and checks them mostly through the text that the
 * panel would show. The run lives in the shared DY, so each test sets up its own with run() before
 * it looks at anything.
 */
import { expect, test } from 'vitest';
import { middleOf } from '../../core/geometry';
import { setCar } from '../../garage/activeCar';
import { launchPlayer } from '../../garage/launch.fixture';
import { dynoResult } from './panel';
import { DY, type DynoMode, dynoCur, dynoStart, dynoTick, RUNNING } from './replay';
import { dyL, dynoTap } from './screen';

/**
 * The car is launched first because dynoStart records the active one. The default of 70 seconds
 * outlasts even the speed test; 0 prepares the record without playing a frame.
 */
function run(car: string, mode: DynoMode, seconds = 70): void {
  launchPlayer(0, { zq_cars: { [car]: 1 }, zq_car: car });
  dynoStart(mode);
  for (let frame = 0; frame < seconds * 60; frame++) dynoTick(1 / 60);
}

test.each([
  ['hatch', 13.25, '88 BG @6700  ·  94 Nm @6700'],
  ['huracan', 6.43, /^640 BG .* 680 Nm/],
])('%s: the run counts its gear changes, and the sweep peaks at the power on the card', (car, seconds, sweep) => {
  run(car, 'acc');
  expect(dynoResult()).toBe(`0-100: ${seconds} s (sport otomatik)`);
  run(car, 'hp');
  expect(dynoResult()).toMatch(sweep);
});

test('the revs fall through a gear change instead of in one frame', () => {
  run('hatch', 'vmax', 0);
  // slice(1) shifts the index by one, so accel[i] is the sample before: a fall is positive and a
  // rise negative.
  const falls = DY.accel.slice(1).map(({ rpm }, i) => DY.accel[i].rpm - rpm);
  expect(Math.max(...falls)).toBeLessThan(400);
  expect(Math.min(...falls)).toBeGreaterThan(-400);
  expect(DY.dur).toBeCloseTo(60.5, 1);
});

test('only the speed test can be stopped; its result is the moment reached, and goes with the car', () => {
  const [power, , speed] = dyL().tests.map(middleOf);
  run('hatch', 'acc', 1);
  // During a 0-100 run neither button may stop it or start another test.
  dynoTap(speed);
  dynoTap(power);
  expect([DY.mode, DY.phase]).toEqual(['acc', RUNNING]);
  run('hatch', 'vmax', 0.5);
  dynoTap(speed);
  // Half a second is under the smallest share that dynoStop keeps, 0.02; of about 60.5 s that is
  // 1.21, shown as 1.2.
  expect(dynoResult()).toMatch(/^DURDURULDU: \d+ km\/s @ 1\.2 s$/);
  setCar('m2');
  // The change of car is noticed by the next tick, which resets the run.
  dynoTick(1 / 60);
  expect(dynoCur()).toBeNull();
});
