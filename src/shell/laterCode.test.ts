/*
 * Drives `importFetched` through a stubbed `fetch` that answers from `answers`, logs to `asked`
 * and obeys the abort signal. Faked timers let a minute of silence pass at once. `load` stands in
 * for the import itself, so a test can tell whether it ran although a script had failed.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

const script = (body: BodyInit = 'code') => new Response(body, { headers: { 'content-type': 'text/javascript' } });
const stream = (pull: UnderlyingDefaultSource['pull']) => new ReadableStream({ pull });
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** How each script is answered; all others come whole. */
const answers = new Map<string, () => Response | Promise<Response>>();
let asked: string[] = [];
const load = vi.fn(async () => 'screens');

/** Of another page each time. */
let page: typeof import('./laterCode');
const importScripts = (...scripts: string[]): Promise<string> => page.importFetched(load, scripts);

// A fresh module for each test starts with no scripts known as come or failed; otherwise one
// test's `text.js` would change how the next one asks for it.
beforeEach(async () => {
  vi.resetModules();
  page = await import('./laterCode');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.stubGlobal('location', { protocol: 'https:', origin: 'https://game' });
  vi.stubGlobal('fetch', async (url: string, { cache, signal }: RequestInit) => {
    const file = url.replace('https://game/', '');
    asked.push(`${file} ${cache}`);
    const given = new Promise<never>((_, fail) => signal?.addEventListener('abort', () => fail(signal.reason)));
    const answer = await Promise.race([given, answers.get(file)?.() ?? script()]);
    // An abort after the headers has to break the body too, so it is piped under the same signal.
    // `answer` as the init keeps status and headers.
    return new Response(answer.body?.pipeThrough(new TransformStream(), { signal: signal ?? undefined }), answer);
  });
  answers.clear();
  load.mockClear();
  asked = [];
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each<[string, () => Response | Promise<Response>]>([
  ['refused', () => Promise.reject(new TypeError('refused'))],
  ['not there', () => new Response('{}', { status: 503, headers: { 'content-type': 'text/javascript' } })],
  ['the page of a network that wants a login', () => new Response('<p>', { headers: { 'content-type': 'text/html' } })],
  ['cut off', () => script(stream((body) => body.error(new TypeError('cut off'))))],
  ['never answered', () => new Promise(() => {})],
  ['stopped in mid-body', () => script(stream((body) => new Promise(() => body.enqueue(new Uint8Array(1)))))],
])('a script that is %s is fetched anew, past the cache, before anything is imported', async (_, fault) => {
  answers.set('text.js', fault);
  // Attached before the clock moves, so that the rejection finds a handler.
  const failed = expect(importScripts('screens.js', 'text.js')).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(60_000);
  await failed;
  expect(load).not.toHaveBeenCalled();

  answers.clear();
  expect(await importScripts('screens.js', 'text.js')).toBe('screens');
  // `screens.js` is not asked for twice: it had come, and stays known.
  expect(asked).toEqual(['screens.js default', 'text.js default', 'text.js reload']);
});

it('a script may take its time, also to begin with, as long as something comes', async () => {
  let pieces = 4;
  const slowly = async (body: ReadableStreamDefaultController) => {
    await pause(50_000);
    if (pieces-- > 0) body.enqueue(new Uint8Array(1));
    else body.close();
  };
  answers.set('slow.js', () => pause(50_000).then(() => script(stream(slowly))));
  const slow = importScripts('slow.js');
  // 50 s to the answer, four pieces 50 s apart and 50 s more to the close make 300 s, yet no
  // single wait reaches the limit of 60 s.
  await vi.advanceTimersByTimeAsync(350_000);
  expect(await slow).toBe('screens');
});

it('an installed app imports its files as they are', async () => {
  // The default folder becomes `null/`, which is no valid base for a URL, so the names must not
  // even be resolved.
  vi.stubGlobal('location', { protocol: 'file:', origin: 'null' });
  expect(await importScripts('screens.js')).toBe('screens');
  expect(asked).toEqual([]);
});
