/** What must hold for every route of every service. A new route with a body needs its row in `SOUND_BODIES`. */

import { expect, test } from 'vitest';
import { SIGNED_PATHS, signatureOf } from '../src/rules/signature';
import { pathOf } from '../tests/bench/network';
import { SERVICES } from './services';
import { allRecords, testServer } from './testing/kit';
import { ask } from './testing/players';
import { openSocket } from './testing/sockets';
import { SOUND_BODIES } from './testing/soundBodies';

const ROUTES = SERVICES.flatMap(({ routes = [] }) => routes).map((route) => ({ ...route, path: pathOf(route.url) }));

/** All that anybody may ask without a login. */
// biome-ignore format: a list
const PUBLIC = [
  'register', 'recover', 'link', 'ev', '/api/hello', '/api/ping', '/api/bye', '/api/delete', '/api/gate-once',
  '/api/gate-once/hit', '/torvessa/upd/version.json', '/health', '/yatay', '/torvessa/terms', 'gorevssv',
  'mp/rooms',
];

const WITH_BODIES = ROUTES.filter(({ method }) => method !== 'GET');

/** These write one row or none, or open their own transactions. */
// biome-ignore format: a list
const WITHOUT_TRANSACTION = [
  '/api/bye', '/api/delete', '/api/hello', '/api/ping', 'adlog', 'gorevreklam', 'gpg', 'me', 'mp/create', 'mp/friendadd',
  'mp/invite', 'mp/inviteack', 'mp/ligdecline', 'mp/prizeforfeit', 'mp/result', 'presence', 'purchase', 'recover',
];

test('every other route that writes does so in one transaction', () => {
  const without = WITH_BODIES.filter(({ transaction }) => !transaction).map(({ path }) => path);
  expect(without.sort()).toEqual(WITHOUT_TRANSACTION);
});

test('every route that is not public refuses a missing, wrong or borrowed token, and a locked account', async () => {
  const server = await testServer();
  const [ada, bob, locked] = [await server.register(), await server.register(), await server.register()];
  await server.operate('lock', locked.uid, 'hile');
  const before = await allRecords(server, ['reports']);
  const strangers = [
    { uid: ada.uid, token: '' },
    { uid: ada.uid, token: 'f'.repeat(64) },
    { uid: ada.uid, token: bob.token },
    { uid: 'nobodyatall', token: ada.token },
  ];
  for (const { method, path, access } of ROUTES.filter(({ path }) => !PUBLIC.includes(path))) {
    if (access === 'socket') {
      for (const who of [...strangers, locked])
        await expect(openSocket(server.origin, path, who)).rejects.toThrow('401');
      continue;
    }
    const body = method === 'GET' ? undefined : SOUND_BODIES[path];
    for (const headers of [{}, ...strangers.map(({ uid, token }) => ({ authorization: `Bearer ${uid}.${token}` }))])
      expect([path, await ask(server.direct, method, path, body, headers)]).toEqual([
        path,
        { status: 401, error: 'auth' },
      ]);
    const verdict = path === 'feedback' ? { status: 200, ok: 1 } : { status: 401, error: 'kilit', k: 'hile' };
    expect([path, await locked.ask(method, path, body)]).toEqual([path, verdict]);
  }
  expect(await allRecords(server, ['reports'])).toBe(before);
  await server.operate('unlock', locked.uid);
  expect((await locked.get('purchases')).ok).toBe(1);
});

function brokenBodies(sound: object): (string | Uint8Array<ArrayBuffer>)[] {
  const text = JSON.stringify({ ...sound, extra: 'HERE' });
  const withExtra = (json: string) => text.replace('"HERE"', json);
  return [
    ...['null', '[]', '7', '"text"', '{', text.slice(0, -1), `${text}\0`],
    ...['{"__proto__":{"locked":1}}', '1e999', '-1e999', 'NaN', '"a\\u0000b"', '{"a\\u0000":1}'].map(withExtra),
    withExtra(`${'['.repeat(1500)}${']'.repeat(1500)}`),
    withExtra(`"${'x'.repeat(300_000)}"`),
    Uint8Array.from(Buffer.from(withExtra('"\xc3\x28"'), 'latin1')),
    ...Object.keys(sound).map((field) => JSON.stringify({ ...sound, [field]: [[{}]] })),
  ];
}

