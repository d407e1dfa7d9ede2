/** Paid entries into prize races. Each ends once: in a race, or with its fee given back. */

import { type SqlBool, sql } from 'kysely';
import { addCredit, withdrawCredit } from '../coins/credits';
import { DAY, MINUTE } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import { deleteSome } from '../frame/database/portions';
import type { Db, Migration } from '../frame/database/tables';
import { lockAccounts } from '../frame/database/transaction';
import { hourly, schedule } from '../frame/jobs';
import type { Job, Work } from '../frame/service';
import { raceIsGone } from '../rooms/race/tables';
import { FEE } from './terms';

export interface EntryRow {
  id: string;
  uid: string;
  /** Opens its queue. */
  key: string;
  state: 'open' | 'raced' | 'refunded';
  /** The ratings admitted. */
  lo: number;
  hi: number;
  created: number;
  /** When a queue or a room last had it. */
  renewed: number;
  /** Its race, when that began, and whether the player has given up in it. */
  code: string | null;
  rid: string | null;
  raced: number | null;
  forfeit: 0 | 1;
}

declare module '../frame/database/tables' {
  interface Tables {
    prizeEntries: EntryRow;
  }
}

export const createEntries: Migration = (db) =>
  createTable(
    db,
    'prizeEntries',
    {
      id: 'text',
      uid: 'account',
      key: 'text',
      state: 'text',
      lo: 'whole',
      hi: 'whole',
      created: 'whole',
      renewed: 'whole',
      code: 'text?',
      rid: 'text?',
      raced: 'whole?',
      forfeit: 'whole',
    },
    { key: ['id'], indexes: [['uid', 'raced'], ['code', 'rid'], ['created']] },
  );

/** Of a thousand entries that an account has given back, none is read to find the open one. */
export const indexOpenEntries: Migration = (db) =>
  db.schema
    .createIndex('prizeEntries_open_by_uid')
    .on('prizeEntries')
    .column('uid')
    .where(sql.ref('state'), '=', 'open')
    .execute();

/** Until now a fee that no save had collected stayed, beside its refund. */
export const dropUnpaidRefunds: Migration = async (db) => {
  const open = db.selectFrom('credits').where('rev', '=', 0);
  const refunded = await open.select('uid').distinct().where('kind', '=', 'prize_refund').execute();
  await lockAccounts(
    db,
    refunded.map(({ uid }) => uid),
  );
  await sql`
    delete from credits where rev = 0 and kind in ('prize_fee', 'prize_refund') and exists (
      select 1 from credits other where other.uid = credits.uid and other.rev = 0 and other.cause =
        case credits.kind when 'prize_fee' then replace(credits.cause, ' fee:', ' refund:')
        else replace(credits.cause, ' refund:', ' fee:') end)`.execute(db);
};

/** Only where a query names the value itself can the databases use that index. */
const OPEN = sql.lit('open' as const);

/** Fees and refunds for which no save has to come any more. */
const CLOSED = sql<SqlBool>`kind in ('prize_fee', 'prize_refund') and rev != 0`;

export const indexClosedCredits: Migration = (db) =>
  db.schema.createIndex('credits_closed_of_entries').on('credits').column('created').where(CLOSED).execute();

/** The causes of an entry's credits begin so, and end with its id. */
const [FEE_OF, REFUND_OF] = ['prize fee:', 'prize refund:'];

/** So long after its queue or room has last been heard of, an entry is given back. */
const ABANDONED_AFTER = 2 * MINUTE;
const KEPT_DAYS = 7;

/** A fee or refund that no save has collected stays until one has. */
export const forgetOldEntries = hourly('old prize entries', async ({ db, now }) => {
  const old = sql`created < ${now - KEPT_DAYS * DAY}`;
  const ended = sql`state != 'open' and ${raceIsGone('prizeEntries')}`;
  const credits = await deleteSome(db, 'credits', sql`${CLOSED} and ${old}`);
  return credits + (await deleteSome(db, 'prizeEntries', sql`${ended} and ${old}`));
});

/** An account has at most one. */
export const openEntryOf = (db: Db, uid: string): Promise<EntryRow | undefined> =>
  db.selectFrom('prizeEntries').selectAll().where('uid', '=', uid).where('state', '=', OPEN).executeTakeFirst();

export async function openEntry(work: Work, entry: Pick<EntryRow, 'id' | 'uid' | 'key' | 'lo' | 'hi'>): Promise<void> {
  const { db, now } = work;
  const blank = { state: 'open', code: null, rid: null, raced: null, forfeit: 0 } as const;
  await db
    .insertInto('prizeEntries')
    .values({ ...entry, ...blank, created: now, renewed: now })
    .execute();
  const { id, uid } = entry;
  await addCredit(work, { uid, cause: FEE_OF + id, kind: 'prize_fee', amount: -FEE });
  await schedule(db, refundAbandoned, id, now + ABANDONED_AFTER);
}

export async function renewEntries(db: Db, uids: readonly string[], now: number): Promise<void> {
  await db
    .updateTable('prizeEntries')
    .set({ renewed: now })
    .where('uid', 'in', uids)
    .where('state', '=', OPEN)
    .execute();
}

/** The account must be locked: a fee that no save has collected yet just goes. */
export async function payBack(work: Work, { id, uid }: Pick<EntryRow, 'id' | 'uid'>): Promise<void> {
  if (await withdrawCredit(work.db, uid, FEE_OF + id)) return;
  await addCredit(work, { uid, cause: REFUND_OF + id, kind: 'prize_refund', amount: FEE });
}

/** Gives the fee back, unless a race has taken the entry. Its account must be locked. */
export async function refund(work: Work, id: string): Promise<void> {
  const entry = await work.db
    .updateTable('prizeEntries')
    .set({ state: 'refunded' })
    .where('id', '=', id)
    .where('state', '=', 'open')
    .returning(['id', 'uid'])
    .executeTakeFirst();
  if (entry) await payBack(work, entry);
}

export const refundAbandoned: Job = {
  kind: 'abandoned prize entry',
  async run(work, id) {
    const { db, now } = work;
    const entry = await db.selectFrom('prizeEntries').selectAll().where('id', '=', id).executeTakeFirst();
    if (entry?.state !== 'open') return;
    const due = entry.renewed + ABANDONED_AFTER;
    if (due > now) return schedule(db, refundAbandoned, id, due);
    await lockAccounts(db, [entry.uid]);
    await refund(work, id);
  },
};
