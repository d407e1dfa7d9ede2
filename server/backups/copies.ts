/** Copying the whole database to a file and back, each by the database's own means. */

import { execFile } from 'node:child_process';
import { chmodSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import Sqlite from 'better-sqlite3';
import { sql } from 'kysely';
import { fieldsOf, textOf } from '../../src/core/json';
import { sqliteFile } from '../frame/database/open';
import type { Server } from '../frame/service';
import { OperatorError } from '../frame/settings';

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

export async function writeCopy(server: Server, file: string): Promise<void> {
  if (server.settings.databaseUrl) await runOnDatabase(server, 'pg_dump', ['--format=custom', `--file=${file}`]);
  else await sql`vacuum into ${file}`.execute(server.database);
  chmodSync(file, 0o600);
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

async function restoreSqlite({ settings }: Server, file: string): Promise<void> {
  const backup = new Sqlite(file, { readonly: true });
  try {
    if (!isSoundBackup(backup)) throw notABackup(file);
    await backup.backup(sqliteFile(settings));
  } finally {
    backup.close();
  }
}

export const restoreCopy = (server: Server, file: string): Promise<void> =>
  server.settings.databaseUrl ? restorePostgres(server, file) : restoreSqlite(server, file);
