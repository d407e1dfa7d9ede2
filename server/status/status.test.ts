import { mkdirSync, mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { sql } from 'kysely';
import { expect, onTestFinished, test } from 'vitest';
import { GAME_VC } from '../../src/rules/build';
import { testServer } from '../testing/kit';

const MANIFEST = '/torvessa/upd/version.json?ts=1';

test('a visit lasts from hello to bye, under a provisional id if it has none', async () => {
  const server = await testServer();
  const { uid, ok, serverTime } = await server.ask('POST', '/api/hello', { m: 'sp' });
  expect([uid, ok, serverTime]).toEqual([expect.stringMatching(/^[a-z0-9]{6,16}$/), true, server.clock.now()]);
  const known = async () => (await server.ask('POST', '/api/ping', { uid, m: 'mp' })).ok;
  for (let pings = 0; pings < 5; pings++) await server.pass(45).then(known);
  expect(await known()).toBe(true);
  await server.ask('POST', '/api/bye', { uid });
  expect(await known()).toBe(false);
});

test("manifest and gate tell what the operator has set, and the manifest outlasts the database's absence", async () => {
  const server = await testServer();
  const now = server.clock.now();
  const gate = () => server.ask('GET', '/api/gate-once?policy=once-v1&ts=1');
  const build = { status: 200, vc: GAME_VC, sha256: expect.stringMatching(/^[0-9a-f]{64}$/), size: expect.any(Number) };
  expect([await server.ask('GET', MANIFEST), (await gate()).ok]).toEqual([build, false]);
  expect((await server.direct(MANIFEST)).headers.get('cache-control')).toBe('no-store');

  for (const command of ['maintenance 30', 'oldest apkmin 400', 'oldest mpmin 9', 'oldest mpmin off', 'gate 410 2'])
    await server.operate(...command.split(' '));
  const id = expect.stringMatching(/^[\w-]{1,32}$/);
  const announced = { ...build, apkmin: 400, bakim: { on: 1, bitis: now + 1_800_000, id } };
  expect(await server.ask('GET', MANIFEST)).toEqual(announced);
  expect(await gate()).toMatchObject({
    ok: true,
    policy: 'once-v1',
    minApk: 410,
    campaign: id,
    expiresAt: now + 7_200_000,
  });
  await server.pass(7200);
  expect([(await gate()).ok, (await server.ask('GET', '/health')).status]).toEqual([false, 200]);

  for (const table of ['switches', 'migrations'])
    await sql`drop table ${sql.table(table)}`.execute(server.inside.database);
  expect([await server.ask('GET', MANIFEST), (await server.ask('GET', '/health')).status]).toEqual([announced, 503]);
});

test('the manifest counts the code of all releases without reading it', async () => {
  const GAME_DIR = mkdtempSync(join(tmpdir(), 'torvessa-release-'));
  onTestFinished(() => rmSync(GAME_DIR, { recursive: true }));
  const [script, bytes] = [join(GAME_DIR, 'code/a.js'), 3 * 2 ** 30];
  mkdirSync(join(GAME_DIR, 'code'));
  for (const file of [join(GAME_DIR, 'index.html'), script, `${script}.br`]) writeFileSync(file, 'page');
  // More than can be read at once, though it takes no room.
  truncateSync(script, bytes);
  const server = await testServer({ env: { GAME_DIR } });
  expect(await server.ask('GET', MANIFEST)).toMatchObject({ status: 200, size: bytes + 4 });
});

test('a wrong command changes nothing, and says what is wrong', async () => {
  const server = await testServer();
  const wrong = {
    fly: 'backup <file>',
    'gift all': 'gift <account|all>',
    'gift all 1e3 x': 'whole number',
    'notice nobody x': 'No account',
    'lock x why': 'inceleme',
    'maintenance 9999': 'whole number',
  };
  for (const [command, message] of Object.entries(wrong))
    await expect(server.operate(...command.split(' '))).rejects.toThrow(message);
});
