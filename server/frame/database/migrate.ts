import { sql } from 'kysely';
import { isSqlite } from './open';
import type { Db, Migration } from './tables';

/** Any number that nothing else locks. */
const MIGRATION_LOCK = 7_001;

type Services = readonly { name: string; migrations?: Migration[] }[];

/** Runs the steps that each service's tables lack, within a transaction. Processes that start together take turns. */
export async function migrateWithin(db: Db, services: Services): Promise<void> {
  if (!isSqlite(db)) await sql`select pg_advisory_xact_lock(${MIGRATION_LOCK})`.execute(db);
  await sql`create table if not exists migrations (service text primary key, steps integer not null)`.execute(db);
  const rows = await db.selectFrom('migrations').selectAll().execute();
  for (const { name: service, migrations = [] } of services) {
    const missing = migrations.slice(rows.find((row) => row.service === service)?.steps ?? 0);
    if (!missing.length) continue;
    for (const step of missing) await step(db);
    const steps = migrations.length;
    await db
      .insertInto('migrations')
      .values({ service, steps })
      .onConflict((conflict) => conflict.column('service').doUpdateSet({ steps }))
      .execute();
  }
}

/** All steps, or none. */
export const migrate = (database: Db, services: Services): Promise<void> =>
  database.transaction().execute((db) => migrateWithin(db, services));
