/** Players who keep to the protocol and mean harm. Each abuse that has once worked has its case here. */

import { connect } from 'node:net';
import { expect, test } from 'vitest';
import { CARSHOP_ALL } from '../src/rules/carTables';
import { UPGRADE_PRICES, VARIANT_PRICES } from '../src/rules/partPrices.data';
import { CHAPTER_LENGTHS } from '../src/rules/rewards';
import type { RoomMessage } from '../src/rules/wire/rooms';
import type { TestServer } from '../tests/bench/server';
import { DAY, HOUR, MINUTE } from './frame/clock';
import { urlOf } from './frame/routes';
import { newId } from './frame/secrets';
import { inTransaction } from './frame/work';
import { noteMatch, standingOf } from './leagues/failures';
import { seriesOf } from './rooms/race/series';
import { openRace, storeVerdict } from './rooms/race/settle';
import { keepCode, listRoom, writeRoom } from './rooms/record';
import { eventually, testServer } from './testing/kit';
import {
  admitToPrizes,
  hearIn,
  loadMatch,
  matchOf,
  passUntil,
  queueUp,
  startMatch,
  startPrizeRace,
} from './testing/matches';
import type { TestPlayer } from './testing/players';
import { probe } from './testing/probe';
import type { Racer } from './testing/racer';
import { driveOn, enter, friends, openRoom, SAVE, startRace } from './testing/rooms';
import { openSocket } from './testing/sockets';

const each = <T>(keys: readonly string[], value: T): Record<string, T> =>
  Object.fromEntries(keys.map((key) => [key, value]));
const upTo = (count: number): number[] => Array.from({ length: count }, (_, n) => n);
const invented = (count: number, value: unknown, from = 0) =>
  each(
    upTo(count).map((n) => `x${n + from}`),
    value,
  );

/** Every car with every part, each tuned and remembered three times, and every level won, also for its back pay. */
function fullestSave(): object {
  const levels = Object.fromEntries(Object.entries(UPGRADE_PRICES).map(([key, prices]) => [key, prices.length - 1]));
  const variants = Object.entries(VARIANT_PRICES).map(([key, prices]) => [key, { eq: 1, own: upTo(prices.length) }]);
  const won = Object.fromEntries(Object.entries(CHAPTER_LENGTHS).map(([key, length]) => [key, upTo(length)]));
  const wears = Object.fromEntries(upTo(5).map((n) => [1_800_000_000_000 + n, 0.123_456_789_012_345_6]));
  const tuning = { g: each(['1', '2', '3', '4', '5', '6', '7'], 1.234), f: 3.456, b: 1.15, p: 32.5, m: -1.5 };
  return {
    ...{ car: 'hatch', cars: each(CARSHOP_ALL, 1_800_000_000_000), favs: CARSHOP_ALL.slice(0, 50) },
    gar: each(CARSHOP_ALL, { u: levels, o: levels, b: Object.fromEntries(variants) }),
    ...{
      gt: each(CARSHOP_ALL, tuning),
      gtp: each(
        CARSHOP_ALL,
        upTo(3).map((n) => ({ n, s: tuning })),
      ),
    },
    ...{ skins: { own: invented(55, 1), eq: each(CARSHOP_ALL, 'a_skin') }, neon: { own: 1, on: 1, col: 5 } },
    dmgs: each(CARSHOP_ALL, { d: 1, p: 1, b: 1, w: wears }),
    prog: CHAPTER_LENGTHS,
    ...{ done: won, retro: { c: 'back_pay', done: won } },
    lvr: Object.fromEntries(Object.entries(CHAPTER_LENGTHS).map(([key, length]) => [key, 'S'.repeat(length)])),
  };
}

test('the fullest garage is saved, but no thousands of invented cars, be it at once or little by little', async () => {
  const server = await testServer();
  const [honest, rogue] = [await server.register(), await server.register()];
  for (let saves = 0; saves < 2; saves++) expect((await honest.save(fullestSave())).status).toBe(200);
  for (const save of [
    { cars: invented(5000, 1) },
    { gar: { hatch: { o: invented(50, 1) } } },
    { gt: invented(5000, 1) },
  ])
    expect(await rogue.save(save)).toMatchObject({ status: 400, error: 'bad' });
  expect((await rogue.save({ cars: invented(100, 1) })).status).toBe(200);
  expect(await rogue.save({ cars: invented(100, 1, 100) })).toMatchObject({ status: 400 });
});

