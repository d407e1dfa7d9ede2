/**
 * A player without a game. It sits in a room and drives honest races, fifteen states a second, on whatever clock its
 * steps follow. To cheat, say something else, or have `tamper` change what it says.
 */

import { once } from 'node:events';
import { WebSocket } from 'ws';
import { roundTo } from '../../src/core/math';
import { GATE_EVERY, GREEN_AFTER } from '../../src/rules/netRaces';
import { fastestAt } from '../../src/rules/pace';
import type { Credentials } from '../../src/rules/wire/accounts';
import type { RoomEvent, RoomMessage } from '../../src/rules/wire/rooms';
import { urlOf } from '../frame/routes';

export const STATE_SECONDS = 1 / 15;
/** What the others see and hear of its car. */
const LOOKS: Omit<RoomMessage<'state'>, 't' | 'd' | 'v' | 'c' | 'ts'> = {
  ...{ r: 5200, g: '3', k: '3|1|2|0|0|2|0|0|1|0|', s: 0, l: 1, f: 0, b: 0, e: 1, a: 1, j: 0, u: 0 },
  ...{ h: 0, hl: 0, br: 0, pl: 0, ne: '' },
};

type Said<T extends RoomEvent['t']> = Extract<RoomEvent, { t: T }>;

interface Drive extends Pick<RoomMessage<'start'>, 'rid'> {
  mode: string;
  dist: number;
  startedAt: number;
  startSpeed: number;
  d: number;
  v: number;
  done: boolean;
  /** From green to the line, s. */
  time: number;
}

export class Racer {
  readonly uid: string;
  readonly socket: WebSocket;
  readonly opened: Promise<unknown>;
  /** All that it has heard but states and pings, the newest last. */
  readonly heard: RoomEvent[] = [];
  states = 0;
  /** The game's own clock, s. */
  time = 1000 * Math.random();
  /** Share of the highest possible speed at which it drives. */
  pace = 0.7;
  car = 'hatch';
  drive: Drive | null = null;
  tamper: (message: RoomMessage) => RoomMessage | null = (message) => message;
  private readonly waiting = new Set<() => void>();

  constructor(origin: string, { uid, token }: Credentials, code: string, query: object = {}) {
    this.uid = uid;
    const address = new URLSearchParams({ code, uid, token, ...query });
    this.socket = new WebSocket(`${origin}${urlOf('mp/ws')}?${address}`);
    this.socket.on('message', (data) => this.hear(JSON.parse(String(data))));
    this.socket.on('error', () => {});
    this.opened = new Promise((resolve) => this.socket.once('open', resolve));
    this.socket.on('close', () => this.wake());
  }

  protected hear(event: RoomEvent): void {
    if (event.t === 'state') this.states++;
    else if (event.t === 'png') this.say({ t: 'pog', to: event.uid, m: event.m, a: event.a, b: this.time });
    else this.heard.push(event);
    if (event.t === 'start') this.begin(event);
    this.wake();
  }

  private wake(): void {
    for (const look of this.waiting) look();
    this.waiting.clear();
  }

  /** The first message of that type after so many others; it may be one that has yet to come. */
  async hears<T extends RoomEvent['t']>(t: T, after = 0): Promise<Said<T>> {
    for (;;) {
      const found = this.heard.slice(after).find((event): event is Said<T> => event.t === t);
      if (found) return found;
      if (this.socket.readyState > WebSocket.OPEN) throw new Error(`The socket closed before any ${t}.`);
      await new Promise<void>((resolve) => this.waiting.add(resolve));
    }
  }

  say(message: RoomMessage | Record<string, unknown>): void {
    this.socket.send(JSON.stringify(message));
  }

  /** Everything said so far has been heard by the server, and everything that it said before by this player. */
  async settled(): Promise<void> {
    if (this.socket.readyState !== WebSocket.OPEN) return;
    this.socket.ping();
    await once(this.socket, 'pong');
  }

  async leave(): Promise<void> {
    this.socket.close();
    if (this.socket.readyState !== WebSocket.CLOSED) await once(this.socket, 'close');
  }

  begin({ rid, mode = 'drag', dist = 0, rv = 60 }: RoomMessage<'start'>): void {
    const startSpeed = mode === 'roll' ? rv / 3.6 : 0;
    this.drive = {
      ...{ rid, mode, dist, startSpeed },
      startedAt: this.time,
      d: 0,
      v: startSpeed,
      done: false,
      time: 0,
    };
  }

  private tell(message: RoomMessage): void {
    const told = this.tamper(message);
    if (told) this.say(told);
  }

  /** One frame of its game. */
  step(seconds = STATE_SECONDS): void {
    this.time += seconds;
    const { drive } = this;
    if (!drive) return;
    const { rid, dist, startSpeed, startedAt } = drive;
    const driven = this.time - startedAt - GREEN_AFTER;
    const before = drive.d;
    // Green falls between two steps, however their sum was rounded.
    if (driven > 0.001) {
      drive.v = drive.done
        ? Math.max(0, drive.v - 3 * seconds)
        : this.pace * fastestAt(this.car, before + 0.5, startSpeed);
      drive.d += drive.v * seconds;
    }
    const gate = Math.floor(drive.d / GATE_EVERY) - 1;
    if (drive.mode === 'elim' && gate > Math.floor(before / GATE_EVERY) - 1 && drive.d < dist)
      this.tell({ t: 'gate', rid, i: gate });
    if (!drive.done && drive.d >= dist) {
      drive.done = true;
      drive.time = roundTo(driven - (drive.d - dist) / drive.v, 3);
      this.tell({ t: 'finish', rid, time: drive.time, u: 0 });
    }
    this.tell(this.state(drive));
  }

  private state({ rid, d, v }: Drive): RoomMessage<'state'> {
    return { ...LOOKS, t: 'state', rid, d, v, c: this.car, ts: roundTo(this.time, 3) };
  }
}
