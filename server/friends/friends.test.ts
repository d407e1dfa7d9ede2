import { expect, test } from 'vitest';
import { eventually, testServer } from '../testing/kit';
import { friends, openRoom } from '../testing/rooms';
import { MOST_FRIENDS } from './tables';

const MINUTE = 60;

test('a request waits for its answer; asking back is a yes; ending it counts for both', async () => {
  const server = await testServer();
  const [ada, bob, cem] = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  const { code } = await bob.get('mp/friends?vc=547');
  expect(await ada.post('mp/friendadd', { code: String(code).toLowerCase() })).toMatchObject({
    ...{ ok: 1, pending: 1 },
    friend: { nick: 'Bob1' },
  });
  expect((await ada.get('mp/friends')).out).toMatchObject([{ uid: bob.uid }]);
  expect((await ada.get(`mp/card?uid=${bob.uid}`)).card).toMatchObject({ friend: 0, pend: 1 });
  const { freqs } = await bob.get('mp/invites?msg=1');
  expect(freqs).toEqual([{ uid: ada.uid, nick: 'Ada1', av: 0, ts: expect.any(Number) }]);
  const [{ ts }] = freqs as { ts: number }[];
  const yes = { uid: ada.uid, ts, ok: 1 };
  expect(await bob.post('mp/friendresp', { ...yes, ts: ts - 1 })).toEqual({ status: 404, error: 'noreq' });
  expect(await bob.post('mp/friendresp', yes)).toMatchObject({ accepted: 1, friend: { nick: 'Ada1' } });
  expect(await bob.post('mp/friendresp', yes)).toMatchObject({ error: 'noreq' });

  await cem.post('mp/friendadd', { uid: ada.uid });
  expect(await ada.post('mp/friendadd', { uid: cem.uid })).toEqual({
    ...{ status: 200, ok: 1 },
    friend: { uid: cem.uid, nick: 'Cem1' },
  });
  expect((await ada.get('mp/friends')).friends).toHaveLength(2);
  await bob.post('mp/unfriend', { uid: ada.uid });
  expect(await ada.get('mp/friends')).toMatchObject({ friends: [{ uid: cem.uid }], in: [], out: [] });

  expect(await ada.post('mp/friendadd', { uid: ada.uid })).toMatchObject({ error: 'self' });
  expect(await ada.post('mp/friendadd', { code: 'ZZZZZZ' })).toMatchObject({ error: 'nouser' });
});

test('of many requests the newest twenty are listed, and those behind them once these are answered', async () => {
  const server = await testServer();
  const [ada, bob, cem] = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  const crowd: (typeof ada)[] = [];
  for (let n = 0; n < 22; n++) crowd.push(await server.register());
  for (const player of [bob, cem, ...crowd]) {
    await player.post('mp/friendadd', { uid: ada.uid });
    await server.pass(1);
  }
  const uids = (rows: unknown) => Object(rows).map(({ uid }: { uid: string }) => uid);
  const asking = async () => uids((await ada.get('mp/friends')).in);
  const newest = [bob, cem, ...crowd].map(({ uid }) => uid).reverse();
  expect(await asking()).toEqual(newest.slice(0, 20));
  expect(uids((await ada.get('mp/invites')).freqs)).toEqual(newest.slice(0, 20));
  // Whoever is asked back need not be among them.
  expect(await ada.post('mp/friendadd', { uid: cem.uid })).not.toHaveProperty('pending');
  for (const uid of newest.slice(0, 3)) await ada.post('mp/friendresp', { uid, ts: 0, ok: 0 });
  expect(await asking()).toEqual([...newest.slice(3, 22), bob.uid]);
});

test('nobody gets a 201st friend, whoever asks and whoever says yes; who joins by a code is a friend', async () => {
  const server = await testServer();
  const [ada, bob, cem] = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  const { code } = await ada.get('mp/friends');
  await cem.post('mp/refenter', { code });
  expect((await cem.get('mp/friends')).friends).toMatchObject([{ uid: ada.uid }]);
  await bob.post('mp/friendadd', { uid: ada.uid });

  const { database, clock } = server.inside;
  const crowd = Array.from({ length: MOST_FRIENDS - 1 }, (_, n) => `crowd${String(n).padStart(3, '0')}`);
  const blank = { created: 0, av: 0, perflog: 0, noticeAck: 0, giftAck: 0 };
  const since = clock.now();
  await database
    .insertInto('accounts')
    .values(crowd.map((uid) => ({ ...blank, uid, code: uid })))
    .execute();
  await database
    .insertInto('friendships')
    .values(crowd.map((friend) => ({ uid: ada.uid, friend, since, joined: 0 })))
    .execute();
  const [{ ts }] = (await ada.get('mp/invites')).freqs as { ts: number }[];
  expect(await ada.post('mp/friendresp', { uid: bob.uid, ts, ok: 1 })).toEqual({ status: 409, error: 'full' });
  const [dee] = await friends(server, 'Dee1');
  expect(await dee.post('mp/friendadd', { uid: ada.uid })).toEqual({ status: 409, error: 'full' });
  expect((await ada.get('mp/friends')).friends).toHaveLength(MOST_FRIENDS);
});

