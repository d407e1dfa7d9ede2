/**
 * Coins that the server owes a player, or he the server. Only an accepted save moves them into his balance: booked at
 * once, they would make his next save a conflict, which drops the coins that he has just earned.
 */

import { sql } from 'kysely';
import { wholeCoins } from '../../src/rules/money';
import { createTable } from '../frame/database/columns';
import { prepared } from '../frame/database/prepared';
import type { Db, Migration } from '../frame/database/tables';
import type { Work } from '../frame/service';

export interface Credit {
  uid: string;
  /** What it is for, such as `gift:17`. An account has one credit for each cause. */
  cause: string;
  /** The game chooses its message by this. */
  kind: string;
  /** Below 0 for a fee. */
  amount: number;
  /** Another account that it has to do with. */
  about?: string | null;
}

declare module '../frame/database/tables' {
  interface Tables {
    /** `rev` is the revision that took the credit in: 0 while it is open, `CLOSED_UNPAID` if none will. */
    credits: Required<Credit> & { created: number; rev: number };
  }
}

const CLOSED_UNPAID = -1;

export const createCredits: Migration = (db) =>
  createTable(
    db,
    'credits',
    {
      uid: 'account',
      cause: 'text',
      kind: 'text',
      amount: 'whole',
      about: 'formerAccount',
      created: 'whole',
      rev: 'whole',
    },
    { key: ['uid', 'cause'], indexes: [['uid', 'rev'], ['about']] },
  );

/** By these the oldest open fees, and the oldest of what else is open, are found without reading all the others. */
export const indexOpenCredits: Migration = async (db) => {
  await db.schema.dropIndex('credits_by_uid_rev').execute();
  const open = (name: string) =>
    db.schema.createIndex(name).on('credits').columns(['uid', 'created']).where(sql.ref('rev'), '=', 0);
  await open('credits_open_fees').where(sql.ref('amount'), '<', 0).execute();
  await open('credits_open_others').where(sql.ref('amount'), '>=', 0).execute();
};

/** False, and nothing is added, when the account has had a credit for this cause. It needs no lock on the account. */
export async function addCredit({ db, now }: Work, credit: Credit): Promise<boolean> {
  const added = await db
    .insertInto('credits')
    .values({ about: null, ...credit, created: now, rev: 0 })
    .onConflict((conflict) => conflict.doNothing())
    .returning('cause')
    .executeTakeFirst();
  return added !== undefined;
}

/** Takes a credit back that no save has collected yet; false if there is none. The account must be locked. */
export async function withdrawCredit(db: Db, uid: string, cause: string): Promise<boolean> {
  const withdrawn = await db
    .deleteFrom('credits')
    .where('uid', '=', uid)
    .where('cause', '=', cause)
    .where('rev', '=', 0)
    .returning('cause')
    .executeTakeFirst();
  return withdrawn !== undefined;
}

/** Those of the causes for which the account has had a credit. */
export async function creditedCauses(db: Db, uid: string, causes: string[]): Promise<string[]> {
  if (!causes.length) return [];
  const rows = await db
    .selectFrom('credits')
    .select('cause')
    .where('uid', '=', uid)
    .where('cause', 'in', causes)
    .execute();
  return rows.map(({ cause }) => cause);
}

/** So many fees, and so many other credits, a save collects at most. The next one takes more. */
export const MOST_COLLECTED = 100;
/** Only where a query names the value itself can the databases use those indexes. */
const ZERO = sql.lit(0);

/** What the next save will find: first the credits, then the fees, which these help to cover; the oldest of each first. */
export const openCredits = prepared((db, { uid }: { uid: string }) => {
  const open = db.selectFrom('credits').selectAll().where('uid', '=', uid).where('rev', '=', ZERO);
  const oldest = open.orderBy('created').limit(MOST_COLLECTED);
  const [others, fees] = [oldest.where('amount', '>=', ZERO), oldest.where('amount', '<', ZERO)];
  return db
    .selectFrom(others.as('others'))
    .selectAll()
    .unionAll(db.selectFrom(fees.as('fees')).selectAll());
});

interface Collection {
  money: number;
  paid: Credit[];
  /** A fee stays open, since the balance does not cover it. */
  feeOpen: boolean;
}

/** Takes an account's open credits into a balance, as of revision `rev`. Those made until `hadUntil` are in it already. */
export async function collectCredits(
  db: Db,
  { uid, rev, money, hadUntil }: { uid: string; rev: number; money: number; hadUntil: number },
): Promise<Collection> {
  const close = (as: number) => db.updateTable('credits').set({ rev: as }).where('uid', '=', uid);
  if (hadUntil) await close(CLOSED_UNPAID).where('rev', '=', 0).where('created', '<=', hadUntil).execute();
  const collection: Collection = { money, paid: [], feeOpen: false };
  for (const credit of await openCredits(db, { uid })) {
    if (collection.money + credit.amount < 0) collection.feeOpen = true;
    else {
      collection.money += credit.amount;
      collection.paid.push(credit);
    }
  }
  const causes = collection.paid.map(({ cause }) => cause);
  if (causes.length) await close(rev).where('cause', 'in', causes).execute();
  return { ...collection, money: wholeCoins(collection.money) };
}
