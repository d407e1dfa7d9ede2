/*
 * Plays three decodes against canned answers and a fake clock, to show that the line moves on past
 * a failure and past a silence.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { decode } from './decoding';
import { FakeContext } from './testing/fakeContext';

afterEach(() => vi.useRealTimers());

test('sounds are decoded one after another; one that fails or never answers does not hold up the rest', async () => {
  vi.useFakeTimers();
  const ac = new FakeContext() as unknown as AudioContext;
  const begun: number[] = [];
  const answers = [Promise.reject(new Error('broken')), new Promise<never>(() => {}), Promise.resolve('third')];
  Object.assign(ac, { decodeAudioData: (bytes: ArrayBuffer) => answers[begun.push(bytes.byteLength) - 1] });
  const results = [1, 2, 3].map((size) => decode(ac, () => new ArrayBuffer(size)));
  await expect(results[0]).rejects.toThrow('broken');
  // The second decode never answers; 2,900 ms is still within the patience of 3,000 ms, and 200
  // more end it.
  await vi.advanceTimersByTimeAsync(2900);
  expect(begun).toEqual([1, 2]);
  await vi.advanceTimersByTimeAsync(200);
  expect(await results[2]).toBe('third');
});
