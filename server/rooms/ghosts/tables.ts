/** Recorded drag runs ("ghosts"), and the boards of their times. */

import type { GhostBody } from '../../../src/rules/wire/rooms';
import { createTable } from '../../frame/database/columns';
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
