/*
 * Runs the bots through whole races and single situations. Each test begins in a room with three
 * bots, `inRace` sets up the race, and `pass` lets time run through `mprTick`; later tests
 * overwrite a bot or the traffic by hand before they look at the answer.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LNS, newTraffic } from '../../drive/lanes';
import { MPL, MPR, type RaceStart } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mprTick } from '../race/tick';
import { inRace, inRoom, pass } from '../room.fixture';
import { mpBotLaneFree } from './driving';
import { mpBotAdd } from './roster';

beforeEach(() => {
  inRoom('me0001');
  for (let i = 0; i < 3; i++) mpBotAdd();
});
afterEach(() => vi.useRealTimers());

it.each<[string, RaceStart]>([
  ['drag', { dist: 2000 }],
  ['drag in traffic', { dist: 2000, tf: 3 }],
  ['rolling start', { mode: 'roll', dist: 1000 }],
  ['street race', { mode: 'sokak' }],
  ['elimination race', { mode: 'elim', dist: 5000 }],
])('bots get to the end of a %s', (_, start) => {
  inRace(start);
  let jump = 0;
  const was: Record<string, number> = {};
  pass(240, mprTick, () => {
    for (const { uid, d } of MPL.bots) {
      // A bot's first sample is compared with itself, so the starting position does not count as a
      // jump.
      jump = Math.max(jump, Math.abs(d - (was[uid] ?? d)));
      was[uid] = d;
    }
  });
  const ended = MPL.bots.filter(({ uid }) => MPR.fins[uid] !== undefined || MPR.elims[uid]);
  expect([ended.length, jump < 2, Object.values(MPR.fins).every((time) => time! > 10 && time! < 200)]).toEqual([
    3,
    true,
    true,
  ]);
});

it('rolls before its launch, and answers to what is near', () => {
  inRace({ mode: 'roll', rv: 100 });
  const [bot] = MPL.bots;
  bot.react = 1;
  pass(4.5, mprTick);
  expect([bot.d > 5, bot.v]).toEqual([true, 100 / 3.6]);

  Object.assign(bot, { d: 1000, v: 50, lane: 0 });
  MP.peers = {};
  LNS.lanes = 4;
  // Just inside and outside the limits of 65 m ahead and 8 m behind, with peers emptied so that
  // none of them blocks the lane.
  for (const [ahead, free] of [
    [64, false],
    [66, true],
    [-7, false],
    [-9, true],
  ] as const) {
    LNS.t0 = Number.POSITIVE_INFINITY;
    LNS.trf = [newTraffic(1000 + ahead, 1, 0, 'hatch', 1)];
    expect([ahead, mpBotLaneFree(bot, 1)]).toEqual([ahead, free]);
  }
});

it('runs into a standing car, and goes on after a moment', () => {
  inRace({ dist: 2000, tf: 1 });
  const [bot] = MPL.bots;
  pass(7, mprTick);
  LNS.trf = [0, 1, 2, 3].map((lane) => newTraffic(bot.d + 4, lane, 0, 'hatch', 1));
  bot.v = 30;
  mprTick(1 / 60);
  // Closing at more than 8 m/s on a car too near to avoid costs the speed. `flash` is still the
  // full 1.2 because the tick counts it down before driving.
  expect([bot.v < 1, bot.flash]).toEqual([true, 1.2]);
  expect(MP.peers[bot.uid].f).toBe(1);
});
