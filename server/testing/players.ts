/** Players without a game: they say to a server what a test tells them to. */

import { randomBytes } from 'node:crypto';
import { fieldsOf, finite, parseRecord, textOf } from '../../src/core/json';
import type { Credentials, RegisterBody } from '../../src/rules/wire/accounts';
import { urlOf } from '../frame/routes';
import { newId } from '../frame/secrets';

/** Sends a request to a path on the server's host. */
export type Send = (url: string, init?: RequestInit) => Promise<Response>;

/** The answer's fields, with its status among them. */
export type Answer = Record<string, unknown> & { status: number };

/** An id such as a game makes for what it asks. */
export const anyId = (length: number): string => newId((options) => Math.floor(Math.random() * options), length);

export async function ask(send: Send, method: string, path: string, body?: unknown, headers = {}): Promise<Answer> {
  const response = await send(urlOf(path), { method, headers, body: JSON.stringify(body) });
  return { ...parseRecord(await response.text()), status: response.status };
}

export class TestPlayer implements Credentials {
  readonly uid: string;
  readonly token: string;
  /** As of the last save that was accepted. */
  rev = 0;
  money = 25_000;
  send: Send;

  /** From any answer that names an account. */
  constructor(send: Send, account: object) {
    const { uid, token, rev, money } = fieldsOf(account);
    this.send = send;
    this.uid = textOf(uid);
    this.token = textOf(token);
    this.rev = finite(rev);
    this.money = finite(money, this.money);
  }

  get headers(): Record<string, string> {
    return { authorization: `Bearer ${this.uid}.${this.token}` };
  }

  ask(method: string, path: string, body?: unknown): Promise<Answer> {
    return ask(this.send, method, path, body, this.headers);
  }

  get(path: string): Promise<Answer> {
    return this.ask('GET', path);
  }

  post(path: string, body?: unknown): Promise<Answer> {
    return this.ask('POST', path, body);
  }

  /** Saves a profile on top of the last one; `body` sets or replaces other fields. */
  async save(save: object = {}, body: object = {}): Promise<Answer> {
    const { rev, money } = this;
    const answer = await this.post('save', { rev, money, sid: randomBytes(8).toString('hex'), save, ...body });
    if (answer.status === 200) [this.rev, this.money] = [finite(answer.rev), finite(answer.money)];
    return answer;
  }

  /** The ids of the gifts that a heartbeat under this name brings. */
  async gifts(nick: string): Promise<number[]> {
    const { msg } = await this.post('presence', { nick });
    return (Array.isArray(msg) ? msg : []).map(({ gift_id }) => gift_id).filter(Boolean);
  }
}

/** A new account; with a name it is also online. */
export async function register(send: Send, { nick, ...body }: RegisterBody & { nick?: string } = {}) {
  const answer = await ask(send, 'POST', 'register', body);
  if (answer.status !== 200) throw new Error(`Registering failed: ${JSON.stringify(answer)}`);
  const player = new TestPlayer(send, answer);
  if (nick) await player.post('presence', { nick });
  return player;
}
