import { expect, test } from 'vitest';
import type { TestServer } from '../../tests/bench/server';
import { DAY } from '../frame/clock';
import { inTransaction } from '../frame/work';
import { openRace } from '../rooms/race/settle';
import { eventually, testServer } from '../testing/kit';
import { admitToPrizes, hearIn, passUntil, queueUp, startPrizeRace } from '../testing/matches';
import type { TestPlayer } from '../testing/players';
import { driveOn, friends } from '../testing/rooms';

/** Players whom the mode admits. */
async function entrants(server: TestServer, ...nicks: string[]): Promise<TestPlayer[]> {
  const players = await friends(server, ...nicks);
  await admitToPrizes(server, players);
  return players;
}

/** Pays the fee; gives the entry. */
async function pay(player: TestPlayer): Promise<{ id: string; k: string }> {
  const entry = await player.post('mp/prizeenter', { scope: 0 });
  expect(entry).toMatchObject({ ok: 1 });
  await player.save();
  return { id: String(entry.id), k: String(entry.k) };
}

async function payAndStart(server: TestServer, players: TestPlayer[]) {
  const keys: string[] = [];
  for (const player of players) keys.push((await pay(player)).k);
  return startPrizeRace(server, players, keys);
}

/** What a player has more than before he paid. */
async function gainOf(player: TestPlayer): Promise<number> {
  await player.save();
  return player.money - 25_000;
}

const FINISHES = { won: 'won', forfeit: 'forfeit', void: 'void' } as const;

test.each([
  ['both finish', [2500, -2500], FINISHES.won],
  ['the slower gives up', [2500, -2500], FINISHES.forfeit],
  ['the slower drops out', [2500, -2500], FINISHES.won],
  ['both drop out', [0, 0], FINISHES.void],
  ['one goes before green', [0, 0], FINISHES.void],
  ['nobody arrives in time', [0, 0], FINISHES.void],
  ['one cheats', [2500, -2500], FINISHES.won],
])('a prize race in which %s', async (how, gains, reason) => {
  const server = await testServer();
  const players = await entrants(server, 'Ada1', 'Bob1');
  const { code, rid, racers, start } = await payAndStart(server, players);
  expect(start).toMatchObject({ dist: 5000, mp: 102, nt: 1, prize: 1, lns: 3, racers: [{}, {}] });
  const [ada, bob] = racers;
  const race = { code, rid, prize: 1 };
  expect(await players[0].post('mp/prizebind', race)).toMatchObject({ ok: 1 });
  expect(await players[0].post('mp/prizeclose', race)).toMatchObject({ pending: 1 });
  if (how === 'one goes before green') bob.say({ t: 'cik' });
  else if (how === 'nobody arrives in time') await server.pass(304);
  else {
    [ada.pace, bob.pace] = [0.8, 0.6];
    await driveOn(server, racers, 8);
    if (how === 'the slower gives up') await players[1].post('mp/prizeforfeit', race);
    if (how === 'one cheats') bob.say({ t: 'finish', rid, time: 3, u: 0 });
    if (how.includes('drop')) bob.socket.terminate();
    if (how === 'both drop out') ada.socket.terminate();
    else await driveOn(server, how === 'both finish' ? racers : [ada]);
  }
  const ends = await eventually(async () => {
    const answers = await Promise.all(players.map((player) => player.post('mp/payout', race)));
    for (const answer of answers) expect(answer).toMatchObject({ final: 1 });
    return answers;
  });
  const winner = gains[0] ? players[0].uid : null;
  expect(ends).toMatchObject(gains.map((gain) => ({ winner, reason, code, rid, amount: gain + 2500 })));
  expect(await Promise.all(players.map(gainOf))).toEqual(gains);
  // A late word changes nothing.
  await players[0].post('mp/prizeforfeit', race);
  await server.pass(600);
  expect(await Promise.all(players.map(gainOf))).toEqual(gains);
});

test('an entry is paid once and given back once: by its owner, or when no queue or room has it', async () => {
  const server = await testServer();
  const [ada, bob] = await entrants(server, 'Ada1', 'Bob1');
  const first = await pay(ada);
  expect(await ada.post('mp/prizeenter', { scope: 0 })).toMatchObject({ ...first, again: 1 });
  expect(await ada.get('mp/prizeinfo')).toMatchObject({ pending: first.id, eligible: 1, scope: 0, zqr: 370 });
  // Another's key opens no queue, and another's id gives nothing back.
  expect(await (await queueUp(server, bob, first.k)).next()).toEqual({ closed: 1 });
  expect(await bob.post('mp/prizecancel', { id: first.id })).toMatchObject({ refunded: 0 });
  const cancels = await Promise.all([1, 2, 3].map(() => ada.post('mp/prizecancel', { id: first.id })));
  expect(cancels).toMatchObject([{ refunded: 1 }, { refunded: 1 }, { refunded: 1 }]);
  expect(await ada.get('mp/prizeinfo')).toMatchObject({ refunded: 1 });
  expect(await gainOf(ada)).toBe(0);

  const second = await pay(ada);
  const queue = await queueUp(server, ada, second.k);
  expect(await queue.next()).toMatchObject({ t: 'queued', pd: 370 });
  const paidAt = server.clock.now();
  while (server.clock.now() - paidAt < 150_000) await passUntil(server, hearIn(queue, 'qping'));
  expect(await gainOf(ada)).toBe(-2500);
  queue.socket.close();
  await queue.closed;
  await server.pass(121);
  expect(await gainOf(ada)).toBe(0);
});

