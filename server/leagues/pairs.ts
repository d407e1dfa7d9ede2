/** How often two players have met today in races that the server arranged. */

import { dayStart } from '../../src/rules/day';
import type { Db } from '../frame/database/tables';
import type { Match } from '../rooms/record';

/** So many of a day's races between the same two count. Then they are not brought together again. */
export const MOST_A_DAY: Record<Match['kind'], number> = { league: 5, prize: 3 };

export async function haveMetEnough(
  db: Db,
  kind: Match['kind'],
  [one, other]: string[],
  now: number,
): Promise<boolean> {
  const { count } = await db
    .selectFrom('results as own')
    .innerJoin('results as rival', (join) =>
      join.onRef('own.code', '=', 'rival.code').onRef('own.rid', '=', 'rival.rid'),
    )
    .select(({ fn }) => fn.countAll().as('count'))
    .where('own.uid', '=', one)
    .where('rival.uid', '=', other)
    .where('own.arranged', '=', kind)
    .where('own.started', '>=', dayStart(now))
    // A race that has come to nothing does not count.
    .where((row) => row.or([row('own.after', 'is not', null), row('rival.after', 'is not', null)]))
    .executeTakeFirstOrThrow();
  return Number(count) >= MOST_A_DAY[kind];
}
