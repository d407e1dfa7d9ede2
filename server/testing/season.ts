/** Players who do nothing but race whomever the server finds for them, while its processes die. */

import { setTimeout as sleep } from 'node:timers/promises';
import { expect, vi } from 'vitest';
import { WebSocket } from 'ws';
import { mulberry32 } from '../../src/core/random';
import type { RoomEvent } from '../../src/rules/wire/rooms';
import { MINUTE, SECOND } from '../frame/clock';
import { LONGEST_RACE } from '../rooms/race/deadlines';
import { cluster } from './cluster';
import { hearIn, queueUp } from './matches';
import type { TestPlayer } from './players';
import { Racer } from './racer';
import { SAVE } from './rooms';

/** `npm run season` plays at full scale, and tells how far it is. */
export const AT_FULL_SCALE = process.env.npm_lifecycle_event === 'season';
const SEED = Number(process.env.SEED ?? 1);

/** s. Far fewer states than a game sends, but just enough to judge a finish by. */
const STEP = 0.5;
const TRIES = 8;
/** Whoever has found nobody by then has nobody left to race today, ms. */
const SEARCH_MS = 60_000;
const PATIENCE = { timeout: 60_000, interval: 200 };
/** So few that some races end in a draw. */
const PACES = [0.6, 0.65, 0.7, 0.75, 0.8, 0.85];

/** Does at once whatever leads to the start. */
class MatchRacer extends Racer {
  readonly gone = new Promise((resolve) => this.socket.once('close', resolve));
  private readonly ready = new Set<string>();
  private host = '';

  protected override hear(event: RoomEvent): void {
    super.hear(event);
    if (event.t === 'start') this.step(0);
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
  const giveUp = Date.now() + SEARCH_MS;
  for (let tries = 0; tries < TRIES && Date.now() < giveUp; tries++) {
    try {
      const queue = await queueUp({ origin }, player, key);
      const timer = setTimeout(() => queue.socket.close(), giveUp - Date.now());
      const { code } = await hearIn(queue, 'match').finally(() => queue.socket.close());
      clearTimeout(timer);
      const racer = new MatchRacer(origin, player, String(code), { mk: 1 });
      await racer.hears('start');
      return racer;
    } catch {
      // The match has failed, or the process has died. Another answers soon.
      await sleep(SECOND / 2);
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
  for (const racer of racers)
    if (racer.drive?.done && racer.socket.readyState === WebSocket.OPEN) {
      racer.say({ t: 'cik' });
      racer.socket.close();
    }
  return driving.length > 0;
}

interface Round {
  /** The process that dies in it. */
  kill?: 0 | 1;
  /** The keys of paid entries, by account. */
  keys?: Map<string, string>;
  /** What a racer does besides, second by second. */
  each?(racer: Racer, player: TestPlayer): void | Promise<void>;
}

/** Two processes behind nginx with so many players, on a clock that can be put forward. */
export async function openSeason(count: number) {
  const { keeper, ahead, spawn, processes, nginx, send } = await cluster();
  const db = keeper.inside.database;
  const roll = mulberry32(SEED);
  const tell = (text: string): void => {
    if (AT_FULL_SCALE) console.log(`${new Date().toTimeString().slice(0, 8)} ${text}`);
  };
  const players: TestPlayer[] = [];
  for (let n = 0; n < count; n++) {
    // Through nginx they would share one address, and its limit.
    const player = await keeper.register({ nick: `Racer${n}` });
    player.send = send;
    await player.save(SAVE);
    players.push(player);
  }
  tell(`${count} players, seed ${SEED}`);

  let passed = ahead;
  async function pass(ms: number): Promise<void> {
    passed += ms;
    await Promise.all(processes.map((each) => each.ask(passed)));
  }
  async function restart(n: 0 | 1): Promise<void> {
    const { port } = processes[n];
    await processes[n].kill();
    processes[n] = await spawn(port, passed);
  }

  /** What each racer has driven, by race and account. `judged`: no process has died that might have heard of it. */
  const driven = new Map<string, { time: number | null; judged: boolean }>();

  /** Everybody drives one race, if he finds an opponent; gives how many did. */
  async function round({ kill, keys, each }: Round = {}): Promise<number> {
    const started: [MatchRacer, TestPlayer][] = [];
    const racers = () => started.map(([racer]) => racer);
    let searching = true;
    const search = Promise.all(
      players.map(async (player) => {
        const pace = PACES[Math.floor(roll() * PACES.length)];
        const racer = await findRace(nginx.url, player, keys?.get(player.uid));
        if (!racer) return;
        racer.pace = pace;
        started.push([racer, player]);
      }),
    ).finally(() => {
      searching = false;
    });
    // Whoever has found his race drives already, at the clock's own speed, or the server would take him for gone.
    while (searching) {
      const driving = racers().filter(isDriving);
      await sleep(SECOND * STEP);
      for (const racer of driving) if (isDriving(racer)) racer.step(STEP);
    }
    await search;
    // No game's clock is ahead of the server's.
    await pass(SECOND);
    for (let second = 0; ; second++) {
      await pass(SECOND);
      if (!(await driveSecond(racers()))) break;
      if (second === 25 && kill !== undefined) await restart(kill);
      for (const [racer, player] of started) if (isDriving(racer)) await each?.(racer, player);
    }
    for (const { uid, drive } of racers())
      if (drive)
        driven.set(`${drive.rid} ${uid}`, { time: drive.done ? drive.time : null, judged: kill === undefined });
    const unsettled = db.selectFrom('races').select('rid').where('settled', 'is', null);
    const allSettled = () => vi.waitFor(async () => expect(await unsettled.execute()).toEqual([]), PATIENCE);
    // What a dead process knew is never heard; all else is on record before the deadline.
    if (kill === undefined) await allSettled();
    await pass(LONGEST_RACE + MINUTE);
    await allSettled();
    tell(`${started.length} of ${count} have raced${kill === undefined ? '' : ', and a process has died'}`);
    return started.length;
  }
  return { db, players, driven, roll, pass, round, now: () => Date.now() + passed };
}
