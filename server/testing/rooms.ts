/** Rooms full of racers, and races on a test's clock. */

import { onTestFinished } from 'vitest';
import type { RoomMessage } from '../../src/rules/wire/rooms';
import type { TestServer } from '../../tests/bench/server';
import { anyId, type TestPlayer } from './players';
import { Racer, STATE_SECONDS } from './racer';

export const SAVE = { car: 'hatch', cars: { hatch: 1 }, stat: { wins: 2, races: 5 } };

/** New players with a name and a save. */
export async function friends(server: TestServer, ...nicks: string[]): Promise<TestPlayer[]> {
  const players: TestPlayer[] = [];
  for (const nick of nicks) {
    const player = await server.register({ nick });
    await player.save(SAVE);
    players.push(player);
  }
  return players;
}

/** Sends a player into a room. He is there once he has heard a `hello`. */
export function enter(server: { origin: string }, player: TestPlayer, code: string, query: object = {}): Racer {
  const racer = new Racer(server.origin, player, code, query);
  onTestFinished(() => racer.leave());
  return racer;
}

/** A new room with these players; the first is its host. */
export async function openRoom(server: { origin: string }, players: TestPlayer[], query: object = {}) {
  const code = String((await players[0].post('mp/create')).code);
  const racers: Racer[] = [];
  for (const player of players) {
    const racer = enter(server, player, code, { mk: 1, ...query });
    await racer.hears('hello');
    racers.push(racer);
  }
  return { code, racers };
}

/** The host calls everybody and starts, as soon as all have loaded. */
export async function startRace(racers: Racer[], terms: Partial<RoomMessage<'start'>> = {}): Promise<string> {
  const rid = anyId(12);
  const [host] = racers;
  const before = racers.map(({ heard }) => heard.length);
  host.say({ t: 'prep', dist: 500, mp: 0, sd: 1 });
  for (const [n, racer] of racers.entries()) {
    await racer.hears('prep', before[n]);
    racer.say({ t: 'prepok', c: racer.car, k: '' });
  }
  host.say({ t: 'start', dist: 500, seed: 1, rem: 0, mp: 0, wx: 0, ...terms, rid });
  for (const [n, racer] of racers.entries()) await racer.hears('start', before[n]);
  return rid;
}

/** Lets everybody drive until they have all arrived, or for so many seconds. */
export async function driveOn(server: TestServer, racers: Racer[], seconds = Infinity): Promise<void> {
  const start = server.clock.now();
  for (let t = STATE_SECONDS; t <= seconds && racers.some(({ drive }) => drive && !drive.done); t += STATE_SECONDS) {
    server.clock.moveTo(start + Math.ceil(1000 * t));
    for (const racer of racers) racer.step();
    await Promise.all(racers.map((racer) => racer.settled()));
  }
}
