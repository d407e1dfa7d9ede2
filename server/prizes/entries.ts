/** Paid entries into prize races. Each ends once: in a race, or with its fee given back. */

import { addCredit } from '../coins/credits';
import { DAY, MINUTE } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import type { Db, Migration } from '../frame/database/tables';
import { hourly, schedule } from '../frame/jobs';
import type { Job, Work } from '../frame/service';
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

/** So long after its queue or room has last been heard of, an entry is given back. */
const ABANDONED_AFTER = 2 * MINUTE;
const KEPT_DAYS = 7;

export const forgetOldEntries = hourly('old prize entries', ({ db, now }) =>
  db
    .deleteFrom('prizeEntries')
    .where('created', '<', now - KEPT_DAYS * DAY)
    .where('state', '!=', 'open')
    .execute(),
);

/** An account has at most one. */
export const openEntryOf = (db: Db, uid: string): Promise<EntryRow | undefined> =>
  db.selectFrom('prizeEntries').selectAll().where('uid', '=', uid).where('state', '=', 'open').executeTakeFirst();

export async function openEntry(work: Work, entry: Pick<EntryRow, 'id' | 'uid' | 'key' | 'lo' | 'hi'>): Promise<void> {
  const { db, now } = work;
  const blank = { state: 'open', code: null, rid: null, raced: null, forfeit: 0 } as const;
  await db
    .insertInto('prizeEntries')
    .values({ ...entry, ...blank, created: now, renewed: now })
    .execute();
  const { id, uid } = entry;
  await addCredit(work, { uid, cause: `prize fee:${id}`, kind: 'prize_fee', amount: -FEE });
  await schedule(db, refundAbandoned, id, now + ABANDONED_AFTER);
}

export async function renewEntries(db: Db, uids: readonly string[], now: number): Promise<void> {
  await db
    .updateTable('prizeEntries')
    .set({ renewed: now })
    .where('uid', 'in', uids)
    .where('state', '=', 'open')
    .execute();
}

export const payBack = (work: Work, { id, uid }: Pick<EntryRow, 'id' | 'uid'>): Promise<boolean> =>
  addCredit(work, { uid, cause: `prize refund:${id}`, kind: 'prize_refund', amount: FEE });

/** Gives the fee back, unless a race has taken the entry. */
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
    if (due > now) await schedule(db, refundAbandoned, id, due);
    else await refund(work, id);
  },
};
