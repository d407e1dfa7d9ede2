import { Type } from '@sinclair/typebox';
import { sql } from 'kysely';
import { expect, test, vi } from 'vitest';
import { signatureOf } from '../../src/rules/signature';
import { addCredit } from '../coins/credits';
import { openServer } from '../server';
import { allRecords, eventually, testServer } from '../testing/kit';
import { probe } from '../testing/probe';
import { openSocket } from '../testing/sockets';
import { onSeveralMachines } from '../testing/stores';
import { runCommand } from './commands';
import { createTable } from './database/columns';
import { migrate } from './database/migrate';
import type { Migration } from './database/tables';
import { runDueJobs, schedule } from './jobs';
import { LEASE_MS, takeLease } from './lease';
import { playerRoute } from './routes';
import type { Job } from './service';
import { readSettings } from './settings';

const ECHO = 'mp/ws/probe';

test.each([
  [{ PORT: '80a' }, 'PORT must be a number'],
  [{ DATABASE_URL: 'mysql://user:hunter2@host' }, 'DATABASE_URL must be'],
  [{ DATABASE_URL: 'postgres://host/game' }, 'TOKEN_SECRET'],
  [{ TOKEN_SECRET: 'hunter2' }, 'at least 32'],
  [{ VITE_SURK: 'hunter2' }, 'base64'],
  [{ TRUST_PROXY: 'true' }, 'addresses'],
  [{ STAND_INS: 'off' }, '0 or 1'],
])('the setting %j is refused in plain words, which do not repeat it', (env, words) => {
  expect(() => readSettings(env)).toThrow(words);
  expect(() => readSettings(env)).not.toThrow('hunter2');
});

test('a request that fails leaves nothing behind, and the log nothing of what it carried', async () => {
  const afterwards = vi.fn();
  const failing = playerRoute({
    method: 'POST',
    path: 'fail',
    async handle(call) {
      await addCredit(call, { uid: call.player.uid, cause: 'half done', kind: 'x', amount: 1 });
      call.afterCommit(afterwards);
      throw Object.assign(new Error('broken'), { detail: 'hunter2' });
    },
  });
  const server = await testServer({ services: [{ name: 'x', routes: [failing] }], env: { LOG_LEVEL: 'debug' } });
  const ada = await server.register();
  const bob = await server.register();
  const together = [bob.save(), ada.post('fail?pw=hunter2', { pw: 'hunter2' }), ada.save()];
  expect(await Promise.all(together)).toMatchObject([{ rev: 1 }, { status: 500, error: 'server' }, { rev: 1 }]);
  for (const player of [ada, bob]) expect((await player.get('purchases')).rev).toBe(1);
  for (const path of ['nowhere?pw=hunter2', '%ff?pw=hunter2']) await ada.post(path);
  expect(await allRecords(server)).not.toContain('half done');
  expect(afterwards).not.toHaveBeenCalled();
  expect(server.logs.join('')).toContain('broken');
  expect(server.logs.join('')).not.toMatch(new RegExp(`hunter2|${ada.token}`));
});

test('requests that change each other’s accounts take turns', async () => {
  const bump = playerRoute({
    method: 'POST',
    path: 'bump',
    body: Type.Object({ to: Type.String() }),
    touches: ({ to }) => [to],
    async handle({ db, body: { to } }) {
      const { av } = await db.selectFrom('accounts').select('av').where('uid', '=', to).executeTakeFirstOrThrow();
      await db
        .updateTable('accounts')
        .set({ av: av + 1 })
        .where('uid', '=', to)
        .execute();
      return { av: av + 1 };
    },
  });
  const server = await testServer({ services: [{ name: 'x', routes: [bump] }] });
  const players = [await server.register(), await server.register(), await server.register()];
  const bumps = players.flatMap((from) => players.map(({ uid: to }) => from.post('bump', { to })));
  expect((await Promise.all(bumps)).map(({ av }) => av).sort()).toEqual([1, 1, 1, 2, 2, 2, 3, 3, 3]);
});

