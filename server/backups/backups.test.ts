import { copyFileSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import Sqlite from 'better-sqlite3';
import { expect, onTestFinished, test, vi } from 'vitest';
import { deleteAccount } from '../accounts/deletion';
import { readSettings } from '../frame/settings';
import { openServer } from '../server';
import { allRecords, idIn, testServer } from '../testing/kit';
import { TestPlayer } from '../testing/players';
import { onSeveralMachines } from '../testing/stores';
import { backups } from '.';

async function serverWithBackups() {
  const server = await testServer();
  const file = join(server.stores.env.DATA_DIR, 'backup');
  async function give({ uid }: TestPlayer, coins: number): Promise<number> {
    return idIn(await server.operate('gift', uid, String(coins), 'Selam'));
  }
  return { server, file, give };
}

test('after an older backup is restored, the next save loses no coin and pays no credit twice', async () => {
  const { server, file, give } = await serverWithBackups();
  const idle = await server.register();
  const ada = await server.register({ ref: String((await idle.get('mp/refinfo')).code) });
  for (const player of [ada, idle]) {
    await player.save({}, { money: 20_000 });
    await player.post('giftclaim', { id: await give(player, 500) });
  }
  await server.operate('backup', file);

  const claim = { id: 'a', key: 'sehir', idx: 0, mul: 1 };
  const done = { sehir: [0] };
  const { credits, welcome } = await ada.save({ done, sprClaims: [claim] });
  const replay = Object(credits).find(({ k }: { k: string }) => k === 'sp_replay').a;
  expect([ada.money, welcome]).toEqual([22_500 + replay, 2000]);
  const seenGift = await give(ada, 1);
  await server.pass(60);
  await server.operate('restore', file);
  await server.pass(60);

  const newGift = await give(ada, 70);
  expect(newGift).toBeGreaterThan(seenGift);
  await ada.post('giftclaim', { id: newGift });
  await server.pass(60);
  await server.restart();
  const after = await ada.save({ done, sprClaims: [{ ...claim, mul: 5, ack: 1 }] }, { money: ada.money + 3 });
  expect(after).toMatchObject({ ok: 1, money: 22_573 + 5 * replay });
  expect((await ada.save({ done })).credits).toEqual([]);
  expect((await idle.save()).money).toBe(20_500);
});

test('an account that the backup lacks is taken in by its sealed token alone, and never a deleted one', async () => {
  const { server, file } = await serverWithBackups();
  await server.operate('backup', file);
  const [ada, bob, gone] = [await server.register(), await server.register(), await server.register()];
  await ada.save({ car: 'hatch' });
  const { code } = await ada.get('mp/refinfo');
  await deleteAccount(server.inside, gone.uid);
  await server.operate('restore', file);

  const otherDigit = (digit: string) => (digit === '0' ? '1' : '0');
  for (const token of [bob.token, 'a'.repeat(64), ada.token.replace(/^./, otherDigit), ada.token.slice(0, 32)])
    expect((await new TestPlayer(server.direct, { uid: ada.uid, token }).save()).status).toBe(401);
  expect((await gone.save()).status).toBe(401);
  expect(await allRecords(server, ['deleted'])).not.toContain('accounts {');

  const [saved, info] = await Promise.all([ada.save({ car: 'hatch' }, { money: 31_000 }), ada.get('mp/refinfo')]);
  expect([saved.status, saved.money, info.code]).toEqual([200, 31_000, code]);
});

test('nothing is restored under another process that has the database open, nor from the file of a running server', async () => {
  const { server, file } = await serverWithBackups();
  await server.operate('backup', file);
  const { uid } = await server.register();
  const running = await testServer({ env: { DATABASE_URL: '', REDIS_URL: '' } });
  const itsFile = join(running.stores.env.DATA_DIR, 'torvessa.db');
  await expect(server.operate('restore', itsFile)).rejects.toThrow('Stop its server');
  expect((await running.register()).uid).not.toBe('');
  const other = await openServer(readSettings(server.stores.env));
  await expect(server.operate('restore', file)).rejects.toThrow('in use');
  expect(await allRecords(server)).toContain(uid);
  await other.close();
  await server.operate('restore', file);
  expect(await allRecords(server)).not.toContain(uid);
});

test.runIf(onSeveralMachines())('a backup from SQLite brings every record to PostgreSQL', async () => {
  const small = await testServer({ env: { DATABASE_URL: '', REDIS_URL: '', TOKEN_SECRET: '' } });
  const file = join(small.stores.env.DATA_DIR, 'backup');
  const [ada, bob] = [await small.register({ nick: 'Ada1' }), await small.register({ nick: 'Bob1' })];
  await ada.save({ car: 'hatch', note: '"Şükrü" 🚗 \\u0000' }, { money: 9400 });
  expect((await ada.post('mp/friendadd', { uid: bob.uid })).pending).toBe(1);
  for (let n = 0; n < 450; n++) await small.operate('gift', 'Ada1', '1', `Selam ${n}`);
  await small.operate('backup', file);

  const TOKEN_SECRET = readFileSync(join(small.stores.env.DATA_DIR, 'secret'), 'utf8');
  const large = await testServer({ env: { TOKEN_SECRET } });
  const before = join(large.stores.env.DATA_DIR, 'torvessa.db');
  copyFileSync(file, before);
  await expect(backups.start?.(large.inside)).rejects.toThrow(`restore ${before}`);
  const newer = new Sqlite(before);
  newer.exec("update migrations set steps = steps + 1 where service = 'saves'");
  newer.close();
  const { uid } = await large.register();
  await expect(large.operate('restore', before)).rejects.toThrow('newer release');
  expect(await allRecords(large)).toContain(uid);
  await large.operate('restore', file);
  const except = ['switches'];
  expect(await allRecords(large, except)).toBe(await allRecords(small, except));
  expect((await new TestPlayer(large.direct, ada).get('load')).money).toBe(9400);
});

test.runIf(onSeveralMachines())('a thread sees to it that a copy is written while pg_dump still fills it', async () => {
  const { server, file } = await serverWithBackups();
  const folder = `${file}-tools`;
  mkdirSync(folder);
  const untilOpen = `#!/bin/sh
for try in $(seq 2000); do ls -l /proc/$PPID/fd | grep -q '${file}$' && exit; sleep 0.1; done
exit 1`;
  writeFileSync(join(folder, 'pg_dump'), untilOpen, { mode: 0o700 });
  vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
  onTestFinished(() => void vi.unstubAllEnvs());
  expect(await server.operate('backup', file)).toContain(file);
});

test('a damaged database stops the start by its name, and gives way to a backup', async () => {
  const server = await testServer({ env: { DATABASE_URL: '', REDIS_URL: '' } });
  const [file, database] = ['backup', 'torvessa.db'].map((name) => join(server.stores.env.DATA_DIR, name));
  const ada = await server.register();
  await server.operate('backup', file);
  await server.stop();
  writeFileSync(database, 'rubbish');
  await expect(server.start()).rejects.toThrow(`${database} is damaged`);
  rmSync(database);
  await server.start();
  await server.operate('restore', file);
  expect((await ada.save()).status).toBe(200);
});

test('what is no backup restores nothing, and a backup makes its folder, but overwrites no file', async () => {
  const { server, file } = await serverWithBackups();
  const inFolder = `${file}s/2027/01`;
  await server.operate('backup', inFolder);
  expect(statSync(inFolder).mode & 0o077).toBe(0);
  await server.register();
  const before = await allRecords(server);
  for (const content of ['', 'not a database']) {
    writeFileSync(file, content);
    await expect(server.operate('restore', file)).rejects.toThrow('no backup');
  }
  for (const path of [`${file}s`, `${file}s/none`]) {
    await expect(server.operate('restore', path)).rejects.toThrow('There is no file');
  }
  await expect(server.operate('backup', file)).rejects.toThrow('exists');
  expect(await allRecords(server)).toBe(before);
});
