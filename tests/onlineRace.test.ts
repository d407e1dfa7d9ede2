/** Races between real games on a real server: everybody sees the same result, and the right one is paid. */
import { afterAll, expect, test } from 'vitest';
import { openSocket } from '../server/testing/sockets';
import { closeGames, type Game, openGame, openServer } from './bench';
import { fromEach, inRoom, LATE_OR_DRIVE, together, until } from './bench/racing';
import type { TestServer } from './bench/server';

afterAll(closeGames);

/** The host starts a drag race over 500 m. */
async function startDrag(server: TestServer, games: Game[]): Promise<void> {
  // Only the first game acts, as it is the host. The distance is sent before the start, and the
  // wait ends when the race is on in every game, not just in the host's.
  await games[0].eval('MPL.distIdx = 0; mpCfgSend(); mpHostStart()');
  await until(server, games, 'MPR.on');
}

test('a drag race of two: both see the same result, and each gets his pay', async () => {
  const server = await openServer();
  const games = await inRoom(server, 'ANNA', 'BOBO');
  await startDrag(server, games);
  expect(await games[1].get('[MPR.dist, LNS.lanes, S.lane, MPL.players.map(({ name }) => name)]')).toEqual([
    500,
    2,
    1,
    ['ANNA', 'BOBO'],
  ]);
  const before = await fromEach<number>(games, 'MONEY');

  // Bobo's page alone calls itself late until 6 s after the start, which settles that Anna wins.
  // Without it two equal cars could come in either way.
  await games[1].eval('globalThis.late = () => S.time - MPR.t0 < 6');
  await until(server, games, 'MPR.over', 60, LATE_OR_DRIVE);
  const [hers, his] = await fromEach<[string, number][]>(games, 'mpRanking().map(({ uid, t }) => [uid, t])');
  expect(hers).toEqual(his);
  // The order of the games is also the expected order of arrival: Anna's id first, then Bobo's.
  expect(hers.map(([uid]) => uid)).toEqual(await fromEach(games, 'MP.you'));

  await until(server, games, "MPR.odul !== ''");
  expect(await fromEach(games, 'MPR.odul')).toEqual(['🏆 ÖDÜL +🪙1.000', '💰 GELİR +🪙400']);
  // The coins stand on the board; the message line has her first win's trophy.
  expect(await games[0].get('S.msg')).toContain('KUPA');
  // The coins are compared only when both saves have reached the server, so that no payment or
  // synchronisation is still under way.
  await until(server, games, '!CLOUD.dirty && !CLOUD.busy', 60);
  const after = await fromEach<number>(games, 'MONEY');
  expect(after.map((money, player) => money - before[player])).toEqual([1000, 400]);

  // The first vote waits for the second.
  const race = await games[0].get('MPR.rid');
  for (const game of games) {
    // On the second round this shows that Anna's vote alone, even half a second later, has not
    // begun a new race. Only after both votes does the id change and the finish time go back to
    // null.
    expect(await games[0].get('MPR.rid')).toBe(race);
    await game.frames(2);
    await game.tapOn('MP_REMBTN');
    await together(server, games, 0.5);
  }
  await until(server, games, `MPR.rid !== '${race}' && MPR.fin === null`);
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
  for (const game of games) await game.close();
});

test('pay comes although one rival quits, a visitor looks in, and the winner is gone before the others arrive', async () => {
  const server = await openServer();
  const games = await inRoom(server, 'ANNA', 'BOBO', 'CEMO');
  const [ann, bob, cem] = games;
  await startDrag(server, games);
  const before = await fromEach<number>(games, 'MONEY');
  const code = await ann.get<string>('MP.code');
  // The visitor is a bare socket with an account of its own. It enters by the room's code and
  // never drives, so the race must neither wait for it nor count it.
  const visitor = await openSocket(server.origin, 'mp/ws', await server.register(), { code });
  await bob.eval('globalThis.late = () => S.time - MPR.t0 < 6');
  await until(server, games, 'MPR.green', 10, LATE_OR_DRIVE);
  // Cemo leaves only after the green light, as a starter who gives up. From here on his game is
  // driven no further, and the loops wait for the other two alone.
  await cem.eval('quitToMenu()');
  const racers = [ann, bob];
  for (let waited = 0; (await ann.get('MPR.fin')) === null && waited < 60; waited += 0.5) {
    await together(server, racers, 0.5, LATE_OR_DRIVE);
  }
  // Anna has arrived and Bobo is still on his way, so the race is not over for either. This is the
  // moment at which the winner has to vanish.
  expect(await fromEach(racers, 'MPR.over')).toEqual([false, false]);

  // The reload wipes the race from her page's memory. Her pay can then come only through what was
  // stored, the list zq_mppend that is awaited below.
  await ann.reload();
  for (let waited = 0; (await bob.get('MPR.fin')) === null && waited < 60; waited += 0.5) {
    await together(server, [bob], 0.5, LATE_OR_DRIVE);
  }
  // Bobo goes back to the room without waiting for the result, so his pay must find him there too.
  await bob.eval('mpBackToLobby()');
  expect(await bob.get('SCREEN')).toBe('mproom');
  // An empty list means that no race is still waiting for its pay; the rest, that the new balance
  // is saved.
  await until(server, racers, "lsGet('zq_mppend') === '[]' && !CLOUD.dirty && !CLOUD.busy", 120);
  const after = await fromEach<number>(racers, 'MONEY');
  expect(after.map((money, player) => money - before[player])).toEqual([1000, 400]);
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
  visitor.socket.close();
});

test("a ghost race: the first run becomes the distance's record, which then drives again as it was driven", async () => {
  const server = await openServer();
  const game = await openGame({ server, width: 640, height: 360, storage: { zq_lang: 'en' } });
  await game.eval("go('ghost')");
  await until(server, [game], "CLOUD.uid !== ''");
  await game.tapOn('GH_DIST');
  await game.tapOn('GH_DIST');
  expect(await game.get('GHOST.dist')).toBe(500);
  await game.tapOn('GH_GO');
  await until(server, [game], 'MPR.on');
  await until(server, [game], 'MPR.over', 90, LATE_OR_DRIVE);
  const record = await game.get<number>('MPR.fin');
  await together(server, [game], 4);
  await game.frames(2);
  await game.tapOn('MP_LOBBTN');
  // The server does not take a run before it knows the player's car.
  await until(server, [game], "SCREEN === 'ghost' && CLOUD.saveProof", 90);
  // Leaving and entering again makes the screen ask for the records anew; the one just driven was
  // not among those it had.
  await game.eval("navReset('menu'); go('ghost')");
  await until(server, [game], 'GHOST.top[500]');
  expect(await game.get('[GHOST.top[500].nick, GHOST.top[500].time]')).toEqual(['PILOT', expect.closeTo(record, 2)]);

  // The player now holds back for 12 s, so the ghost is sure to be first in the ranking, and the
  // two entries can be told apart by their place.
  await game.eval('globalThis.late = () => S.time - MPR.t0 < 12');
  await game.tapOn('GH_TOP');
  await until(server, [game], 'MPR.on && MPL.players.length === 2');
  await until(server, [game], 'MPR.over', 90, LATE_OR_DRIVE);
  const [ghost, own] = await game.get<{ uid: string; t: number }[]>('mpRanking()');
  // The ghost may differ from the recorded time by less than a tenth of a second.
  expect([Math.abs(ghost.t - record) < 0.1, own.uid]).toEqual([true, await game.get('MP.you')]);
  expect(game.errors).toEqual([]);
  await game.close();
});
