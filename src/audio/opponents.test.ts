/*
 * Runs race frames against a fake audio context and reads back the targets that the opponents'
 * voices were steered to. Each test fills `MP.peers` anew and lets `race` call the tick. Voices
 * outlive a test, so `beforeEach` drops them first.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MODES, setModes } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { MP, type Peer } from '../drive/racers';
import { shell } from '../shell/state';
import { PEER_AUD, peerAudioStopAll, peerAudioTick } from './opponents';
import { popkSeviye } from './pops/protection';
import { SND_PROF } from './profiles/table';
import { POPK } from './state';
import { targetOf } from './testing/fakeContext';
import { hold, sitIn, startRig } from './testing/rig';

const { ac } = startRig();
/**
 * Its 30 m/s equals the player's speed, so there is no Doppler shift; without `rxT` the packet
 * never counts as stale.
 */
const rival = (d: number): Peer => ({ d, v: 30, c: 'm3gtr', r: 5760, a: 1, ts: 1 });
const race = (seconds = 1) => hold(seconds, {}, peerAudioTick);

function heard(uid: string): number[] {
  const { engine, osc, lp, pan } = PEER_AUD.get(uid)!;
  return [engine.node.gain, osc.frequency, lp.frequency, pan.pan].map((param) =>
    Number(targetOf(param).toPrecision(4)),
  );
}

beforeEach(() => {
  peerAudioStopAll();
  sitIn('hatch', { speed: 30, dist: 0 });
  MPR.on = true;
  shell.DW = 1200;
});

test('an opponent is heard by its place, fades with distance, and leaves nothing behind', () => {
  const before = ac.playing().length;
  MP.peers = { a: rival(12) };
  race();
  // 5760 rpm is 96 turns a second; with 4 firings each, halved for the wave's fundamental, that
  // gives 192 Hz.
  expect(heard('a')).toEqual([0.03031, 192, 3536, 0.44]);
  MP.peers.a = { ...rival(20), v: 50 };
  race();
  // It pulls away at 20 m/s, or 19.78 along the line of hearing: 343 / 362.78 = 0.9455.
  expect(heard('a')[1] / 192).toBeCloseTo(0.9455, 3);
  MP.peers.a.d = 55;
  race();
  expect(heard('a')[0]).toBe(0);
  MP.peers.a.d = 63;
  race();
  expect(ac.playing()).toHaveLength(before);
});

test('a packet of nonsense does no harm, now or later', () => {
  const complaints = vi.spyOn(console, 'error');
  MP.peers = { a: JSON.parse('{"d":"far","v":"x","ts":{},"r":1e308,"a":[],"c":"constructor"}') };
  race();
  expect(PEER_AUD.get('a')?.P).toBe(SND_PROF.hatch);
  MP.peers.a = { ...rival(12), c: 'hatch', ts: 2 };
  race();
  expect(heard('a')[1]).toBe(96);
  expect(complaints).not.toHaveBeenCalled();
});

test('at the highest protection three voices within 40 m are all there is', () => {
  MP.peers = { far: rival(45), a: rival(5), b: rival(-5), c: rival(10), d: rival(15) };
  // A full frame leaves the others' voices to the next.
  race(0.1);
  expect(PEER_AUD.size).toBe(5);
  popkSeviye();
  POPK.lvl = 3;
  race(0);
  // `far`, at 45 m, is turned away before it is counted and takes none of the three places; `d`
  // would be the fourth.
  expect([...PEER_AUD.keys()]).toEqual(['a', 'b', 'c']);
});

test('an opponent who stands at the line with high revs falls silent under the end panel, but not before', () => {
  MP.peers = { a: rival(12) };
  setModes([...MODES, { on: () => true, held: true }]);
  const voices = [false, true].map((over) => {
    MPR.over = over;
    race(0);
    return PEER_AUD.size;
  });
  // Taken back before the assertion, so that a failure there can't leave the extra mode to later
  // tests.
  setModes(MODES.slice(0, -1));
  MPR.over = false;
  expect(voices).toEqual([1, 0]);
});
