import type { Kysely } from 'kysely';

/** The rows of every table. Each service adds its own, in its `tables.ts`. */
export interface Tables {
  migrations: { service: string; steps: number };
}

/** The database, or a transaction on it. */
export type Db = Kysely<Tables>;

/** One step in the history of a service's tables. Steps that have been released never change. */
export type Migration = (db: Db) => Promise<unknown>;
