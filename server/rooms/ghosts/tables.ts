/** Recorded drag runs ("ghosts"), and the boards of their times. */

import { sql } from 'kysely';
import type { GhostBody } from '../../../src/rules/wire/rooms';
import { createTable } from '../../frame/database/columns';
import { isSqlite } from '../../frame/database/open';
import type { Migration } from '../../frame/database/tables';

/** An account's best run with a car over a distance. */
export interface GhostRow extends Omit<GhostBody, 'trace' | 'dist'> {
  uid: string;
  dist: number;
  /** The car's rating then. */
  zqr: number;
  at: number;
  /** JSON. */
  trace: string;
}

/** An account's best time on one board: of a distance, a car or `all`, and a week's beginning or 0 for all time. */
export interface GhostTimeRow {
  uid: string;
  dist: number;
  board: string;
  week: number;
  car: string;
  time: number;
}

declare module '../../frame/database/tables' {
  interface Tables {
    ghosts: GhostRow;
    ghostTimes: GhostTimeRow;
  }
}

export const createGhosts: Migration = async (db) => {
  await createTable(
    db,
    'ghosts',
    {
      uid: 'account',
      dist: 'whole',
      car: 'text',
      time: 'real',
      zqr: 'whole',
      at: 'whole',
      cfg: 'text',
      trace: 'text',
    },
    { key: ['uid', 'dist', 'car'], indexes: [['dist', 'zqr']] },
  );
  await createTable(
    db,
    'ghostTimes',
    { uid: 'account', dist: 'whole', board: 'text', week: 'whole', car: 'text', time: 'real' },
    { key: ['uid', 'dist', 'board', 'week'], indexes: [['dist', 'board', 'week', 'time'], ['week']] },
  );
};

/** By the end of an account's id, which is chance, one of many runs with the same rating is drawn. */
export const LOT = sql<string>`substr(ghosts.uid, 9)`;
export const LOT_SIGNS = 6;

export const indexLots: Migration = async (db) => {
  await sql`create index "ghosts_by_dist_zqr_lot" on ghosts (dist, zqr, substr(uid, 9))`.execute(db);
  await db.schema.dropIndex('ghosts_by_dist_zqr').execute();
};

/** Once, a run that stands still was taken for one that had arrived. */
export const dropUnfinished: Migration = async (db) => {
  const metres = isSqlite(db) ? sql`trace` : sql`trace::json`;
  const [before, last] = [-2, -1].map((sample) => sql`cast(${metres} ->> ${sql.lit(sample)} as real)`);
  await sql`delete from ghosts where ${last} + 2 * (${last} - ${before}) + 1 < dist`.execute(db);
  await sql`
    delete from "ghostTimes" where not exists (
      select 1 from ghosts where ghosts.uid = "ghostTimes".uid and ghosts.dist = "ghostTimes".dist
      and ghosts.car = "ghostTimes".car)`.execute(db);
};
