import { DAY } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import type { Migration } from '../frame/database/tables';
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

export async function dropOldReports({ db, now }: Work): Promise<void> {
  await db
    .deleteFrom('reports')
    .where('kind', 'in', ['events', 'performance', 'gate'])
    .where('at', '<', now - REPORT_DAYS * DAY)
    .execute();
}
