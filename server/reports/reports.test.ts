import { expect, test } from 'vitest';
import { DAY } from '../frame/clock';
import { PORTION } from '../frame/database/portions';
import { allRecords, testServer } from '../testing/kit';
import { ask } from '../testing/players';

test('five messages a day reach the operator, also from a locked account, and stay', async () => {
  const server = await testServer();
  const ada = await server.register();
  await server.operate('lock', ada.uid, 'inceleme');
  const write = async (txt: string) => (await ada.post('feedback', { txt, vc: 547, model: '' })).error;
  expect([await write('ab'), await write('x'.repeat(401))]).toEqual(['bad', 'bad']);
  const errors = await Promise.all(Array.from({ length: 7 }, () => write('why\u001b[2J\u009b?')));
  expect(errors.filter(Boolean)).toEqual(['rate', 'rate']);
  await server.pass(12 * 3600);
  expect(await write('ş'.repeat(400))).toBeUndefined();

  await server.pass(40 * 86_400);
  const lines = (await server.operate('feedback')).split('\n');
  expect(lines).toHaveLength(6);
  expect(lines[0]).toMatch(new RegExp(`${ada.uid} .*why.*inceleme`));
  expect(lines.join('')).not.toMatch(/\p{Cc}/u);
});

test('events, also as a beacon, and the performance log that was asked for are kept for thirty days', async () => {
  const server = await testServer();
  const ada = await server.register({ nick: 'Ada1' });
  const body = JSON.stringify({ sid: 'launch', uid: null, vc: 547, taps: 0, sec: 1, evs: [['boot', 0]] });
  await server.direct('/torvessa/api/ev', { method: 'POST', headers: { 'content-type': 'text/plain' }, body });
  await ada.post('perflog', { avg: 1, mx: 1, n: 1, md: 'unasked' });
  await server.operate('perflog', 'Ada1', 'on');
  expect((await ada.post('presence', { nick: 'Ada1' })).pl).toBe(1);
  await ada.post('perflog', { avg: 16.6, mx: 40, n: 3600, md: 'free' });
  expect(await server.operate('perflog', 'Ada1', 'show')).toMatch(/^[^\n]*"md":"free"}$/);

  await server.pass(29 * 86_400);
  expect(await allRecords(server)).toMatch(/boot.*free/s);
  await server.pass(86_400 + 3600);
  expect(await allRecords(server)).not.toContain('reports {');
});

test('whoever reports without a login fills neither the records, nor his address’s share of saves, nor an account', async () => {
  const server = await testServer();
  const { database, live } = server.inside;
  const ada = await server.register();
  const town = '10.200.0.1';
  ada.send = server.fetchFrom(town);
  const body = { sid: 'launch', uid: ada.uid, vc: 547, taps: 0, sec: 1, evs: [['boot', 0]] };
  const report = async (send = ada.send) => (await ask(send, 'POST', 'ev', body)).status;
  // The day of a thousand players, of whom each starts the game five times.
  await live.count(`reports:${town}`, DAY, 5000 * 3000);
  expect(await report()).toBe(200);
  await live.count(`reports:${town}`, DAY, 2 ** 21);
  const hit = await ada.post('/api/gate-once/hit', { apk: 1, vc: 1 });
  expect([await report(), hit.status, (await ada.save()).status]).toEqual([429, 429, 200]);

  const naming = () => database.selectFrom('reports').select('at').where('uid', '=', ada.uid).execute();
  for (let n = 0; n < 220; n++) expect(await report(server.direct)).toBe(200);
  expect(await naming()).toHaveLength(200);
  expect(await database.selectFrom('reports').select('at').execute()).toHaveLength(221);
  await server.pass(86_400);
  expect(await report()).toBe(200);
  expect(await naming()).toHaveLength(201);
});

test('reports that are out of date are gone within the hour, however many they are', async () => {
  const server = await testServer();
  const { database } = server.inside;
  const old = { kind: 'events', uid: null, at: 0, body: '{}' } as const;
  await database
    .insertInto('reports')
    .values(Array(3 * PORTION).fill(old))
    .execute();
  await server.pass(3600);
  expect(await allRecords(server)).not.toContain('reports {');
});
