/*
 * Checks how much memory `headroom.ts` reserves at the start and how often it sends for the
 * collector, judged only by the sizes of the buffers it asks for. Each case imports the module
 * anew under a faked browser, then plays two rounds of readiness.
 */
import { afterEach, expect, it, vi } from 'vitest';

const MIB = 2 ** 20;
const WINDOWS = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0';
const ANDROID = 'Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile';

afterEach(() => vi.unstubAllGlobals());

/** The game's start on a device, and the sizes of all buffers that it has asked for since. */
async function startOn(userAgent: string, deviceMemory: number | undefined) {
  const asked: number[] = [];
  vi.stubGlobal('navigator', { userAgent, deviceMemory });
  vi.stubGlobal(
    'ArrayBuffer',
    class extends ArrayBuffer {
      /**
       * The size is noted but nothing is allocated, so the 8 GB phone's reserve of 8 × 128 MiB
       * costs the test no memory.
       */
      constructor(bytes: number) {
        super(0);
        asked.push(bytes);
      }
    },
  );
  // The module keeps its state in variables of its own, so without this a case would begin where
  // the last one ended.
  vi.resetModules();
  const headroom = await import('./headroom');
  headroom.startHeadroom();
  return { ...headroom, asked };
}

it.each([
  ['Windows, which counts what is reserved as used', WINDOWS, 8, 0, 1],
  ['a phone', ANDROID, 8, 1, 1],
  ['a phone with little memory', ANDROID, 2, 0, 1],
  ['a browser that keeps its memory to itself', ANDROID, undefined, 0, 0],
])('on %s, the collector comes once before each drive', async (_, userAgent, memory, reserves, jumps) => {
  const { asked, collectOnceReady } = await startOn(userAgent, memory);
  expect(asked).toHaveLength(reserves);
  // The reserve is itself larger than 128 MiB and would otherwise be counted as a jump.
  asked.length = 0;
  for (const isReady of [false, false, true, true, true]) collectOnceReady(isReady);
  expect(asked.filter((bytes) => bytes >= 128 * MIB)).toHaveLength(jumps);
  // One false is enough to await the collector again, and the second true must not send for it
  // twice.
  for (const isReady of [false, true, true]) collectOnceReady(isReady);
  expect(asked).toHaveLength(2 * jumps);
});
