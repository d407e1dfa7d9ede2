/** Who has won a race of two. */

import type { JudgedRow } from '../../src/rules/wire/leagues';
import type { ResultRow } from '../rooms/race/tables';

export type Outcome = 'win' | 'draw' | 'loss';

const timeOf = ({ state, time }: ResultRow): number => (state === 'finished' && time !== null ? time : Infinity);

/** Undefined if nobody has finished. */
export function outcomeOf(results: readonly ResultRow[], uid: string): Outcome | undefined {
  const best = Math.min(...results.map(timeOf));
  const own = results.find((result) => result.uid === uid);
  if (best === Infinity || !own) return undefined;
  if (timeOf(own) > best) return 'loss';
  return results.filter((result) => timeOf(result) === best).length > 1 ? 'draw' : 'win';
}

/** Those whose race is over. */
export const judgedRows = (results: readonly ResultRow[]): JudgedRow[] =>
  results
    .filter(({ state }) => state !== 'racing')
    .map((result) => ({
      uid: result.uid,
      time: result.state === 'finished' ? result.time : null,
      foul: result.foul,
      cut: result.state !== 'finished' && outcomeOf(results, result.uid) === 'loss' ? 1 : 0,
    }));

/** A race whose process has died before any verdict counts for nobody. */
export const isVoid = (results: readonly ResultRow[]): boolean => results.every(({ after }) => after === null);
