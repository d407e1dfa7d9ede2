import { expect, test } from 'vitest';
import type { TestServer } from '../../tests/bench/server';
import { keepCode } from '../rooms/record';
import { eventually, testServer } from '../testing/kit';
import { hearIn, loadMatch, matchOf, passUntil, queueUp, startMatch } from '../testing/matches';
import type { TestPlayer } from '../testing/players';
import { driveOn, enter, friends } from '../testing/rooms';

async function rate(server: TestServer, player: TestPlayer, rating: number): Promise<void> {
  await server.inside.database.updateTable('saves').set({ rating }).where('uid', '=', player.uid).execute();
}

test.each([
  [250, 400, true],
  [400, 500, true],
  [300, 410, false],
  [900, 700, true],
  [900, 695, false],
])('ratings %i and %i meet at once: %s', async (first, second, meet) => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  for (const [n, rating] of [first, second].entries()) await rate(server, players[n], rating);
  const ada = await queueUp(server, players[0]);
  expect(await ada.next()).toEqual({ t: 'queued', pd: first, pencere: { fark: 100, alt: 300, ust: 800 } });
  const bob = await queueUp(server, players[1]);
  await bob.next();
  if (!meet) {
    // With nobody else there, both are soon content with a wider range.
    const asked = hearIn(bob, 'queued');
    await passUntil(server, asked);
    expect(await asked).toMatchObject({ pencere: { fark: 150 } });
  }
  const match = hearIn(bob, 'match');
  await passUntil(server, match);
  expect(await match).toMatchObject({ k: 'std', lb5: 1, ligDist: 2000, pd: first });
  expect((await match).players).toHaveLength(2);
});

test('a match: the server sets the race, judges it, and books points and coins once', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  const code = await matchOf(server, players);
  const { racers, rid } = await startMatch(server, players, code);
  const [prep, start] = [await racers[1].hears('prep'), await racers[1].hears('start')];
  const { t: _, ...terms } = prep;
  expect(start).toMatchObject({ ...terms, rid, lig: 1, lb5: 1, resultDeadline: expect.any(Number) });
  expect(terms).toMatchObject({ mode: 'drag', dist: 2000, lns: 4, ln: 1, jp: 0, racers: [{}, {}] });
  // Neither another start nor another room's settings count.
  racers[0].say({ t: 'start', rid, dist: 1 });
  racers[0].say({ t: 'cfg', di: 1, sm: 1 });
  [racers[0].pace, racers[1].pace] = [0.8, 0.6];
  await driveOn(server, racers);

  const standing = () => Promise.all(players.map((player) => player.get(`mp/ligend?code=${code}&rid=${rid}`)));
  await eventually(async () => expect((await standing())[0].state).toBe('final'));
  expect(await standing()).toMatchObject([
    { outcome: 'win', points: 5, counted: 1, rows: [{ cut: 0 }, { cut: 0 }] },
    { outcome: 'loss', points: -2, counted: 1 },
  ]);
  const payout = () => Promise.all(players.map((player) => player.post('mp/payout', { code, rid })));
  expect(await payout()).toMatchObject([
    { won: 1, total: 750 },
    { won: 0, total: 250 },
  ]);
  expect(await payout()).toMatchObject([{ already: 1 }, { already: 1 }]);
  expect((await players[1].save()).credits).toEqual([{ k: 'race', a: 250 }]);
  const boards = await Promise.all(players.map((player) => player.get('mp/lb?vc=547')));
  expect(boards.map(({ you }) => you)).toMatchObject([
    { rank: 1, pts: 5, wins: 1, winRate: 100, dnf: 0, commonCar: 'hatch' },
    { rank: 2, pts: 0, losses: 1, winRate: 0, dnf: 0 },
  ]);
});

test.each(['declined', 'nobody comes', 'cancelled', 'gone'])(
  'a match that fails (%s) ends for both by one word, also for who comes late',
  async (how) => {
    const server = await testServer();
    const players = await friends(server, 'Ada1', 'Bob1', 'Cem1');
    const [ada, bob, stranger] = players;
    const code = await matchOf(server, [ada, bob]);
    const outsider = enter(server, stranger, code, { mk: 1 });
    await outsider.hears('noroom');
    expect((await stranger.post('mp/ligdecline', { code, oto: 0 })).status).toBe(404);

    const isLoading = how === 'cancelled' || how === 'gone';
    const racers = isLoading ? await loadMatch(server, [ada, bob], code) : [enter(server, ada, code, { mk: 1 })];
    const prepId = isLoading ? expect.any(String) : undefined;
    await racers[0].hears('hello');
    if (how === 'declined') await bob.post('mp/ligdecline', { code, oto: 1 });
    if (how === 'nobody comes') await server.pass(20);
    if (how === 'cancelled') racers[1].say({ t: 'prepx' });
    if (how === 'gone') await racers[1].leave();
    expect(await racers[0].hears('prepx')).toEqual({ t: 'prepx', lb5: 1, prepId });
    expect(racers[0].heard.some(({ t }) => t === 'leave' || t === 'noroom')).toBe(false);
    const late = enter(server, bob, code, { mk: 1 });
    expect(await late.hears('prepx')).toMatchObject({ lb5: 1 });
  },
);

test('two who have met five times today are not brought together again, and no race beyond counts', async () => {
  const server = await testServer();
  const players = await friends(server, 'Ada1', 'Bob1');
  const uids = players.map(({ uid }) => uid);
  const match = { kind: 'league', uids, reach: 500 } as const;
  const arrange = () => keepCode(server.inside, { members: [], pw: '', keptFor: uids, match });
  const codes: string[] = [];
  for (let race = 0; race < 5; race++) codes.push(await arrange());
  // A match made while another is on could be the sixth.
  const spare = await arrange();
  for (const code of codes) {
    const { racers, rid } = await startMatch(server, players, code);
    await driveOn(server, racers, 8);
    for (const racer of racers) racer.say({ t: 'cik' });
    await eventually(async () =>
      expect(await players[0].post('mp/payout', { code, rid })).toMatchObject({ ok: 1, total: 0 }),
    );
  }
  const { racers } = await startMatch(server, players, spare);
  expect(await racers[0].hears('start')).toMatchObject({ lig: 0, ligReason: 'pair_limit' });

  const queues = [await queueUp(server, players[0]), await queueUp(server, players[1])];
  const heard: unknown[] = [];
  for (const queue of queues) {
    const signs = (async () => {
      while (heard.filter((t) => t === 'qping').length < 2) heard.push((await queue.next()).t);
    })();
    await passUntil(server, signs);
  }
  expect(heard).not.toContain('match');
  // An entry runs out when time passes faster than a busy machine renews it, and comes back with the next look.
  await eventually(async () => {
    await server.pass(5);
    const bands = await server.direct('/torvessa/api/mp/queuestat', { headers: players[0].headers });
    expect(await bands.json()).toEqual([{ band: 350, n: 2 }]);
  });
  const nextDay = hearIn(queues[0], 'match');
  await server.pass(86_400);
  await passUntil(server, nextDay);
});
