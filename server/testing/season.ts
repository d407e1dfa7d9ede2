/** Players who do nothing but race whomever the server finds for them, while its processes die. */

import { once } from 'node:events';
import { expect, vi } from 'vitest';
import { WebSocket } from 'ws';
import type { RoomEvent } from '../../src/rules/wire/rooms';
import { MINUTE, SECOND } from '../frame/clock';
import { LONGEST_RACE } from '../rooms/race/deadlines';
import { cluster } from './cluster';
import { hearIn, queueUp } from './matches';
import type { TestPlayer } from './players';
import { Racer } from './racer';
import { SAVE } from './rooms';

/** s. Fewer states than a game sends, but near enough to judge a finish by. */
const STEP = 0.2;
const TRIES = 8;
const PATIENCE = { timeout: 30_000, interval: 200 };

/** Does at once whatever leads to the start. */
class MatchRacer extends Racer {
  readonly gone = once(this.socket, 'close');
  private readonly ready = new Set<string>();
  private host = '';

  protected override hear(event: RoomEvent): void {
    super.hear(event);
    this.host = event.host ?? this.host;
    const isHost = this.host === this.uid;
    if (event.t === 'prep' && 'prepId' in event)
      for (const phase of ['assets', 'ready'])
        this.say({ t: 'prepok', prepId: event.prepId, phase, c: this.car, k: '' });
    if (event.t === 'prepok' && event.phase === 'ready') {
      this.ready.add(event.uid);
      if (this.ready.size === 2 && isHost) this.say({ t: 'start', rid: event.prepId });
    }
    if (event.t === 'prepx' || event.t === 'kicked') this.socket.close();
    // In a prize race's room nobody is called to load.
    if (event.t === 'join' && isHost) this.say({ t: 'start', rid: 'ignored', prize: 1 });
  }
}

/** Looks for an opponent until there is a race; null if there never is. */
async function findRace(origin: string, player: TestPlayer, key?: string): Promise<MatchRacer | null> {
  for (let tries = 0; tries < TRIES; tries++) {
    try {
      const queue = await queueUp({ origin }, player, key);
      const { code } = await hearIn(queue, 'match').finally(() => queue.socket.close());
      const racer = new MatchRacer(origin, player, String(code), { mk: 1 });
      await racer.hears('start');
      return racer;
    } catch {
      // The match has failed, or the process has died. Another answers soon.
    }
  }
  return null;
}

const isDriving = ({ drive, socket }: Racer): boolean => socket.readyState === WebSocket.OPEN && !drive?.done;

/** All drive for a second. Whoever has arrived leaves; false when nobody is left. */
async function driveSecond(racers: readonly MatchRacer[]): Promise<boolean> {
  const driving = racers.filter(isDriving);
  for (let t = 0; t < 1 - STEP / 2; t += STEP) for (const racer of driving) if (isDriving(racer)) racer.step(STEP);
  await Promise.all(driving.map((racer) => Promise.race([racer.settled(), racer.gone])));
  for (const racer of driving) if (racer.drive?.done) racer.say({ t: 'cik' });
  return driving.length > 0;
}

interface Round {
  /** The process that dies in it. */
  kill?: 0 | 1;
  /** The keys of paid entries, by account. */
  keys?: Map<string, string>;
  /** What a racer does besides, second by second. */
  each?(racer: Racer, player: TestPlayer): unknown;
}

/** Two processes behind nginx with so many players, on a clock that can be put forward. */
export async function openSeason(count: number) {
  const { keeper, ahead, spawn, processes, nginx, send } = await cluster();
  const db = keeper.inside.database;
  const players: TestPlayer[] = [];
  for (let n = 0; n < count; n++) {
    // Through nginx they would share one address, and its limit.
    const player = await keeper.register({ nick: `Racer${n}` });
    player.send = send;
    await player.save(SAVE);
    players.push(player);
  }

  let passed = ahead;
  async function pass(ms: number): Promise<void> {
    passed += ms;
    await Promise.all(processes.map((each) => each.ask(passed)));
  }
  async function restart(n: 0 | 1): Promise<void> {
    const { port } = processes[n];
    await processes[n].kill();
    processes[n] = await spawn(String(port), String(passed));
  }

  /** Everybody drives one race, if he finds an opponent; gives how many did. */
  async function round({ kill, keys, each }: Round = {}): Promise<number> {
    const found = await Promise.all(players.map((player) => findRace(nginx.url, player, keys?.get(player.uid))));
    const racers = found.flatMap((racer) => racer ?? []);
    for (const racer of racers) racer.pace = 0.55 + 0.3 * Math.random();
    for (let second = 0; ; second++) {
      await pass(SECOND);
      if (!(await driveSecond(racers))) break;
      if (second === 25 && kill !== undefined) await restart(kill);
      for (const [n, racer] of found.entries()) if (racer && isDriving(racer)) await each?.(racer, players[n]);
    }
    await pass(LONGEST_RACE + MINUTE);
    const unsettled = db.selectFrom('races').select('rid').where('settled', 'is', null);
    await vi.waitFor(async () => expect(await unsettled.execute()).toEqual([]), PATIENCE);
    return racers.length;
  }
  return { db, players, pass, round, now: () => Date.now() + passed };
}
