/** What players have reached: in each week of the league, and in all their races. */

import { sql } from 'kysely';
import { DAY } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import { deleteSome } from '../frame/database/portions';
import type { Migration } from '../frame/database/tables';
import { hourly } from '../frame/jobs';

export interface WeekScoreRow {
  /** The week by its beginning, ms. */
  week: number;
  uid: string;
  pts: number;
  wins: number;
  losses: number;
  draws: number;
  /** Races that he has not finished: most of them are among the losses too. */
  dnf: number;
  races: number;
  /** The car of the last race, and how often each was driven, as JSON. */
  car: string;
  cars: string;
  /** When the points were last gained. Of two with equal points, the earlier is before the other. */
  reached: number;
}

declare module '../frame/database/tables' {
  interface Tables {
    leagueWeeks: WeekScoreRow;
    /** All races that count against other players. */
    careers: { uid: string; wins: number; races: number; pts: number };
    /** The prizes of the weeks that are over. `gift` is the notice that brings them. */
    leagueAwards: { week: number; uid: string; place: number; amount: number; gift: number };
  }
}

export const createLeagues: Migration = async (db) => {
  await createTable(
    db,
    'leagueWeeks',
    {
      week: 'whole',
      uid: 'account',
      pts: 'whole',
      wins: 'whole',
      losses: 'whole',
      draws: 'whole',
      dnf: 'whole',
      races: 'whole',
      car: 'text',
      cars: 'text',
      reached: 'whole',
    },
    { key: ['uid', 'week'], indexes: [['week', 'pts', 'reached']] },
  );
  await createTable(
    db,
    'careers',
    { uid: 'account', wins: 'whole', races: 'whole', pts: 'whole' },
    { key: ['uid'], indexes: [['pts']] },
  );
  await createTable(
    db,
    'leagueAwards',
    { week: 'whole', uid: 'account', place: 'whole', amount: 'whole', gift: 'whole' },
    { key: ['uid', 'week'], indexes: [['week']] },
  );
};

const WEEK_KEPT_DAYS = 35;

export const forgetOldWeeks = hourly('old league weeks', async ({ db, now }) => {
  const old = sql`week < ${now - WEEK_KEPT_DAYS * DAY}`;
  return (await deleteSome(db, 'leagueWeeks', old)) + (await deleteSome(db, 'leagueAwards', old));
});
