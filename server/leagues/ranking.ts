/** The places of a week. */

import type { Db } from '../frame/database/tables';
import type { Settings } from '../frame/settings';

const ranked = (db: Db, { staffUids }: Settings, week: number) =>
  db
    .selectFrom('leagueWeeks')
    .where('week', '=', week)
    // Staff have no place.
    .$if(staffUids.length > 0, (rows) => rows.where('leagueWeeks.uid', 'not in', staffUids));

/** The first of them. Of two with equal points, it is who had them first. */
export const bestOf = (db: Db, settings: Settings, week: number, most: number) =>
  ranked(db, settings, week)
    .innerJoin('accounts', 'accounts.uid', 'leagueWeeks.uid')
    .select(['leagueWeeks.uid as uid', 'nick', 'pts', 'car', 'cars'])
    .orderBy('pts', 'desc')
    .orderBy('reached')
    .orderBy('leagueWeeks.uid')
    .limit(most)
    .execute();

/** How many have each number of points. */
export const pointCounts = (db: Db, settings: Settings, week: number) =>
  ranked(db, settings, week)
    .select(({ fn }) => ['pts as score', fn.countAll().as('count')])
    .groupBy('pts')
    .execute();
