/** The races and what became of each racer. Money follows from these rows alone. */

import { sql } from 'kysely';
import type { RaceMode } from '../../../src/rules/wire/rooms';
import { DAY } from '../../frame/clock';
import { createTable } from '../../frame/database/columns';
import { deleteSome } from '../../frame/database/portions';
import type { Db, Migration } from '../../frame/database/tables';
import { hourly } from '../../frame/jobs';
import type { Verdict } from './driver';

export interface RaceKey {
  code: string;
  rid: string;
}

export interface RaceRow extends RaceKey {
  /** Who arranged it, and so how it is settled. "Unranked": a league race beyond what a pair's day allows. */
  kind: 'room' | 'league' | 'unranked' | 'prize';
  mode: RaceMode;
  dist: number;
  /** The best of three or the tournament that it belongs to, and its leg in a tournament. */
  series: string | null;
  leg: number | null;
  started: number;
  settled: number | null;
}

export interface ResultRow extends RaceKey {
  uid: string;
  state: 'racing' | Verdict['state'];
  /** Seconds with the penalty; the gate that put him out. */
  time: number | null;
  foul: 0 | 1;
  gate: number | null;
  started: number;
  /** How many were still racing after him. */
  after: number | null;
  /** His game has sent its result; it has heard of the pay. */
  posted: 0 | 1;
  told: 0 | 1;
  won: 0 | 1;
  amount: number;
  bonus: number;
  /** The race's kind, if the server has brought its racers together. */
  arranged: Exclude<RaceRow['kind'], 'room'> | null;
  /** A league win over an account of that day: 1, or 2 if it was one too many to score. */
  overNewcomer: 0 | 1 | 2;
}

declare module '../../frame/database/tables' {
  interface Tables {
    races: RaceRow;
    results: ResultRow;
  }
}

export const createRaces: Migration = async (db) => {
  await createTable(
    db,
    'races',
    {
      code: 'text',
      rid: 'text',
      kind: 'text',
      mode: 'text',
      dist: 'whole',
      series: 'text?',
      leg: 'whole?',
      started: 'whole',
      settled: 'whole?',
    },
    { key: ['code', 'rid'], indexes: [['series'], ['started']] },
  );
  await createTable(
    db,
    'results',
    {
      uid: 'account',
      code: 'text',
      rid: 'text',
      started: 'whole',
      state: 'text',
      time: 'real?',
      foul: 'whole',
      gate: 'whole?',
      after: 'whole?',
      posted: 'whole',
      told: 'whole',
      won: 'whole',
      amount: 'whole',
      bonus: 'whole',
    },
    { key: ['uid', 'code', 'rid'], indexes: [['code', 'rid'], ['started']] },
  );
};

export const noteNewcomers: Migration = (db) =>
  db.schema
    .alterTable('results')
    .addColumn('overNewcomer', 'bigint', (column) => column.notNull().defaultTo(0))
    .execute();

export const indexDays: Migration = async (db) => {
  await db.schema
    .createIndex('results_paid_by_uid_started')
    .on('results')
    .columns(['uid', 'started'])
    .where(sql.ref('amount'), '>', 0)
    .execute();
  await db.schema.alterTable('results').addColumn('arranged', 'text').execute();
  await sql`
    update results set arranged = (select kind from races where races.code = results.code and races.rid = results.rid)
    where (code, rid) in (select code, rid from races where kind != 'room')`.execute(db);
  await db.schema
    .createIndex('results_arranged_by_uid_started')
    .on('results')
    .columns(['uid', 'started'])
    .where(sql.ref('arranged'), 'is not', null)
    .execute();
};

/** The privacy page promises this. */
const RACE_KEPT_DAYS = 7;

/** Whether the race of a table's row is no longer on record. */
export const raceIsGone = (table: 'results' | 'prizeEntries') =>
  sql`not exists (select 1 from races where code = ${sql.ref(`${table}.code`)} and rid = ${sql.ref(`${table}.rid`)})`;

/** After a long stop the last ones are still to be settled, and stay until then. */
export const forgetOldRaces = hourly('old races', async ({ db, now }) => {
  const old = sql`started < ${now - RACE_KEPT_DAYS * DAY}`;
  const races = await deleteSome(db, 'races', sql`${old} and settled is not null`);
  return races + (await deleteSome(db, 'results', sql`${old} and ${raceIsGone('results')}`));
});

const UNDECIDED: Omit<ResultRow, keyof RaceKey | 'uid' | 'started' | 'arranged'> = {
  state: 'racing',
  ...{ time: null, foul: 0, gate: null, after: null, posted: 0, told: 0, won: 0, amount: 0, bonus: 0, overNewcomer: 0 },
};

/** False when the room has had a race of this id. */
export async function storeRace(db: Db, race: RaceRow, uids: readonly string[]): Promise<boolean> {
  const stored = await db
    .insertInto('races')
    .values(race)
    .onConflict((conflict) => conflict.doNothing())
    .returning('rid')
    .executeTakeFirst();
  if (!stored) return false;
  const { code, rid, started, kind } = race;
  const arranged = kind === 'room' ? null : kind;
  const rows = uids.map((uid): ResultRow => ({ ...UNDECIDED, uid, code, rid, started, arranged }));
  await db.insertInto('results').values(rows).execute();
  return true;
}

/** The race, which no other transaction changes until this one ends. */
export const lockRace = (db: Db, { code, rid }: RaceKey): Promise<RaceRow | undefined> =>
  db
    .updateTable('races')
    .set(({ ref }) => ({ settled: ref('settled') }))
    .where('code', '=', code)
    .where('rid', '=', rid)
    .returningAll()
    .executeTakeFirst();

export const resultsOf = (db: Db, { code, rid }: RaceKey): Promise<ResultRow[]> =>
  db.selectFrom('results').selectAll().where('code', '=', code).where('rid', '=', rid).execute();

export const resultOf = (db: Db, uid: string, { code, rid }: RaceKey): Promise<ResultRow | undefined> =>
  db
    .selectFrom('results')
    .selectAll()
    .where('uid', '=', uid)
    .where('code', '=', code)
    .where('rid', '=', rid)
    .executeTakeFirst();

export async function changeResult(db: Db, { uid, code, rid }: RaceKey & { uid: string }, changes: Partial<ResultRow>) {
  await db
    .updateTable('results')
    .set(changes)
    .where('uid', '=', uid)
    .where('code', '=', code)
    .where('rid', '=', rid)
    .execute();
}
