/*
 * Plays the friends screen, the inbox and the invitation polls against a test server, in simulated
 * time. With two accounts, what one player does is read back from the other's state, either by
 * opening the friends screen or by forcing a poll that would else wait out its pause. The tests
 * with one player set the server's answers themselves or call the inbox sync directly, to reach
 * failures and full lists. The requests sent are counted too, so a needless one fails a test.
 * After a poll, time must be passed, if only zero seconds, before its result is read.
 */
import { expect, test } from 'vitest';
import { seenText } from '../../league/friends/list';
import { type Player, servicesWorld } from '../services.fixture';

const MINUTE = 60_000;

/** Two players with accounts, and what a visit to the friends screen or a poll brings them. */
async function twoPlayers() {
  const services = await servicesWorld();
  const { world, player } = services;
  const [ann, bob] = [await player('Ada1'), await player('Bora')];
  async function visit({ game }: Player) {
    await game.frOpen();
    return game.FRND;
  }
  async function poll({ game }: Player) {
    // With minus infinity as the time of the last poll, every pause is over, however many failures
    // have stretched it. invPoll does not hand out the promise of its request, so the pass of no
    // time lets the answer come in.
    game.INV.t = Number.NEGATIVE_INFINITY;
    game.invPoll();
    await world.pass(0);
  }
  return { ...services, ann, bob, visit, poll };
}

/**
 * A row is the nickname, whether that player has asked, and whether his answer is awaited. Friends
 * have false for both.
 */
const names = ({ game }: Player) => game.FRND.list?.map(({ nick, req, pend }) => [nick, req, pend]);

test('a typed code asks for a friendship, which the other accepts in his inbox', async () => {
  const { world, network, ann, bob, visit, poll } = await twoPlayers();
  const { code } = await visit(ann);
  const { game } = bob;
  const own = (await visit(bob)).code;
  const errors = [];
  for (const typed of [null, 'ABC-12', own.toLowerCase(), '000000', code.toLowerCase()]) {
    await game.frAdd(typed);
    errors.push(game.FRND.err);
  }
  expect(errors).toEqual(['', 'Kod 6 karakter olmalı.', 'Bu senin kendi kodun 🙂', 'Bu kodla oyuncu bulunamadı.', '']);
  // The two are '000000' and Ada's code. Null, the wrong length and the player's own code are
  // settled on the device. Small letters are accepted, as the last code shows.
  expect(network.to('mp/friendadd').length).toBe(2);
  await world.pass(0);
  expect([names(bob), game.FRND.msg]).toEqual([
    [['Ada1', false, true]],
    '⌛ Ada1 — istek gönderildi, onaylayınca eklenir',
  ]);

  // This message has to outlast the reload of the list that the next poll sets off.
  ann.game.sayMessage('Hi');
  await poll(ann);
  const [request] = ann.game.NOTE.friendReqs;
  expect([ann.game.FREQ.list.length, request.nick]).toEqual([1, 'Bora']);
  // It also appears in her open list, of which nothing else changes.
  await world.pass(0);
  expect([names(ann), ann.game.FRND.msg]).toEqual([[['Bora', true, false]], 'Hi']);
  // The same request comes again with the next poll, and must not load the list a second time.
  const loads = network.to('mp/friends').length;
  await poll(ann);
  expect(network.to('mp/friends')).toHaveLength(loads);
  // A poll that left before the answer still holds the request.
  network.next('mp/invites', 'hold answer');
  await poll(ann);
  await ann.game.freqRespond(request.uid, 1, request.ts);
  await world.release();
  // freqRespond raises FREQ.seq but not INV.seq, so the late answer of the poll is still taken.
  // Its request is already settled, and must not return to the list or lose its outcome.
  expect([ann.game.FREQ.list, ann.game.NOTE.freqResolved[0].state]).toEqual([[], 'accepted']);
  await visit(ann);
  expect([names(ann), ann.game.TOAST.note]).toEqual([[['Bora', false, false]], '👥 Bora arkadaş listene eklendi ✓']);
});

test('who joins with a code is a friend at once, and either can end it on the card', async () => {
  const { ann, bob, visit } = await twoPlayers();
  await bob.game.refEnter((await visit(ann)).code);
  await visit(bob);
  expect(names(bob)).toEqual([['Ada1', false, false]]);
  const { game } = bob;
  // The second card stays, although the first one's answer comes later.
  await Promise.all([game.cardOpen('', game.CLOUD.uid), game.cardOpen('', ann.game.CLOUD.uid)]);
  expect(game.FRND.card).toMatchObject({ nick: 'Ada1', friend: 1, own: ['hatch'] });
  await game.cardUnfriend();
  expect([game.FRND.card?.friend, game.FRND.msg]).toEqual([0, 'Arkadaşlıktan çıkarıldı.']);
  // Ada has done nothing herself, yet her list is empty too.
  await visit(ann);
  expect(names(ann)).toEqual([]);
});

