/** WebSockets. A service sees only a player who has proved himself, and messages that have passed its schema. */

import type { Duplex } from 'node:stream';
import { type Static, type TSchema, Type } from '@sinclair/typebox';
import type { FastifyRequest } from 'fastify';
import type { WebSocket } from 'ws';
import { fieldsOf } from '../../src/core/json';
import { authenticate, refuseLocked } from '../accounts/login';
import { SECOND } from './clock';
import { checkerOf } from './input';
import { limit } from './limits';
import { Refusal } from './refusal';
import { urlOf } from './routes';
import { type Job, type Player, perServer, type Route, type Server } from './service';
import { checkBuild, checkSignature } from './signature';
import { logFailure } from './work';

/**
 * A longer message is dropped, as are those beyond their allowance: a stall on the line ends in a burst. No stall that a
 * socket outlives holds back as much as a flood, which closes it.
 */
const MOST_BYTES = 2048;
const ALLOWANCE = { messages: 400, flood: 4000, ms: 10 * SECOND };
const OPENINGS_PER_MINUTE = 120;
/** A socket that has not answered one ping by the next is dead. */
const PING_EVERY = 30 * SECOND;
const CLOSE_CODES = { normal: 1000, failed: 1011 };
const DISCONNECT = 'disconnect';

/** A message as it goes over the wire. */
export const encoded = (message: object): Uint8Array => Buffer.from(JSON.stringify(message));

/** One player's open socket. */
export interface Link {
  readonly player: Player;
  /** Whether the other side can still be reached, as far as is known. */
  readonly isOpen: boolean;
  /** A message for many is best encoded once, by `encoded`. */
  send(message: object): void;
  close(): void;
}

interface LinkListener<Message> {
  /** Messages come in their order; the next does not wait for a promise of the last. `text` is the message as it came. */
  message(message: Message, text: string): void | Promise<void>;
  closed(): void | Promise<void>;
}

interface SocketEndpoint<Query extends TSchema, Message extends TSchema> {
  path: string;
  /**
   * Found in the text of what a game says of itself, which has an allowance of its own: others can have it use up the rest,
   * by making it answer them.
   */
  unprompted?: RegExp;
  /** Besides `uid`, `token` and the signature. */
  query?: Query;
  /** All that may be sent. Fields that it does not name stay in the message: never pass one on whole. */
  message: Message;
  /** Whether the socket belongs to something that lives in this process. No other is opened in one that is ending. */
  isAtHome?(query: Static<Query>, server: Server): boolean;
  /** Messages wait until this has ended. Null turns the player away, after whatever he has been sent. */
  open(link: Link, query: Static<Query>, server: Server): Promise<LinkListener<Static<Message>> | null>;
}

/**
 * The query's `code` as nginx reads it, which finds a room's process by it: the first, in small letters or capitals, with
 * nothing decoded.
 */
