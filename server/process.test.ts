/*
 * Starts real server processes and stops them, gently or in the middle of writes, to see what the
 * stores hold afterwards. The first test follows one account over a stop by signal and a new start
 * on the same stores. The second lets writers and new registrations run against a process that is
 * killed again and again, then opens the same stores in the test's own server and compares them
 * with what was answered.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import { readSettings } from './frame/settings';
import { checkStart } from './server';
import { idIn, testServer } from './testing/kit';
import { register, type TestPlayer } from './testing/players';
import { spawnServer } from './testing/processes';
import { openSocket } from './testing/sockets';
import { freshStores, onSeveralMachines } from './testing/stores';
import { Writer } from './testing/writers';

test('a signal lets what runs finish, the account is there at the next start, and a busy port stops the start', async () => {
  const { env, remove } = await freshStores();
  onTestFinished(remove);
  const first = await spawnServer(env);
  const ada = await register(first.send);
  await ada.save({}, { money: 77 });
  const PORT = String(first.port);
  await expect(spawnServer({ ...env, PORT, LOG_LEVEL: 'error' })).rejects.toThrow(
    new RegExp(`^Port ${PORT} is busy[^\n]*\n$`),
  );
  // This directory does not exist yet, and the check must fail on the port before anything creates
  // it.
  const DATA_DIR = join(env.DATA_DIR, 'untouched');
  const check = checkStart(readSettings({ ...env, DATA_DIR, PORT, HOST: '127.0.0.1' }));
  await expect(check).rejects.toThrow(`Port ${PORT} is busy`);
  expect(existsSync(DATA_DIR)).toBe(false);

  const socket = await openSocket(first.origin, 'mp/ws/probe', ada);
  // This is not awaited yet, so that the signal meets a request still running. The process must
  // answer it and still exit with code 0.
  const slow = ada.get('probe/slow');
  await ada.get('load');
  expect(await first.kill('SIGTERM')).toBe(0);
  expect((await slow).ok).toBe(1);
  await socket.closed;

  const second = await spawnServer(env);
  ada.send = second.send;
  expect((await ada.get('load')).money).toBe(77);
  await second.kill();
});

/** One database, whose process is killed again and again. It is closed in between, so that each start must recover it. */
async function killAmidWrites(kills: number): Promise<number> {
  const keeper = await testServer();
  const gifts: number[] = [];
  for (let n = 0; n < 200; n++) gifts.push(idIn(await keeper.operate('gift', 'all', '1', 'x')));
  // The spawned processes run on the keeper's time, which may differ from the real one, so that
  // time does not jump for the accounts made here.
  const CLOCK_AHEAD = String(keeper.clock.now() - Date.now());
  const writers = await Promise.all([1, 2, 3].map(async () => new Writer(await keeper.register(), gifts)));
  const registered: TestPlayer[] = [];
  await keeper.stop();

  for (let kill = 0; kill < kills; kill++) {
    const running = await spawnServer({ ...keeper.stores.env, CLOCK_AHEAD });
    // The loop ends only when a write fails, as it does once the process is gone. `allSettled`
    // takes these failures, so a broken connection does not fail the test.
    const untilKilled = async (write: () => Promise<unknown>) => {
      for (;;) await write();
    };
    for (const { player } of writers) player.send = running.send;
    // One write is awaited before the kill is timed, so that no round passes without an answer.
    await writers[0].write();
    const writing = Promise.allSettled([
      ...writers.map((writer) => untilKilled(() => writer.write())),
      untilKilled(async () => registered.push(await register(running.send, { anchor: crypto.randomUUID() }))),
    ]);
    await sleep(10 + 40 * Math.random());
    await running.kill();
    await writing;
    expect(running.output()).not.toContain('"level":50');
  }

  await keeper.start();
  const db = keeper.inside.database;
  for (const writer of writers) await writer.audit(db);
  const uidsIn = async (table: 'accounts' | 'tokens' | 'anchors') =>
    (await db.selectFrom(table).select('uid').execute()).map(({ uid }) => uid).sort();
  const accounts = await uidsIn('accounts');
  expect(await uidsIn('tokens')).toEqual(accounts);
  // The writers registered without an anchor, all others with one of their own. With 3 writers and
  // 40 others there must be 43 accounts and tokens, but 40 anchors.
  expect(await uidsIn('anchors')).toHaveLength(accounts.length - writers.length);
  // Only this direction is checked: an account may be stored although the kill swallowed the
  // reply.
  expect(registered.filter(({ uid }) => !accounts.includes(uid))).toEqual([]);
  return writers.reduce((saves, { player }) => saves + player.rev, 0);
}

const KILLS = onSeveralMachines() ? 20 : 200;
const SIDE_BY_SIDE = 4;

test(`killed ${KILLS} times amid writes, it has all that it answered, and nothing half done`, async () => {
  // Each of the four databases takes its share of the kills: 200 make 50 for each, 20 make 5.
  const saves = await Promise.all(Array.from({ length: SIDE_BY_SIDE }, () => killAmidWrites(KILLS / SIDE_BY_SIDE)));
  expect(saves.reduce((sum, count) => sum + count)).toBeGreaterThan(KILLS / 2);
}, 1_800_000);
