/*
 * Checks free drive through its stored settings, its panel, its reset on start and its online
 * packets. Every test begins with a new career and a ride already started, and works on the state
 * that the modules share.
 */
import { beforeEach, expect, it } from 'vitest';
import { FD, FREE_TRF, LNS } from '../../drive/lanes';
import { FRO } from '../../drive/racers';
import { weather } from '../../drive/weather/state';
import { laneTrafficSpawn } from '../../physics/lanes/spawn';
import { S } from '../../vehicle/state';
import { loadCareer } from '../index';
import { newCareer, roll } from '../testKit';
import { startFreeRide } from './freeDrive';
import { froReceive, froSetMode, froTick } from './online';
import { fdRects, fdTap } from './panel';

beforeEach(() => {
  newCareer();
  startFreeRide();
});

/**
 * Takes the place from the panel's own layout, 2 units inside the segment's corner. Box 0 is
 * traffic and box 1 is weather.
 */
const tapSegment = (box: number, segment: number) => {
  const { x, y } = fdRects()[box].segments[segment];
  return fdTap({ x: x + 2, y: y + 2 });
};

it('takes only known settings from storage', () => {
  localStorage.setItem('zq_fd', '{"t":5}');
  loadCareer();
  expect(FD).toEqual({ trf: 1, wx: 0 });
});

it('changes traffic and weather from the panel, and remembers them', () => {
  laneTrafficSpawn(FREE_TRF);
  tapSegment(0, 2);
  tapSegment(1, 2);
  // Heavy traffic makes the gap 2400 * 0.3 = 720, and the change clears the cars spawned above.
  expect([LNS.trf.length, FREE_TRF.traf.gap, weather.RAINY]).toEqual([0, 720, true]);
  loadCareer();
  expect(FD).toEqual({ trf: 2, wx: 2 });
});

it('stands level, even if the last drive ended on its rear wheels', () => {
  Object.assign(S, { fxL: 0.24, fxLA: 1, fxLH: 0.24, fxLD: 1, trq: 0.8, trqV: 2 });
  startFreeRide();
  expect([S.fxL, S.fxLA, S.trq, S.trqV]).toEqual([0, 0, 0, 0]);
});

it('hides the panel once the engine cranks', () => {
  S.cranking = 0.5;
  expect([tapSegment(0, 2), FD.trf]).toEqual([false, 1]);
});

it('joins a friend online, keeping only what is sound of their packets', () => {
  Object.assign(FRO, { flag: 2, you: 'frme' });
  froSetMode(1);
  const packet = { t: 'fr', uid: 'frpal', d: 500, v: 10, ts: 1, l: 9, nm: 'N'.repeat(30), evil: 1 };
  // Each flaw must be enough alone to have the packet refused, so no peer may appear.
  for (const flaw of [{ uid: '__proto__' }, { uid: 'frme' }, { v: 121 }, { d: '5' }, { ts: null }])
    froReceive({ ...packet, ...flaw });
  expect(FRO.peers).toEqual({});
  froReceive(packet);
  froReceive({ ...packet, d: 600, ts: 1.01 });
  expect(FRO.peers.frpal).toMatchObject({ d: 500, l: 3 });
  // The second packet comes 0.01 s after the first, under the 0.02 s minimum, so 500 stands.
  // Meeting that friend moves the waiting player to 500 - 12 = 488.
  expect(['evil' in FRO.peers.frpal, FRO.names.frpal.length, S.dist]).toEqual([false, 14, 488]);
  // Longer than the 5 s of silence allowed, so the friend goes, while flag 2 keeps the bot's
  // packets coming.
  roll(5.1, froTick);
  expect(Object.keys(FRO.peers)).toEqual(['frbot']);
});
