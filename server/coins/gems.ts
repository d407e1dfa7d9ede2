/** Gems live on the server alone: a balance is the sum of its entries. */

import { createTable } from '../frame/database/columns';
import type { Db, Migration } from '../frame/database/tables';
import type { Work } from '../frame/service';

interface GemEntry {
  uid: string;
  /** An account has one entry for each cause. */
  cause: string;
  amount: number;
}

declare module '../frame/database/tables' {
  interface Tables {
    gems: GemEntry & { created: number };
  }
}

export const createGems: Migration = (db) =>
  createTable(
    db,
    'gems',
    { uid: 'account', cause: 'text', amount: 'whole', created: 'whole' },
    { key: ['uid', 'cause'] },
  );

/** False, and nothing is added, when the account has an entry for this cause. */
export async function addGems({ db, now }: Work, entry: GemEntry): Promise<boolean> {
  const added = await db
    .insertInto('gems')
    .values({ ...entry, created: now })
    .onConflict((conflict) => conflict.doNothing())
    .returning('cause')
    .executeTakeFirst();
  return added !== undefined;
}

export async function gemBalance(db: Db, uid: string): Promise<number> {
  const { sum } = await db
    .selectFrom('gems')
    .select(({ fn }) => fn.sum('amount').as('sum'))
    .where('uid', '=', uid)
    .executeTakeFirstOrThrow();
  return Number(sum);
}
