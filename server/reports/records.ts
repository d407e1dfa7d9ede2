import { sql } from 'kysely';
import { DAY } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import { deleteSome } from '../frame/database/portions';
import type { Migration } from '../frame/database/tables';
import { hourly } from '../frame/jobs';
import { limit } from '../frame/limits';
import type { OpenCall } from '../frame/routes';
import type { Work } from '../frame/service';

export type ReportKind = 'events' | 'performance' | 'gate' | 'feedback';

declare module '../frame/database/tables' {
  interface Tables {
    /** `body` is a JSON text. */
    reports: { kind: ReportKind; uid: string | null; at: number; body: string };
  }
}

export const createReports: Migration = (db) =>
  createTable(
    db,
    'reports',
    { kind: 'text', uid: 'account?', at: 'whole', body: 'text' },
    {
      indexes: [
        ['uid', 'kind', 'at'],
        ['kind', 'at'],
      ],
    },
  );

/** Feedback stays for as long as its account. */
export const REPORT_DAYS = 30;

/** An id that belongs to no account, such as a deleted one's, is not kept. */
export async function storeReport(
  { db, now }: Work,
  kind: ReportKind,
  uid: string | null,
  report: object,
): Promise<void> {
  const account = db
    .selectFrom('accounts')
    .select('uid')
    .where('uid', '=', uid ?? '');
  await db
    .insertInto('reports')
    .values({ kind, uid: account, at: now, body: JSON.stringify(report) })
    .execute();
}

/**
 * What one address leaves here in a day without a login, besides its share of the records. A launch of the game leaves about
 * 3 kB, so a thousand players can have five a day each.
 */
const MOST_UNPROVED_BYTES = 2 ** 24;
/** What a row takes besides its report. */
const ROW_BYTES = 128;
/** As many reports a day as nobody's own game makes. Further ones are kept without the account, which anybody may name. */
const MOST_NAMING = 200;

async function isNamedEnough({ db, now }: Work, kind: ReportKind, uid: string): Promise<boolean> {
  const today = db.selectFrom('reports').select('at').where('uid', '=', uid).where('kind', '=', kind);
  const last = today.where('at', '>', now - DAY).offset(MOST_NAMING - 1);
  return (await last.limit(1).executeTakeFirst()) !== undefined;
}

/** Stores what has come without a login. */
export async function storeUnproved(
  call: OpenCall,
  kind: ReportKind,
  uid: string | null,
  report: object,
): Promise<void> {
  const bytes = ROW_BYTES + Buffer.byteLength(JSON.stringify(report));
  await limit(call.live, `reports:${call.address}`, MOST_UNPROVED_BYTES, DAY, 'rate', bytes);
  await storeReport(call, kind, uid && (await isNamedEnough(call, kind, uid)) ? null : uid, report);
}

export const forgetOldReports = hourly('old reports', ({ db, now }) =>
  deleteSome(db, 'reports', sql`kind in ('events', 'performance', 'gate') and at < ${now - REPORT_DAYS * DAY}`),
);
