import { afterEach, expect, it } from 'vitest';
import { MPR, newRace } from '../drive/netRace';
import { GHOST } from '../drive/racers';
import { S } from '../vehicle/state';
import { loseRacePicture, opensInSteps, raceIsOpening } from './raceOpening';

afterEach(() => (GHOST.on = false));

it('a race that opens holds back taps and keys until the green light at most, even if nothing is drawn', () => {
  Object.assign(MPR, newRace(), { on: true, t0: S.time, racers: ['ann', 'bob'] });
  expect(opensInSteps(() => {})).toBe(true);
  expect(raceIsOpening()).toBe(true);
  S.time += MPR.goT;
  expect(raceIsOpening()).toBe(false);
});

it.each([true, false])(
  'in a new window a race that opens shows the loading screen, unless it is a ghost race (%s)',
  (isGhost) => {
    Object.assign(MPR, newRace(), { on: true, t0: S.time, racers: ['ann', 'bob'] });
    GHOST.on = isGhost;
    expect(opensInSteps(() => {})).toBe(true);
    loseRacePicture();
    expect(opensInSteps(() => {})).toBe(!isGhost);
  },
);