// freqRespond goes by the error word in the body. After 'noreq' nothing is left to answer, so the
// request is settled as gone. The other two record no outcome, so it can be answered again, for
// which busy must be false.
test.each([
  ['a request that was withdrawn', 404, 'noreq', ['gone'], 'SÜRESİ GEÇTİ'],
  ['a full list', 409, 'full', [], 'Arkadaş listen dolu (200).'],
  ['a server in trouble', 500, 'server', [], 'İstek işlenemedi — tekrar dene.'],
])('%s is told in the inbox', async (_, status, error, states, text) => {
  const { world, player } = await servicesWorld();
  const { game } = await player();
  world.answer('mp/friendresp', status, { error });
  await game.freqRespond('somebody', 1, world.now);
  expect([game.NOTE.freqResolved.map(({ state }) => state), game.NOTE.freqError, game.FREQ.busy]).toEqual([
    states,
    text,
    false,
  ]);
});

test('the inbox drops requests that a complete list no longer holds, and stores only what has changed', async () => {
  const { world, player } = await servicesWorld();
  const { game, storage } = await player();
  // Times fall as the numbers rise, so u0 is the newest and survives the cut to 100 rows.
  const requests = (from: number, count: number) =>
    Array.from({ length: count }, (_, i) => ({ uid: `u${from + i}`, nick: 'Can', av: 1, ts: world.now - from - i }));
  const left = (rows: ReturnType<typeof requests>) => {
    game.freqInboxSync(rows);
    return [game.NOTE.friendReqs.length, game.NOTE.friendReqs.some(({ uid }) => uid === 'u0')];
  };
  expect(left(requests(0, 1))).toEqual([1, true]);
  // A list of 100 may be incomplete, so u0 stays although it is missing there. That makes 101
  // rows, and u100, the oldest, goes. The list of 99 counts as complete, so u0 is dropped.
  expect(left(requests(1, 100))).toEqual([100, true]);
  expect(left(requests(1, 99))).toEqual([99, false]);
  const stored = storage.getItem('zq_notice2');
  // With the stored copy gone, an unneeded save would show as a new one.
  storage.removeItem('zq_notice2');
  left(requests(1, 99));
  expect([stored === null, storage.getItem('zq_notice2')]).toEqual([false, null]);
});

test('an answered invitation stays away, an old one runs out, and failed polls grow rarer', async () => {
  const { world, network, player } = await servicesWorld();
  const { game } = await player();
  // Age 0 leaves ts at 0, an invitation without a time, which does not run out here. At 121 s
  // 'old' has run out, while 'b' at 60 s has not.
  const invitation = (id: string, age: number) => ({ id, room: 'ab12', pw: '', ts: age && world.now - age, av: 0 });
  const held = () => game.INV.list.map(({ id }) => id);
  const bring = async () => {
    world.answer('mp/invites', 200, {
      invites: [invitation('old', 121_000), invitation('a', 0), invitation('b', MINUTE)],
    });
    game.INV.t = Number.NEGATIVE_INFINITY;
    game.invPoll();
    await world.pass(0);
    return held();
  };
  expect(await bring()).toEqual(['a', 'b']);
  game.invAck('a');
  // The server still sends 'a', but it has been answered and is left out.
  expect([held(), await bring()]).toEqual([['b'], ['b']]);

  const first = network.to('mp/invites').length;
  network.fate = ({ path }) => (path === 'mp/invites' ? 'lose answer' : 'pass');
  for (let second = 0; second < 170; second++) {
    await world.pass(1);
    game.invPoll();
  }
  const times = network
    .to('mp/invites')
    .slice(first)
    .map(({ at }) => at / 1000);
  // A pause is 15 s times one more than the failures, at most four times, counted from the start
  // of a poll. So polls leave after 15, 45, 90 and 150 s, and the next would be due at 210. 'b'
  // runs out without any answer, as invPoll filters the held list on every call.
  expect([times.slice(1).map((time, i) => time - times[i]), held()]).toEqual([[30, 45, 60], []]);
});

// Times are rounded, not cut: 150 s is 2.5 minutes and reads as 3, 1.5 hours as 2, and 23.5 hours
// as a day.
test.each([
  [0, 'hiç girmemiş'],
  [149, 'çevrimiçi'],
  [150, '3 dk önce'],
  [90 * 60, '2 saat önce'],
  [23.5 * 3600, '1 gün önce'],
])('who was seen %i s ago reads "%s"', (seconds, text) => {
  const now = 1_800_000_000_000;
  // For 0 seconds the time itself stays 0, which stands for never seen.
  expect(seenText(seconds && now - 1000 * seconds, now)).toBe(text);
});
