/** Changing rows some hundred at a time: while thousands change at once, everybody else waits. */

import { type RawBuilder, sql } from 'kysely';
import { isSqlite } from './open';
import type { Db } from './tables';

export const PORTION = 500;

async function changeSome(
  db: Db,
  change: RawBuilder<unknown>,
  table: string,
  condition: RawBuilder<unknown>,
  most: number,
): Promise<number> {
  const which = isSqlite(db)
    ? sql`${condition} limit ${most}`
    : sql`ctid = any(array(select ctid from ${sql.table(table)} where ${condition} limit ${most}))`;
  const { numAffectedRows } = await sql`${change} where ${which}`.execute(db);
  return Number(numAffectedRows);
}

/** Deletes up to `most` of the rows for which a condition holds, and gives how many it were. */
export const deleteSome = (db: Db, table: string, condition: RawBuilder<unknown>, most = PORTION): Promise<number> =>
  changeSome(db, sql`delete from ${sql.table(table)}`, table, condition, most);

/** A column that holds ids of accounts. */
interface Reference {
  table: string;
  column: string;
  /** The row outlives the account, whose id turns to null. */
  outlives: boolean | 0 | 1;
}

const ON_SQLITE = sql<Reference>`
  select name as "table", "from" as "column", on_delete = 'SET NULL' as outlives
  from sqlite_master, pragma_foreign_key_list(name) where type = 'table' and "table" = 'accounts'`;
const ON_POSTGRES = sql<Reference>`
  select relname as "table", attname as "column", confdeltype = 'n' as outlives
  from pg_constraint join pg_class on pg_class.oid = conrelid
  join pg_attribute on attrelid = conrelid and attnum = conkey[1]
  where contype = 'f' and confrelid = 'accounts'::regclass`;

/** Takes an account's id out of up to a portion of the rows that hold it, in all tables; true if there may be more. */
export async function dropReferences(db: Db, uid: string): Promise<boolean> {
  const { rows } = await (isSqlite(db) ? ON_SQLITE : ON_POSTGRES).execute(db);
  let room = PORTION;
  for (const { table, column, outlives } of rows) {
    const [name, id] = [sql.table(table), sql.ref(column)];
    const change = outlives ? sql`update ${name} set ${id} = null` : sql`delete from ${name}`;
    room -= await changeSome(db, change, table, sql`${id} = ${uid}`, room);
    if (room === 0) return true;
  }
  return false;
}