test("an address has a day's share of accounts and of space, which a thousand honest players do not use up", async () => {
  const server = await testServer();
  const { live } = server.inside;
  const town = '10.200.0.1';
  const send = server.fetchFrom(town);
  const account = () => send('/torvessa/api/register', { method: 'POST', body: '{}' });
  await live.count(`day's register:${town}`, DAY, 1000);
  await live.count(`space:${town}`, DAY, 1000 * 13);
  const player = Object.assign(await server.register(), { send });
  expect([(await account()).status, (await player.save(fullestSave())).status]).toEqual([200, 200]);
  const used = async () => (await live.count(`space:${town}`, DAY, 0)).count;
  const before = await used();
  for (const note of ['x'.repeat(9000), '']) await player.save({ ...fullestSave(), note });
  expect(await used()).toBe(before);

  // Large saves take turns, and hundreds of accounts must not fill the line.
  await live.count(`large:${town}`, MINUTE, 2 ** 27);
  const requests = [player.save(fullestSave()), player.save({}), player.get('load'), player.get('purchases')];
  for (const { status } of await Promise.all(requests)) expect(status).toBe(429);
  await server.pass(60);

  await live.count(`day's register:${town}`, DAY, 3000);
  await live.count(`space:${town}`, DAY, 40_000);
  const greedy = Object.assign(await server.register(), { send });
  expect([(await account()).status, (await greedy.save(fullestSave())).status]).toEqual([429, 429]);
  // Whoever has saved before goes on saving.
  expect((await player.save(fullestSave())).status).toBe(200);
  await server.pass(86_400);
  expect([(await account()).status, (await greedy.save(fullestSave())).status]).toEqual([200, 200]);
});

const STATES = 200;

/** What a racer claims in the nth of so many states, all sent within one moment: his clock, s, and his speed, m/s. */
const CHEATS: [how: string, why: string, claim: (n: number) => { ts: number; v: number }][] = [
  ['leaps of five metres', ' m in ', (n) => ({ ts: n / 1000, v: 5 })],
  ['a clock that runs ahead', 's after the start', (n) => ({ ts: 2 * n, v: 20 })],
  ['a speed beyond his car', ' m/s at ', (n) => ({ ts: n / 1000, v: 130 })],
];

test.each(CHEATS)('no gate opens and no race is won by %s; the honest rival is paid', async (_, why, claim) => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  const { code, racers } = await openRoom(server, players);
  const [ada, bob] = racers;
  const rid = await startRace(racers, { dist: 5000, mode: 'elim' });
  let last = {} as RoomMessage<'state'>;
  bob.tamper = (message) => {
    if (message.t === 'state') last = message;
    return message;
  };
  await driveOn(server, racers, 5);
  const before = ada.heard.length;
  for (let n = 1; n <= STATES; n++) {
    const { ts, v } = claim(n);
    bob.say({ ...last, ts: last.ts + ts, d: last.d + ((1000 - last.d) * n) / STATES, v });
  }
  bob.say({ t: 'gate', rid, i: 0 });
  bob.say({ t: 'finish', rid, time: 3 });
  expect(await ada.hears('leave', before)).toMatchObject({ uid: bob.uid, rid });
  expect(ada.heard.slice(before).map(({ t }) => t)).not.toContain('gate');
  expect(server.logs.find((line) => line.includes('a time was refused'))).toContain(why);

  await driveOn(server, [ada]);
  const pay = () => players[0].post('mp/payout', { code, rid });
  await eventually(async () => expect(await pay()).toMatchObject({ won: 1, amount: 1000 }));
});

test.each([
  ['reverses at 365 km/h', { v: -101.4 }],
  ['stands beside his rival all of a sudden', { d: 130, v: 0 }],
  ['stops him, and is as fast as ever', { v: 0 }, { v: 20 }],
])('who %s disappears from the road, and shoves nobody any more', async (_, ...lies: { d?: number; v: number }[]) => {
  const server = await testServer();
  const { racers } = await openRoom(server, await friends(server, 'Ada1', 'Bob1'));
  const [ada, bob] = racers;
  const rid = await startRace(racers, { dist: 5000, mode: 'elim' });
  let last = {} as RoomMessage<'state'>;
  bob.tamper = (message) => {
    if (message.t === 'state') last = message;
    return message;
  };
  await driveOn(server, racers, 8);
  const { states } = ada;
  for (const [n, lie] of lies.entries()) bob.say({ ...last, ts: last.ts + n / 15, ...lie });
  bob.say({ t: 'bump', to: ada.uid, v: last.v });
  expect(await ada.hears('leave')).toMatchObject({ uid: bob.uid, rid });
  await bob.settled();
  await ada.settled();
  expect([ada.states - states, ada.heard.some(({ t }) => t === 'bump')]).toEqual([lies.length - 1, false]);
});

