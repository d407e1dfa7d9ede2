/** Series and tournaments: the races that belong together, and who has won them. */

import type { RoomMessage } from '../../../src/rules/wire/rooms';
import type { Db } from '../../frame/database/tables';
import { seriesWinner, tournamentWinner, winnerOf } from './ranking';
import { type RaceRow, type ResultRow, resultsOf } from './tables';

/** What a race belongs to. `leg` is a tournament's; a best of three has none. */
export type Series = Pick<RaceRow, 'series' | 'leg'>;

/** After so many races that nobody has won, a best of three is over. */
const MOST_WITHOUT_WINNER = 10;

/** The results of its races so far. */
async function resultsIn(db: Db, series: string): Promise<ResultRow[][]> {
  const races = await db.selectFrom('races').selectAll().where('series', '=', series).orderBy('started').execute();
  const results: ResultRow[][] = [];
  for (const race of races) results.push(await resultsOf(db, race));
  return results;
}

export async function championOf(db: Db, { series, leg }: Series): Promise<string | undefined> {
  if (!series) return undefined;
  const results = await resultsIn(db, series);
  return leg === null ? seriesWinner(results.map(winnerOf)) : tournamentWinner(results);
}

/** Whether a best of three wants another race. */
async function isUndecided(db: Db, series: string): Promise<boolean> {
  const winners = (await resultsIn(db, series)).map(winnerOf);
  return !seriesWinner(winners) && winners.filter((uid) => !uid).length < MOST_WITHOUT_WINNER;
}

/** To what the next race belongs, given the one before: it may go on with that one's series, or begin another. */
export async function seriesOf(
  db: Db,
  before: Series | null,
  { rid, bo3, tour, leg = 0 }: RoomMessage<'start'>,
  code: string,
): Promise<Series> {
  const begun = `${code} ${rid}`;
  if (tour) return { series: leg > 0 && before?.leg === leg - 1 ? before.series : begun, leg };
  if (!bo3) return { series: null, leg: null };
  const goesOn = before?.series && before.leg === null && (await isUndecided(db, before.series));
  return { series: goesOn ? before.series : begun, leg: null };
}
