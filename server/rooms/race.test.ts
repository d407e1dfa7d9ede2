import { once } from 'node:events';
import { expect, test } from 'vitest';
import type { RoomMessage } from '../../src/rules/wire/rooms';
import { eventually, testServer } from '../testing/kit';
import type { Racer } from '../testing/racer';
import { driveOn, enter, friends, openRoom, startRace } from '../testing/rooms';

type Start = Partial<RoomMessage<'start'>>;

async function setUp(...nicks: string[]) {
  const server = await testServer();
  const players = await friends(server, ...nicks);
  const { code, racers } = await openRoom(server, players);
  // The first is the fastest.
  for (const [n, racer] of racers.entries()) racer.pace = 0.85 - 0.1 * n;
  const race = async (terms: Start = {}, who = racers) => {
    const rid = await startRace(who, terms);
    await driveOn(server, who);
    return rid;
  };
  /** What each gets for a race, and what his next save brings. */
  const pays = (rid: string) =>
    Promise.all(
      players.map(async (player) => {
        const { won, amount, bonus, pending, already } = await eventually(async () => {
          const answer = await player.post('mp/payout', { code, rid });
          expect(answer.pending).toBeUndefined();
          return answer;
        });
        const before = player.money;
        await player.save();
        return (pending ?? already) ? 'nothing' : `${won ? 'won ' : ''}${amount}+${bonus}: ${player.money - before}`;
      }),
    );
  return { server, players, code, racers, race, pays };
}

const finishOf = (racer: Racer, uid: string) => {
  const heard = racer.heard.filter((event) => event.t === 'finish' && event.uid === uid);
  return heard.at(-1);
};

test.each<Start>([
  { dist: 2000, tf: 1 },
  { dist: 1000, mode: 'roll', rv: 100 },
  { dist: 4000, mode: 'sokak' },
  { dist: 5000, mode: 'elim' },
])('an honest race %j: all times count, and each is paid once, by his next save', async (terms) => {
  const { server, players, racers, code, race, pays } = await setUp('Ada1', 'Bob1');
  const rid = await race(terms);
  expect(await pays(rid)).toEqual(['won 1000+0: 1000', '400+0: 400']);
  expect(await pays(rid)).toEqual(['nothing', 'nothing']);
  expect(await players[0].post('mp/payout', { code, rid: 'unknown' })).toMatchObject({ ok: 1, already: 1 });

  const result = { code, rid, mode: 'drag', dist: 1, time: 1, rawTime: 1, foul: 0, gi: null };
  const { time } = (await racers[1].hears('finish')) ?? {};
  expect(await players[0].post('mp/result', result)).toMatchObject({ status: 200, time });
  expect((await players[0].post('mp/result', result)).status).toBe(409);
  if (terms.mode === 'elim')
    expect(racers[1].heard.flatMap((event) => (event.t === 'gate' ? [event.i] : []))).toEqual([0, 0, 1, 1, 2, 2, 3, 3]);
  expect(server.logs.join('')).not.toContain('a time');
});

test('who was too late for a gate is out, is told to all once, and cannot finish any more', async () => {
  const { racers, race, pays } = await setUp('Ada1', 'Bob1', 'Cem1');
  const [ada, late] = racers;
  late.tamper = (message) => {
    if (message.t !== 'state' || message.d < 1200) return message;
    late.tamper = ({ t }) => (t === 'finish' ? { t: 'elim', rid: late.drive?.rid ?? '', gi: 3 } : null);
    return { t: 'elim', rid: late.drive?.rid ?? '', gi: 2 };
  };
  const rid = await race({ dist: 5000, mode: 'elim' });
  expect(await pays(rid)).toEqual(['won 1000+0: 1000', '0+0: 0', '400+0: 400']);
  const out = ada.heard.filter(({ t }) => t === 'elim');
  expect(out).toEqual([expect.objectContaining({ uid: late.uid, gi: 2 })]);
  expect(finishOf(ada, late.uid)).toBeUndefined();
});

