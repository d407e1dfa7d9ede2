/** League matches and prize races between real games on a real server, from the search to the pay. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame, openServer } from './bench';
import { admitToPrizes, fromEach, LATE_OR_DRIVE, until } from './bench/racing';
import type { TestServer } from './bench/server';

afterAll(closeGames);

/** Players with an account, in the lobby. */
async function inLobby(server: TestServer, ...names: string[]): Promise<Game[]> {
  const games: Game[] = [];
  for (const [index, n] of names.entries()) {
    const storage = { zq_nick: { n, t: 1 }, zq_onbt: '1' };
    const game = await openGame({ server, width: 640, height: 360, seed: index + 1, storage });
    await game.eval("go('mplobby')");
    await until(server, [game], "CLOUD.uid !== ''");
    games.push(game);
  }
  return games;
}

test('a league match: both accept, load, race and are told the same, and the winner has points and coins', async () => {
  const server = await openServer();
  const games = await inLobby(server, 'ANNA', 'BOBO');
  await Promise.all(games.map((game) => game.eval('lig3Find()')));
  await until(server, games, 'LIG_ONAY.on', 60);
  await Promise.all(games.map((game) => game.eval('ligOnayKatil()')));
  await until(server, games, 'ML.lig5 && ML.lig5.prep !== null', 20);
  await until(server, games, 'MPR.on', 60);
  expect(await fromEach(games, '[MPR.dist, LNS.lanes, LIGE.kind, ML.lig5, SCREEN]')).toEqual(
    Array(2).fill([2000, 4, 'race', null, 'game']),
  );
  const before = await fromEach<number>(games, 'MONEY');

  await games[1].eval('globalThis.late = () => S.time - MPR.t0 < 6');
  await until(server, games, "!LIGE || LIGE.kind !== 'race'", 150, LATE_OR_DRIVE);
  await until(server, games, "SCREEN === 'mplb'", 30, LATE_OR_DRIVE);
  await until(server, games, "lsGet('zq_lig_end_v1') === '[]' && !CLOUD.dirty && !CLOUD.busy", 240);
  const after = await fromEach<number>(games, 'MONEY');
  expect(after.map((money, player) => money - before[player])).toEqual([750, 250]);
  expect(await fromEach(games, 'MPLB.you && MPLB.you.pts')).toEqual([5, 0]);
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
});

test('a match that only one of the two accepts: the other stops searching, the first searches on', async () => {
  const server = await openServer();
  const games = await inLobby(server, 'ANNA', 'BOBO');
  const [ann, bob] = games;
  await Promise.all(games.map((game) => game.eval('lig3Find()')));
  await until(server, games, 'LIG_ONAY.on', 60);
  await ann.eval('ligOnayKatil()');
  await until(server, [ann], 'ML.lig5 && MP.active');
  await until(server, games, '!LIG_ONAY.on && !ML.lig5', 12);
  const declines = server.network.requests.filter(({ path }) => path.endsWith('ligdecline'));
  expect(declines.map(({ body }) => body)).toEqual([{ code: expect.any(String), oto: 1 }]);
  await until(server, [ann], 'LIG3Q.on && MP.searching', 3);
  expect(await bob.get('[LIG3Q.on, MP.searching, MPLB.err]')).toEqual([false, false, 'Katılmadın — arama durduruldu.']);
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
});

test('who searches alone leafs through the others, may invite one of them, and calls the search off', async () => {
  const server = await openServer();
  const [game] = await inLobby(server, 'ANNA');
  await game.eval('lig3Find()');
  await until(server, [game], 'LIG3Q.on && LIG3Q.rows', 20);
  const pages: number[] = [];
  for (const button of ['after', 'after', 'before']) {
    await game.eval('LIG3Q.rows = Array.from({ length: 10 }, (_, i) => ({ band: 300 + 50 * i, n: 1 }))');
    await game.tapOn(`lig3SearchGeo.${button}`);
    pages.push(await game.get('LIG3Q.page'));
  }
  expect(pages).toEqual([1, 1, 0]);

  await game.tapOn('lig3SearchGeo.invite');
  expect(await game.get('[ONLINE.on, ONLINE.pick, LIG3Q.on]')).toEqual([true, true, true]);
  await game.tap(5, 5);
  await game.tapOn('lig3SearchGeo.self');
  expect(await game.get('[ONLINE.on, LIG3Q.on, MP.searching]')).toEqual([false, true, true]);
  await game.tapOn('lig3SearchGeo.cancel');
  await until(server, [game], '!LIG3Q.on && !MP.searching', 10);
  expect(game.errors).toEqual([]);
});

/** Enters a prize race, as far as the search. */
async function enterPrize(server: TestServer, games: Game[]): Promise<void> {
  await Promise.all(games.map((game) => game.eval('prizePanelOpen()')));
  await until(server, games, 'PRIZE.info !== null && PRIZE.info.ok', 20);
  await Promise.all(games.map((game) => game.eval('prizeStart()')));
}

test('a prize race: who leaves while searching has his fee back, who gives up loses it to the other', async () => {
  const server = await openServer();
  const games = await inLobby(server, 'ANNA', 'BOBO');
  const [ann, bob] = games;
  await admitToPrizes(server, games);
  const before = await fromEach<number>(games, 'MONEY');
  await enterPrize(server, [ann]);
  await until(server, [ann], `MP.searching && MONEY === ${before[0] - 2500}`, 20);
  await ann.eval('mpHubExit()');
  await until(server, [ann], `!PRIZE.active && MONEY === ${before[0]}`, 60);
  await ann.eval("go('mplobby')");

  await enterPrize(server, games);
  await until(server, games, "SCREEN === 'mproom' && MPL.players.length === 2");
  await until(server, games, 'MPR.on');
  expect(await fromEach(games, '[MPR.dist, MPR.prize, LNS.lanes, weather.NIGHT]')).toEqual(
    Array(2).fill([5000, true, 3, true]),
  );
  await until(server, games, 'S.time > MPR.t0 + 6');
  await bob.eval('quitToMenu(); quitToMenu()');
  await until(server, [ann], "PRIZE_END.kind === 'win'", 60);
  await until(server, games, "SCREEN === 'mplobby' && (lsGet('zq_prize_end_v2') ?? '[]') === '[]'", 60);
  await until(server, games, '!CLOUD.dirty && !CLOUD.busy', 60);
  const after = await fromEach<number>(games, 'MONEY');
  expect(after.map((money, player) => money - before[player])).toEqual([2500, -2500]);
  expect(await fromEach(games, '[PRIZE.active, PRIZE.id]')).toEqual(Array(2).fill([false, null]));
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
});
