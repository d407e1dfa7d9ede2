/** Races between real games on a real server: everybody sees the same result, and the right one is paid. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame, openServer } from './bench';
import type { TestServer } from './bench/server';

afterAll(closeGames);

const SLICE = 3;
/** The scripted driver leaves at green; before that he only starts the engine. */
const DRIVE = 'if (MPR.green && MPR.fin === null) driveBy(FINGERS); else if (!MPR.green && !S.running) tryStart()';

/** Lets all games and their server live through the same time; `each` runs before every frame. */
async function together(server: TestServer, games: Game[], seconds: number, each = ''): Promise<void> {
  for (let frames = 0; frames < seconds * 60; frames += SLICE) {
    await Promise.all(games.map((game) => game.frames(SLICE, 60, each)));
    await server.pass(SLICE / 60);
  }
}

async function until(server: TestServer, games: Game[], condition: string, most = 30, each = ''): Promise<void> {
  const all = async () => (await Promise.all(games.map((game) => game.get<boolean>(condition)))).every(Boolean);
  for (let waited = 0; !(await all()); waited += 0.5) {
    if (waited > most) throw new Error(`after ${most} s still not: ${condition}`);
    await together(server, games, 0.5, each);
  }
}

/** Players in one room, the host first. */
async function inRoom(server: TestServer, ...names: string[]): Promise<Game[]> {
  const games: Game[] = [];
  for (const [index, n] of names.entries()) {
    const game = await openGame({ server, seed: index + 1, storage: { zq_nick: { n, t: 1 } } });
    await game.eval("go('mplobby')");
    await until(server, [game], "CLOUD.uid !== ''");
    if (index === 0) await game.eval('MPL.showCreate = true; mpCreateSelectedCar()');
    else await game.eval(`MP.join('${await games[0].get('MP.code')}', '', '', null, false)`);
    await until(server, [...games, game], 'MP.active');
    games.push(game);
  }
  await until(server, games, `MPL.players.length === ${names.length}`);
  return games;
}

const ownMoney = (game: Game) => game.get<number>('MONEY');

test('a drag race of two', async () => {
  const server = await openServer();
  const [ann, bob] = await inRoom(server, 'ANNA', 'BOBO');
  await ann.eval('MPL.distIdx = 0; mpCfgSend(); mpHostStart()');
  await until(server, [ann, bob], 'MPR.on');
  expect(await bob.get('[MPR.dist, LNS.lanes, S.lane, MPL.players.map(({ name }) => name)]')).toEqual([
    500,
    2,
    1,
    ['ANNA', 'BOBO'],
  ]);
  const before = await Promise.all([ann, bob].map(ownMoney));

  // The second one sleeps at the lights.
  await bob.eval('globalThis.late = () => S.time - MPR.t0 < 6');
  await until(server, [ann, bob], 'MPR.over', 60, `if (!globalThis.late?.()) { ${DRIVE} }`);
  const results = (game: Game) => game.get('mpRanking().map(({ uid, t }) => [uid, t])');
  const uids = await Promise.all([ann, bob].map((game) => game.get('MP.you')));
  expect(await results(ann)).toEqual(await results(bob));
  expect(await ann.get('mpRanking().map(({ uid }) => uid)')).toEqual(uids);

  await until(server, [ann, bob], "MPR.odul !== ''");
  expect(await Promise.all([ann, bob].map((game) => game.get('MPR.odul')))).toEqual([
    '🏆 ÖDÜL +🪙1.000',
    '💰 GELİR +🪙400',
  ]);
  await until(server, [ann, bob], '!CLOUD.dirty && !CLOUD.busy', 60);
  const after = await Promise.all([ann, bob].map(ownMoney));
  expect(after.map((money, player) => money - before[player])).toEqual([1000, 400]);
  expect([...ann.errors, ...bob.errors]).toEqual([]);
});
