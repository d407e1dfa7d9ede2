/** Places, as every game works them out too. */

import { SERIES_WINS, TOUR_DISTS, TOUR_PTS } from '../../../src/rules/netRaces';
import type { ResultRow } from './tables';

/** The fields that decide. */
type Placed = Pick<ResultRow, 'uid' | 'state' | 'time' | 'gate' | 'after'>;

const later = (a: Placed, b: Placed): number => (a.after ?? 0) - (b.after ?? 0);

/** First the finishers by their times, then the eliminated, the last one out first. Who has left has no place. */
export function ranking<Row extends Placed>(results: readonly Row[]): Row[] {
  const finished = results.filter(({ state }) => state === 'finished');
  const out = results.filter(({ state }) => state === 'out');
  return [...finished.sort((a, b) => (a.time ?? 0) - (b.time ?? 0) || later(b, a)), ...out.sort(later)];
}

/** If nobody has finished, it is who came through most gates. */
export function winnerOf(results: readonly Placed[]): string | undefined {
  const [first, ...rest] = ranking(results);
  if (!first || first.state === 'finished') return first?.uid;
  return rest.reduce((best, row) => ((row.gate ?? 0) > (best.gate ?? 0) ? row : best), first).uid;
}

/** Who has won a best of three, given the winners of its races. */
export const seriesWinner = (winners: readonly (string | undefined)[]): string | undefined =>
  winners.find((uid) => uid && winners.filter((other) => other === uid).length >= SERIES_WINS);

/** Who has won a tournament, given the results of its legs; of two with equal points, who was better in the first. */
export function tournamentWinner(legs: readonly (readonly Placed[])[]): string | undefined {
  if (legs.length < TOUR_DISTS.length) return undefined;
  const points = new Map<string, number>();
  for (const leg of legs)
    for (const [place, { uid }] of ranking(leg).entries())
      points.set(uid, (points.get(uid) ?? 0) + (TOUR_PTS[place] ?? 1));
  const most = Math.max(...points.values());
  return [...points].find(([, sum]) => sum === most)?.[0];
}