/** Far more pings than any game sends. Each one that comes, a game answers. */
async function pingOn(rogue: Racer, honest: Racer): Promise<void> {
  for (let ns = 0; ns < 400; ns++) rogue.say({ t: 'png', ns, m: 1, a: 1 });
  await rogue.settled();
  // The first time he hears them, and the second time he has answered.
  for (let times = 0; times < 2; times++) await honest.settled();
}

test('nothing that others make a game say keeps its own drive from the server', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  const { code, racers } = await openRoom(server, players.slice(0, 2));
  const [ada, bob] = racers;
  const rid = await startRace(racers, { dist: 1000 });
  const visitor = enter(server, players[2], code);
  await visitor.hears('hello');
  await driveOn(server, racers, 8);
  for (const rogue of [bob, visitor]) await pingOn(rogue, ada);
  // A host's game tells everybody who comes how the room is set.
  for (let n = 0; n < 400; n++) ada.say({ t: 'cfg', di: 0, sm: 0 });
  await driveOn(server, [ada]);
  expect(await ada.hears('finish')).toMatchObject({ uid: ada.uid });
  const pay = () => players[0].post('mp/payout', { code, rid });
  await eventually(async () => expect(await pay()).toMatchObject({ won: 1 }));
  const answers = ({ heard }: Racer) => heard.filter((event) => event.t === 'pog' && event.uid === ada.uid).length;
  expect([bob, visitor].map(answers)).toEqual([8, 0]);
});

test('however often a rival pings, a league match starts once both have loaded', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  const code = await matchOf(server, players);
  const racers = players.map((player) => enter(server, player, code, { mk: 1 }));
  const [prep] = await Promise.all(racers.map((racer) => racer.hears('prep')));
  await pingOn(racers[1], racers[0]);
  for (const racer of racers) {
    racer.say({ t: 'prepok', prepId: 'prepId' in prep ? prep.prepId : '', phase: 'ready' });
    await racer.settled();
  }
  await server.pass(3);
  await racers[0].hears('start');
});

test("a racer's empty tank is news once a race, and no state takes more of the others' lines than a game's", async () => {
  const server = await testServer();
  const { racers } = await openRoom(server, await friends(server, 'Ada1', 'Bob1'));
  const [ada, bob] = racers;
  await startRace(racers);
  for (let n = 0; n < 3; n++) bob.say({ t: 'dry' });
  await driveOn(server, racers, 1);
  expect(ada.heard.filter(({ t }) => t === 'dry')).toHaveLength(1);

  const sizes: number[] = [];
  ada.socket.on('message', (data) => sizes.push(String(data).length));
  let text = '';
  bob.tamper = (message) => {
    text = JSON.stringify(message);
    return null;
  };
  bob.step();
  const long = 1500;
  for (const padded of [
    text,
    text.replace('{', `{${' '.repeat(long)}`),
    text.replace('"e":1', `"e":1.${'0'.repeat(long)}`),
    text.replace('"e":1', `"e":1,"ne":"${'x'.repeat(long)}"`),
  ])
    bob.socket.send(padded);
  await bob.settled();
  await ada.settled();
  expect(sizes).toEqual(Array(4).fill(sizes[0]));
});

test('whose game stands still for eight seconds wins no league match by its clock', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  const code = await matchOf(server, players);
  const { racers, rid } = await startMatch(server, players, code);
  const [ada, napper] = racers;
  [ada.pace, napper.pace] = [0.7, 0.72];
  await driveOn(server, racers, 15);
  await driveOn(server, [ada], 8);
  await driveOn(server, racers);
  const driven = racers.map(({ drive }) => drive?.time ?? 0);
  expect(driven[1]).toBeLessThan(driven[0]);
  const standing = () => players[0].get(`mp/ligend?code=${code}&rid=${rid}`);
  await eventually(async () => expect(await standing()).toMatchObject({ state: 'final', outcome: 'win' }));
});

test('accounts that never come to their matches are held back ever longer, though nobody has waited for them', async () => {
  const server = await testServer();
  const idle = await friends(server, 'Idle1', 'Idle2');
  const areHeldBack = () => Promise.all(idle.map(async ({ uid }) => (await standingOf(server.inside, uid)).isHeldBack));
  for (const seconds of [30, 30, 60, 120, 240, 300, 300]) {
    await matchOf(server, idle);
    await server.pass(seconds - 1);
    expect(await areHeldBack()).toEqual([true, true]);
    await server.pass(1);
    expect(await areHeldBack()).toEqual([false, false]);
  }
});

