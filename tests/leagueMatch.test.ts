/** League matches and prize races between real games on a real server, from the search to the pay. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame, openServer } from './bench';
import { fromEach, LATE_OR_DRIVE, together, until } from './bench/racing';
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
  console.log(await fromEach(games, 'LIGE'));
  await games[0].shot('/tmp/duel/end0.png');
  await games[1].shot('/tmp/duel/end1.png');
  await until(server, games, "SCREEN === 'mplb'", 30, LATE_OR_DRIVE);
  await until(server, games, "lsGet('zq_lig_end_v1') === '[]' && !CLOUD.dirty && !CLOUD.busy", 240);
  const after = await fromEach<number>(games, 'MONEY');
  expect(after.map((money, player) => money - before[player])).toEqual([750, 0]);
  expect(await fromEach(games, 'MPLB.you && MPLB.you.pts')).toEqual([5, 0]);
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
});
