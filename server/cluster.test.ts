import { setTimeout as sleep } from 'node:timers/promises';
import { expect, onTestFinished, test, vi } from 'vitest';
import { LEASE_MS } from './frame/lease';
import { idIn, testServer } from './testing/kit';
import { startNginx, startRedis } from './testing/machines';
import { ask, register } from './testing/players';
import { sendTo, spawnServer } from './testing/processes';
import { openSocket } from './testing/sockets';
import { Writer } from './testing/writers';

const ROOM = 'mp/ws/probe';
const PATIENCE = { timeout: 20_000, interval: 100 };

/** Two processes behind nginx, and on the same stores a third server, through which the test looks at the records. */
async function cluster() {
  const keeper = await testServer();
  keeper.clock.moveTo(Date.now());
  const ahead = keeper.clock.now() - Date.now();
  const spawn = async (PORT = '0', CLOCK_AHEAD = String(ahead)) => {
    const running = await spawnServer({ ...keeper.stores.env, PORT, CLOCK_AHEAD });
    onTestFinished(async () => void (await running.kill()));
    return running;
  };
  const processes = await Promise.all([spawn(), spawn()]);
  const nginx = await startNginx(processes.map(({ port }) => port));
  onTestFinished(nginx.stop);
  return { keeper, ahead, spawn, processes, nginx, send: sendTo(nginx.url) };
}

test('players on different processes see each other and share limits, and a room exists once', async () => {
  const { ahead, spawn, processes, nginx, send } = await cluster();
  const [ada, bob] = [
    await register(processes[0].send, { nick: 'Ada1' }),
    await register(processes[1].send, { nick: 'Bob1' }),
  ];
  expect((await ada.get('mp/online')).who).toHaveLength(2);
  expect((await bob.post('presence', { nick: 'ADA1' })).nick_error).toBe('taken');
  // Each claims another address, which nginx must not pass on.
  const guesses = await Promise.all(Array.from({ length: 12 }, () => ask(send, 'POST', 'link', { code: 'abcdefgh' })));
  expect(guesses.filter(({ status }) => status === 429)).toHaveLength(2);

  const enter = async (code: string, player = ada) => {
    const link = await openSocket(nginx.url, ROOM, player, { code, pw: 'sesame' });
    const { pid, leased } = await link.next();
    return { link, pid, leased };
  };
  const codes = Array.from({ length: 24 }, (_, n) => `r${n}`);
  const hosts = await Promise.all(codes.map((code) => enter(code)));
  const guests = await Promise.all(codes.map((code) => enter(code, bob)));
  expect(guests.map(({ pid }) => pid)).toEqual(hosts.map(({ pid }) => pid));
  expect(new Set(hosts.map(({ pid }) => pid)).size).toBe(2);

  const [dying, staying] = processes;
  const code = codes[hosts.findIndex(({ pid }) => pid === dying.pid)];
  await dying.kill();
  expect(await enter(code)).toMatchObject({ pid: staying.pid, leased: false });
  await staying.ask(ahead + LEASE_MS);
  expect(await enter(code)).toMatchObject({ pid: staying.pid, leased: true });
  const back = await spawn(String(dying.port), String(ahead + LEASE_MS));
  await vi.waitFor(async () => expect(await enter(code)).toMatchObject({ pid: back.pid, leased: false }), PATIENCE);

  bob.send = back.send;
  await bob.ask('DELETE', 'me');
  await Promise.all(guests.map(({ link }) => link.closed));
  expect(nginx.output()).toContain(ROOM);
  expect(nginx.output() + staying.output()).not.toMatch(new RegExp(`${ada.token}|sesame|abcdefgh|[?]`));
});

test('while processes are killed in turn, nothing is lost or paid twice, and timed work is done once', async () => {
  const { keeper, spawn, processes, send } = await cluster();
  const gifts: number[] = [];
  for (let n = 0; n < 50; n++) gifts.push(idIn(await keeper.operate('gift', 'all', '1', 'x')));
  const writers = await Promise.all(Array.from({ length: 12 }, async () => new Writer(await register(send), gifts)));
  for (const [n, { player }] of writers.entries()) await player.post('probe/later', { ms: 300 * n });

  let killing = true;
  const writing = writers.map(async (writer) => {
    while (killing) await writer.write().then(() => sleep(80));
  });
  for (let kills = 0; kills < 6; kills++) {
    await sleep(300);
    const victim = processes[kills % 2];
    await victim.kill();
    processes[kills % 2] = await spawn(String(victim.port));
  }
  killing = false;
  await Promise.all(writing);

  const db = keeper.inside.database;
  const later = db.selectFrom('credits').select('uid').where('kind', '=', 'later').orderBy('uid');
  const eachOnce = writers.map(({ player }) => player.uid).sort();
  await vi.waitFor(async () => expect((await later.execute()).map(({ uid }) => uid)).toEqual(eachOnce), PATIENCE);
  for (const writer of writers) {
    expect(writer.player.rev).toBeGreaterThan(2);
    await writer.audit(db);
  }
});

test('while Redis is away saving and racing go on, and codes cannot be guessed; then all is as before', async () => {
  const redis = await startRedis();
  const server = await testServer({ env: { REDIS_URL: redis.url } });
  const ada = await server.register({ nick: 'Ada1' });
  await redis.stop();
  expect((await ada.save()).ok).toBe(1);
  expect((await server.ask('GET', '/torvessa/upd/version.json')).status).toBe(200);
  expect((await server.ask('POST', 'link', { code: 'abcdefgh' })).status).toBe(500);

  onTestFinished((await startRedis(Number(new URL(redis.url).port))).stop);
  await vi.waitFor(async () => expect((await ada.post('presence', { nick: 'Ada1' })).on).toBe(1), PATIENCE);
});
