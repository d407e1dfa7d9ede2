/*
 * Checks how a horn recording is cut into a loop, how loud and how often a peer's horn may sound,
 * and what is kept of the fields that peers exchange. The functions are called directly with
 * made-up input. The last test changes the shared `S` and `NEON`, so a test added after it would
 * find the underglow switched on.
 */
import { expect, test } from 'vitest';
import { NEON_COLS } from '../../garage/neon';
import { NEON } from '../../garage/state';
import { mp5NeonCol, mp5Out, mp5San } from '../../render/cars/peerFields';
import { S } from '../../vehicle/state';
import { mp5HornCan, mp5HornGain, mp5HornMark } from './peerHorns';
import { airkHornPrepare } from './recordings';
import { AIRK_HORN_SAMPLE } from './recordings.data';

function recording(seconds: number) {
  const sampleRate = 44_100;
  const signal = Float32Array.from({ length: seconds * sampleRate }, (_, i) => (1 - i / 1e5) * Math.sin(i / 13.7));
  return { sampleRate, length: signal.length, numberOfChannels: 1, getChannelData: () => signal };
}

test('a recording loops between rising zero crossings without a step; one that is too short is refused', () => {
  const { buf, start, end } = airkHornPrepare('sedan', recording(1));
  const [first, last] = [start, end].map((time) => Math.round(time * buf.sampleRate));
  const signal = buf.getChannelData();
  // The loop's last sample equals the one just before its start, so the jump back continues as the
  // recording itself did.
  expect([signal[first - 1] <= 0, signal[first] > 0, signal[last - 1]]).toEqual([true, true, signal[first - 1]]);
  expect(Math.abs(start - AIRK_HORN_SAMPLE.sedan[0])).toBeLessThan(0.005);
  expect(() => airkHornPrepare('kamyon', recording(0.01))).toThrow();
});

test.each([
  [10, 0.7],
  [-30, 0.514],
  [60, 0.229],
  [120, 0],
  [Number.NaN, 0],
])("a peer's horn at %d m has the gain %d", (metres, level) => {
  expect(mp5HornGain(metres)).toBeCloseTo(level, 3);
});

test('a peer toggling its horn gets at most three starts a second', () => {
  const starts: number[] = [];
  for (let now = 0; now < 10_000; now += 200) {
    if (!mp5HornCan('peer', now)) continue;
    mp5HornMark('peer', now, false);
    starts.push(now);
  }
  expect(starts.length).toBeGreaterThan(20);
  // Three places back must lie over a second away, which rules out a fourth start. For the first
  // few, the missing entry gives NaN and both comparisons are false.
  expect(starts.filter((time, i) => time - starts[i - 3] <= 1000 || time - starts[i - 1] < 250)).toEqual([]);
});

test("a peer's fields are made safe, and its colour is remembered and kept to the palette", () => {
  const off = { h: 0, hl: 0, pl: 0, as: 0, br: 0, n: 0, ne: '' };
  expect(mp5San({ h: 9, as: 5, br: 3, hl: true, ne: 'zz0000', n: 1, nz: 0 }, { ne: '00e0ff' })).toEqual({
    ...off,
    as: 2,
  });
  expect(mp5San({ h: 1.5, as: 'x', nz: 1 }, { ne: '00e0ff' })).toEqual({ ...off, n: 1, ne: '00e0ff' });
  expect(['00e0ff', 'ff00fe', ''].map(mp5NeonCol)).toEqual(['#00e0ff', NEON_COLS[0].c, null]);
});

test('the underglow is sent when it changes and once a second', () => {
  const sent = { ne: null, t: -99 };
  const sendsAt = (time: number): boolean => {
    S.time = time;
    return 'ne' in mp5Out(sent);
  };
  // 5.5 is too soon after 5, and 6.1 is not. At 2 the clock has run backwards, which must send at
  // once.
  expect([5, 5.5, 6.1, 2].map(sendsAt)).toEqual([true, false, true, true]);
  Object.assign(NEON, { own: 1, on: 1 });
  expect(mp5Out(sent).ne).toBe(NEON_COLS[0].c.slice(1));
});
