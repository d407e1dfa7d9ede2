/**
 * What game and server say to each other. A request is a schema, which the server checks, and a type of the same name;
 * a reply is a type. The game imports types only, so that no schema gets into its script.
 */

import { Type } from '@sinclair/typebox';

/** The game server's paths lie under this one; those of the status server (`/api/…`) under the root. */
export const API_ROOT = '/torvessa/api';

export const Uid = Type.String({ pattern: '^[a-z0-9]{6,16}$' });
/** Names an installation of the app, and opens its account. */
export const Anchor = Type.String({ pattern: '^[A-Za-z0-9_.-]{8,64}$' });
export const Whole = (maximum = Number.MAX_SAFE_INTEGER) => Type.Integer({ minimum: 0, maximum });
export const Text = (maxLength: number) => Type.String({ maxLength });
/** The code of a build, of the game or of the app. */
export const Build = Whole(2 ** 31 - 1);
/** The same in a query, where everything is text. */
export const QueryBuild = Type.String({ pattern: '^[0-9]{1,10}$' });
/** A record whose fields are checked where they are read. */
export const Fields = Type.Record(Type.String(), Type.Unknown());

export interface Ok {
  ok: 1;
}

export const LOCK_REASONS = ['inceleme', 'engel', 'hile', 'iade', 'askida'] as const;
export type LockReason = (typeof LOCK_REASONS)[number];

/**
 * The body of every answer that is no success. Anywhere: 400 `bad` or `size`, 401 `auth`, 401 `gone` from an
 * account that has been deleted, 401 `kilit` with `k`, 426 `surum` with `k`, 429 `rate` with `retry`, 500 `server`.
 */
export interface Refused {
  error: string;
  k?: string;
  /** Seconds. */
  retry?: number;
  /** `bad`: where in the body. */
  at?: string;
  /** `surum`: the server's clock in ms, or the oldest build that it takes. */
  now?: number;
  min?: number;
}

/** The server's time in ms, and its day. */
export interface ServerClock {
  st: number;
  sg: string;
}
