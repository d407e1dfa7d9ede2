import { once } from 'node:events';
import { expect, test } from 'vitest';
import type { RoomEvent } from '../../src/rules/wire/rooms';
import { eventually, testServer } from '../testing/kit';
import { enter, friends, openRoom, SAVE, startRace } from '../testing/rooms';
import { roomsOf } from './room';

const types = (events: RoomEvent[]): string[] => events.map(({ t }) => t);

test('a new room has its code kept for its founder, is listed with its password hidden, and admits who may enter', async () => {
  const server = await testServer();
  const [ada, bob, cem, dee, eve, fast] = await friends(server, 'Ada1', 'Bob1', 'Cem1', 'Dee1', 'Eve1', 'Fast');
  const code = String((await ada.post('mp/create')).code);
  expect(code).toMatch(/^[a-z0-9]{4}$/);
  const refusal = async (player: typeof ada, query = {}) => {
    const racer = enter(server, player, code, query);
    while (!racer.heard.length) await new Promise((resolve) => racer.socket.once('message', resolve));
    return racer.heard[0];
  };
  expect(await refusal(bob, { mk: 1 })).toEqual({ t: 'noroom' });
  const host = enter(server, ada, code, { mk: 1, pw: 'sesame', rn: 'Gece', mt: 400, sp: 12, name: 'Boss', r: 999 });
  expect(await host.hears('hello')).toMatchObject({
    ...{ you: ada.uid, host: ada.uid, netv: 1, rn: 'Gece', mt: 400 },
    players: [{ uid: ada.uid, name: 'Ada1', pd: 370, w: 2, r: 5, sp: 12 }],
  });
  const { rooms, next } = await server.ask('GET', 'mp/rooms?page=1&after=');
  expect([rooms, next]).toEqual([[{ code, name: 'Gece', lock: true, n: 1, who: ['Ada1'], mt: 400 }], '']);

  expect(await refusal(bob, { pw: 'Sesame' })).toEqual({ t: 'badpass' });
  expect(await refusal(bob)).toEqual({ t: 'badpass' });
  await fast.save({ ...SAVE, gar: { hatch: { u: { motor: 3 } } } });
  expect(await refusal(fast, { pw: 'sesame' })).toMatchObject({ t: 'badtier', you: 450, mt: 400 });
  for (const player of [bob, cem, dee]) expect((await refusal(player, { pw: 'sesame' })).t).toBe('hello');
  expect(await refusal(eve, { pw: 'sesame' })).toEqual({ t: 'full' });
  for (let n = 0; n < 9; n++) await refusal(eve, { pw: 'guess' });
  expect(await refusal(eve, { pw: 'sesame' })).toEqual({ t: 'badpass' });

  host.say({ t: 'kick', uid: bob.uid });
  expect(await host.hears('leave')).toMatchObject({ uid: bob.uid, host: ada.uid });
  expect(await refusal(bob, { pw: 'sesame' })).toEqual({ t: 'kicked' });
  await server.pass(60);
  expect((await refusal(eve, { pw: 'sesame' })).t).toBe('hello');
});

test('ten cars tapped in a room, one a second: still in, still host, and nobody saw him leave', async () => {
  const server = await testServer();
  const [ada, bob] = await friends(server, 'Ada1', 'Bob1');
  const { code, racers } = await openRoom(server, [ada, bob], { pw: 'sesame', mt: 400 });
  const [first, guest] = racers;
  let host = first;
  for (let tap = 1; tap <= 10; tap++) {
    host.socket.close();
    await ada.save({ ...SAVE, gar: { hatch: { u: { motor: tap % 4 } } } });
    await server.pass(1);
    // Some games find out later than others that their last socket has gone.
    host = enter(server, ada, code, { pw: 'sesame', mk: 1 });
    expect(await host.hears('hello')).toMatchObject({
      host: ada.uid,
      mt: 400,
      players: [{ uid: ada.uid }, { uid: bob.uid }],
    });
  }
  await guest.settled();
  expect(new Set(types(guest.heard))).toEqual(new Set(['hello', 'pd']));

  host.socket.terminate();
  await eventually(() => expect(roomsOf(server.inside).get(code)?.seats.get(ada.uid)?.link).toBeNull());
  await server.pass(19);
  await guest.settled();
  expect(types(guest.heard)).not.toContain('leave');
  await server.pass(1);
  expect(await guest.hears('leave')).toEqual({ t: 'leave', uid: ada.uid, host: bob.uid });
  guest.say({ t: 'cik' });
  await once(guest.socket, 'close');
  expect((await server.ask('GET', 'mp/rooms')).rooms).toEqual([]);
  await expect(enter(server, ada, code).hears('hello')).rejects.toThrow('closed');
});

