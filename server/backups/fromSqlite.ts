/** The way from SQLite to PostgreSQL: a backup of the one is read into the other. */

import { closeSync, mkdtempSync, openSync, readSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type Sqlite from 'better-sqlite3';
import { sql } from 'kysely';
import { migrate, migrateWithin } from '../frame/database/migrate';
import { openDatabase, sqliteFile } from '../frame/database/open';
import type { Db } from '../frame/database/tables';
import type { Server } from '../frame/service';
import { OperatorError } from '../frame/settings';

const SQLITE_BEGINS = 'SQLite format 3\0';
/** A save has up to 128 kB. */
const ROWS_AT_ONCE = 200;

export function isSqliteFile(file: string): boolean {
  const start = Buffer.alloc(SQLITE_BEGINS.length);
  const handle = openSync(file, 'r');
  readSync(handle, start);
  closeSync(handle);
  return start.toString('latin1') === SQLITE_BEGINS;
}

/** The columns that a newer release has added would be lost without a word. */
async function refuseNewer(backup: Db, services: Server['services']): Promise<void> {
  const known = new Map(services.map(({ name, migrations = [] }) => [name, migrations.length]));
  const taken = await backup.selectFrom('migrations').selectAll().execute();
  if (taken.some(({ service, steps }) => steps > (known.get(service) ?? 0)))
    throw new OperatorError('The backup is of a newer release, which alone can restore it. Nothing was changed.');
}

async function copyTable(from: Db, to: Db, name: string): Promise<void> {
  const table = sql.table(name);
  let rows: object[] = [];
  const insert = async () => {
    const values = sql`json_populate_recordset(null::${table}, ${JSON.stringify(rows)}::json)`;
    if (rows.length) await sql`insert into ${table} select * from ${values}`.execute(to);
    rows = [];
  };
  for await (const row of from.withTables<Record<string, object>>().selectFrom(name).selectAll().stream()) {
    if (rows.push(row) === ROWS_AT_ONCE) await insert();
  }
  await insert();
}

/** Replaces all that PostgreSQL holds, or nothing. `dropTables` is the statement that empties it. */
export async function moveToPostgres(server: Server, backup: Sqlite.Database, dropTables: string): Promise<void> {
  const { services, database, log } = server;
  const folder = mkdtempSync(join(tmpdir(), 'torvessa-restore-'));
  const settings = { ...server.settings, databaseUrl: '', dataDir: folder };
  await backup.backup(sqliteFile(settings));
  const copy = await openDatabase(settings, log);
  try {
    await refuseNewer(copy, services);
    // Then its tables have the columns of those that are made here.
    await migrate(copy, services);
    const tables = (await copy.introspection.getTables()).map(({ name }) => name);
    // The others refer to accounts, and the new database has noted its own steps.
    const others = tables.filter((name) => name !== 'accounts' && name !== 'migrations');
    await database.transaction().execute(async (db) => {
      await sql.raw(dropTables).execute(db);
      await migrateWithin(db, services);
      for (const name of ['accounts', ...others]) await copyTable(copy, db, name);
    });
  } finally {
    await copy.destroy();
    rmSync(folder, { recursive: true });
  }
}
