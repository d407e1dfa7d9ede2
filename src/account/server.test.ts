import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { askServer, mpFetchJson } from './server';
import { CLOUD } from './state';

const NO_ANSWER = { status: 0, ok: false, body: null };

function serve(reply: () => Response | Promise<Response>) {
  const fetched = vi.fn(async (_url: string, _options: RequestInit) => reply());
  vi.stubGlobal('fetch', fetched);
  return fetched;
}

beforeEach(() => Object.assign(CLOUD, { uid: 'u1', token: 't1' }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("a refusal's status and body are handed on", async () => {
  serve(() => Response.json({ error: 'conflict' }, { status: 409 }));
  const body = { error: 'conflict' };
  expect(await askServer('/save', { json: {} })).toEqual({ status: 409, ok: false, body });
  await expect(mpFetchJson('/x')).rejects.toMatchObject({ message: 'http 409', body: undefined });
  await expect(mpFetchJson('/x', {}, 100, true)).rejects.toMatchObject({ status: 409, body });
});

test("a proxy's page is no body, and a lost connection no status", async () => {
  serve(() => new Response('<html>'));
  expect(await askServer('/gems')).toEqual({ status: 200, ok: true, body: null });
  await expect(mpFetchJson('/x')).rejects.toThrow(SyntaxError);
  serve(() => Promise.reject(new TypeError('no connection')));
  expect(await askServer('/gems')).toEqual(NO_ANSWER);
});

test.each([
  ['never comes', () => new Promise<Response>(() => {})],
  ['stops in mid-body', () => new Response(new ReadableStream())],
])('a reply that %s is given up in time, and its request cancelled', async (_, reply) => {
  vi.useFakeTimers();
  const fetched = serve(reply);
  const outcomes: unknown[] = [];
  void mpFetchJson('/x').catch((error: Error) => outcomes.push(error.message));
  void askServer('/gems').then((answer) => outcomes.push(answer));
  await vi.advanceTimersByTimeAsync(7999);
  expect(outcomes).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(outcomes).toEqual(['timeout']);
  await vi.advanceTimersByTimeAsync(22_000);
  expect(outcomes).toEqual(['timeout', NO_ANSWER]);
  expect(fetched.mock.calls.map(([, { signal }]) => signal?.aborted)).toEqual([true, true]);
});

test('the token goes with every request but an anonymous one', async () => {
  const fetched = serve(() => Response.json({}));
  await askServer('/me', { method: 'DELETE' });
  await askServer('/link', { json: { code: 'x' }, anonymous: true });
  expect(fetched.mock.calls.map(([, { method, headers, body }]) => [method, headers, body])).toEqual([
    ['DELETE', { Authorization: 'Bearer u1.t1' }, undefined],
    ['POST', { 'Content-Type': 'application/json' }, '{"code":"x"}'],
  ]);
});
