/** Tables in the words that both databases understand. Times are ms, flags 0 or 1, and records JSON texts. */

import { type ColumnDefinitionBuilder, type CreateTableBuilder, sql } from 'kysely';
import { isSqlite } from './open';
import type { Db } from './tables';

type Definition = (column: ColumnDefinitionBuilder) => ColumnDefinitionBuilder;
type Column = readonly [type: 'text' | 'bigint' | 'double precision', define: Definition];

const required: Definition = (column) => column.notNull();
const nullable: Definition = (column) => column;
const owned: Definition = (column) => column.references('accounts.uid').onDelete('cascade');

const COLUMNS = {
  text: ['text', required],
  'text?': ['text', nullable],
  whole: ['bigint', required],
  'whole?': ['bigint', nullable],
  real: ['double precision', required],
  'real?': ['double precision', nullable],
  /** An account's id. The row goes when the account is deleted. */
  account: ['text', (column) => owned(required(column))],
  'account?': ['text', owned],
  /** An account's id that turns to null when the account is deleted, while the row stays. */
  formerAccount: ['text', (column) => column.references('accounts.uid').onDelete('set null')],
} satisfies Record<string, Column>;

interface Layout<Name> {
  key?: Name[];
  unique?: Name[][];
  indexes?: Name[][];
  /** For short rows: SQLite keeps them in the key, which spares it a look-up. */
  inKey?: true;
}

const holdsAccount = (kind: keyof typeof COLUMNS): boolean => /account/i.test(kind);

/** Refuses a table in which an account's id leads no key or index: deleting an account would read it whole. */
export async function createTable<Name extends string>(
  db: Db,
  table: string,
  columns: Record<Name, keyof typeof COLUMNS>,
  { key, unique = [], indexes = [], inKey }: Layout<NoInfer<Name>>,
): Promise<void> {
  const leading = new Set<string | undefined>([key, ...unique, ...indexes].map((names) => names?.[0]));
  let builder: CreateTableBuilder<string, string> = db.schema.createTable(table);
  for (const [name, kind] of Object.entries<keyof typeof COLUMNS>(columns)) {
    if (holdsAccount(kind) && !leading.has(name)) throw new Error(`${table}.${name} leads no key or index`);
    const [type, define]: Column = COLUMNS[kind];
    builder = builder.addColumn(name, type, define);
  }
  if (key) builder = builder.addPrimaryKeyConstraint(`${table}_key`, key);
  if (inKey && isSqlite(db)) builder = builder.modifyEnd(sql`without rowid`);
  await builder.execute();

  for (const names of [...unique, ...indexes]) {
    let index = db.schema
      .createIndex([table, 'by', ...names].join('_'))
      .on(table)
      .columns<string>(names);
    if (unique.includes(names)) index = index.unique();
    // Rows without a value would only cost a write each.
    if (unique.includes(names) && columns[names[0]].endsWith('?')) index = index.where(names[0], 'is not', null);
    await index.execute();
  }
}
