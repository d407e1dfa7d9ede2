import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, onTestFinished, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { LEASE_MS } from './frame/lease';
import { urlOf } from './frame/routes';
import { LONGEST_RACE } from './rooms/race/deadlines';
import { keepCode } from './rooms/record';
import { operate } from './server';
import { cluster } from './testing/cluster';
import { idIn, testServer } from './testing/kit';
import { startRedis } from './testing/machines';
import { admitToPrizes, matchOf, startMatch } from './testing/matches';
import { ask, register, type TestPlayer } from './testing/players';
import { driveOn, enter, friends, openRoom, SAVE, startRace } from './testing/rooms';
import { openSocket } from './testing/sockets';
import { Writer } from './testing/writers';

const ROOM = 'mp/ws/probe';
const PATIENCE = { timeout: 60_000, interval: 100 };

const resultOf = (code: string, rid: string) => ({
  ...{ code, rid, mode: 'drag', dist: 500 },
  ...{ time: 1, rawTime: 1, foul: 0, gi: null },
});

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
  const back = await spawn(dying.port, ahead + LEASE_MS);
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
    while (killing || writer.player.rev < 3) await writer.write().then(() => sleep(80));
  });
  for (let kills = 0; kills < 6; kills++) {
    await sleep(300);
    const victim = processes[kills % 2];
    await victim.kill();
    processes[kills % 2] = await spawn(victim.port);
  }
  killing = false;
  await Promise.all(writing);

  const db = keeper.inside.database;
  const later = db.selectFrom('credits').select('uid').where('kind', '=', 'later').orderBy('uid');
  const eachOnce = writers.map(({ player }) => player.uid).sort();
  await vi.waitFor(async () => expect((await later.execute()).map(({ uid }) => uid)).toEqual(eachOnce), PATIENCE);
  for (const writer of writers) {
    await writer.audit(db);
  }
});

test('a room is made, listed and paid through another process; one killed in mid-race pays what was decided, once', async () => {
  const { ahead, processes } = await cluster();
  const [home, other] = processes;
  const players = [await register(other.send, { nick: 'Ada1' }), await register(other.send, { nick: 'Bob1' })];
  for (const player of players) await player.save(SAVE);
  const [ada, bob] = players;
  const code = String((await ada.post('mp/create')).code);
  const racers = [enter(home, ada, code, { mk: 1 })];
  await racers[0].hears('hello');
  expect((await ask(other.send, 'GET', 'mp/rooms')).rooms).toMatchObject([{ code, who: ['Ada1'] }]);
  racers.push(enter(home, bob, code));
  await racers[1].hears('hello');

  let passed = ahead;
  /** The clocks of both processes follow the racers', a second at a time. */
  const driveUntil = async (isEnough: () => boolean) => {
    while (!isEnough()) {
      passed += 1000;
      for (const each of processes) await each.ask(passed);
      for (let step = 0; step < 15; step++) for (const racer of racers) racer.step();
      await Promise.all(racers.map((racer) => racer.settled()));
    }
  };
  const payOf = (player: TestPlayer, rid: string) => player.post('mp/payout', { code, rid });
  racers[1].pace = 0.4;
  const whole = await startRace(racers);
  await driveUntil(() => racers.every(({ drive }) => drive?.done));
  await vi.waitFor(async () => expect(await payOf(bob, whole)).toMatchObject({ ok: 1, total: 400 }), PATIENCE);

  const broken = await startRace(racers);
  await driveUntil(() => racers[0].drive?.done === true);
  await vi.waitFor(
    async () => expect((await ada.post('mp/result', resultOf(code, broken))).status).toBe(200),
    PATIENCE,
  );
  await home.kill();
  expect(await payOf(ada, broken)).toMatchObject({ pending: 1 });

  // The others take the room over as it was, once its lease has run out.
  await other.ask(passed + LEASE_MS);
  const back = enter(other, bob, code, { mk: 1 });
  expect(await back.hears('hello')).toMatchObject({ host: ada.uid, players: [{ uid: ada.uid }, { uid: bob.uid }] });
  await other.ask(passed + LONGEST_RACE);
  await vi.waitFor(async () => expect(await payOf(ada, broken)).toMatchObject({ won: 1, total: 1000 }), PATIENCE);
  expect(await payOf(ada, broken)).toMatchObject({ already: 1 });
  expect(await payOf(bob, broken)).toMatchObject({ won: 0, total: 0 });
  expect((await ada.save()).credits).toEqual([1, 2].map(() => ({ k: 'race', a: 1000 })));
});