test('a line that stalls, a device that falls behind and a server whose clock is a little slow cost nobody his time', async () => {
  const { server, racers } = await setUp('Ada1', 'Bob1', 'Cem1', 'Dora1');
  const [ada, stalled, slow, ahead] = racers;
  await startRace(racers);
  const held: RoomMessage[] = [];
  stalled.tamper = (message) => {
    held.push(message);
    return null;
  };
  const start = server.clock.now();
  for (let step = 1; racers.some(({ drive }) => !drive?.done) || held.length; step++) {
    server.clock.moveTo(start + Math.ceil((step * 1000) / 15));
    for (const racer of racers) racer.step(racer === slow ? 1 / 30 : 1 / 15);
    if (step === 90) ahead.step(0.2);
    if (step % 120 === 0) for (const message of held.splice(0)) stalled.say(message);
    await Promise.all(racers.map((racer) => racer.settled()));
  }
  expect(racers.map(({ uid }) => finishOf(ada, uid) !== undefined)).toEqual([true, true, true, true]);
  expect(server.logs.join('')).not.toContain('a time');
});

test('who rolls before green has exactly 3 s more, whether or not his game says so', async () => {
  const { server, racers } = await setUp('Ada1', 'Bob1', 'Cem1');
  const [honest, early, liar] = racers;
  await startRace(racers);
  for (const racer of [early, liar]) Object.assign(racer.drive ?? {}, { d: 1.3 });
  early.tamper = (message) => (message.t === 'finish' ? { ...message, time: message.time + 3, u: 1 } : message);
  const sent: number[] = [];
  liar.tamper = (message) => {
    if (message.t === 'finish') sent.push(message.time);
    return message;
  };
  await driveOn(server, racers);
  expect(finishOf(honest, early.uid)).toMatchObject({ u: 1 });
  expect(finishOf(honest, liar.uid)).toMatchObject({ u: 1, time: Number((sent[0] + 3).toFixed(3)) });
});

test('the winner is paid though he is gone, or though his only rival gives up before the line', async () => {
  const { server, players, code, racers, pays } = await setUp('Ada1', 'Bob1');
  const [ada, bob] = racers;
  const first = await startRace(racers);
  while (!ada.drive?.done) await driveOn(server, racers, 0.1);
  ada.say({ t: 'cik' });
  expect(await bob.hears('leave')).toMatchObject({ uid: ada.uid, rid: first, host: bob.uid });
  expect(await players[0].post('mp/payout', { code, rid: first })).toMatchObject({ pending: 1 });
  await driveOn(server, [bob]);
  expect(await pays(first)).toEqual(['won 1000+0: 1000', '400+0: 400']);

  const again = enter(server, players[0], code);
  await again.hears('hello');
  const second = await startRace([bob, again]);
  await driveOn(server, [bob, again], 15);
  bob.socket.terminate();
  expect(await again.hears('leave')).toMatchObject({ uid: bob.uid, rid: second });
  await driveOn(server, [again]);
  expect(await pays(second)).toEqual(['won 1000+0: 1000', '0+0: 0']);
});

test.each([
  ['while both drive', 8],
  ['once his rival has arrived', 30],
])('who deletes his account has left the race, and his rival is paid at once: %s', async (_, seconds) => {
  const { server, players, racers, pays } = await setUp('Ada1', 'Bob1');
  const [ada, bob] = racers;
  bob.pace = 0.3;
  const rid = await startRace(racers);
  await driveOn(server, racers, seconds);
  expect([ada, bob].map(({ drive }) => drive?.done)).toEqual([seconds > 8, false]);
  expect(await players.pop()?.ask('DELETE', 'me')).toMatchObject({ ok: 1 });
  await driveOn(server, [ada]);
  expect(await pays(rid)).toEqual(['won 1000+0: 1000']);
});

test('a visitor in mid-race, and a racer who goes back to the room, change nothing for the others', async () => {
  const { server, code, racers, pays } = await setUp('Ada1', 'Bob1', 'Cem1');
  const [ada, bob, cem] = racers;
  const [visitor] = await friends(server, 'Dee1');
  const rid = await startRace(racers, { dist: 2000 });
  await driveOn(server, racers, 10);
  const dee = enter(server, visitor, code);
  expect((await dee.hears('hello')).players).toHaveLength(4);
  for (const cheat of [{ t: 'finish', rid, time: 6 }, { t: 'remlobi' }, { t: 'gate', rid, i: 0 }]) dee.say(cheat);

  await ada.settled();
  const before = ada.heard.length;
  cem.drive = null;
  await driveOn(server, [ada, bob], 12);
  expect(ada.heard.slice(before).some(({ t }) => t === 'leave')).toBe(false);
  await driveOn(server, [ada, bob], 7);
  expect(ada.heard.slice(before)).toMatchObject([
    { t: 'leave', uid: cem.uid, rid },
    { t: 'join', uid: cem.uid, name: 'Cem1' },
  ]);
  expect(cem.heard.at(-1)?.t).toBe('join');
  await driveOn(server, [ada, bob]);
  expect(await pays(rid)).toEqual(['won 1000+0: 1000', '400+0: 400', '0+0: 0']);

  const next = await startRace([ada, bob, cem, dee]);
  expect((await dee.hears('start')).racers.map(({ uid }) => uid)).toEqual([ada, bob, cem, dee].map(({ uid }) => uid));
  expect(next).not.toBe(rid);
});