test('who has been let down meets others like him at once, and a stranger if nobody else is there', async () => {
  const server = await testServer();
  const [idle, ada, bob] = await friends(server, 'Idle', 'Ada1', 'Bob1');
  for (const player of [ada, bob]) {
    const racer = enter(server, player, await matchOf(server, [idle, player]), { mk: 1 });
    await racer.hears('hello');
    await server.pass(20);
    await racer.hears('prepx');
    await server.pass(40);
  }
  await hearIn(await queueUp(server, idle), 'queued');
  await matchOf(server, [ada, bob]);

  await server.pass(30);
  const start = server.clock.now();
  await passUntil(server, hearIn(await queueUp(server, ada), 'match'), 10, 300);
  expect(server.clock.now() - start).toBeLessThan(5 * MINUTE);
});

/** Ways for the second of the two to let the first down. */
const LETDOWNS: [how: string, letDown: (server: TestServer, players: TestPlayer[]) => Promise<void>][] = [
  [
    'has gone before the other comes',
    async (server, players) => {
      const racer = enter(server, players[1], await matchOf(server, players), { mk: 1 });
      await racer.hears('hello');
      await racer.leave();
    },
  ],
  [
    'comes, and then declines',
    async (server, players) => {
      const code = await matchOf(server, players);
      const racers = players.map((player) => enter(server, player, code, { mk: 1 }));
      await racers[1].hears('prep');
      await players[1].post('mp/ligdecline', { code, oto: 0 });
      await racers[0].hears('prepx');
    },
  ],
  [
    'cancels once both have loaded slowly',
    async (server, players) => {
      const code = await matchOf(server, players);
      const racers = players.map((player) => enter(server, player, code, { mk: 1 }));
      const prep = await racers[1].hears('prep');
      await server.pass(16);
      for (const racer of racers) {
        racer.say({ t: 'prepok', prepId: 'prepId' in prep ? prep.prepId : '', phase: 'ready' });
        await racer.settled();
      }
      racers[1].say({ t: 'prepx' });
      await racers[0].hears('prepx');
    },
  ],
  [
    'changes his car',
    async (server, players) => {
      const [racer] = await loadMatch(server, players, await matchOf(server, players));
      const parts = { motor: 3, turbo: 3, exhaust: 3, tires: 3, gearbox: 1 };
      await players[1].save({ ...SAVE, car: 'supra', gar: { supra: { u: parts } } });
      await server.pass(3);
      await racer.hears('prepx');
      await players[1].save(SAVE);
    },
  ],
  [
    'leaves a prize race before green',
    async (server, players) => {
      await admitToPrizes(server, players);
      // The race before has yet to be settled.
      const enterRace = (player: TestPlayer) =>
        eventually(async () => {
          const { k } = await player.post('mp/prizeenter', { scope: 0 });
          expect(k).toBeTruthy();
          return String(k);
        });
      const keys = await Promise.all(players.map(enterRace));
      const { racers } = await startPrizeRace(server, players, keys);
      racers[1].say({ t: 'cik' });
      await racers[0].hears('leave');
    },
  ],
];

test.each(LETDOWNS)('who %s has failed the match, and the other has not', async (_, letDown) => {
  const server = await testServer();
  const [ada, rogue] = await friends(server, 'Ada1', 'Rogue1');
  await letDown(server, [ada, rogue]);
  const standing = ({ uid }: TestPlayer) => standingOf(server.inside, uid);
  await eventually(async () => expect(await standing(ada)).toMatchObject({ hasFailed: false, wasLetDown: true }));
  expect(await standing(rogue)).toEqual({ isHeldBack: true, hasFailed: true, wasLetDown: false });
});

test('who drives a race, and loses it, has made up for the match that he failed', async () => {
  const server = await testServer();
  const { inside } = server;
  const players = await friends(server, 'Ada1', 'Bob1');
  const [, { uid }] = players;
  await noteMatch(inside, 'one1', [uid]);
  await server.pass(30);
  const { racers } = await startMatch(server, players, await matchOf(server, players));
  expect(await standingOf(inside, uid)).toMatchObject({ hasFailed: true });
  [racers[0].pace, racers[1].pace] = [0.8, 0.6];
  while (!racers[0].drive?.done) await driveOn(server, racers, 1);
  racers[1].say({ t: 'cik' });
  await racers[0].hears('leave');
  await eventually(async () => expect(await standingOf(inside, uid)).toMatchObject({ hasFailed: false }));
});