test('only the host plays host, nobody plays server, and nothing passes but what a message has', async () => {
  const server = await testServer();
  const { racers } = await openRoom(server, await friends(server, 'Ada1', 'Bob1', 'Cem1'));
  const [host, guest, other] = racers;
  const before = other.heard.length;
  const [{ uid: hostUid }, { uid }] = racers;
  for (const forged of [
    ...[{ t: 'kicked' }, { t: 'hello', players: [] }, { t: 'leave', uid: hostUid }, { t: 'pd', uid, pd: 300 }],
    ...[{ t: 'start', rid: 'abcd', dist: 500 }, { t: 'prep', dist: 500 }, { t: 'prepx' }, { t: 'cfg', di: 1, sm: 0 }],
    ...[
      { t: 'zqrs', v: 500, ok: 1 },
      { t: 'zqrp', v: 500 },
      { t: 'oda', car: 'constructor', st: 'oda' },
    ],
    ...[{ t: 'state', d: 1, v: 1, r: 1, g: '1', c: 'hatch', k: '', ts: 1 }, { t: 'dry' }],
  ])
    guest.say(forged);
  guest.say({ t: 'kick', uid: hostUid });
  expect(await guest.hears('kickRed')).toEqual({ t: 'kickRed', sebep: 'yetki' });
  guest.say({ t: 'rdy', on: 1, host: uid, uid: hostUid, lb5: 1, x: 1 });
  guest.say({ t: 'png', ns: 7, m: 1, a: 1 });
  expect(await guest.hears('netpong')).toEqual({ t: 'netpong', ns: 7 });
  await other.settled();
  expect(other.heard.slice(before)).toEqual([{ t: 'rdy', on: 1, uid }]);

  host.say({ t: 'kick', uid: 'nobodyatall' });
  expect(await host.hears('kickRed')).toMatchObject({ sebep: 'yok' });
});

test('nobody is sent out while people race; a race against bots is none of theirs', async () => {
  const server = await testServer();
  const [ada, bob] = await friends(server, 'Ada1', 'Bob1');
  const { code, racers } = await openRoom(server, [ada]);
  const [host] = racers;
  const guest = async () => {
    const racer = enter(server, bob, code);
    await racer.hears('hello');
    return racer;
  };
  await startRace([host]);
  const { uid } = await guest();
  host.say({ t: 'kick', uid });
  expect(await host.hears('leave')).toMatchObject({ uid });

  await server.pass(6 * 60);
  await startRace([host, await guest()]);
  host.say({ t: 'kick', uid });
  expect(await host.hears('kickRed')).toMatchObject({ sebep: 'yaris' });
});

test("with guests, the rating limit changes only by a vote that the server has counted; a car's new rating is told", async () => {
  const server = await testServer();
  const [ada, bob, cem] = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  const { racers } = await openRoom(server, [ada]);
  const [host] = racers;
  host.say({ t: 'zqrs', v: 20_000, ok: 1 });
  expect(await host.hears('zqrs')).toMatchObject({ v: 9999, ok: 1 });
  const code = String(Object(await server.ask('GET', 'mp/rooms')).rooms[0].code);
  const guests = [enter(server, bob, code), enter(server, cem, code)];
  for (const guest of guests) await guest.hears('hello');

  const vote = async (limit: number, ...votes: (0 | 1)[]) => {
    const before = host.heard.length;
    host.say({ t: 'zqrp', v: limit });
    await Promise.all(guests.map((guest) => guest.hears('zqrp', guest.heard.length - 1).catch(() => {})));
    for (const [n, ok] of votes.entries()) guests[n].say({ t: 'zqrv', ok });
    for (const guest of guests) await guest.settled();
    host.say({ t: 'zqrs', v: limit, ok: 1 });
    return (await host.hears('zqrs', before)).ok;
  };
  expect(await vote(450, 0)).toBe(0);
  expect(await vote(450, 0, 1)).toBe(1);
  expect((await server.ask('GET', 'mp/rooms')).rooms).toMatchObject([{ mt: 450, n: 3 }]);

  await bob.save({ ...SAVE, gar: { hatch: { u: { motor: 3 } } } });
  guests[0].say({ t: 'zqr' });
  expect(await host.hears('pd')).toMatchObject({ uid: bob.uid, pd: 450 });
});

test('however many votes the host opens and ends during a race, its racers hear of one', async () => {
  const server = await testServer();
  const { racers } = await openRoom(server, await friends(server, 'Ada1', 'Bob1'));
  const [host, guest] = racers;
  const votes = async () => {
    for (const t of ['zqrs', 'zqrp', 'zqrs', 'zqrp', 'zqrs']) host.say({ t, v: 500, ok: 0 });
    for (const racer of racers) await racer.settled();
    return guest.heard.flatMap(({ t }) => (t.startsWith('zqr') ? [t] : []));
  };
  await startRace(racers);
  expect(await votes()).toEqual(['zqrp', 'zqrs']);
  await server.pass(20);
  expect(await votes()).toHaveLength(7);
});