test('friends see when one was last there, and get his invitations while he is in the room', async () => {
  const server = await testServer();
  const [ada, bob, cem] = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  await ada.post('mp/friendadd', { uid: bob.uid });
  await bob.post('mp/friendadd', { uid: ada.uid });
  const since = server.clock.now();
  expect((await ada.get('mp/friends')).friends).toMatchObject([{ online: 1, nick: 'Bob1', car: 'hatch', zqr: 370 }]);
  await server.pass(10 * MINUTE);
  await bob.post('presence', { nick: 'Bob1' });
  await server.pass(90 * MINUTE);
  await server.restart();
  const seen = since + 10 * MINUTE * 1000;
  expect((await ada.get('mp/friends')).friends).toMatchObject([{ online: 0, seen }]);

  const { code: room, racers } = await openRoom(server, [ada], { pw: 'sesame' });
  expect(await ada.post('mp/invite', { to: cem.uid, room, pw: '' })).toMatchObject({ error: 'notfriend' });
  expect(await bob.post('mp/invite', { to: ada.uid, room, pw: '' })).toMatchObject({ error: 'notmember' });
  expect(await ada.post('mp/invite', { to: bob.uid, room, pw: 'x' })).toMatchObject({ ok: 1, online: 0 });
  expect(await ada.post('mp/invite', { to: bob.uid, room, pw: 'x' })).toMatchObject({ status: 429, error: 'slow' });
  const { invites } = await bob.get('mp/invites?msg=1');
  expect(invites).toMatchObject([{ room, pw: 'sesame', from_nick: 'Ada1' }]);
  const [{ id }] = invites as { id: string }[];
  await ada.post('mp/inviteack', { id });
  expect((await bob.get('mp/invites')).invites).toHaveLength(1);
  await bob.post('mp/inviteack', { id });
  expect((await bob.get('mp/invites')).invites).toEqual([]);
  await server.pass(20);
  await ada.post('mp/invite', { to: bob.uid, room });
  racers[0].say({ t: 'cik' });
  await eventually(async () => expect((await bob.get('mp/invites')).invites).toEqual([]));
});

test('a card shows the garage and what was reached, and nothing that opens the account', async () => {
  const server = await testServer();
  const [ada, bob] = await friends(server, 'Ada1', 'Bob1');
  const save = { car: 'hatch', fav: 'golf8', cars: { hatch: 1, golf8: 1, r34: 0, notacar: 1 }, gar: {} };
  await bob.save(save, { anchor: 'some-phone' });
  const answer = await ada.get(`mp/card?uid=${bob.uid}&vc=547`);
  expect(answer.card).toMatchObject({
    ...{ nick: 'Bob1', car: 'hatch', tier: 'D', zqr: 370, fav: 'golf8', own: ['hatch', 'golf8'] },
    ...{ ghosts: [], friends: 0, badges: [], friend: 0, pend: 0 },
  });
  expect(JSON.stringify(answer)).not.toMatch(new RegExp(`${bob.token}|some-phone|token|anchor`));
  expect((await ada.get('mp/card?code=ZZZZZZ')).status).toBe(404);
  // An older release has kept nothing beside the save.
  await server.inside.database.updateTable('saves').set({ shown: null }).execute();
  expect(await ada.get(`mp/card?uid=${bob.uid}&vc=547`)).toEqual(answer);
  expect(await ada.get('mp/zqrtop')).toMatchObject({
    top: [
      { uid: bob.uid, car: 'golf8', tier: 'B', zqr: 560 },
      { uid: ada.uid, car: 'hatch' },
    ],
    ...{ you: { rank: 2, zqr: 370 }, total: 2 },
  });
});