test('a host who has come, and then keeps silent, holds up no match', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  const [, guest] = await loadMatch(server, players, await matchOf(server, players));
  await server.pass(3);
  expect(await guest.hears('start')).toMatchObject({ lig: 1 });

  const uids = players.map(({ uid }) => uid);
  const match = { kind: 'prize', uids, reach: 0 } as const;
  const code = await keepCode(server.inside, { members: [], pw: '', keptFor: uids, match });
  const racers = players.map((player) => enter(server, player, code, { mk: 1 }));
  for (const racer of racers) await racer.hears('hello');
  await server.pass(20);
  // Nobody has paid for it, and so the start has dissolved it.
  expect(await racers[1].hears('kicked')).toEqual({ t: 'kicked' });
});

test("a host's calls keep nobody at the loading screen, nor from leaving it", async () => {
  const server = await testServer();
  const { racers } = await openRoom(server, await friends(server, 'Ada1', 'Bob1'));
  const [host, guest] = racers;
  const call = async () => {
    host.say({ t: 'prep', dist: 500 });
    await host.settled();
    await guest.settled();
    return guest.heard.splice(0).map(({ t }) => t);
  };
  await call();
  for (let second = 0; second < 19; second++) {
    await server.pass(1);
    expect(await call()).toEqual(['prep']);
  }
  await server.pass(1);
  expect(await call()).toEqual(['prepx']);
  await server.pass(2);
  expect(await call()).toEqual([]);
  await server.pass(1);
  expect(await guest.hears('prep')).toMatchObject({ dist: 500 });
  // Who calls it off himself waits too.
  host.say({ t: 'prepx' });
  expect(await call()).toEqual(['prep', 'prepx']);
});

test('who changes his car once a league match is made has no match, and the other loses nothing', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  const [ada, bob] = players;
  const racers = await loadMatch(server, players, await matchOf(server, players));
  const parts = { motor: 3, turbo: 3, exhaust: 3, tires: 3, gearbox: 1 };
  expect((await bob.save({ ...SAVE, car: 'supra', gar: { supra: { u: parts } } })).status).toBe(200);
  const prep = await racers[0].hears('prep');
  racers[0].say({ t: 'start', rid: 'prepId' in prep ? prep.prepId : '' });
  expect(await racers[0].hears('prepx')).toMatchObject({ lb5: 1 });
  expect((await ada.get('mp/lb')).you).toMatchObject({ losses: 0, dnf: 0, rank: null });
});

test('of wins over accounts that are a day old at most, five a day score', async () => {
  const server = await testServer();
  const { inside } = server;
  const [rogue] = await friends(server, 'Ada1');
  const beat = async (rival: TestPlayer) => {
    const race = { code: newId(inside.draw, 4), rid: newId(inside.draw, 12) };
    const terms = { kind: 'league', mode: 'drag', dist: 2000, series: null, leg: null, settled: null } as const;
    await inTransaction(inside, async (work) => {
      await openRace(work, { ...race, ...terms, started: work.now }, [rogue.uid, rival.uid]);
      await storeVerdict(work, race, rival.uid, { state: 'left' });
      await storeVerdict(work, race, rogue.uid, { state: 'finished', time: 40, foul: 0 });
    });
    return (await rogue.get(`mp/ligend?code=${race.code}&rid=${race.rid}`)).points;
  };
  const points = async () => Object((await rogue.get('mp/lb')).you).pts;
  const old = await server.register();
  await server.pass(86_400);
  const puppets = await friends(server, ...upTo(7).map((n) => `Puppet${n}`));
  const scored: unknown[] = [];
  for (const puppet of puppets) scored.push(await beat(puppet));
  expect([scored, await points()]).toEqual([[5, 5, 5, 5, 5, 0, 0], 25]);
  // Deleting them changes nothing.
  for (const puppet of puppets.slice(0, 6)) await puppet.ask('DELETE', 'me');
  expect([await beat(puppets[6]), await beat(old)]).toEqual([0, 5]);
});