test('a broken body gets a 400 from every route, and changes nothing', async () => {
  const server = await testServer({ env: { STAND_INS: '1' } });
  const { headers } = await server.register();
  const before = await allRecords(server);
  expect(WITH_BODIES.map(({ path }) => path).sort()).toEqual(Object.keys(SOUND_BODIES).sort());
  for (const { method, url, path } of WITH_BODIES) {
    for (const body of brokenBodies(SOUND_BODIES[path])) {
      server.clock.moveTo(server.clock.now() + 6000);
      const answer = await server.direct(url, { method, headers, body });
      // A mission's result that can be read as text is called unknown, so that the game gives it up.
      const status = path === 'gorevbitir' && typeof body === 'string' && body.length < 8000 ? 404 : 400;
      expect([path, String(body).slice(-60), answer.status]).toEqual([path, String(body).slice(-60), status]);
    }
  }
  expect(await allRecords(server, ['jobs'])).toBe(before.replace(/^jobs .*\n/gm, ''));
});

/** Copies of a value, each with one of its parts replaced by something odd. */
function* oddVariants(value: unknown): Generator<unknown> {
  yield* [null, -1, 0.5, 1e300, 2 ** 53, '', 'constructor', '\ud800', {}, { toString: 1, valueOf: 1 }, [], true];
  if (typeof value !== 'object' || !value) return;
  for (const [key, part] of Object.entries(value)) {
    for (const odd of oddVariants(part)) yield Object.assign(structuredClone(value), { [key]: odd });
  }
}

test('no odd value in any field makes any route fail', async () => {
  const server = await testServer({ env: { STAND_INS: '1' } });
  for (const { method, path } of WITH_BODIES) {
    const ada = await server.register();
    await ada.save();
    const sound = SOUND_BODIES[path];
    for (const body of [sound, ...oddVariants(sound)]) {
      server.clock.moveTo(server.clock.now() + 6000);
      // A save must build on the last, or it would get no further than the conflict.
      const answer = await (path === 'save' && Object(body).rev === 1
        ? ada.save({}, { ...Object(body), rev: ada.rev })
        : ada.ask(method, path, body));
      expect([path, body, answer.status < 500]).toEqual([path, body, true]);
      if (body === sound) expect([path, answer.error]).not.toEqual([path, 'bad']);
    }
  }
  const ada = await server.register();
  for (const { path } of ROUTES.filter(({ method }) => method === 'GET')) {
    for (const query of ['after=%00&policy=%00', 'after=a&after=b', '__proto__=1', 'after=%ff'])
      expect([path, (await ada.get(`${path}?${query}`)).status < 500]).toEqual([path, true]);
  }
  expect(server.logs.filter((line) => line.includes('"level":50'))).toEqual([]);
});

test('with a key, the paths that move money take only requests signed just now by a build that is allowed', async () => {
  const key = 'k'.repeat(44);
  const server = await testServer({ env: { VITE_SURK: key } });
  const ada = await server.register();
  const now = server.clock.now();
  const body = { money: 1, save: {} };
  function signedSave(changes = {}, sent = body) {
    const request = {
      cv: 547,
      ct: now,
      method: 'POST',
      path: 'save',
      uid: ada.uid,
      body: JSON.stringify(body),
      ...changes,
    };
    return ada.post(`save?cv=${request.cv}&ct=${request.ct}&cs=${signatureOf(request, key)}`, sent);
  }
  const refusal = (k: string, more = {}) => ({ status: 426, error: 'surum', k, ...more });
  for (const { method, path } of ROUTES.filter(({ path }) => SIGNED_PATHS.has(path)))
    expect(await ada.ask(method, path, SOUND_BODIES[path])).toEqual(refusal('imza'));
  expect(await signedSave({}, { ...body, money: 9 })).toEqual(refusal('imza'));
  expect(await signedSave({ uid: 'another' })).toEqual(refusal('imza'));
  for (const ct of [now - 901_000, now + 901_000]) expect(await signedSave({ ct })).toEqual(refusal('saat', { now }));
  await server.operate('oldest', 'game', '547');
  expect(await signedSave({ cv: 546 })).toEqual(refusal('eski', { min: 547 }));
  expect((await signedSave({ ct: now - 899_000 })).rev).toBe(1);
});

test("any origin may call, and a proxy's word on the address counts only by the setting", async () => {
  for (const [TRUST_PROXY, eleventh] of [
    ['', 429],
    ['10.9.9.9', 404],
  ] as const) {
    const server = await testServer({ env: { TRUST_PROXY } });
    const guess = (n: number) =>
      ask(server.fetchFrom('10.9.9.9'), 'POST', 'link', SOUND_BODIES.link, { 'x-forwarded-for': `192.0.2.${n}` });
    for (let n = 0; n < 10; n++) await guess(n);
    expect((await guess(10)).status).toBe(eleventh);

    for (const [method, status] of [
      ['OPTIONS', 204],
      ['POST', 401],
    ] as const) {
      const answer = await server.direct('/torvessa/api/save', { method, headers: { origin: 'null' } });
      expect([answer.status, answer.headers.get('access-control-allow-origin')]).toEqual([status, '*']);
    }
  }
});