const codeForNginx = (url: string): string | undefined => /^[^?#]*\?(?:[^#]*?&)??code=([^&#]*)/i.exec(url)?.[1];

/** This process's sockets, with their accounts. */
const socketsOf = perServer(() => new Map<WebSocket, { uid: string; answered: boolean }>());

/** Closes an account's sockets, in every process. */
export const disconnect = (server: Server, uid: string): Promise<void> => server.live.publish(DISCONNECT, uid);

/** The same for the operator's command, which without Redis shares only the database with the server's process. */
export const disconnection: Job = {
  kind: DISCONNECT,
  run: async ({ server, afterCommit }, uid) => afterCommit(() => disconnect(server, uid)),
};

/** Looks after the open sockets until the function that it gives is called. */
export async function watchSockets(server: Server): Promise<() => void> {
  const sockets = socketsOf(server);
  const pinging = setInterval(() => {
    for (const [socket, state] of sockets) {
      if (state.answered) socket.ping();
      else socket.terminate();
      state.answered = false;
    }
  }, PING_EVERY).unref();
  const unsubscribe = await server.live.subscribe(DISCONNECT, (account) => {
    // A game that ignores a polite end would stay for half a minute, and go on in its race.
    for (const [socket, { uid }] of sockets) if (uid === account) socket.terminate();
  });
  return () => {
    clearInterval(pinging);
    unsubscribe();
  };
}

/** Gives a function that holds a connection's writes until the process's next turn, so that they leave together. */
function gathering(connection: Duplex): () => void {
  let gathers = false;
  const flush = () => {
    gathers = false;
    connection.uncork();
  };
  return () => {
    if (gathers) return;
    gathers = true;
    connection.cork();
    setImmediate(flush);
  };
}

function linkOf(server: Server, socket: WebSocket, player: Player, connection: Duplex): Link {
  const state = { uid: player.uid, answered: true };
  const gather = gathering(connection);
  socketsOf(server).set(socket, state);
  socket.on('pong', () => {
    state.answered = true;
  });
  socket.on('close', () => socketsOf(server).delete(socket));
  return {
    player,
    get isOpen() {
      return socket.readyState === socket.OPEN;
    },
    send(message) {
      // Whoever does not read must not fill the server's memory.
      if (socket.bufferedAmount > 2 ** 20) return socket.terminate();
      gather();
      socket.send(message instanceof Uint8Array ? message : encoded(message), { binary: false });
    },
    close: () => socket.close(CLOSE_CODES.normal),
  };
}

/** A function that tells for each message whether its allowance has room for it. A flood closes the socket. */
function allowance({ clock }: Server, socket: WebSocket, unprompted?: RegExp): (text: string) => boolean {
  let [since, own, others] = [0, 0, 0];
  return (text) => {
    const now = clock.now();
    if (now - since >= ALLOWANCE.ms) [since, own, others] = [now, 0, 0];
    const count = unprompted?.test(text) ? ++own : ++others;
    if (own + others === ALLOWANCE.flood) socket.terminate();
    return count <= ALLOWANCE.messages;
  };
}

function listen<Message>(
  server: Server,
  socket: WebSocket,
  listener: LinkListener<Message>,
  check: (value: unknown) => Message,
  unprompted?: RegExp,
): void {
  const allowed = allowance(server, socket, unprompted);
  const failed = (err: unknown) => {
    if (!(err instanceof Refusal || err instanceof SyntaxError)) server.log.error({ err }, 'a message failed');
  };
  socket.on('message', (data, isBinary) => {
    const text = isBinary || !Buffer.isBuffer(data) || data.length > MOST_BYTES ? '' : data.toString();
    if (!allowed(text) || !text) return;
    try {
      const outcome = listener.message(check(JSON.parse(text)), text);
      if (outcome instanceof Promise) outcome.catch(failed);
    } catch (error) {
      failed(error);
    }
  });
  const closed = () => void logFailure(server, 'closing a socket', () => listener.closed());
  if (socket.readyState === socket.CLOSED) closed();
  else socket.on('close', closed);
}

/** A socket of a player. Whoever fails the login or the signature gets the refusal's status in place of a socket. */
export function socketRoute<Query extends TSchema, Message extends TSchema>(
  endpoint: SocketEndpoint<Query, Message>,
): Route {
  const { path } = endpoint;
  const url = urlOf(path);
  const [checkQuery, checkMessage] = [
    checkerOf<TSchema>(endpoint.query ?? Type.Object({})),
    checkerOf(endpoint.message),
  ];
  const admitted = new WeakMap<FastifyRequest, Player>();

  async function admit(server: Server, request: FastifyRequest): Promise<void> {
    const { uid, token, code } = fieldsOf(request.query);
    // Spelt in another way, a room's code would lead to a process that then takes the room from its own.
    if (codeForNginx(request.url) !== code) throw new Refusal(400, 'bad');
    // nginx then asks another.
    if (server.stopping && !endpoint.isAtHome?.(checkQuery(request.query), server)) throw new Refusal(503, 'stopping');
    const player = await authenticate(server, `Bearer ${uid}.${token}`);
    refuseLocked(player);
    await limit(server.live, `${path}:${player.uid}`, OPENINGS_PER_MINUTE);
    checkSignature(server, request.query, { method: 'GET', path, uid: player.uid, body: '' });
    await checkBuild(server, checkQuery(request.query));
    admitted.set(request, player);
  }

  async function open(server: Server, socket: WebSocket, request: FastifyRequest): Promise<void> {
    const player = admitted.get(request);
    if (!player) return socket.terminate();
    socket.pause();
    try {
      const listener = await endpoint.open(linkOf(server, socket, player, request.socket), request.query, server);
      if (listener) listen(server, socket, listener, checkMessage, endpoint.unprompted);
      else socket.close(CLOSE_CODES.normal);
    } catch (err) {
      server.log.error({ err }, 'opening a socket failed');
      socket.close(CLOSE_CODES.failed);
    }
    socket.resume();
  }

  const mount: Route['mount'] = (app, server) =>
    void app.get(url, { websocket: true, preHandler: (request) => admit(server, request) }, (socket, request) =>
      open(server, socket, request),
    );
  return { method: 'GET', url, access: 'socket', mount };
}
