import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { peerPos } from '../../drive/extrapolation';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { smoothPeer } from '../../render/cars/others/smoothing';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { mpSonucFaz } from '../race/resultPhase';
import { mprTick } from '../race/tick';
import { inRace, inRoom, line, pass } from '../room.fixture';
import { MPN } from '../state';

const talk = { server: true, ann: true };

/** A frame with a server and a rival who answer as long as they talk. */
function frame(dt: number): void {
  for (const { t, ns } of line().heard.splice(0)) if (t === 'png' && talk.server) line().say({ t: 'netpong', ns });
  if (talk.ann) line().say({ t: 'state', uid: 'ann', rid: 'race1', d: S.dist, v: 0, ts: S.time });
  mprTick(dt);
  MP.tick();
}

beforeEach(() => {
  Object.assign(talk, { server: true, ann: true });
  inRoom('me0001', 'ann');
  inRace();
  pass(5, frame);
});
afterEach(() => vi.useRealTimers());

it('warns of a rival who has been silent for 1.8 seconds, until 2 after his return', () => {
  talk.ann = false;
  pass(1.7, frame);
  expect(MPN.warn).toBe(false);
  pass(0.2, frame);
  expect(MPN.warn).toBe(true);
  talk.ann = true;
  pass(1.9, frame);
  expect(MPN.warn).toBe(true);
  pass(0.2, frame);
  expect([MPN.warn, MPR.on]).toEqual([false, true]);
});

it('ends the race once the server has been silent for ten seconds', () => {
  talk.server = false;
  pass(8, frame);
  expect([MPN.warn, MPR.on]).toEqual([true, true]);
  pass(4, frame);
  expect([MPR.on, MP.active, MPL.err, shell.SCREEN]).toEqual([false, false, 'Bağlantı kesildi', 'mplobby']);
});

it('takes no frame that lasts for seconds for the silence of the server', () => {
  talk.server = false;
  for (const seconds of [9, 8]) {
    vi.advanceTimersByTime(1000 * seconds);
    pass(0.1, frame);
  }
  expect(MPR.on).toBe(true);
  pass(12, frame);
  expect(MPR.on).toBe(false);
});

it.each<[string, () => unknown]>([
  ['a stall', () => vi.advanceTimersByTime(16_000)],
  ['a sleep of the phone, and so of its monotonic clock,', () => vi.setSystemTime(Date.now() + 16_000)],
])('ends the race after %s in which the server has dropped the game from it', (_, stall) => {
  stall();
  pass(0.1, frame);
  expect([MPR.on, MPL.err]).toEqual([false, 'Bağlantı kesildi']);
});

function beEliminated(): void {
  inRace({ mode: 'elim' });
  line().say({ t: 'gate', uid: 'ann', rid: 'race1', i: 0 });
  pass(6, frame);
}

it.each<[string, () => unknown]>([
  ['has finished', () => (S.dist = MPR.dist)],
  ['is eliminated', beEliminated],
])('leaves whoever %s in his room, however long he looks away, while the server still answers', (_, end) => {
  end();
  pass(1, frame);
  for (const seconds of [16, 90]) {
    vi.advanceTimersByTime(1000 * seconds);
    pass(3, frame);
    expect([mpSonucFaz(), MP.active]).toEqual([true, true]);
  }
  talk.server = false;
  vi.advanceTimersByTime(90_000);
  pass(12, frame);
  expect([MPR.on, MPL.err]).toEqual([false, 'Bağlantı kesildi']);
});

it('tells of those who pass and are passed, but not of a rival whose line has stalled', () => {
  const told: string[] = [];
  let ahead = 10;
  const drive = (dt: number) => {
    S.dist += 30 * dt;
    if (talk.ann) line().say({ t: 'state', uid: 'ann', rid: 'race1', d: S.dist + ahead, v: 30, ts: S.time });
    mprTick(dt);
    if (/GEÇ/.test(S.msg) && told.at(-1) !== S.msg) told.push(S.msg);
  };
  pass(1, drive);
  talk.ann = false;
  pass(5, drive);
  talk.ann = true;
  pass(1, drive);
  expect(told).toEqual([]);
  ahead = -10;
  pass(1, drive);
  expect(told).toEqual([expect.stringContaining('GEÇİLDİ')]);
});

it('carries a rival on by his speed and by what he gains', () => {
  line().say({ t: 'state', uid: 'ann', rid: 'race1', d: 100, v: 30, ts: 10 });
  line().say({ t: 'state', uid: 'ann', rid: 'race1', d: 120, v: 40, ts: 10.5 });
  S.time += 0.2;
  expect(peerPos(MP.peers.ann) - 120).toBeCloseTo(12.98, 2);
});

it('knows that a rolling start holds everybody at the line until green', () => {
  inRace({ mode: 'roll', rv: 100 });
  pass(3, mprTick);
  const held = { t: 'state', uid: 'ann', rid: 'race1', d: 0, v: 27.8 };
  line().say({ ...held, ts: 10 }, { ...held, ts: 10.1 });
  S.time += 0.2;
  expect([peerPos(MP.peers.ann), smoothPeer('ann', MP.peers.ann)?.d]).toEqual([0, 0]);
  S.time = MPR.t0 + MPR.goT + 0.1;
  expect(peerPos(MP.peers.ann)).toBeCloseTo(2.78, 2);
});

it('learns how far apart the clocks are, and nothing from answers that a stall has held up', () => {
  const [began, m] = [S.time, performance.now()];
  const wait = (seconds: number) => {
    S.time += seconds;
    vi.advanceTimersByTime(1000 * seconds);
  };
  /** She has answered at once, but the answer to a ping sent then took so long. */
  const answer = (delay: number) => {
    const sentAt = S.time - delay;
    const since = sentAt - began;
    line().say({ t: 'pog', uid: 'ann', to: 'me0001', a: sentAt, m: m + 1000 * since, b: 500 + since });
    return [MP.peers.ann.rtt, MP.peers.ann.off].map((seconds) => Math.round(1000 * (seconds ?? 0)) / 1000);
  };
  wait(0.1);
  const learnt = answer(0.1);
  expect(learnt).toEqual([0.1, expect.closeTo(500 - began - 0.05, 2)]);
  wait(5);
  expect([5, 3, 1, 0.1].map(answer)).toEqual(Array(4).fill(learnt));
  // A line that stays slow is believed in the end.
  wait(15);
  expect(answer(0.3)[0]).toBe(0.3);
  expect(line().heard).toEqual([]);
  line().say({ t: 'png', uid: 'ann', ns: 1, m: 5, a: 7 });
  expect(line().heard).toEqual([{ t: 'pog', to: 'ann', m: 5, a: 7, b: expect.closeTo(S.time, 2) }]);
});
