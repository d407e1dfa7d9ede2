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
export async function pointCounts(db: Db, { staffUids }: Settings, week: number) {
  const rows = db.selectFrom('leagueWeeks').where('week', '=', week);
  const counts = await rows
    .select(({ fn }) => ['pts as score', fn.countAll().as('count')])
    .groupBy('pts')
    .execute();
  if (staffUids.length === 0) return counts;
  // The index has no accounts: to leave out the staff in the query would read every row of the table.
  const staff = await rows.select('pts').where('uid', 'in', staffUids).execute();
  return counts.map(({ score, count }) => ({
    score,
    count: Number(count) - staff.filter(({ pts }) => pts === score).length,
  }));
}
