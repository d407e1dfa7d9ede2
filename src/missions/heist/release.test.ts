/** The finale with the ropes cut, which the shipped settings leave out. */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { placeTraffic } from '../../drive/traffic';
import { loadGame } from '../../load';
import { S } from '../../vehicle/state';
import { loadMissionCode } from '../code';
import { msn3CopMake } from './cars';
import { msn3DorseRear } from './geometry';
import { msn3ReleasePress } from './release';
import { msn3Leave } from './start';
import { MSN3 } from './state';
import { convoy, hold, startHeist, startPull } from './testKit';
import { MSN3_CFG } from './tuning.data';

// The clock is replaced before the game loads, so that timers started while loading already run on
// the fake one.
beforeAll(async () => {
  vi.useFakeTimers();
  loadGame();
  await loadMissionCode();
});
beforeEach(() => {
  startHeist();
  startPull();
  MSN3_CFG.relOn = true;
  // The way is done.
  MSN3.pullStart = -1e6;
});
// The settings object is shared, so the switch has to be turned back for whatever runs after this.
afterEach(() => {
  MSN3_CFG.relOn = false;
  msn3Leave();
});

/**
 * The place of a tail whose nose is `metres` behind the container, hence the car length.
 */
const policeAt = (metres: number): number => msn3DorseRear() - metres - MSN3_CFG.carLen;

// `offered` keeps the car at its distance while time passes, and resets `catchT` and `hp` so that
// the heist doesn't end meanwhile.
it('offers the moment while the police are near, and again 15 s after it was missed', () => {
  const cop = msn3CopMake(3, policeAt(70), 30);
  const offered = (seconds: number, metres: number) => {
    hold(seconds, () => {
      // The only one, however long it takes.
      Object.assign(MSN3, { cops: [cop], catchT: 0, hp: 100 });
      placeTraffic(cop.tr, policeAt(metres), S.speed);
    });
    return MSN3.relWin !== null;
  };
  expect([offered(1, 70), msn3ReleasePress()]).toEqual([false, false]);
  // The window opens at once at 40 m, is still there after 3.9 s and gone after 4.1 s. The retry
  // below works likewise: nothing after 14.7 s, a new offer by 15.1 s.
  expect([offered(0.1, 40), offered(3.8, 40), offered(0.2, 40)]).toEqual([true, true, false]);
  expect([offered(14.7, 40), offered(0.4, 40), MSN3.relMissed]).toEqual([false, true, 1]);
});

// The car at 20 m is the foremost, and it is the one checked. The phase is still `release` 4.1 s
// after the press and `result` 0.2 s later, which pins the length of the finale.
it('spins the container once around into the foremost police car, and wins', () => {
  const [cop] = [20, 45].map((metres) => msn3CopMake(1, policeAt(metres), 30));
  hold(0.1);
  expect(msn3ReleasePress()).toBe(true);
  hold(4.1);
  // To which side depends on the lane that the convoy happens to hold.
  const turned = Math.abs(convoy().kont);
  expect([MSN3.ph, turned, cop.crashed, S.lane]).toEqual(['release', expect.closeTo(2 * Math.PI), true, 0]);
  hold(0.2);
  expect([MSN3.ph, MSN3.res]).toMatchObject(['result', { ok: 1, copCrash: MSN3.copCrash }]);
});
