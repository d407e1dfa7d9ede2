/**
 * On SQLite the whole process waits while a commit reaches the disk. So transactions that arrive together share one:
 * each runs in its turn under a savepoint, fails alone, and is answered only when all are stored.
 */

import { setImmediate as nextTurn } from 'node:timers/promises';
import { CompiledQuery } from 'kysely';
import type { Db } from './tables';

const [BEGIN, UNDO, END] = ['savepoint one', 'rollback to one', 'release one'].map((sql) => CompiledQuery.raw(sql));

interface Batch {
  steps: ((db: Db) => Promise<void>)[];
  stored: Promise<void>;
}

const gathering = new WeakMap<Db, Batch>();

function newBatch(database: Db): Batch {
  const steps: Batch['steps'] = [];
  const stored = nextTurn().then(() => {
    gathering.delete(database);
    return database.transaction().execute(async (db) => {
      for (const step of steps) await step(db);
    });
  });
  gathering.set(database, { steps, stored });
  return { steps, stored };
}

export async function withSharedCommit<T>(database: Db, work: (db: Db) => Promise<T>): Promise<T> {
  const { steps, stored } = gathering.get(database) ?? newBatch(database);
  let outcome!: Promise<T>;
  steps.push(async (db) => {
    await db.executeQuery(BEGIN);
    outcome = (async () => work(db))();
    await outcome.catch((cause) => db.executeQuery(UNDO).catch(() => Promise.reject(cause)));
    await db.executeQuery(END);
  });
  await stored;
  return outcome;
}