test.skipIf(onSeveralMachines())(
  'a full disk is named as the cause, shows on /health, and leaves nothing half done',
  async () => {
    const server = await testServer();
    const { database } = server.inside;
    const ada = await server.register();
    const health = () => server.ask('GET', '/health');
    const pages = Object((await sql`pragma page_count`.execute(database)).rows[0]).page_count;
    await sql`pragma max_page_count = ${sql.raw(String(pages))}`.execute(database);
    const long = { x: 'x'.repeat(100_000) };
    expect(await Promise.all([ada.save(long), ada.save(long)])).toMatchObject([{ status: 500 }, { status: 500 }]);
    expect(server.logs.join('')).toContain('database or disk is full');
    expect(server.logs.join('')).not.toContain('cannot rollback');
    expect(await health()).toEqual({ status: 503, error: 'disk' });
    await sql`pragma max_page_count = 1000000`.execute(database);
    await server.pass(60);
    expect([(await health()).status, (await ada.save(long)).rev]).toEqual([200, 1]);
  },
);

test('migrations run once each, also from two processes at once, and all or none', async () => {
  const { database } = (await testServer()).inside;
  const table =
    (name: string): Migration =>
    (db) =>
      createTable(db, name, { uid: 'account' }, { key: ['uid'] });
  const upTo = (...migrations: Migration[]) => migrate(database, [{ name: 'new', migrations }]);
  await Promise.all([upTo(table('one')), upTo(table('one'))]);
  await expect(upTo(table('one'), table('two'), table('one'))).rejects.toThrow('exists');
  await upTo(table('one'), table('two'));
  const unindexed: Migration = (db) =>
    createTable(db, 'three', { id: 'text', uid: 'formerAccount' }, { key: ['id', 'uid'] });
  await expect(upTo(table('one'), table('two'), unindexed)).rejects.toThrow('three.uid leads no key or index');
});

test('timed work survives a restart, is done once, waits after a failure, and catches up', async () => {
  const WEEK = 7 * 86_400_000;
  const dues: number[] = [];
  const weekly: Job = { kind: 'weekly', run: async (_work, _key, due) => dues.push(due), next: (due) => due + WEEK };
  const run = vi.fn().mockRejectedValue(new Error('not yet'));
  const server = await testServer({ services: [probe, { name: 'x', jobs: [weekly, { kind: 'shaky', run }] }] });
  const start = server.clock.now();
  const ada = await server.register();
  await schedule(server.inside.database, { kind: 'shaky' }, '', start);
  await ada.post('probe/later', { ms: 10_000 });
  await server.pass(9);
  expect((await ada.save()).credits).toEqual([]);
  await server.restart();
  expect(run).toHaveBeenCalled();
  run.mockReset();

  server.clock.moveTo(start + 10_000);
  await Promise.all([1, 2, 3].map(() => runDueJobs(server.inside)));
  expect((await ada.save()).credits).toEqual([{ k: 'later', a: 1 }]);
  expect(run).not.toHaveBeenCalled();
  await server.pass((2 * WEEK) / 1000);
  expect([run.mock.calls.length, dues]).toEqual([1, [start + WEEK, start + 2 * WEEK]]);
});

test('a process that ends leaves to the next one what would keep it busy', async () => {
  const MOST = 10_000;
  let runs = 0;
  const long: Job = {
    kind: 'long',
    run: async ({ db, now }) => ++runs < MOST && schedule(db, long, '', now),
  };
  const server = await testServer({ services: [{ name: 'x', jobs: [long] }] });
  await schedule(server.inside.database, long, '', server.clock.now());
  server.clock.moveTo(server.clock.now() + 1000);
  await server.stop();
  expect(runs).toBeLessThan(MOST);
});

test('what lives for seconds runs out by the server’s clock, and changes in single steps', async () => {
  const server = await testServer();
  const { live } = server.inside;
  await live.set('a', '', 2000);
  expect([await live.swap('a', null, 'x', 2000), await live.swap('a', '', 'y', 2000), await live.get('a')]).toEqual([
    false,
    true,
    'y',
  ]);
  for (const [name, ms] of [
    ['c', 2000],
    ['a', 5000],
    ['d', 5000],
    ['b', 5000],
  ] as const)
    await live.enter('list', name, name + name, ms);
  expect(await live.page('list', 'a', 2)).toEqual([
    ['b', 'bb'],
    ['c', 'cc'],
  ]);
  await live.count('n', 3000);

  await server.pass(2);
  expect([await live.get('a'), await live.entry('list', 'c'), await live.size('list')]).toEqual([null, null, 3]);
  expect(await live.count('n', 3000)).toEqual({ count: 2, msLeft: 1000 });
  const pairs = [live.leave('list', 'a', 'c'), live.leave('list', 'a', 'b'), live.leave('list', 'd', 'b')];
  expect([await Promise.all(pairs), await live.page('list', '', 9)]).toEqual([[false, true, false], [['d', 'dd']]]);

  const heard: string[] = [];
  const end = await live.subscribe('news', (text) => heard.push(`first ${text}`));
  await live.subscribe('news', (text) => heard.push(`second ${text}`));
  end();
  await live.publish('news', 'hi');
  await eventually(() => expect(heard).toEqual(['second hi']));
});