test('an account has one room at a time, without foul words on its door or unknown ones for what he does', async () => {
  const server = await testServer();
  const [ada, bob] = await friends(server, 'Ada1', 'Bob1');
  let earlier: Racer | null = null;
  for (const code of ['one1', 'two2', 'last', 'last']) {
    const game = enter(server, ada, code, { mk: 1 });
    await game.hears('hello');
    // Or two devices would take the seat from each other without end.
    await earlier?.hears('noroom');
    earlier = game;
  }
  const listed = async () => Object(await server.ask('GET', 'mp/rooms')).rooms;
  await eventually(async () => expect(await listed()).toMatchObject([{ code: 'last', n: 1 }]));

  const last = enter(server, ada, 'next', { mk: 1, rn: 'F u c k 1ng' });
  await last.hears('hello');
  await eventually(async () => expect(await listed()).toMatchObject([{ code: 'next', name: '', n: 1 }]));
  const guest = enter(server, bob, 'next');
  await guest.hears('hello');
  last.say({ t: 'oda', car: 'hatch', st: 'visit my shop' });
  expect(await guest.hears('oda')).toMatchObject({ car: 'hatch', st: '' });
});

test('a stranger is refused before his body has come, and a socket that floods is closed', async () => {
  const server = await testServer({ services: [probe] });
  const socket = connect(server.port, '127.0.0.1');
  socket.write('POST /torvessa/api/save HTTP/1.1\r\nHost: game\r\nContent-Length: 100000\r\n\r\n{');
  const answer = await new Promise((resolve) => socket.once('data', resolve));
  expect(String(answer)).toContain('401');
  socket.destroy();

  const link = await openSocket(server.origin, 'mp/ws/probe', await server.register());
  for (let n = 0; n < 5000; n++) link.send('{}');
  expect(await link.closed).toBe(1006);
});

test('rooms that newcomers open, however many, stand behind all others in the lobby', async () => {
  const server = await testServer();
  const { live } = server.inside;
  const players = await friends(server, 'Ada1', 'Bob1');
  await admitToPrizes(server, players.slice(0, 1));
  const shown = { name: '', lock: false, n: 1, who: [], mt: 9999 };
  for (let n = 0; n < 40; n++) await listRoom(live, { ...shown, code: String(n).padStart(4, '0') }, true);
  for (const [n, player] of players.entries()) await enter(server, player, `zzz${n}`, { mk: 1 }).hears('hello');
  const codes: string[] = [];
  for (let after = ' '; after; ) {
    const page = await server.ask('GET', `mp/rooms?after=${after.trim()}`);
    codes.push(...Object(page.rooms).map(({ code }: { code: string }) => code));
    after = String(page.next);
  }
  expect([codes.length, codes[0], codes[41]]).toEqual([42, 'zzz0', 'zzz1']);
});

test('who has begun sixty races in ten minutes sits out, and holds nobody else up', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  const { racers } = await openRoom(server, players);
  await server.inside.live.count(`races:${players[2].uid}`, 10 * MINUTE, 60);
  await startRace(racers.slice(0, 2));
  expect(await racers[1].hears('start')).toMatchObject({ racers: [{}, {}] });
  expect(await racers[2].hears('prepx')).toMatchObject({ why: 'server' });

  // Nor does he meet anybody whose match would then come to nothing.
  const start = server.clock.now();
  const queues = [await queueUp(server, players[2]), await queueUp(server, players[0])];
  await passUntil(server, hearIn(queues[1], 'match'), 30);
  expect(server.clock.now() - start).toBeGreaterThan(9 * MINUTE);
});

test('a best of three is over after ten races that nobody has won', async () => {
  const server = await testServer();
  const { inside } = server;
  const { uid } = await server.register();
  const before = { series: 'ab12 first', leg: null };
  const next = () => seriesOf(inside.database, before, { t: 'start', rid: 'next', bo3: 1 }, 'ab12');
  for (let n = 0; n < 10; n++) {
    expect(await next()).toEqual(before);
    const race = { ...before, code: 'ab12', rid: `race${n}`, kind: 'room', mode: 'drag', dist: 500 } as const;
    await inTransaction(inside, (work) => openRace(work, { ...race, started: work.now, settled: null }, [uid]));
  }
  expect(await next()).toEqual({ series: 'ab12 next', leg: null });
});

test('players’ cards, rooms and races read no whole saves', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  await server.inside.database.updateTable('saves').set({ save: 'none' }).execute();
  expect((await players[0].get(`mp/card?uid=${players[1].uid}`)).card).toMatchObject({ own: ['hatch'] });
  const { racers } = await openRoom(server, players);
  expect(await racers[1].hears('hello')).toMatchObject({
    players: [
      { w: 2, r: 5 },
      { w: 2, r: 5 },
    ],
  });
  await startRace(racers);
});

