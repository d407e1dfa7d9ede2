/*
 * Drives a car frame by frame through a made-up tunnel on a fake audio graph, and checks how the
 * echo chains are fed, tuned, rebuilt and cut. The driving tests move the car, then read the
 * nodes' links and gain targets. USA_TUNNEL sounds through USEKO, ROCK_TUNNEL and B3EKO through
 * EKO. The echoes and switches are module state that outlives a test, so they are reset after each
 * one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { curMap, MAP_MODULES } from '../../drive/maps/current';
import type { Acoustics } from '../../drive/maps/echo';
import { emptyModuleState } from '../../drive/maps/module';
import { garage } from '../../garage/state';
import { B3EKO, fromPortalToPortal, ROCK_TUNNEL, USA_TUNNEL } from '../../maps/acoustics';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { sfxOut } from '../buses';
import { gain } from '../nodes';
import { silenceEngine } from '../silence';
import { audio } from '../state';
import { FakeNode, fake, targetOf } from '../testing/fakeContext';
import { hold, sitIn, startRig } from '../testing/rig';
import { ekoTick, inEchoingTunnel, tskGozle } from '.';
import { ekoSok } from './chain';
import { ekoIR } from './impulse';
import { tpsAc } from './popSend';
import { ECHOES, type Echo, EKO, TSF, TSK, USEKO } from './state';

const { ac, graph } = startRig();
const [MOUTH, EXIT] = [200, 760];

function driveOn(acoustics: Acoustics): void {
  // The tunnel includes its mouth at 200 m but not its exit at 760 m. Setting the module again
  // under the same key lets a test change tunnels midway.
  const hedef = fromPortalToPortal((d) => (d >= MOUTH && d < EXIT ? 0.5 : -1));
  MAP_MODULES.set(curMap().key, { state: emptyModuleState(), echo: { acoustics, hedef } });
}

/** Drives at a steady speed until something holds, and tells the seconds that it took. */
function until(holds: () => unknown, speed = 30): number {
  let frames = 0;
  for (; !holds(); frames++) {
    // A frame at 30 m/s covers 0.5 m; 6,000 frames are 100 s, so a condition that never holds
    // fails instead of looping for ever.
    if (frames > 6000) throw new Error('It never came to that.');
    hold(0, { dist: S.dist + speed / 60 }, () => ekoTick(1 / 60));
  }
  return frames / 60;
}

const feeds = (bus: unknown, { chain }: Echo): boolean => {
  const { outputs } = fake(bus, FakeNode);
  return chain !== null && outputs.has(fake(chain.conv, FakeNode)) && outputs.has(fake(chain.dly, FakeNode));
};
const standInside = () => hold(2, { dist: 400 }, () => ekoTick(1 / 60));

beforeEach(() => {
  sitIn('hatch', { dist: 0 });
  sfxOut();
  driveOn(USA_TUNNEL);
});

// The failure count must go back to 0 as well: after three failed builds mayTry would refuse that
// echo a chain in every later test.
afterEach(() => {
  vi.restoreAllMocks();
  silenceEngine();
  for (const Z of Object.values(ECHOES)) ekoSok(Object.assign(Z, { bekle: 0, builds: { count: 0, at: 0 } }));
  TSF.on = true;
  Object.assign(TSK, { acil: false, kap: false, n: [] });
  garage.AIRK_HBUS = null;
  shell.GQUAL = 'hi';
});

describe('through a tunnel', () => {
  it.each([
    [30, 39.5],
    [10, 27],
  ])('at %d m/s the effects feed it from %d m before the mouth', (speed, metres) => {
    until(() => feeds(audio.SFX_BUS, USEKO), speed);
    // Checked once a frame, the link can be seen up to 0.5 m late at 30 m/s, hence 0.6 of slack on
    // this side and none on the other.
    expect(MOUTH - S.dist).toBeGreaterThan(metres - 0.6);
    expect(MOUTH - S.dist).toBeLessThanOrEqual(metres);
  });

  it('swells at the mouth, and is cut off only after its tail', () => {
    until(() => USEKO.hedef > 0);
    const half = until(() => USEKO.cur > 0.5);
    expect(half).toBeCloseTo(0.13, 1);
    // The helper counts from zero each time, so the two parts are added: about 0.13 s to half and
    // 1.07 s more to full.
    expect(half + until(() => USEKO.cur === 1)).toBeCloseTo(1.2, 1);
    expect(targetOf(USEKO.chain!.wet.gain)).toBeCloseTo(0.95, 2);
    until(() => USEKO.hedef === 0);
    expect(until(() => !feeds(audio.SFX_BUS, USEKO))).toBeCloseTo(2.7, 1);
    // The one output left is the dry link to the device.
    expect(fake(audio.SFX_BUS, FakeNode).outputs.size).toBe(1);
  });

  it('takes in a horn that is born inside, and the pops, until the drive is silenced', () => {
    standInside();
    // This bus is made after the chain was built, so a later tick has to link it.
    garage.AIRK_HBUS = gain(audio.AC!, 1);
    standInside();
    expect(feeds(garage.AIRK_HBUS, USEKO)).toBe(true);
    const send = tpsAc();
    expect(fake(graph.popGain, FakeNode).outputs.has(fake(send, FakeNode))).toBe(true);
    expect(targetOf((send as GainNode).gain)).toBeCloseTo(TSF.pop, 1);
    S.muted = true;
    standInside();
    expect(targetOf((send as GainNode).gain)).toBe(0);

    silenceEngine();
    expect([USEKO.chain, tpsAc(), fake(garage.AIRK_HBUS, FakeNode).outputs.size]).toEqual([null, null, 0]);
  });
});

