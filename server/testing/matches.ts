/** Players whom the server brings together, for a league match or a prize race. */

import { setTimeout as sleep } from 'node:timers/promises';
import type { TestServer } from '../../tests/bench/server';
import type { TestPlayer } from './players';
import type { Racer } from './racer';
import { enter } from './rooms';
import { openSocket, type TestSocket } from './sockets';

export const queueUp = (server: { origin: string }, player: TestPlayer, k = 'std'): Promise<TestSocket> =>
  openSocket(server.origin, 'mp/queue', player, { k });

/** The next word of that kind. */
export async function hearIn(queue: TestSocket, t: string): Promise<Record<string, unknown>> {
  for (;;) {
    const message = await queue.next();
    if (message.t === t) return message;
    if (message.closed) throw new Error(`The queue closed before any ${t}.`);
  }
}

/** Waits until these two have been brought together, and gives the code of their room. */
export async function matchOf(server: { origin: string }, players: TestPlayer[], keys?: string[]): Promise<string> {
  const queues: TestSocket[] = [];
  for (const [n, player] of players.entries()) {
    queues.push(await queueUp(server, player, keys?.[n]));
    await hearIn(queues[n], 'queued');
  }
  const matches = await Promise.all(queues.map((queue) => hearIn(queue, 'match')));
  return String(matches[0].code);
}

/** Both accept, and load. The first is the host. */
export async function loadMatch(server: { origin: string }, players: TestPlayer[], code: string): Promise<Racer[]> {
  const racers: Racer[] = [];
  for (const player of players) {
    racers.push(enter(server, player, code, { mk: 1 }));
    await racers[racers.length - 1].hears('hello');
  }
  for (const racer of racers) {
    const prep = await racer.hears('prep');
    const prepId = 'prepId' in prep ? prep.prepId : '';
    for (const phase of ['assets', 'ready']) racer.say({ t: 'prepok', prepId, phase, c: racer.car, k: '' });
  }
  for (const racer of racers) await racer.settled();
  return racers;
}

/** A whole league match up to its start; gives the racers and the race. */
export async function startMatch(server: { origin: string }, players: TestPlayer[], code: string) {
  const racers = await loadMatch(server, players, code);
  const prep = await racers[0].hears('prep');
  const rid = 'prepId' in prep ? String(prep.prepId) : '';
  racers[0].say({ t: 'start', rid });
  for (const racer of racers) await racer.hears('start');
  return { racers, rid };
}

/** Lets prize races admit these players. */
export async function admitToPrizes({ inside }: TestServer, players: TestPlayer[]): Promise<void> {
  const careers = players.map(({ uid }) => ({ uid, wins: 0, races: 3, pts: 3 }));
  await inside.database
    .insertInto('careers')
    .values(careers)
    .onConflict((conflict) => conflict.column('uid').doUpdateSet({ races: 3 }))
    .execute();
  await inside.database.updateTable('accounts').set({ created: 0 }).execute();
}

/** A whole prize match up to its start, between players whose entries have these keys. */
export async function startPrizeRace(server: TestServer, players: TestPlayer[], keys: string[]) {
  const code = await matchOf(server, players, keys);
  const racers: Racer[] = [];
  for (const player of players) {
    racers.push(enter(server, player, code, { mk: 1 }));
    await racers[racers.length - 1].hears('hello');
  }
  racers[0].say({ t: 'start', rid: 'hosts1', dist: 1, seed: 1, prize: 1 });
  const start = await racers[1].hears('start');
  await racers[0].hears('start');
  return { code, rid: start.rid, racers, start };
}

/** Lets time pass, with room for what it sets off, until that has come: each `step` in seconds takes `ms` at most. */
export async function passUntil(server: TestServer, come: Promise<unknown>, step = 5, ms = 20): Promise<void> {
  let isThere = false;
  void come.then(() => {
    isThere = true;
  });
  while (!isThere) await server.pass(step).then(() => Promise.race([come, sleep(ms)]));
}