test('of the races that a save claims, the others are shown as many as their screens have room for', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1', 'Cem1', 'Dee1');
  const claims = [
    { wins: 1e308, races: 1e308 },
    { wins: 8, races: 5 },
    { wins: -1, races: 2.5 },
    { wins: 1, races: '5' },
  ];
  for (const [n, stat] of claims.entries()) await players[n].save({ ...SAVE, stat });
  const { racers } = await openRoom(server, players);
  expect(await racers[3].hears('hello')).toMatchObject({
    players: [
      { w: 999_999, r: 999_999 },
      { w: 5, r: 5 },
      { w: 0, r: 2 },
      { w: 0, r: 0 },
    ],
  });
});

test('a crowd that fetches whole saves holds up nobody: who plays, or who looks for his account elsewhere', async () => {
  const server = await testServer();
  const anchors = ['rogue-phone', 'other-phone'];
  const players = [await server.register({ anchor: anchors[0] }), await server.register({ anchor: anchors[1] })];
  for (const player of players) await player.save(fullestSave());
  const recover = (address: string, anchor: string) =>
    server.fetchFrom(address)(urlOf('recover'), { method: 'POST', body: JSON.stringify({ anchor }) });
  let answered = 0;
  const crowd = upTo(100).map(async () => {
    expect((await recover('10.200.0.1', anchors[0])).status).toBe(200);
    answered++;
  });
  const [found, saved] = await Promise.all([recover('10.200.0.2', anchors[1]), players[1].save()]);
  expect([found.status, saved.status]).toEqual([200, 200]);
  expect(answered).toBeLessThan(50);
  await Promise.all(crowd);
});

test('whoever hangs up before his save has come costs nobody a turn', async () => {
  const server = await testServer();
  const anchor = 'some-phone';
  await (await server.register({ anchor })).save(fullestSave());
  const recover = (signal?: AbortSignal) =>
    fetch(`http://127.0.0.1:${server.port}${urlOf('recover')}`, {
      ...{ method: 'POST', body: JSON.stringify({ anchor }), signal },
    });
  const impatience = new AbortController();
  const crowd = upTo(50).map(() => recover(impatience.signal));
  await Promise.race(crowd);
  impatience.abort();
  await Promise.allSettled(crowd);
  expect((await recover()).status).toBe(200);
  // Each answer would be a login on record, of which the newest twenty stay.
  expect((await server.inside.database.selectFrom('tokens').select('hash').execute()).length).toBeLessThan(15);
});

const roomsIn = (invitations: unknown) => Object(invitations).map(({ room }: { room: string }) => room);

/** Each is the only one in a room of his own. */
async function roomsOf(server: TestServer, players: TestPlayer[]): Promise<string[]> {
  const codes = players.map((_, n) => `r${10 + n}x`);
  for (const [n, { uid }] of players.entries())
    await writeRoom(server.inside.live, codes[n], { members: [uid], pw: '' }, HOUR);
  return codes;
}

test('of a crowd of invitations from strangers the newest ten wait', async () => {
  const server = await testServer();
  const [ada] = await friends(server, 'Ada1');
  const crowd = await friends(server, ...upTo(12).map((n) => `Rogue${n}`));
  const codes = await roomsOf(server, crowd);
  for (const [n, rogue] of crowd.entries())
    expect(await rogue.post('mp/pinvite', { to: ada.uid, room: codes[n] })).toMatchObject({ ok: 1 });
  expect(roomsIn((await ada.get('mp/invites?msg=1')).msg)).toEqual(codes.slice(2));
});

test("who makes himself a friend by the code on a card keeps no friend's invitation away, and stands behind them", async () => {
  const server = await testServer();
  const [ada, ...chosen] = await friends(server, 'Ada1', 'Bob1', 'Cem1', 'Dee1', 'Eli1');
  for (const friend of chosen) {
    await ada.post('mp/friendadd', { uid: friend.uid });
    await friend.post('mp/friendadd', { uid: ada.uid });
  }
  const ref = String((await ada.get('mp/friends')).code);
  const rogues: TestPlayer[] = [];
  for (let n = 0; n < 20; n++) rogues.push(await server.register({ ref, nick: `Rogue${n}` }));
  const codes = await roomsOf(server, [...rogues, ...chosen]);
  async function invite(players: TestPlayer[], rooms: string[]): Promise<void> {
    for (const [n, player] of players.entries()) {
      await server.pass(1);
      expect(await player.post('mp/invite', { to: ada.uid, room: rooms[n] })).toMatchObject({ ok: 1 });
    }
  }
  const [forced, wanted] = [codes.slice(0, 20), codes.slice(20)];
  await invite(rogues, forced);
  await invite(chosen, wanted);
  await invite(rogues, forced);
  expect(roomsIn((await ada.get('mp/invites')).invites)).toEqual([...wanted, ...forced]);
});