test('after the host’s clock has been set back, nobody waits for the time at which a window would have closed', async () => {
  const server = await testServer();
  const { live } = server.inside;
  const now = server.clock.now();
  const count = () => live.count('n', 60_000);
  await count();
  const clock = vi.spyOn(server.clock, 'now').mockReturnValue(now - 3_600_000);
  expect([await count(), await count()]).toEqual([
    { count: 1, msLeft: 60_000 },
    { count: 2, msLeft: 60_000 },
  ]);
  clock.mockReturnValue(now);
  expect(await count()).toEqual({ count: 1, msLeft: 60_000 });
});

test('a lease has one holder for as long as he renews it, and he learns when he has lost it', async () => {
  const server = await testServer();
  const lost = vi.fn();
  const take = () => takeLease(server.inside, 'room', lost);
  const lease = await take();
  for (let seconds = 0; seconds < 20; seconds++) await server.pass(1).then(() => server.inside.live.get('a turn'));
  expect(await take()).toBeNull();
  await lease?.release();

  const stalled = { ...server.inside, clock: { now: () => server.clock.now(), after: vi.fn() } };
  await takeLease(stalled, 'room', lost);
  await server.pass(LEASE_MS / 1000);
  expect(await take()).not.toBeNull();
  await stalled.clock.after.mock.calls[0][1]();
  expect(lost).toHaveBeenCalledOnce();
});

test('a socket passes on only messages that are small, sound and not too many', async () => {
  const server = await testServer({ services: [probe] });
  const ada = await server.register();
  await expect(openSocket(server.origin, ECHO, ada, { code: 'far too long' })).rejects.toThrow('400');
  const link = await openSocket(server.origin, ECHO, ada, { code: 'ab12' });
  const dropped = ['{', 'null', '{"t":"say","n":1e999}', '{"t":"say","n":0,"__proto__":1}', { t: 'kicked' }];
  for (const message of [...dropped, { t: 'say', n: 0, pad: 'x'.repeat(2048) }]) link.send(message);
  for (let n = 1; n <= 400; n++) link.send({ t: 'say', n });
  link.socket.ping();
  await new Promise((resolve) => link.socket.once('pong', resolve));
  await server.pass(10);
  link.send({ t: 'say', n: 999 });

  expect(await link.next()).toMatchObject({ t: 'hello', uid: ada.uid, leased: true });
  for (let n = 1; n <= 394; n++) expect((await link.next()).n).toBe(n);
  expect((await link.next()).n).toBe(999);
  await expect(openSocket(server.origin, 'nowhere', ada)).rejects.toThrow('404');
  link.socket.close();
  await link.closed;
  await eventually(async () => expect(await server.inside.live.get('lease:ab12')).toBeNull());
  expect(server.logs.join('')).not.toMatch(new RegExp(`${ada.token}|"level":50`));
});

test.each([['lock', 'hile'], ['delete']])(
  "the operator's own process closes sockets by %s",
  async (command, ...rest) => {
    const server = await testServer({ services: [probe] });
    const ada = await server.register();
    const link = await openSocket(server.origin, ECHO, ada);
    const operator = await openServer(server.inside.settings, { clock: server.clock, logStream: { write() {} } });
    await runCommand(operator.server, [command, ada.uid, ...rest]);
    await operator.close();
    await server.pass(1);
    // Cut, without asking his game.
    expect(await link.closed).toBe(1006);
  },
);

test('with a key, a socket must be signed', async () => {
  const key = 'k'.repeat(44);
  const server = await testServer({ services: [probe], env: { VITE_SURK: key } });
  const ada = await server.register();
  const stamp = { cv: 547, ct: server.clock.now() };
  const cs = signatureOf({ ...stamp, method: 'GET', path: ECHO, uid: ada.uid, body: '' }, key);
  await expect(openSocket(server.origin, ECHO, ada, stamp)).rejects.toThrow('426');
  expect((await (await openSocket(server.origin, ECHO, ada, { ...stamp, cs })).next()).t).toBe('hello');
});
