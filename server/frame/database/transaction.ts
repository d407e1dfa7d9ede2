import { fieldsOf, isOneOf, textOf } from '../../../src/core/json';
import { isSqlite } from './open';
import { withSharedCommit } from './sharedCommit';
import type { Db } from './tables';

/** PostgreSQL's codes for having lost a race: a key taken or a row deleted meanwhile, a deadlock. */
const LOST_RACE = ['23505', '23503', '40P01'];
const MOST_TRIES = 12;
/** SQLite's and PostgreSQL's codes for a disk that is full, broken or read-only. */
const STORAGE_FAILURE = /^(SQLITE_(FULL|IOERR|READONLY|CORRUPT)|53100$|58030$|25006$)/;

export const isStorageFailure = (error: unknown): boolean => STORAGE_FAILURE.test(textOf(fieldsOf(error).code));

/**
 * Runs `work` as one transaction. One that loses a race runs again and then sees what the winner did, so "look, then
 * insert" is sound wherever a unique key stands behind it.
 */
export async function transact<T>(database: Db, work: (db: Db) => Promise<T>): Promise<T> {
  if (isSqlite(database)) return withSharedCommit(database, work);
  for (let tries = 1; ; tries++) {
    try {
      return await database.transaction().execute(work);
    } catch (error) {
      if (tries === MOST_TRIES || !isOneOf(LOST_RACE, fieldsOf(error).code)) throw error;
    }
  }
}

/** Keeps other transactions from these accounts until this one ends. SQLite runs one at a time anyway. */
export async function lockAccounts(db: Db, uids: readonly string[]): Promise<void> {
  if (isSqlite(db) || !uids.length) return;
  await db.selectFrom('accounts').select('uid').where('uid', 'in', uids).orderBy('uid').forNoKeyUpdate().execute();
}