test('who is back in the room has left the race, and holds up neither its end nor the next one', async () => {
  const { server, racers, pays } = await setUp('Ada1', 'Bob1');
  const [ada, bob] = racers;
  const room = { t: 'oda', car: 'hatch', st: 'oda' };
  const rid = await startRace(racers);
  // The word is from before the start.
  bob.say(room);
  await driveOn(server, racers, 8);
  const before = ada.heard.length;
  bob.say({ ...room, st: 'yarışta' });
  await bob.settled();
  await ada.settled();
  expect(ada.heard.slice(before).map(({ t }) => t)).toEqual(['oda']);
  bob.say(room);
  bob.drive = null;
  expect(await ada.hears('leave', before)).toMatchObject({ uid: bob.uid, rid });
  await driveOn(server, [ada]);
  expect(await pays(rid)).toEqual(['won 1000+0: 1000', '0+0: 0']);
  await startRace(racers);
});

test('nobody is torn out of a race by the next one, and nobody races alone against friends who have gone', async () => {
  const { server, racers, code, players } = await setUp('Ada1', 'Bob1', 'Cem1');
  const [ada, bob, cem] = racers;
  await startRace(racers);
  await driveOn(server, racers, 6);
  ada.drive = bob.drive = null;
  ada.say({ t: 'prep', dist: 500 });
  expect(await ada.hears('prepx')).toBeDefined();
  await cem.settled();
  expect(cem.heard.filter(({ t }) => t === 'prep')).toHaveLength(1);
  await driveOn(server, [cem]);
  // By then the silent one is out too.
  await server.pass(10);

  const [late] = await friends(server, 'Late');
  const before = ada.heard.length;
  ada.say({ t: 'prep', dist: 500 });
  await ada.hears('prep', before);
  for (const guest of [bob, cem]) await guest.leave();
  const visitor = enter(server, late, code);
  await visitor.hears('hello');
  ada.say({ t: 'start', dist: 500, rid: 'abcdef' });
  await ada.hears('prepx', before);

  // Alone he may race his bots, and nobody checks them.
  const [friend] = players;
  const { racers: alone } = await openRoom(server, [friend]);
  await startRace(alone, { dist: 5000, mode: 'elim' });
  const start = await alone[0].hears('start');
  expect([start.racers.length, start.serverStart]).toEqual([1, undefined]);
  alone[0].say({ t: 'gate', rid: start.rid, i: 3 });
  expect(await alone[0].hears('gate')).toMatchObject({ i: 3 });
});

test('a guest may set off late, and his line may stall: the host calls him away only once he has stood for 15 s', async () => {
  const { server, racers, pays } = await setUp('Ada1', 'Bob1');
  const [host, guest] = racers;
  const call = async () => {
    const before = host.heard.length;
    host.say({ t: 'prep', dist: 500 });
    await host.settled();
    return host.heard.slice(before).some(({ t }) => t === 'prep');
  };
  const rid = await startRace(racers);
  const { pace } = guest;
  guest.pace = 0;
  await driveOn(server, racers, 14);
  expect(await call()).toBe(false);
  guest.pace = pace;
  await driveOn(server, racers, 3);
  const held: RoomMessage[] = [];
  guest.tamper = (message) => {
    held.push(message);
    return null;
  };
  await driveOn(server, racers, 10);
  expect(await call()).toBe(false);
  guest.tamper = (message) => message;
  for (const message of held) guest.say(message);
  await driveOn(server, racers);
  expect(await pays(rid)).toEqual(['won 1000+0: 1000', '400+0: 400']);

  await startRace(racers);
  guest.pace = 0;
  await driveOn(server, racers, 16);
  expect(await call()).toBe(true);

  // Whoever only says that he moves holds the host up until the race ends for all.
  await startRace(racers);
  guest.tamper = (message) => (message.t === 'state' ? { ...message, v: 1 } : message);
  for (let t = 0; t < 350; t += 10) {
    await server.pass(10);
    guest.step();
    await guest.settled();
  }
  expect(await call()).toBe(false);
  await server.pass(13);
  expect(await call()).toBe(true);
});

