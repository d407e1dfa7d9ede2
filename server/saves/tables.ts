import { createTable } from '../frame/database/columns';
import { prepared } from '../frame/database/prepared';
import type { Db, Migration } from '../frame/database/tables';

export type SaveRow = {
  uid: string;
  rev: number;
  money: number;
  /** The id of the push that wrote it. */
  sid: string | null;
  at: number;
  /** The chosen car, and its rating as the save has it fitted. */
  car: string;
  rating: number;
  /** The strongest car of the garage, and its power score. */
  best: string;
  bestScore: number;
  /** What its devices have won and spent: see `sums.ts`. */
  sums: string;
  /** JSON texts: the last spends, and the saved profile. */
  spends: string;
  save: string;
  /** What others may know of it: see `shown.ts`. */
  shown: string | null;
};

/** A replay that has been paid: `base` times `mul`, and `tx` once. */
export interface ClaimRow {
  uid: string;
  id: string;
  /** The day that it counts against. */
  day: string;
  dly: 0 | 1;
  base: number;
  tx: number;
  mul: number;
}

declare module '../frame/database/tables' {
  interface Tables {
    saves: SaveRow;
    claims: ClaimRow;
  }
}

export const migrations: Migration[] = [
  async (db) => {
    await createTable(
      db,
      'saves',
      {
        uid: 'account',
        rev: 'whole',
        money: 'whole',
        sid: 'text?',
        at: 'whole',
        car: 'text',
        rating: 'whole',
        spends: 'text',
        save: 'text',
      },
      { key: ['uid'] },
    );
    await createTable(
      db,
      'claims',
      { uid: 'account', id: 'text', day: 'text', dly: 'whole', base: 'whole', tx: 'whole', mul: 'whole' },
      { key: ['uid', 'id'], indexes: [['uid', 'day']] },
    );
  },
  async (db) => {
    await db.schema
      .alterTable('saves')
      .addColumn('best', 'text', (column) => column.notNull().defaultTo(''))
      .execute();
    await db.schema
      .alterTable('saves')
      .addColumn('bestScore', 'bigint', (column) => column.notNull().defaultTo(0))
      .execute();
    await db.schema.createIndex('saves_by_bestScore').on('saves').column('bestScore').execute();
  },
  async (db) => {
    await db.schema
      .alterTable('saves')
      .addColumn('sums', 'text', (column) => column.notNull().defaultTo(''))
      .execute();
  },
  (db) => db.schema.alterTable('saves').addColumn('shown', 'text').execute(),
];

const saveOf = prepared((db, { uid }: { uid: string }) => db.selectFrom('saves').selectAll().where('uid', '=', uid));

export const storedSave = async (db: Db, uid: string): Promise<SaveRow | undefined> => (await saveOf(db, { uid }))[0];

// biome-ignore format: a list
const writeWhole = prepared((db, { uid, rev, money, sid, at, car, rating, best, bestScore, spends, sums, save, shown }: SaveRow) => {
  const fields = { rev, money, sid, at, car, rating, best, bestScore, spends, sums, save, shown };
  return db
    .insertInto('saves')
    .values({ uid, ...fields })
    .onConflict((conflict) => conflict.column('uid').doUpdateSet(fields));
});
const writeAllButBest = prepared((db, { uid, rev, money, sid, at, car, rating, spends, sums, save, shown }: SaveRow) =>
  db.updateTable('saves').set({ rev, money, sid, at, car, rating, spends, sums, save, shown }).where('uid', '=', uid),
);

/** Naming the best car's score would rewrite its index, which few of all saves change. `before` is the row as it stands. */
export async function storeSave(db: Db, row: SaveRow, before: SaveRow | undefined): Promise<void> {
  const sameBest = before?.best === row.best && before.bestScore === row.bestScore;
  await (sameBest ? writeAllButBest : writeWhole)(db, row);
}