test('a room moves to the process that its players are now sent to, but not before its race is over', async () => {
  const first = await testServer();
  const second = await testServer({ env: first.stores.env });
  const players = await friends(first, 'Ada1', 'Bob1', 'Cem1');
  const { code, racers } = await openRoom(first, players.slice(0, 2));
  await startRace(racers);
  const visitor = enter(second, players[2], code);
  const waitInSecond = async (isOver: (tries: number) => boolean) => {
    for (let tries = 0; !isOver(tries); tries++) await second.pass(0.5).then(() => sleep(50));
  };
  await waitInSecond((tries) => tries === 10);
  expect([visitor.heard, racers[0].socket.readyState]).toEqual([[], WebSocket.OPEN]);

  await driveOn(first, racers);
  await waitInSecond(() => visitor.heard.length > 0);
  const { host, players: seated } = await visitor.hears('hello');
  expect([host, seated.map(({ uid }) => uid)]).toEqual([players[0].uid, players.map(({ uid }) => uid)]);
  expect(racers.every(({ socket }) => socket.readyState === WebSocket.CLOSED)).toBe(true);
});

test('an address that nginx reads otherwise than a process leads nobody to another process than his room has', async () => {
  const { nginx, send } = await cluster();
  const player = await register(send);
  /** The process that answers, or null if it refuses. `ROOM` is the room's code, `*` another. */
  const answering = async (query: string, other = 0) => {
    const address = query.replace('ROOM', 'r1').replace('*', `x${other}`);
    const socket = new WebSocket(nginx.url, {
      finishRequest(request) {
        request.path = `${urlOf(ROOM)}${address}&uid=${player.uid}&token=${player.token}`;
        request.end();
      },
    });
    return new Promise((resolve) => {
      socket.on('message', (data) => resolve(JSON.parse(String(data)).pid));
      socket.on('error', () => resolve(null));
    }).finally(() => socket.terminate());
  };
  const home = await answering('?code=ROOM');
  const others = Array.from({ length: 8 }, (_, n) => n);
  const answers = (query: string) => Promise.all(others.map((other) => answering(query, other)));
  for (const query of ['?vc=547&code=ROOM', '?code=ROOM&CODE=*', '?mcode=*&name=;code=*&code=ROOM'])
    expect(await answers(query), query).toEqual(others.map(() => home));
  for (const query of [
    ...['?CODE=*&code=ROOM', '?Code=&code=ROOM', '?%63ode=ROOM&CODE=*', '?code=%721&CODE=*'],
    ...['?code=*&code=ROOM', '#code=ROOM', '?vc=547#&code=ROOM'],
  ])
    expect(await answers(query), query).toEqual(others.map(() => null));
});

test('a room leaves its process for nobody who may not enter, and who was sent away stays out wherever it goes', async () => {
  const first = await testServer();
  const second = await testServer({ env: first.stores.env });
  const [ada, bob, cem, dan, fast] = await friends(first, 'Ada1', 'Bob1', 'Cem1', 'Dan1', 'Fast');
  await fast.save({ ...SAVE, gar: { hatch: { u: { motor: 3 } } } });
  const { code, racers } = await openRoom(first, [ada, bob, cem], { pw: 'sesame', mt: 400 });
  racers[0].say({ t: 'kick', uid: cem.uid });
  await racers[0].hears('leave');
  const uids = [dan.uid, fast.uid];
  const match = { kind: 'league', uids, reach: 0 } as const;
  const matchCode = await keepCode(first.inside, { members: [], pw: '', keptFor: uids, match });
  const matched = enter(first, dan, matchCode, { mk: 1 });
  await matched.hears('hello');

  const there = [racers[0], racers[1], matched];
  const areThere = () => there.every(({ socket }) => socket.readyState === WebSocket.OPEN);
  const firstWord = async (player: TestPlayer, pw = '', room = code) => {
    const { heard } = enter(second, player, room, { mk: 1, pw });
    while (!heard.length && areThere()) await sleep(20);
    return heard[0]?.t;
  };
  expect([
    await firstWord(dan),
    await firstWord(dan, 'Sesame'),
    await firstWord(cem, 'sesame'),
    await firstWord(fast, 'sesame'),
    await firstWord(cem, '', matchCode),
  ]).toEqual(['badpass', 'badpass', 'kicked', 'badtier', 'noroom']);
  for (const racer of there) await racer.settled();
  expect(areThere()).toBe(true);

  const guest = enter(second, dan, code, { pw: 'sesame' });
  while (areThere()) await sleep(20);
  while (!guest.heard.length) await second.pass(0.5).then(() => sleep(20));
  expect(await guest.hears('hello')).toMatchObject({ host: ada.uid });
  await enter(second, cem, code, { pw: 'sesame' }).hears('kicked');
});

