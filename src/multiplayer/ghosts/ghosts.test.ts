import { beforeEach, expect, test, vi } from 'vitest';
import { CLOUD } from '../../account/state';
import { MPR, newRace } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { ghostCross } from '../../rules/ghostTrace';
import { lsGet, lsSet } from '../../shell/storage';
import { S, vehicle } from '../../vehicle/state';
import { loadBestRuns, mpGhostUpload, sayGhostBeaten, sendWaitingRuns } from './bests';
import { recordTrace } from './recording';
import { ghostPos, replayGhost } from './replay';

/** A run at 50 m/s. */
const steady = (samples: number) => Array.from({ length: samples }, (_, i) => 10 * i);

/** The server's next answers, by status; 0 is none at all. */
let statuses: number[] = [];
const posted: { time: number }[] = [];
vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
  posted.push(JSON.parse(String(body)));
  const status = statuses.shift() ?? 200;
  return status ? Response.json({ ok: 1 }, { status }) : Response.error();
});

function finish(time: number, race: Partial<typeof MPR> = {}): void {
  Object.assign(MPR, newRace(), { on: true, over: true, dist: 1000, fin: time, trace: steady(101) }, race);
  mpGhostUpload();
}

const settle = () => new Promise((done) => setTimeout(done, 5));

beforeEach(() => {
  posted.length = 0;
  statuses = [];
  GHOST.pb = {};
  Object.assign(CLOUD, { uid: 'player1', token: 'secret' });
  vehicle.CAR = 'hatch';
});

test('a run is recorded every 0.2 s from green, whatever the frames', () => {
  Object.assign(MPR, newRace(), { green: true });
  for (const time of [0, 0.13, 0.31, 0.5, 1.1]) {
    Object.assign(S, { time: 40 + time, dist: 50 * time });
    recordTrace();
  }
  expect(MPR.trace).toEqual([0, 10, 20, 30, 40, 50]);
});

test('a ghost rolls on for 0.6 s behind its last sample', () => {
  const at = (t: number) => ({ ...ghostPos(steady(6), t) });
  expect([at(0.5), at(1.3), at(9), ghostPos([], 1)]).toEqual([
    { d: 25, v: 50 },
    { d: 65, v: 50 },
    { d: 80, v: 50 },
    { d: 0, v: 0 },
  ]);
  expect([ghostCross(steady(6), 25), ghostCross(steady(6), 100), ghostCross([1], 5)]).toEqual([0.5, 2, 0]);
});

test('a run that crosses the line at 10.4 s arrives at its recorded 10.0 s', () => {
  Object.assign(MPR, newRace(), { green: true, dist: 520, t0: 0, goT: 4 });
  const run = { trace: steady(60), time: 10, car: 'r34', cfg: '', nick: 'Efe', zqr: 600, own: false };
  Object.assign(GHOST, { on: true, data: run });
  S.time = 13.9;
  replayGhost();
  expect([MPR.fins.ghost, MP.peers.ghost?.d]).toEqual([undefined, expect.closeTo(514.8)]);
  S.time = 14;
  replayGhost();
  expect([MPR.fins.ghost, MP.peers.ghost?.d]).toEqual([10, expect.closeTo(520)]);
});

test('only a clean new best over a ghost distance is offered to others', async () => {
  finish(24.5);
  finish(24.5);
  finish(24.1, { foul: true });
  finish(24.1, { mode: 'roll' });
  finish(24.1, { dist: 5000 });
  finish(24.1, { trace: steady(400) });
  finish(24.1234);
  await settle();
  expect([posted.map(({ time }) => time), GHOST.pb]).toEqual([[24.5, 24.123], { 'hatch|1000': 24.123 }]);
});

test('a run that the server has not taken is sent again, and only then called a record', async () => {
  Object.assign(GHOST, { on: true, data: { own: true } });
  statuses = [0, 500, 200];
  finish(24.5);
  sayGhostBeaten();
  await settle();
  expect(S.msg).toBe('🥊 GÖLGENİ YENDİN!');
  for (let visit = 0; visit < 3; visit++) {
    void sendWaitingRuns();
    await settle();
  }
  expect([posted.length, lsGet('zq_gpbu')]).toEqual([3, '{}']);
  finish(24.2);
  sayGhostBeaten();
  await settle();
  expect(S.msg).toBe('🥊 GÖLGENİ YENDİN — yeni rekor kaydedildi!');
});

test('best times of another era are dropped once; of this one, those without a car go to the stored car', () => {
  lsSet('zq_gpb', JSON.stringify({ 1000: 25, 'r34|500': 14 }));
  lsSet('zq_car', 'supra');
  lsSet('zq_gpbe', '2');
  loadBestRuns();
  expect(GHOST.pb).toEqual({ 'supra|1000': 25, 'r34|500': 14 });
  GHOST.pb = {};
  lsSet('zq_gpbe', '1');
  loadBestRuns();
  expect([GHOST.pb, lsGet('zq_gpb'), lsGet('zq_gpbe')]).toEqual([{}, '{}', '2']);
});
