/*
 * Plays rain and thunder into a fake audio context, whose clock moves on as run() plays frames.
 * Each frame ends the sources that are due, then steps the tunnel, then the rain, and the tests
 * read the outcome from the live voices, the playing sources and the node list. They share one
 * context and the modules' state, so samples rendered in one test are still there in the next, and
 * the order of the tests matters.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { career } from '../../drive/level';
import { ML } from '../../drive/loading';
import { curModule } from '../../drive/maps/current';
import { weather } from '../../drive/weather/state';
import { yagSifirla, yagTunelTick } from '../../drive/weather/tunnelRain';
import { go } from '../../shell/navigation';
import { RTOP } from '../../vehicle/revs';
import type { S } from '../../vehicle/state';
import { audio } from '../state';
import { glassHits, plipHits, samplesOf, wx4YatakB } from './rainSamples';
import { rainTick } from './rainSound';
import { perContextInSteps, RainVoice } from './rainVoice';
import { thunder } from './thunder';
import { WX4 } from './voicePack';
import '../../render/fx';
import { FakeSource } from '../testing/fakeContext';
import { hold, sitIn, startRig } from '../testing/rig';

const { ac } = startRig();
const ownNodes = ac.nodes.length;
/**
 * The whole node list is gone through again in each frame; this set keeps a stopped source from
 * getting its event twice.
 */
const ended = new Set<FakeSource>();
const loops = () => ac.playing('player').filter((source) => ac.nodes.indexOf(source) >= ownNodes);
const voice = () => [...WX4.rain].find((pack) => pack instanceof RainVoice);

function frame(): void {
  for (const node of ac.nodes)
    if (node instanceof FakeSource && node.stopAt <= ac.currentTime && !ended.has(node)) {
      ended.add(node);
      node.dispatchEvent(new Event('ended'));
    }
  yagTunelTick(1 / 60);
  rainTick(1 / 60);
}

const run = (seconds: number, state: Partial<typeof S> = {}) => hold(seconds, state, frame);

function secondsUntil(done: () => unknown): number {
  const start = ac.currentTime;
  while (!done() && ac.currentTime < start + 20) run(0);
  return ac.currentTime - start;
}

beforeEach(() => {
  run(0, { muted: true });
  sitIn('hatch', { rpm: 900 });
  localStorage.clear();
  weather.RAINY = true;
  curModule().state.ici = 0;
  yagSifirla();
});

test('the beds have the same hits at every launch', () => {
  // Clicks of one sample, a factor of ten apart, show which hit was drawn: levels vary by 3 dB at
  // most, so 92.9 can only come from the click of 100. Hits start at least 0.04 s apart and never
  // share a sample, so counting the samples that aren't zero counts the hits.
  const clicks = [1, 10, 100, 1000].map((level) => Float32Array.of(level));
  const beds = [...wx4YatakB(audio.AC!, clicks, clicks)].map(({ buffer }) => samplesOf(buffer));
  expect(beds.map((samples) => samples.filter(Boolean).length)).toEqual([48, 272, 17]);
  expect([beds[0].findIndex(Boolean), beds[0].find(Boolean)]).toEqual([11663, expect.closeTo(92.9, 1)]);
  const levels = [...wx4YatakB(audio.AC!, glassHits(), plipHits())].map(({ k }) => k);
  expect(levels).toEqual([0.94, 1.1, 1.03].map((k) => expect.closeTo(k, 1)));
});

test('sound that could not be made for want of memory is made anew at the next call', () => {
  let full = true;
  const loop = perContextInSteps(function* () {
    yield;
    if (full) throw new Error('no memory');
    return 'loop';
  });
  const context = {} as AudioContext;
  expect(() => loop.of(context)).toThrow('no memory');
  full = false;
  // The error has finished the first generator, and next() on it would give undefined as its
  // result. The text comes back only because a new one is begun.
  expect(loop.of(context)).toBe('loop');
});

test('behind a loading screen, missing samples are made between frames', async () => {
  ML.on = true;
  run(0);
  // Holds only if no earlier test had the rain's samples made in this context; with them there,
  // the voice would start in this first frame.
  expect(voice()).toBeUndefined();
  while (!voice()) {
    await new Promise((resolve) => setTimeout(resolve));
    run(0);
  }
  ML.on = false;
});

describe('rain', () => {
  test('is six loops and makes no node while it sounds; it fades out when the race is left', () => {
    run(0, { speed: 40 });
    const nodes = ac.nodes.length;
    run(2);
    expect([loops().length, ac.nodes.length]).toEqual([6, nodes]);
    go('menu');
    expect(secondsUntil(() => !voice())).toBeCloseTo(1.3, 1);
    expect(loops()).toEqual([]);
  });

  test('without beds it plays single drops, at most six at once', () => {
    localStorage.setItem('zq_yag_yatak', '0');
    const counts = Array.from({ length: 180 }, () => {
      run(0, { speed: 45 });
      // Hiss, grit and wind take three of the sources; the rest are drops.
      return loops().length - 3;
    });
    expect(Math.max(...counts)).toBeOneOf([3, 4, 5, 6]);
  });

  test('goes deep in a tunnel, is back at once outside, and then stays for three seconds', () => {
    run(4);
    curModule().state.ici = 1;
    // The last 0.5 s of this is the time that must be spent deep inside; before it, the tunnel's
    // value has to climb to 0.98.
    expect(secondsUntil(() => voice()?.closing)).toBeCloseTo(1.13, 1);
    expect(secondsUntil(() => !voice())).toBeCloseTo(1.28, 1);
    curModule().state.ici = 0;
    run(0);
    expect(voice()?.closing).toBe(false);
    curModule().state.ici = 1;
    expect(secondsUntil(() => voice()?.closing)).toBeCloseTo(3, 1);
  });

  test("ducks under the engine, and doesn't swell under a result card", () => {
    run(2, { rpm: RTOP() });
    expect(voice()?.duck).toBeCloseTo(1 / 2.7);
    Object.assign(career, { LEVEL: { ch: 0, idx: 0 }, lvlDoneT: 1 });
    // With the revs gone the rain would rise again, but the card caps it at 0.6 of the duck held
    // when the level ended.
    run(3, { rpm: 0 });
    expect(voice()?.duck).toBeCloseTo(0.6 / 2.7);
    career.LEVEL = null;
  });

  test('a voice that cannot be built is not tried again in every frame', () => {
    const quiet = vi.spyOn(console, 'error').mockImplementation(() => {});
    const refusing = vi.spyOn(ac, 'createBufferSource').mockImplementation(() => {
      throw new Error('out of memory');
    });
    // One second stays within the two of RETRY; the 1.1 further down go past them.
    run(1);
    expect([refusing.mock.calls.length, voice()]).toEqual([1, undefined]);
    for (const spy of [quiet, refusing]) spy.mockRestore();
    run(1.1);
    expect(loops()).toHaveLength(6);
  });
});

test('thunder takes its claps in turn, refuses a crowd, and dies with the mute button', () => {
  weather.RAINY = false;
  const layersOfNextClap = () => {
    const before = WX4.thunder.size;
    thunder();
    return WX4.thunder.size - before;
  };
  expect([1, 2, 3].map(layersOfNextClap)).toEqual([3, 3, 0]);
  expect(secondsUntil(() => WX4.thunder.size === 0)).toBeCloseTo(7.94, 1);
  // The turn carries on from the claps above and doesn't start over with three layers.
  expect([1, 2].map(layersOfNextClap)).toEqual([2, 3]);
  run(0, { muted: true });
  expect([layersOfNextClap(), WX4.thunder.size, loops()]).toEqual([0, 0, []]);
});
