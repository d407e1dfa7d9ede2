import { randomUUID } from 'node:crypto';
import { accessSync, constants } from 'node:fs';
import { dirname } from 'node:path';
import Sqlite from 'better-sqlite3';
import type { FastifyBaseLogger } from 'fastify';
import { type Dialect, Kysely, PostgresDialect, SqliteAdapter, type SqliteDatabase, SqliteDialect } from 'kysely';
import { fieldsOf, textOf } from '../../../src/core/json';
import { DATABASE_FILE, ownFile } from '../dataDir';
import { OperatorError, type Settings } from '../settings';
import type { Db, Tables } from './tables';

const PRAGMAS = [
  'journal_mode = WAL',
  'synchronous = FULL',
  'foreign_keys = ON',
  'temp_store = MEMORY',
  // 64 MB: with many accounts, the usual 16 do not even hold the logins.
  'cache_size = -64000',
];
const MOST_STATEMENTS = 500;
const POSTGRES_BIGINT = 20;

/** SQLite gives the files that it keeps beside this one the same rights. */
export const sqliteFile = (settings: Settings): string => ownFile(settings, DATABASE_FILE);

export const isSqlite = (db: Db): boolean => db.getExecutor().adapter instanceof SqliteAdapter;

function openFile(file: string): Sqlite.Database {
  // SQLite opens what it cannot write, and later fails without naming it. Its log lies beside the file.
  for (const path of [dirname(file), file]) accessSync(path, constants.W_OK);
  const connection = new Sqlite(file);
  try {
    for (const pragma of PRAGMAS) connection.pragma(pragma);
  } catch (error) {
    connection.close();
    if (!/NOTADB|CORRUPT/.test(textOf(fieldsOf(error).code))) throw error;
    throw new OperatorError(`${file} is damaged. Move it away, and restore a backup.`);
  }
  return connection;
}

function sqlite(file: string): Dialect {
  const connection = openFile(file);
  const statements = new Map<string, Sqlite.Statement>();
  const database: SqliteDatabase = {
    close: () => void connection.close(),
    prepare(sql) {
      // A full disk has undone the transaction already. The error of a second attempt would hide that cause.
      if (sql === 'rollback' && !connection.inTransaction) return connection.prepare('select 1');
      const known = statements.get(sql);
      if (known) return known;
      if (statements.size === MOST_STATEMENTS) statements.clear();
      // A transaction that began by reading could not wait for the operator's command to finish writing.
      const statement = connection.prepare(sql === 'begin' ? 'begin immediate' : sql);
      statements.set(sql, statement);
      return statement;
    },
  };
  return new SqliteDialect({ database });
}

async function postgres(connectionString: string, log: FastifyBaseLogger): Promise<Dialect> {
  const { default: pg } = await import('pg');
  const types = new pg.TypeOverrides();
  types.setTypeParser(POSTGRES_BIGINT, Number);
  const pool = new pg.Pool({
    connectionString,
    // Of its own, by which it tells its connections from those of other processes.
    application_name: `torvessa ${randomUUID()}`,
    types,
    connectionTimeoutMillis: 5000,
    // A process that hangs or is cut off must not keep accounts locked.
    idle_in_transaction_session_timeout: 30_000,
  });
  // Without listeners, a connection that breaks would end the process. Its query fails, and the pool opens another.
  pool.on('connect', (client) => client.on('error', () => {}));
  pool.on('error', (err) => log.warn({ err }, 'a connection to the database broke'));
  await pool.query('select 1').catch((error: Error) => {
    throw new OperatorError(`PostgreSQL cannot be reached at DATABASE_URL: ${error.message}`);
  });
  return new PostgresDialect({ pool });
}

export async function openDatabase(settings: Settings, log: FastifyBaseLogger): Promise<Db> {
  const dialect = settings.databaseUrl ? await postgres(settings.databaseUrl, log) : sqlite(sqliteFile(settings));
  return new Kysely<Tables>({ dialect });
}