test('of the installations that an account claims, the newest twenty lead to it', async () => {
  const server = await testServer();
  const rogue = await server.register({ anchor: 'phone-no-0' });
  for (let n = 0; n <= 30; n++) {
    await server.pass(1);
    await rogue.save({}, { anchor: `phone-no-${n}` });
  }
  const recovered = upTo(31).map((n) => server.ask('POST', 'recover', { anchor: `phone-no-${n}` }));
  expect((await Promise.all(recovered)).map(({ status }) => status)).toEqual([
    ...Array(11).fill(404),
    ...Array(20).fill(200),
  ]);
});

test('an account asked for any number of times keeps twenty logins on record, and its first device stays logged in', async () => {
  const server = await testServer();
  const anchor = 'phone-no-0';
  const player = await server.register({ anchor });
  await player.save(SAVE);
  for (let n = 0; n < 25; n++) {
    await server.pass(3);
    await server.ask('POST', n % 2 ? 'recover' : 'register', { anchor });
  }
  const logins = () => server.inside.database.selectFrom('tokens').select('hash').execute();
  expect(await logins()).toHaveLength(20);
  expect((await player.save(SAVE)).status).toBe(200);
  expect(await logins()).toHaveLength(20);
});

test('strangers who join by the code on a card leave half of the list free, and the newest requests wait', async () => {
  const server = await testServer();
  const [ada] = await friends(server, 'Ada1');
  const { code } = await ada.get('mp/friends');
  const join = (nick?: string) => server.register({ ref: String(code), nick });
  const rogues: TestPlayer[] = [];
  for (let n = 0; n < 300; n++) rogues.push(await join());
  await server.pass(1);
  const last = await join('Last');
  const lists = await ada.get('mp/friends');
  expect([lists.friends, lists.in].map((list) => Object(list).length)).toEqual([100, 20]);
  expect(lists.in).toMatchObject([{ uid: last.uid }, ...Array(19).fill({})]);
  expect(await ada.post('mp/friendadd', { uid: last.uid })).toEqual({ status: 200, ok: 1, friend: expect.anything() });

  // Nor do others take the places of those whom she removes, or who then delete themselves.
  for (const rogue of rogues.slice(0, 10)) await ada.post('mp/unfriend', { uid: rogue.uid });
  for (const rogue of rogues.slice(5, 15)) await rogue.ask('DELETE', 'me');
  for (let n = 0; n < 10; n++) await join();
  expect((await ada.get('mp/friends')).friends).toHaveLength(86);
});

test('whatever strangers have refused is a few lines in the log', async () => {
  const server = await testServer();
  const stranger = { uid: 'nobody1', token: 'x' };
  const headers = { authorization: 'Bearer nobody1.x' };
  for (let n = 0; n < 50; n++) {
    await Promise.all(['load', 'mp/lb', `x${n}`].map((path) => server.fetch(urlOf(path), { headers })));
    for (const path of ['mp/queue', `x${n}`]) await expect(openSocket(server.origin, path, stranger)).rejects.toThrow();
  }
  await server.stop();
  expect(server.logs.filter((line) => line.includes('"route":"/torvessa/api/load"'))).toMatchObject([
    expect.stringContaining('"count":50'),
  ]);
  expect(server.logs.length).toBeLessThan(10);
});

test('a friend request from an account that is being deleted finds no such account', async () => {
  const server = await testServer();
  const ada = await server.register();
  for (let tries = 0; tries < 8; tries++) {
    const rogue = await server.register();
    const asks = upTo(4).map(() => rogue.post('mp/friendadd', { uid: ada.uid }));
    const [deleted, ...answers] = await Promise.all([rogue.ask('DELETE', 'me'), ...asks]);
    expect(deleted.status).toBe(200);
    for (const { status } of answers) expect([200, 401]).toContain(status);
  }
});

test('a failure while somebody takes his seat in a prize room is logged, and the process lives', async () => {
  const server = await testServer();
  const { database } = server.inside;
  const players = await friends(server, 'Ada1', 'Bob1');
  const uids = players.map(({ uid }) => uid);
  const match = { kind: 'prize', uids, reach: 0 } as const;
  const code = await keepCode(server.inside, { members: [], pw: '', keptFor: uids, match });
  await database.schema.dropTable('prizeEntries').execute();
  await enter(server, players[0], code, { mk: 1 }).hears('hello');
  await eventually(() => expect(server.logs.join('')).toContain('seating a player failed'));
});