test('a fee that is given back before a save has collected it leaves no credit; other entries go after a week', async () => {
  const server = await testServer();
  const players = await entrants(server, 'Ada1', 'Bob1');
  const [ada] = players;
  const enter = async (player: TestPlayer) => Object(await player.post('mp/prizeenter', { scope: 0 }));
  const credits = () => server.inside.database.selectFrom('credits').select(['kind', 'rev']).execute();
  const { id } = await enter(ada);
  for (let times = 0; times < 2; times++)
    expect(await ada.post('mp/prizecancel', { id })).toMatchObject({ refunded: 1 });
  await enter(ada);
  await server.pass(121);
  expect(await credits()).toEqual([]);

  const keys: string[] = [];
  for (const player of players) keys.push((await enter(player)).k);
  const { racers } = await startPrizeRace(server, players, keys);
  racers[1].say({ t: 'cik' });
  await eventually(async () => expect(await credits()).toEqual([]));
  expect(await Promise.all(players.map(gainOf))).toEqual([0, 0]);

  const paid = await pay(ada);
  await ada.post('mp/prizecancel', { id: paid.id });
  await server.pass(8 * 86_400);
  expect(await credits()).toMatchObject([{ kind: 'prize_refund', rev: 0 }]);
  expect(await gainOf(ada)).toBe(0);
  await server.pass(3600);
  const entries = await server.inside.database.selectFrom('prizeEntries').selectAll().execute();
  expect([await credits(), entries]).toEqual([[], []]);
});

test('whoever was racing when the server ended has his fee back, once, also if that was over a week ago', async () => {
  const server = await testServer();
  const players = await entrants(server, 'Ada1', 'Bob1');
  // Old rows go each hour: the next time before this race is due to be settled.
  await server.pass(3540);
  for (const player of players) await pay(player);
  const key = { code: 'ab12', rid: 'race1' };
  await inTransaction(server.inside, async (work) => {
    const terms = { kind: 'prize', mode: 'drag', dist: 5000, series: null, leg: null, settled: null } as const;
    const uids = players.map(({ uid }) => uid);
    await openRace(work, { ...key, ...terms, started: work.now }, uids);
    await work.db
      .updateTable('prizeEntries')
      .set({ state: 'raced', ...key })
      .where('state', '=', 'open')
      .execute();
  });
  await server.stop();
  server.clock.moveTo(server.clock.now() + 8 * DAY);
  await server.start();
  await server.pass(1);
  expect(await Promise.all(players.map(gainOf))).toEqual([0, 0]);
  for (let hours = 0; hours < 3; hours++) await server.pass(3600);
  expect(await Promise.all(players.map(gainOf))).toEqual([0, 0]);
  for (const table of ['races', 'results', 'prizeEntries'] as const)
    expect([table, await server.inside.database.selectFrom(table).selectAll().execute()]).toEqual([table, []]);
});

test('who cannot enter hears why', async () => {
  const server = await testServer();
  const [ada] = await friends(server, 'Ada1');
  const tryIt = async (scope = 0) => {
    const { status: _, ...answer } = await ada.post('mp/prizeenter', { scope });
    return answer;
  };
  expect(await tryIt()).toEqual({ error: 'age' });
  await server.pass(86_400);
  expect(await tryIt()).toEqual({ error: 'races' });
  await server.inside.database.insertInto('careers').values({ uid: ada.uid, wins: 0, races: 3, pts: 3 }).execute();
  expect(await tryIt(1)).toEqual({ error: 'scope', zqr: 370 });
  await server.inside.live.count(`prize entries:${ada.uid}`, 600_000, 30);
  expect(await tryIt()).toEqual({ error: 'rate', retry: 600 });
  await ada.save({}, { money: 2499 });
  expect(await tryIt()).toEqual({ error: 'money', have: 2499 });
  await server.operate('prizes', 'off');
  expect(await tryIt()).toEqual({ error: 'off' });
});