test('a best of three and a tournament pay their winner more, by what was driven and not by what is said', async () => {
  const { server, players, code, racers, race, pays } = await setUp('Ada1', 'Bob1');
  const [ada, bob] = racers;
  const swap = () => ([ada.pace, bob.pace] = [bob.pace, ada.pace]);
  const series: string[] = [];
  for (let n = 0; n < 4; n++) {
    if (n === 1 || n === 2) swap();
    series.push((await pays(await race({ bo3: 1 }))).join(', '));
  }
  expect(series).toEqual([
    'won 1000+0: 1000, 400+0: 400',
    '400+0: 400, won 1000+0: 1000',
    'won 1000+1000: 2000, 400+0: 400',
    'won 1000+0: 1000, 400+0: 400',
  ]);
  const legs: string[] = [];
  for (const [leg, dist] of [500, 1000, 5000].entries()) {
    legs.push((await pays(await race({ tour: 1, leg, dist, mode: leg === 2 ? 'elim' : 'drag' })))[0]);
  }
  expect(legs).toEqual(['won 1000+0: 1000', 'won 1000+0: 1000', 'won 1000+2000: 3000']);
  expect((await players[1].post('mp/payout', { code, rid: 'abcd', bo3: 1, tour: 1 })).already).toBe(1);

  for (let n = 0; n < 3; n++) expect((await pays(await race()))[0]).toBe('won 1000+0: 1000');
  expect(await pays(await race())).toEqual(['won 0+0: 0', '0+0: 0']);
  await server.pass(24 * 3600);
  expect(server.logs.join('')).not.toContain('a time');
});

test('cheats have no effect', async () => {
  const { server, racers, pays } = await setUp('Ada1', 'Bob1', 'Cem1');
  const [ada, bob, cheat] = racers;
  const rid = await startRace(racers, { dist: 5000, mode: 'elim' });
  await driveOn(server, racers, 5);
  const before = ada.heard.length;
  cheat.say({ t: 'gate', rid, i: 3 });
  cheat.say({ t: 'bump', to: bob.uid, v: 100 });
  cheat.say({ t: 'bump', to: bob.uid, v: 500 });
  cheat.say({ t: 'start', rid: 'abcd', dist: 500 });
  cheat.say({ t: 'finish', rid: 'abcd', time: 9 });
  await cheat.settled();
  await ada.settled();
  expect(ada.heard.slice(before)).toEqual([]);
  expect(bob.heard.some(({ t }) => t === 'bump')).toBe(false);

  cheat.say({ t: 'finish', rid, time: 3 });
  expect(await ada.hears('leave', before)).toMatchObject({ uid: cheat.uid, rid });
  await driveOn(server, [ada, bob]);
  expect(await pays(rid)).toEqual(['won 1000+0: 1000', '400+0: 400', '0+0: 0']);
  expect(server.logs.join('')).toContain('a time was refused');
});

test('a planned restart lets the race end, and begins no other', async () => {
  const { server, players, code, racers, pays } = await setUp('Ada1', 'Bob1');
  const rid = await startRace(racers);
  await driveOn(server, racers, 5);
  const stopped = server.stop();
  racers[0].say({ t: 'prep', dist: 500 });
  expect(await racers[0].hears('prepx')).toBeDefined();
  await driveOn(server, racers);
  await Promise.all(racers.map(({ socket }) => once(socket, 'close')));
  await stopped;
  await server.start();
  expect(await pays(rid)).toEqual(['won 1000+0: 1000', '400+0: 400']);
  const again = players.map((player) => enter(server, player, code, { mk: 1 }));
  for (const [n, racer] of again.entries()) expect((await racer.hears('hello')).you).toBe(players[n].uid);
  // The results are still on show.
  again[0].say({ t: 'remreq' });
  expect(await again[1].hears('remreq')).toMatchObject({ uid: players[0].uid });
});
