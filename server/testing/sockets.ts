import { once } from 'node:events';
import { WebSocket } from 'ws';
import type { Credentials } from '../../src/rules/wire/accounts';
import { urlOf } from '../frame/routes';

export interface TestSocket {
  socket: WebSocket;
  /** A text goes as it is. */
  send(message: object | string): void;
  /** The next message that has not been read yet. */
  next(): Promise<Record<string, unknown>>;
  closed: Promise<unknown>;
}

/** A player's socket. It fails with the status in its message when the server gives none. */
export async function openSocket(origin: string, path: string, { uid, token }: Credentials, query = {}) {
  const socket = new WebSocket(`${origin}${urlOf(path)}?${new URLSearchParams({ ...query, uid, token })}`);
  const unread: string[] = [];
  socket.on('message', (data) => unread.push(String(data)));
  const closed = new Promise((resolve) => socket.on('close', resolve));
  await once(socket, 'open');
  socket.on('error', () => {});
  return {
    socket,
    send: (message) => socket.send(typeof message === 'string' ? message : JSON.stringify(message)),
    async next() {
      if (!unread.length) await Promise.race([once(socket, 'message'), closed]);
      return JSON.parse(unread.shift() ?? '{"closed":1}');
    },
    closed,
  } satisfies TestSocket;
}
