/** A room for tests, with the server's part spoken by the test. */

import { vi } from 'vitest';
import { CLOUD } from '../account/state';
import { ML } from '../drive/loading';
import { MPL, MPR, newRace } from '../drive/netRace';
import { GHOST, MP } from '../drive/racers';
import { loadGame } from '../load';
import { go } from '../shell/navigation';
import { myZQR } from '../vehicle/rating';
import { S, vehicle } from '../vehicle/state';

export const FRAME = 1 / 60;

/** The far end of a socket. */
export class ScriptedSocket {
  static readonly CONNECTING = 0;
  static readonly OPEN = 1;
  readyState = 0;
  readonly url: string;
  /** What the game has said, and the types alone. */
  readonly heard: Record<string, unknown>[] = [];
  onmessage: ((event: { data: string }) => void) | null = null;
  onclose: (() => void) | null = null;
  onerror: (() => void) | null = null;

  constructor(url: string) {
    this.url = url;
    sockets.push(this);
  }

  get words(): unknown[] {
    return this.heard.map(({ t }) => t);
  }

  send(text: string): void {
    this.heard.push(JSON.parse(text));
  }

  say(...messages: object[]): void {
    this.readyState = 1;
    for (const message of messages) this.onmessage?.({ data: JSON.stringify(message) });
  }

  close(): void {
    if (this.readyState === 3) return;
    this.readyState = 3;
    // As in a browser, the event comes later.
    queueMicrotask(() => this.onclose?.());
  }
}

/** All sockets that the game has opened, the last one last. */
export const sockets: ScriptedSocket[] = [];
export const line = (): ScriptedSocket => sockets[sockets.length - 1];

/** Requests that the game has sent to the server, with their answers. */
export const server = {
  asked: [] as [path: string, body: Record<string, unknown>][],
  answer: (_path: string, _body: Record<string, unknown>): object | null => ({ ok: 1 }),
};

export const asked = (path: string): Record<string, unknown>[] =>
  server.asked.filter(([to]) => to === path).map(([, body]) => body);

async function scriptedFetch(url: string, { body }: RequestInit = {}): Promise<Response> {
  const path = new URL(url, 'http://game').pathname.replace(/^\/torvessa\/api/, '');
  const sent = typeof body === 'string' ? JSON.parse(body) : {};
  server.asked.push([path, sent]);
  const answer = server.answer(path, sent);
  if (!answer) throw new TypeError('offline');
  return answer instanceof Response ? answer : Response.json(answer);
}

/** A player with an account and a saved car, in the lobby. */
export function inLobby(): void {
  vi.useFakeTimers();
  vi.stubGlobal('WebSocket', ScriptedSocket);
  vi.stubGlobal('location', { href: 'http://game/' });
  vi.stubGlobal('fetch', scriptedFetch);
  vi.stubGlobal('Image', class {});
  localStorage.clear();
  loadGame();
  sockets.length = server.asked.length = 0;
  server.answer = () => ({ ok: 1 });
  Object.assign(MPR, newRace());
  Object.assign(MPL, { players: [], bots: [], host: '', err: '', joinRejected: false, lastCode: '', smode: 0 });
  Object.assign(CLOUD, { uid: 'me0001', token: 'secret', dirty: false, busy: false, kilit: false });
  CLOUD.saveProof = { seq: 1, uid: CLOUD.uid, token: CLOUD.token, car: vehicle.CAR, zqr: myZQR(), rev: 1 };
  GHOST.on = ML.on = false;
  S.time = 100;
  go('mplobby');
}

const member = (uid: string) => ({ uid, name: uid.toUpperCase(), pd: 300, av: 0, w: 0, r: 0, sp: 0 });

/** Enters a room with these players; the first is its host. */
export function inRoom(...uids: string[]): void {
  inLobby();
  MP.join('ab12', '', '', null, false);
  const players = uids.map(member);
  line().say({ t: 'hello', you: 'me0001', netv: 1, players, rn: '', mt: 9999, host: uids[0] });
}

/** Starts a race among everybody in the room, and stands on the line. */
export function inRace(start: object = {}): void {
  const racers = MPL.players.filter(({ bot }) => !bot).map(({ uid }) => member(uid));
  const serverStart = racers.length > 1 ? 1 : undefined;
  line().say({ t: 'start', rid: 'race1', dist: 500, seed: 1, racers, serverStart, ...start });
}

/** Lets the race run on for so many seconds; `each` moves the car. */
export function pass(seconds: number, step: (dt: number) => void, each = () => {}): void {
  for (let frame = 0; frame < Math.round(seconds / FRAME); frame++) {
    S.time += FRAME;
    vi.advanceTimersByTime(1000 * FRAME);
    each();
    step(FRAME);
  }
}
