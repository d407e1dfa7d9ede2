/** Timed work. */

import { HOUR, SECOND } from './clock';
import { createTable } from './database/columns';
import { PORTION } from './database/portions';
import type { Db, Migration } from './database/tables';
import type { Job, Server, Work } from './service';
import { inTransaction, logFailure } from './work';

declare module './database/tables' {
  interface Tables {
    /** A job that has failed is tried again at `notBefore`. */
    jobs: { kind: string; key: string; due: number; notBefore: number };
  }
}

export const createJobs: Migration = (db) =>
  createTable(
    db,
    'jobs',
    { kind: 'text', key: 'text', due: 'whole', notBefore: 'whole' },
    { key: ['kind', 'key'], indexes: [['kind', 'notBefore']] },
  );

const LOOK_EVERY = SECOND;
const RETRY_AFTER = 30 * SECOND;

/** Has a job run for this key at `due`, in place of any earlier time for the same key. */
export async function schedule(db: Db, { kind }: Pick<Job, 'kind'>, key: string, due: number): Promise<void> {
  await db
    .insertInto('jobs')
    .values({ kind, key, due, notBefore: due })
    .onConflict((conflict) => conflict.columns(['kind', 'key']).doUpdateSet({ due, notBefore: due }))
    .execute();
}

export async function unschedule(db: Db, { kind }: Pick<Job, 'kind'>, key: string): Promise<void> {
  await db.deleteFrom('jobs').where('kind', '=', kind).where('key', '=', key).execute();
}

/** Each hour has `drop` delete a portion of what is out of date, until it finds less than one. Others get in between. */
export function hourly(kind: string, drop: (work: Work) => Promise<number>): Job {
  const job: Job = {
    kind,
    async run(work) {
      if ((await drop(work)) >= PORTION) await schedule(work.db, job, '', work.now);
    },
    next: (_, now) => now + HOUR,
  };
  return job;
}

const jobsOf = (server: Server): Job[] => server.services.flatMap((service) => service.jobs ?? []);

/** Whoever deletes the row does the job; another process waits for that and finds nothing. */
async function claimAndRun(work: Work, job: Job, key: string): Promise<void> {
  const { db, now } = work;
  const claimed = await db
    .deleteFrom('jobs')
    .where('kind', '=', job.kind)
    .where('key', '=', key)
    .where('notBefore', '<=', now)
    .returning('due')
    .executeTakeFirst();
  if (!claimed) return;
  // First, so that the job itself can have it sooner.
  if (job.next) await schedule(db, job, key, job.next(claimed.due, now));
  await job.run(work, key, claimed.due);
}

async function attempt(server: Server, job: Job, key: string): Promise<void> {
  try {
    await inTransaction(server, (work) => claimAndRun(work, job, key));
  } catch (err) {
    server.log.error({ err, job: job.kind }, 'a job failed');
    await server.database
      .updateTable('jobs')
      .set({ notBefore: server.clock.now() + RETRY_AFTER })
      .where('kind', '=', job.kind)
      .where('key', '=', key)
      .execute();
  }
}

/** Does all that is due, the oldest first, unless it is told to end. Kinds that only a newer build knows are left to it. */
export async function runDueJobs(server: Server, ending?: AbortSignal): Promise<void> {
  const jobs = new Map(jobsOf(server).map((job) => [job.kind, job]));
  while (jobs.size && !ending?.aborted) {
    const row = await server.database
      .selectFrom('jobs')
      .select(['kind', 'key'])
      .where('notBefore', '<=', server.clock.now())
      .where('kind', 'in', [...jobs.keys()])
      .orderBy('notBefore')
      .limit(1)
      .executeTakeFirst();
    const job = row && jobs.get(row.kind);
    if (!job) return;
    await attempt(server, job, row.key);
  }
}

/** Looks for due jobs until the function that it gives is called; that one waits for the job that is running. */
export async function startJobs(server: Server): Promise<() => Promise<void>> {
  const { database, clock } = server;
  for (const { kind, next } of jobsOf(server)) {
    if (!next) continue;
    const due = next(clock.now(), clock.now());
    const row = { kind, key: '', due, notBefore: due };
    await database
      .insertInto('jobs')
      .values(row)
      .onConflict((conflict) => conflict.doNothing())
      .execute();
  }
  const ending = new AbortController();
  let running = Promise.resolve();
  const look = (): void => {
    running = logFailure(server, 'looking for jobs', () => runDueJobs(server, ending.signal)).then(() => {
      cancel = clock.after(LOOK_EVERY, look);
    });
  };
  let cancel = clock.after(LOOK_EVERY, look);
  return async () => {
    ending.abort();
    cancel();
    await running;
    cancel();
  };
}
