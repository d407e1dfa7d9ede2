/** Several games that race each other: they and their server live through the same time. */
import type { Game } from '../bench';
import type { TestServer } from './server';

const SLICE = 6;
/** The scripted driver leaves at green; before that he only starts the engine. */
const DRIVE = 'if (MPR.green && MPR.fin === null) driveBy(FINGERS); else if (!MPR.green && !S.running) tryStart()';
/** Or he sleeps at the lights for a while. */
export const LATE_OR_DRIVE = `if (!globalThis.late?.()) { ${DRIVE} }`;

/** Lets all games and their server live through the same time; `each` runs before every frame. */
export async function together(server: TestServer, games: Game[], seconds: number, each = ''): Promise<void> {
  for (let frames = 0; frames < seconds * 60; frames += SLICE) {
    await Promise.all(games.map((game) => game.frames(SLICE, 60, each)));
    await server.pass(SLICE / 60);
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