it('keeps the shared chain from race to race, and tunes it to each map', () => {
  driveOn(ROCK_TUNNEL);
  standInside();
  const nodes = EKO.chain!;
  silenceEngine();
  expect([feeds(audio.SFX_BUS, EKO), nodes.wet.gain.value]).toEqual([false, 0]);
  driveOn(B3EKO);
  const made = ac.nodes.length;
  standInside();
  expect(ac.nodes.length).toBe(made);
  expect([nodes.room?.peak.frequency.value, nodes.fb.gain.value, nodes.tap.gain.value]).toEqual([340, 0.38, 0.68]);
  expect(targetOf(nodes.wet.gain)).toBeCloseTo(1.045, 2);
});

it('gives up after three builds that fail, and leaves the dry sound alone', () => {
  // The room's delay is the first one that a build asks for, so each failed build makes exactly
  // one call.
  const createDelay = vi.spyOn(ac, 'createDelay').mockImplementation(() => {
    throw new Error('no memory');
  });
  for (let tries = 0; tries < 15; tries++) {
    // The clock steps by the 2,000 ms that must lie between attempts, and fifteen rounds go well
    // past the three allowed.
    vi.spyOn(Date, 'now').mockReturnValue(tries * 2000);
    standInside();
  }
  expect([createDelay.mock.calls.length, fake(audio.SFX_BUS, FakeNode).outputs.size]).toEqual([3, 1]);
});

describe('the convolver form', () => {
  it('gets a new convolver, fed at once, with each new impulse', () => {
    TSF.on = false;
    driveOn(ROCK_TUNNEL);
    standInside();
    const first = EKO.chain!.conv;
    expect([EKO.chain!.impulse?.seconds, tpsAc()]).toEqual([2.4, null]);
    shell.GQUAL = 'lo';
    standInside();
    expect([EKO.chain!.impulse?.seconds, feeds(audio.SFX_BUS, EKO)]).toEqual([1, true]);
    expect(fake(audio.SFX_BUS, FakeNode).reaches(first)).toBe(false);
  });

  it('has impulses that begin after 6 ms, die away and are as loud as the dry sound', () => {
    const samples = ekoIR(audio.AC!, 2.6, B3EKO.impulse).getChannelData(1);
    const energy = (from: number, to: number) => samples.subarray(from, to).reduce((sum, x) => sum + x * x, 0);
    // At 48,000 samples a second, 288 are the 6 ms of silence, and the 96,000 below are 2 s.
    expect(energy(0, 288)).toBe(0);
    expect(energy(0, samples.length)).toBeCloseTo(1.44, 3);
    expect(energy(96_000, samples.length)).toBeLessThan(0.001);
  });
});

describe('the emergency cut', () => {
  // biome-ignore format: a table
  it.each([
    ['19 dropouts', [[0, 10, 0], [500, 9, 0]], false],
    ['20 dropouts', [[0, 10, 0], [500, 10, 0]], true],
    ['0.55 s lost within 500 ms', [[0, 1, 0.3], [500, 1, 0.25]], true],
    ['the same 1,000 ms apart', [[0, 1, 0.3], [1000, 1, 0.25]], false],
    ['a clock that went back', [[900, 10, 0], [400, 10, 0]], false],
  ])('after %s', (_, seen, fires) => {
    standInside();
    // Only the last reading's answer counts: 10 + 9 events stay below the limit, 10 + 10 reach it.
    expect(seen.map(([w, events, seconds]) => tskGozle(w, events, seconds)).at(-1)).toBe(fires);
    standInside();
    // After a cut the car still counts as inside, which the dropout reports rely on to sort
    // dropouts by tunnel.
    expect([feeds(audio.SFX_BUS, USEKO), inEchoingTunnel()]).toEqual([!fires, true]);
    expect(fake(audio.SFX_BUS, FakeNode).reaches(ac.device)).toBe(true);
  });

  it('can be switched off', () => {
    TSK.kap = true;
    expect(tskGozle(0, 99, 9)).toBe(false);
  });
});
