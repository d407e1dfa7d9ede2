/** Several games that race each other: they and their server live through the same time. */
import { DAY } from '../../server/frame/clock';
import { addToCareer } from '../../server/leagues/career';
import { type Game, openGame } from '../bench';
import type { TestServer } from './server';

const SLICE = 6;
/** The scripted driver leaves at green; before that he only starts the engine. */
const DRIVE = 'if (MPR.green && MPR.fin === null) driveBy(FINGERS); else if (!MPR.green && !S.running) tryStart()';
/** Or he sleeps at the lights for a while. */
export const LATE_OR_DRIVE = `if (!globalThis.late?.()) { ${DRIVE} }`;

/** Lets all games and their server live through the same time; `each` runs before every frame. */
export async function together(server: TestServer, games: Game[], seconds: number, each = ''): Promise<void> {
  const slice = Math.min(SLICE, Math.round(60 * seconds));
  for (let frames = 0; frames < seconds * 60; frames += slice) {
    await Promise.all(games.map((game) => game.unseen(slice, each)));
    await server.pass(slice / 60);
  }
}

export async function until(server: TestServer, games: Game[], condition: string, most = 30, each = ''): Promise<void> {
  const all = async () => (await Promise.all(games.map((game) => game.get<boolean>(condition)))).every(Boolean);
  for (let waited = 0; !(await all()); waited += 0.5) {
    if (waited > most) throw new Error(`after ${most} s still not: ${condition}`);
    await together(server, games, 0.5, each);
  }
}

/** The same value from every game. */
export const fromEach = <T>(games: Game[], value: string) => Promise.all(games.map((game) => game.get<T>(value)));

/** Players in one room, the host first. A car may follow the name: 'ANNA r34'. */
export async function inRoom(server: TestServer, ...players: string[]): Promise<Game[]> {
  const games: Game[] = [];
  for (const [index, player] of players.entries()) {
    const [n, car = 'hatch'] = player.split(' ');
    const game = await openGame({
      server,
      width: 640,
      height: 360,
      seed: index + 1,
      storage: { zq_nick: { n, t: 1 }, zq_car: car, zq_cars: { hatch: 1, [car]: 1 } },
    });
    await game.eval("go('mplobby')");
    await until(server, [game], "CLOUD.uid !== ''");
    if (index === 0) await game.eval('MPL.showCreate = true; mpCreateSelectedCar()');
    else await game.eval(`MP.join('${await games[0].get('MP.code')}', '', '', null, false)`);
    await until(server, [...games, game], 'MP.active');
    games.push(game);
  }
  await until(server, games, `MPL.players.length === ${players.length}`);
  return games;
}

/** Makes the players old friends of the game, who may enter a prize race. */
export async function admitToPrizes(server: TestServer, games: Game[]): Promise<void> {
  const { database } = server.inside;
  for (const uid of await fromEach<string>(games, 'CLOUD.uid')) {
    for (let race = 0; race < 3; race++) await addToCareer(database, uid, false);
    await database
      .updateTable('accounts')
      .set({ created: server.clock.now() - 2 * DAY })
      .where('uid', '=', uid)
      .execute();
  }
}
