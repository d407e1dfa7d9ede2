/*
 * Builds whole races through mpRaceStart and reads the outcome from the shared state objects for
 * road, race, car and weather. A fixed seed lets exact traffic be expected, while a table of
 * starts checks distances, lanes, gates and rolling gears. The last two tests build several races
 * in a row, because what carries over from one to the next is the point. The lobby fixture
 * therefore runs before each test.
 */
import { beforeEach, expect, it } from 'vitest';
import { LNS } from '../../drive/lanes';
import { MPL, MPR, type RaceStart } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { weather } from '../../drive/weather/state';
import { NITROD } from '../../garage/state';
import { S } from '../../vehicle/state';
import { inLobby } from '../room.fixture';
import { MPS, MPT } from '../state';
import { mpRaceStart } from './start';

/**
 * The player sits second unless other players are given. The start is spread last, so a case may
 * replace the seed or the race id.
 */
function build(start: RaceStart, players = ['ann', 'me0001']) {
  MP.you = 'me0001';
  MPL.players = players.map((uid) => ({ uid, name: uid }));
  mpRaceStart({ rid: 'race1', seed: 1, ...start });
  const [first] = LNS.trf;
  // Metres per second times 3.6, kept to one decimal.
  const kmh = first && Math.round(first.v * 36) / 10;
  return [MPR.dist, LNS.lanes, LNS.trf.length, first && [Math.round(first.d0 * 10) / 10, first.lane, kmh]];
}

beforeEach(inLobby);

it('every client finds the same cars on the road', () => {
  // These figures pin the seeded draws. A change in the order or number of draws moves the cars,
  // and clients running different builds would then disagree about the road.
  expect(build({ dist: 2000, tf: 3 })).toEqual([2000, 4, 8, [271.3, 3, 88.4]]);
  expect(build({ dist: 5000, mode: 'elim' }).slice(0, 3)).toEqual([5000, 2, 9]);
  expect(Math.round(LNS.trf[0].d0 * 10) / 10).toBe(1266.1);
  expect(build({ mode: 'sokak' }).slice(0, 3)).toEqual([4000, 4, 62]);
});

it.each<[string, RaceStart, object]>([
  ['a drag without traffic has a lane for each', { dist: 500 }, { lanes: 2, btns: false, dist: 500 }],
  ['a forced road of two lanes has no room for traffic', { tf: 2, lns: 2 }, { lanes: 2, btns: true, cars: 0 }],
  ['an odd elimination race is the short one', { mode: 'elim', dist: 6000 }, { dist: 5000, gates: 4, offers: 2 }],
  ['the long one has more gates', { mode: 'elim', dist: 9000 }, { dist: 8000, gates: 7, offers: 3 }],
  ['rolling at 60', { mode: 'roll', rv: 80 }, { gear: '3', rpm: 3200, running: true }],
  ['rolling at 100', { mode: 'roll', rv: 100 }, { gear: '4', rpm: 3600, running: true }],
  ['no distance', {}, { dist: 402, lane: 1 }],
])('%s', (_, start, expected) => {
  build(start);
  const { gear, rpm, running, lane } = S;
  const { dist, gates, rfn } = MPR;
  const road = { lanes: LNS.lanes, btns: LNS.btns, cars: LNS.trf.length };
  // Only the fields a case names are compared. The offers are undefined outside elimination races.
  expect({ gear, rpm, running, lane, dist, gates: gates.length, offers: rfn?.uses, ...road }).toMatchObject(expected);
});

it('a rematch gives a nitro that costs nothing', () => {
  NITROD.left = 0;
  build({});
  expect([S.nos, MPR.nosFree]).toEqual([0, false]);
  build({ rem: 1, wx: 1 });
  expect([S.nos, MPR.nosFree, weather.RAINY]).toEqual([1, true, true]);
});

// One undecided race keeps ann's win, a decided series clears it, and a tournament then switches
// the series off and drops the old points.
it('a series goes on until it is decided, and then begins anew', () => {
  build({ bo3: 1 });
  MPS.wins = { ann: 1 };
  build({ bo3: 1 });
  expect(MPS.wins).toEqual({ ann: 1 });
  MPS.done = true;
  build({ bo3: 1 });
  expect([MPS.wins, MPL.smode]).toEqual([{}, 1]);
  Object.assign(MPT, { done: true, pts: { ann: 20 } });
  build({ tour: 1, leg: 0 });
  expect([MPS.on, MPT.on, MPT.pts, MPL.smode]).toEqual([false, true, {}, 2]);
});
