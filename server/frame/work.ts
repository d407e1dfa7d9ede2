import type { Db } from './database/tables';
import { isStorageFailure, transact } from './database/transaction';
import { perServer, type Server, type Work } from './service';

type Step = () => void | Promise<void>;

function workOn(server: Server, db: Db, steps: Step[]): Work {
  const { settings, live, log, clock } = server;
  return { server, settings, live, log, db, now: clock.now(), afterCommit: (step) => void steps.push(step) };
}

/** Runs what may fail without anybody to tell but the log. */
export async function logFailure(server: Server, what: string, step: Step): Promise<void> {
  try {
    await step();
  } catch (err) {
    server.log.error({ err }, `${what} failed`);
  }
}

/** What is committed stands, so a failure here is not the caller's. */
async function finish(server: Server, steps: Step[]): Promise<void> {
  for (const step of steps) await logFailure(server, 'a step after the commit', step);
}

const failures = perServer(() => ({ at: -Infinity }));

/** When a transaction last failed because there was no room, or no sound disk, ms. */
export const lastStorageFailure = (server: Server): number => failures(server).at;

/** All of `run` is stored, or none. It may run more than once: see `transact`. */
export async function inTransaction<T>(server: Server, run: (work: Work) => Promise<T>): Promise<T> {
  let steps: Step[] = [];
  const attempt = transact(server.database, (db) => {
    steps = [];
    return run(workOn(server, db, steps));
  });
  const result = await attempt.catch((error) => {
    if (isStorageFailure(error)) failures(server).at = server.clock.now();
    throw error;
  });
  if (steps.length) await finish(server, steps);
  return result;
}

/** For work that only reads, or that must wait for something. */
export async function withoutTransaction<T>(server: Server, run: (work: Work) => Promise<T>): Promise<T> {
  const steps: Step[] = [];
  const result = await run(workOn(server, server.database, steps));
  if (steps.length) await finish(server, steps);
  return result;
}
