import { createHash, createHmac, webcrypto } from 'node:crypto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { GAME_VC } from '../rules/build';
import { API_BASE } from '../shell/build';
import { surkFetchWrap, surkImzaJs, surkWsEk } from './signing';
import { CHZ, SURK } from './state';

const KEY = 'k'.repeat(70);
const AS_PLAYER = { method: 'post', headers: { Authorization: 'Bearer u1.t2' }, body: '{"n":"ğ"}' };
const refusal = (body: object) => new Response(JSON.stringify({ error: 'surum', ...body }), { status: 426 });

/**
 * An address is recorded before the first await, so a test can tell a request sent at once from
 * one still hashing. When the replies run out, each further request gets a 200, which clears a
 * remembered refusal.
 */
function server(replies: Response[], key = KEY) {
  const asked: string[] = [];
  const send = surkFetchWrap(async (url) => {
    asked.push(String(url));
    return replies.shift() ?? new Response('{}');
  }, key);
  return { asked, send };
}

beforeEach(() => Object.assign(SURK, { ofs: 0, red: null }));
afterEach(() => vi.unstubAllGlobals());

test.each([0, 55, 56, 64, 1000])('the signature of a body of %i bytes is what a server computes', (length) => {
  const body = 'ğ'.repeat(length);
  const message = `v1|547|99|POST|save|u1|${createHash('sha256').update(body).digest('hex')}`;
  // HMAC-SHA256 hashes a key longer than its 64-byte block first: 70 characters take that path, 44
  // do not.
  for (const key of [KEY, KEY.slice(0, 44)]) {
    // 16 of the 32 bytes are kept, which makes 22 characters of base64url without padding.
    const expected = createHmac('sha256', key).update(message).digest().subarray(0, 16).toString('base64url');
    expect(surkImzaJs(547, 99, 'post', 'save', 'u1', body, key)).toBe(expected);
  }
});

test('a profile is hashed aside if the platform can do so, but at once as the page closes, like a short body', async () => {
  const { asked, send } = server([]);
  const profile = { ...AS_PLAYER, body: 'x'.repeat(30_000) };
  vi.stubGlobal('crypto', webcrypto);
  CHZ.ka = true;
  void send(`${API_BASE}/save`, profile);
  // The wrapper has read the flag during the call, so it can be cleared without waiting for the
  // reply.
  CHZ.ka = false;
  void send(`${API_BASE}/gemspend`, AS_PLAYER);
  expect(asked).toHaveLength(2);
  const aside = send(`${API_BASE}/save`, profile);
  expect(asked).toHaveLength(2);
  await aside;
  // A digest that rejects must lead to the ordinary hash, not to a lost save.
  vi.stubGlobal('crypto', { subtle: { digest: () => Promise.reject(new Error('out of memory')) } });
  await send(`${API_BASE}/save`, profile);
  vi.unstubAllGlobals();
  await send(`${API_BASE}/save`, profile);
  const sent = asked.map((url) => new URLSearchParams(url.split('?')[1]));
  const signedAs = (query: URLSearchParams, { body }: { body: string }) =>
    surkImzaJs(GAME_VC, Number(query.get('ct')), 'post', 'save', 'u1', body, KEY) === query.get('cs');
  // The false one is the short `gemspend` request: its path and body differ from those checked
  // here.
  expect(sent.map((query) => signedAs(query, profile))).toEqual([true, false, true, true, true]);
});

test('only listed endpoints, asked as an account in a build with a key, are signed', async () => {
  const { asked, send } = server([]);
  await send(`${API_BASE}/mp/payoutscope?code=1`, AS_PLAYER);
  await send(`${API_BASE}/load`, AS_PLAYER);
  await send(`https://elsewhere.example${API_BASE}/save`, AS_PLAYER);
  // The capital U does not match the token's pattern, so there is no account to sign for.
  await send(`${API_BASE}/save`, { headers: { Authorization: 'Bearer U1.t2' } });
  await send(`${API_BASE}/save`, { ...AS_PLAYER, body: new Uint8Array(1) });
  expect(asked[0]).toMatch(new RegExp(`\\?code=1&cv=${GAME_VC}&ct=\\d+&cs=[\\w-]{22}$`));
  expect(asked.slice(1).filter((url) => url.includes('cs='))).toEqual([]);

  const keyless = server([], 'placeholder');
  await keyless.send(`${API_BASE}/save`, AS_PLAYER);
  expect(keyless.asked).toEqual([`${API_BASE}/save`]);
  expect([surkWsEk('mp/ws', 'u1', ''), surkWsEk('mp/ws', 'u1', KEY).slice(0, 4)]).toEqual(['', '&cv=']);
});

test('a wrong clock is corrected and tried once more', async () => {
  const now = Date.now() + 90_000;
  const { asked, send } = server([refusal({ k: 'saat', now }), refusal({ k: 'saat', now })]);
  const reply = await send(`${API_BASE}/save`, AS_PLAYER);
  // The second refusal is returned, not retried, and a clock refusal never sets `red`.
  expect([reply.status, asked.length, SURK.red]).toEqual([426, 2, null]);
  expect(Number(/ct=(\d+)/.exec(asked[1])?.[1])).toBeGreaterThanOrEqual(now);
});

test.each([
  ['with', KEY],
  ['without', ''],
])('%s a key a refusal is remembered until such a request succeeds, and its body stays readable', async (_, key) => {
  const { send } = server([refusal({}), refusal({ k: 'eski', min: 600 })], key);
  await send(`${API_BASE}/save`, AS_PLAYER);
  // Without a `k` this 426 is not about the signature.
  expect(SURK.red).toBeNull();
  expect(await (await send(`${API_BASE}/save`, AS_PLAYER)).json()).toMatchObject({ k: 'eski' });
  // `load` is not a signed path, so its success must leave the refusal in place.
  await send(`${API_BASE}/load`, AS_PLAYER);
  expect(SURK.red).toMatchObject({ k: 'eski', min: 600 });
  await send(`${API_BASE}/save`, AS_PLAYER);
  expect(SURK.red).toBeNull();
});
