/*
 * Runs air suspension from the purchase to the drawn car: price, wait for the server, the server's
 * list, and the ride height on the road. The purchase cases start from a launched player and move
 * the fake clock. The driving cases share a helper that lowers the car and steps the animation in
 * ticks of 10 ms.
 */
import { expect, test, vi } from 'vitest';
import { LNS } from '../../drive/lanes';
import { GHOST } from '../../drive/racers';
import { airkTick } from '../../render/cars/own/lowering';
import { mp5Out } from '../../render/cars/peerFields';
import { particles } from '../../render/fx/state';
import { airkTap } from '../../render/hud/accessoryButtons';
import { airkPrice } from '../../rules/prices';
import { shell } from '../../shell/state';
import { airkBuy, airkBuyAsk } from '../../shop/buy/air';
import { S } from '../../vehicle/state';
import { setCar } from '../activeCar';
import { answer, launchPlayer, relaunch, serverReplies } from '../launch.fixture';
import { airEntry } from '../record';
import { AIRK, garage } from '../state';
import { airkOwned, airkSunucuEk } from './ownership';
import { airkOfs, rideLevel } from './rideHeight';
import '../index';

test('the price is a tenth of the car, at least 3000', () => {
  expect(['hatch', 'supra', 'mclarenf1', 'constructor'].map(airkPrice)).toEqual([3000, 7900, 32_000, 0]);
});

// The wait is counted from the first request, not from the launch, so the 60 seconds before it do
// not help. 12.1 seconds later the dialog opens, and 7000 coins less the price of 3000 leave 4000.
test('a purchase waits twelve seconds for the server, is paid once and outlasts other saves', () => {
  launchPlayer(7000);
  serverReplies();
  vi.advanceTimersByTime(60_000);
  expect(airkBuyAsk()).toBe(false);
  vi.advanceTimersByTime(12_100);
  expect(airkBuyAsk()).toBe(true);
  answer('coin');
  expect(airkBuy('hatch')).toBe(false);
  setCar('m2');
  relaunch();
  expect([garage.MONEY, airkOwned('hatch'), airkOwned('m2')]).toEqual([4000, true, false]);
});

test("the server's list marks owned cars only, and a list that is too long nothing", () => {
  launchPlayer(0);
  expect(airkSunucuEk(Array(65).fill('m2'))).toBe(0);
  // A repeated car counts once, since it is already owned when its name comes up again.
  expect(airkSunucuEk(['m2', 'm2', 'supra', 'constructor', 7])).toBe(1);
});

/** Drops the car to the ground in a free drive, and notes when it arrived and when it rose again. */
function lowerAt(kmh: number, effects: number): { down?: number; up?: number } {
  launchPlayer(0, { zq_gar: { hatch: { b: { air: airEntry() } } } });
  Object.assign(shell, { SCREEN: 'game', EQN: effects });
  LNS.on = true;
  S.speed = kmh / 3.6;
  particles.length = 0;
  vi.advanceTimersByTime(10);
  airkTick();
  // Two taps take the level from 0 to 2, the ground.
  for (const finger of [1, 2]) airkTap({ x: 250, y: 296 }, finger);
  const times: ReturnType<typeof lowerAt> = {};
  for (let step = 1; step <= 400; step++) {
    vi.advanceTimersByTime(10);
    airkTick();
    if (AIRK.cur === 32) times.down ??= step / 100;
    if (rideLevel() < 2) times.up ??= step / 100;
  }
  return times;
}

// The car rises by one level only: the drop ends at 16 art pixels, not at 0. Times may be off by
// 0.05 s and the spark count by 3.
test.each([
  [1, 180],
  [0, 100],
])('driven on the ground the car sparks and rises by itself (effects level %i)', (effects, sparks) => {
  const { down, up } = lowerAt(60, effects);
  expect(down).toBeCloseTo(0.53, 1);
  expect(up).toBeCloseTo(2, 1);
  expect(Math.abs(particles.length - sparks)).toBeLessThan(4);
  expect(AIRK.cur).toBe(16);
});

test('at a crawl it stays down, but never shows outside a free drive', () => {
  // The call comes first in the array because the two values after it read the state that it
  // leaves behind.
  expect([lowerAt(2, 1).up, particles.length, airkOfs()]).toEqual([undefined, 0, 32 * 0.115]);
  expect(mp5Out({ ne: '', t: S.time })).toEqual({ as: 2 });
  GHOST.on = true;
  expect([airkOfs(), airkTap({ x: 250, y: 296 }, 1)]).toEqual([0, false]);
  GHOST.on = false;
});
