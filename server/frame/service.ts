/** What a service is, and what it is given. */

import type { FastifyBaseLogger, FastifyInstance } from 'fastify';
import type { LockReason } from '../../src/rules/wire/common';
import type { Clock } from './clock';
import type { Db, Migration } from './database/tables';
import type { Live } from './live/live';
import type { Draw } from './secrets';
import type { Settings } from './settings';

/** One running server. */
export interface Server {
  readonly settings: Settings;
  readonly services: readonly Service[];
  /** Not for use inside a transaction: on SQLite it would wait for that transaction's end. */
  readonly database: Db;
  readonly live: Live;
  readonly clock: Clock;
  readonly draw: Draw;
  readonly log: FastifyBaseLogger;
  /** Seals tokens. */
  readonly secret: string;
  readonly startedAt: number;
  /** The process has been asked to end: nothing long may begin. */
  stopping: boolean;
}

/** A piece of work on a server: a request, a job, an operator's command. */
export interface Work extends Pick<Server, 'settings' | 'live' | 'log'> {
  readonly server: Server;
  /** Its transaction, or the database itself for work that has none. */
  readonly db: Db;
  /** When it began, ms. */
  readonly now: number;
  /** For what must not happen if the transaction fails or runs again. Without a transaction: at the work's end. */
  afterCommit(step: () => void | Promise<void>): void;
}

/** The account that a request has proved to be. */
export interface Player {
  uid: string;
  /** The name that has been accepted. */
  nick: string | null;
  /** The profile picture. */
  av: number;
  locked: LockReason | null;
  /** The hash of the game-services identity that it is linked to. */
  gpg: string | null;
  /** 1 while the operator wants its performance log. */
  perflog: number;
  /** Notices up to this id have arrived. */
  noticeAck: number;
  /** The name with which the asking device last came. Only a request without a transaction is told. */
  sentNick?: string | null;
}

/** Made by `playerRoute`, `openRoute` or `socketRoute`. */
export interface Route {
  method: 'GET' | 'POST' | 'DELETE';
  /** The whole path. */
  url: string;
  access: 'player' | 'open' | 'socket';
  /** Each request is one transaction. */
  transaction?: boolean;
  mount(app: FastifyInstance, server: Server): void;
}

/** Timed work. It is found in the database, and done by one process, in one transaction with its removal. */
export interface Job {
  kind: string;
  run(work: Work, key: string, due: number): Promise<unknown>;
  /** Makes it a job that comes back by itself: when next, given when it was last due (at first: now). */
  next?(due: number, now: number): number;
}

/** A command of `npm run operate`. */
export interface Command {
  /** Its name, then its arguments: `<needed>` or `[optional]`. */
  usage: string;
  about: string;
  /** It opens its own transactions, or none. */
  transaction?: false;
  /** It needs the records alone, so that it works while Redis is away. */
  live?: false;
  /** Gives what to print. */
  run(work: Work, args: string[]): Promise<string>;
}

export interface Service {
  name: string;
  migrations?: Migration[];
  routes?: Route[];
  jobs?: Job[];
  commands?: Command[];
  /** Before the first request. */
  start?(server: Server): Promise<unknown>;
  /** The process ends when this has: for races that are still being driven. Requests are answered meanwhile. */
  drain?(server: Server): Promise<void>;
  /** An account is about to be deleted. Rows that name it in an `account` column go by themselves. */
  erase?(work: Work, uid: string): void | Promise<void>;
}

/** State that a service keeps in memory. Tests run many servers in one process, so no module holds any of its own. */
export function perServer<T>(create: (server: Server) => T): (server: Server) => T {
  const states = new WeakMap<Server, T>();
  return (server) => {
    const state = states.get(server) ?? create(server);
    states.set(server, state);
    return state;
  };
}