test('a process that is ending finishes its race, while its other rooms and all new matches go to the next', async () => {
  const { keeper, ahead, processes, nginx, send } = await cluster();
  const [ending] = processes;
  const players: TestPlayer[] = [];
  for (const nick of ['Ada1', 'Bob1', 'Cem1', 'Dan1']) {
    const player = await register(send, { nick });
    await player.save(SAVE);
    players.push(player);
  }
  const { code, racers } = await openRoom(ending, players.slice(0, 2));
  const rid = await startRace(racers);
  racers[1].pace = 0.5;
  const rivals = players.slice(2);
  const next = { origin: nginx.url };
  await admitToPrizes(keeper, rivals);
  const entries = await Promise.all(rivals.map((player) => player.post('mp/prizeenter', { scope: 0 })));
  const keys = entries.map(({ k }) => String(k));
  const prizeRoom = await matchOf(next, rivals, keys);
  const waiting = rivals.map((player) => enter(ending, player, prizeRoom, { mk: 1 }));
  for (const racer of waiting) await racer.hears('hello');
  const ended = ending.kill('SIGTERM');

  // Both have paid, and race all the same.
  for (const racer of waiting) await expect(racer.hears('start')).rejects.toThrow('closed');
  const moved = rivals.map((player) => enter(next, player, prizeRoom, { mk: 1 }));
  const greetings = await Promise.all(moved.map((racer) => racer.hears('hello')));
  moved.find(({ uid }) => uid === greetings[0].host)?.say({ t: 'start', rid: 'hosts1', prize: 1 });
  for (const racer of moved) expect(await racer.hears('start')).toMatchObject({ prize: 1 });
  for (const racer of moved) await racer.leave();
  // Codes fall to either process.
  for (let match = 0; match < 5; match++) {
    const { racers: others } = await startMatch(next, rivals, await matchOf(next, rivals));
    for (const racer of others) await racer.leave();
  }
  for (let seconds = 1; racers.some(({ drive }) => !drive?.done); seconds++) {
    await ending.ask(ahead + 1000 * seconds);
    for (let step = 0; step < 15; step++) for (const racer of racers) racer.step();
    await Promise.all(racers.map((racer) => racer.settled()));
  }
  expect(await ended).toBe(0);
  expect(await players[0].post('mp/payout', { code, rid })).toMatchObject({ ok: 1, total: 1000 });
});

test('while Redis is away saving and racing go on, and codes cannot be guessed; then all is as before', async () => {
  const redis = await startRedis();
  const server = await testServer({ env: { REDIS_URL: redis.url } });
  const ada = await server.register({ nick: 'Ada1' });
  await redis.stop();
  expect((await ada.save()).ok).toBe(1);
  expect((await server.ask('GET', '/torvessa/upd/version.json')).status).toBe(200);
  expect((await server.ask('POST', 'link', { code: 'abcdefgh' })).status).toBe(500);
  const { settings } = server.inside;
  expect(await operate(settings, ['backup', join(settings.dataDir, 'backup')])).toContain('The backup is in');
  await expect(operate(settings, ['lock', 'Ada1', 'inceleme'])).rejects.toThrow('Redis cannot be reached');

  onTestFinished((await startRedis(Number(new URL(redis.url).port))).stop);
  await vi.waitFor(async () => expect((await ada.post('presence', { nick: 'Ada1' })).on).toBe(1), PATIENCE);
});
