import type { Db } from './database/tables';
import { transact } from './database/transaction';
import type { Server, Work } from './service';

type Step = () => unknown;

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

/** All of `run` is stored, or none. It may run more than once: see `transact`. */
export async function inTransaction<T>(server: Server, run: (work: Work) => Promise<T>): Promise<T> {
  let steps: Step[] = [];
  const result = await transact(server.database, (db) => {
    steps = [];
    return run(workOn(server, db, steps));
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
