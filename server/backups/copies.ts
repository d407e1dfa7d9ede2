/** Copying the whole database to a file and back, each by the database's own means. */

import { execFile } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import { Worker } from 'node:worker_threads';
import Sqlite from 'better-sqlite3';
import { sql } from 'kysely';
import { fieldsOf, textOf } from '../../src/core/json';
import { isSqlite, sqliteFile } from '../frame/database/open';
import type { Db } from '../frame/database/tables';
import type { Server } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { isSqliteFile, moveToPostgres } from './fromSqlite';

const DROP_TABLES = `do $$ declare name text; begin
  for name in select tablename from pg_tables where schemaname = current_schema() loop
    execute format('drop table if exists %I cascade', name);
  end loop;
end $$`;

const notABackup = (file: string) => new OperatorError(`${file} is no backup of this server. Nothing was changed.`);

async function runTool(tool: string, args: string[], env: Record<string, string> = {}): Promise<string> {
  try {
    return (await promisify(execFile)(tool, args, { env: { ...process.env, ...env } })).stdout;
  } catch (error) {
    throw new OperatorError(`${tool} failed: ${textOf(fieldsOf(error).stderr).trim() || 'is it installed?'}`);
  }
}

/** The password goes by the environment, since everybody on a machine can read a program's arguments. */
function runOnDatabase({ settings }: Server, tool: string, args: string[]): Promise<string> {
  const url = new URL(settings.databaseUrl);
  const password = decodeURIComponent(url.password);
  url.password = '';
  return runTool(tool, [`--dbname=${url}`, ...args], password ? { PGPASSWORD: password } : {});
}

const notWritten = (file: string, error: unknown) =>
  new OperatorError(`${file} could not be written: ${textOf(fieldsOf(error).message)}`);

/** Empty, and its owner's alone from the first moment on. */
function createFile(file: string): void {
  try {
    mkdirSync(dirname(file), { recursive: true, mode: 0o700 });
    writeFileSync(file, '', { flag: 'wx', mode: 0o600 });
  } catch (error) {
    throw notWritten(file, error);
  }
}

/** Else the system would write most of a large copy in its last moment, and the running server's commits would wait. */
const FLUSH = `
  const file = require('node:fs').openSync(require('node:worker_threads').workerData, 'r+');
  setInterval(() => require('node:fs').fdatasyncSync(file), 250);`;

export async function writeCopy(server: Server, file: string): Promise<void> {
  createFile(file);
  try {
    const flusher = new Worker(FLUSH, { eval: true, workerData: file });
    // The system tells of a failed write only once: to the flusher, and not to pg_dump, which asks later.
    const failures: unknown[] = [];
    flusher.on('error', (error) => failures.push(error));
    try {
      if (server.settings.databaseUrl) await runOnDatabase(server, 'pg_dump', ['--format=custom', `--file=${file}`]);
      else await sql`vacuum into ${file}`.execute(server.database);
    } finally {
      await flusher.terminate();
    }
    if (failures.length) throw failures[0];
  } catch (error) {
    // Half a copy must not pass for one.
    rmSync(file);
    throw notWritten(file, error);
  }
}

/** PostgreSQL notices a little later that a process has gone. */
const NOTICED_AFTER = { tries: 20, ms: 250 };

async function hasOtherConnections(database: Db): Promise<boolean> {
  const others = sql`select from pg_stat_activity where datname = current_database()
    and backend_type = 'client backend' and application_name <> current_setting('application_name')`;
  for (let tries = 0; tries < NOTICED_AFTER.tries; tries++) {
    if (!(await others.execute(database)).rows.length) return false;
    await pause(NOTICED_AFTER.ms);
  }
  return true;
}

const isBusy = (error: unknown): boolean => fieldsOf(error).code === 'SQLITE_BUSY';

/** Whether another process has the database open. */
export async function isInUse({ database }: Server): Promise<boolean> {
  if (!isSqlite(database)) return hasOtherConnections(database);
  try {
    // Granted only to the one connection that there is.
    await sql`pragma journal_mode = delete`.execute(database);
    await sql`pragma journal_mode = wal`.execute(database);
    return false;
  } catch (error) {
    if (isBusy(error)) return true;
    throw error;
  }
}

/** Whether a server writes to this file, so that a copy would lack what it takes in from now on. */
function isServed(backup: Sqlite.Database): boolean {
  try {
    backup.pragma('journal_mode = delete');
    return false;
  } catch (error) {
    return isBusy(error);
  }
}

/** Tables that are newer than the backup go too, so that their migrations can run again. All of it, or nothing. */
async function restorePostgres(server: Server, file: string): Promise<void> {
  const contents = await runTool('pg_restore', ['--list', file]).catch(() => '');
  if (!/ TABLE \w+ migrations /.test(contents)) throw notABackup(file);
  const folder = mkdtempSync(join(tmpdir(), 'torvessa-restore-'));
  try {
    const script = join(folder, 'restore.sql');
    await runTool('pg_restore', ['--no-owner', '--no-privileges', `--file=${script}`, file]);
    const steps = ['--command', DROP_TABLES, '--file', script];
    await runOnDatabase(server, 'psql', ['-qX', '--single-transaction', '--set=ON_ERROR_STOP=1', ...steps]);
  } finally {
    rmSync(folder, { recursive: true });
  }
}

function isSoundBackup(backup: Sqlite.Database): boolean {
  try {
    return (
      backup.pragma('quick_check', { simple: true }) === 'ok' && Boolean(backup.prepare('select * from migrations'))
    );
  } catch {
    return false;
  }
}

async function restoreSqlite(server: Server, file: string): Promise<void> {
  const backup = new Sqlite(file);
  try {
    if (isServed(backup)) throw new OperatorError(`${file} is in use. Stop its server first. Nothing was changed.`);
    if (!isSoundBackup(backup)) throw notABackup(file);
    if (isSqlite(server.database)) await backup.backup(sqliteFile(server.settings));
    else await moveToPostgres(server, backup, DROP_TABLES);
  } finally {
    backup.close();
  }
}

export function restoreCopy(server: Server, file: string): Promise<void> {
  if (isSqliteFile(file)) return restoreSqlite(server, file);
  if (!isSqlite(server.database)) return restorePostgres(server, file);
  throw new OperatorError(`${file} is no backup of a server on SQLite. Nothing was changed.`);
}
