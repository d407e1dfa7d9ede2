import { expect, it } from 'vitest';
import { MPR, newRace } from '../drive/netRace';
import { S } from '../vehicle/state';
import { opensInSteps, raceIsOpening } from './raceOpening';

it('a race that opens holds back taps and keys until the green light at most, even if nothing is drawn', () => {
  Object.assign(MPR, newRace(), { on: true, t0: S.time, racers: ['ann', 'bob'] });
  expect(opensInSteps(() => {})).toBe(true);
  expect(raceIsOpening()).toBe(true);
  S.time += MPR.goT;
  expect(raceIsOpening()).toBe(false);
});
