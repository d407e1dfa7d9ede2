/*
 * Runs the telemetry queue on a fake clock against a stubbed `fetch` that notes the event names of
 * each post. `LVEV` outlives a test, so its counters, timer and repeat times are cleared before
 * each one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { EVT } from '../../account/state';
import { wallNow } from '../../core/clock';
import { newCareer, winFirstCityLevel } from '../testKit';
import { LVEV, lvEvPush } from './telemetry';

const posts: string[][] = [];
let online = true;

beforeEach(() => {
  newCareer();
  vi.useFakeTimers();
  Object.assign(EVT, { sid: 'launch', t0: wallNow() });
  Object.assign(LVEV, { buf: [], n: 0, posts: 0, last: 0, tm: null, rt: false, son: new Map() });
  posts.length = 0;
  online = true;
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    // Noted before the offline error, so failed posts count too.
    if (url.endsWith('/ev')) posts.push(JSON.parse(body).evs.map(([name]: string[]) => name));
    if (!online) throw new Error('offline');
    return Response.json({ ok: 1 });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('sends a start with its outcome, and tells replays apart', async () => {
  winFirstCityLevel();
  await vi.advanceTimersByTimeAsync(1);
  winFirstCityLevel();
  // Within eight seconds of the same names, so both its events are dropped.
  winFirstCityLevel();
  await vi.advanceTimersByTimeAsync(59_000);
  expect(posts).toEqual([['s_sehir_0', 'd_sehir_0_b0']]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(posts[1]).toEqual(['r_sehir_0', 'h_sehir_0_b0']);
});

it('posts at most forty events at a time and five times in a launch', async () => {
  for (let i = 0; i < 45; i++) lvEvPush(`f_${i}`);
  for (let i = 0; i < 8; i++) {
    await vi.advanceTimersByTimeAsync(61_000);
    lvEvPush(`d_${i}`);
  }
  // The 45 events go as 40 and 5, then three later ones singly; after five posts `lvEvPush`
  // refuses the rest.
  expect(posts.map((events) => events.length)).toEqual([40, 5, 1, 1, 1]);
});

it('retries a failed post once', async () => {
  online = false;
  lvEvPush('f_1');
  // Long enough for further posts, had `LVEV.rt` not used up the retry.
  await vi.advanceTimersByTimeAsync(600_000);
  expect(posts).toEqual([['f_1'], ['f_1']]);
});
