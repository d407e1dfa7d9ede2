/** What a league race brings: points for its week, and coins. */

import { addCredit } from '../coins/credits';
import type { Work } from '../frame/service';
import { changeResult, type RaceRow, type ResultRow } from '../rooms/race/tables';
import { addToCareer } from './career';
import { isVoid, outcomeOf } from './judgement';
import { enterScore } from './scores';

export const MATCH_COINS = { WIN: 750, LOSS: 250 };

export async function settleLeagueRace(work: Work, race: RaceRow, results: ResultRow[]): Promise<void> {
  const { db } = work;
  const counts = race.kind === 'league' && !isVoid(results);
  // Always in the same order, or two races at once could wait for each other.
  for (const result of [...results].sort((a, b) => (a.uid < b.uid ? -1 : 1))) {
    const { uid, code, rid, state } = result;
    const outcome = outcomeOf(results, uid);
    const finished = state === 'finished';
    const won = outcome === 'win';
    const earned = won ? MATCH_COINS.WIN : finished ? MATCH_COINS.LOSS : 0;
    const amount = counts ? earned : 0;
    await changeResult(db, result, { state, won: won ? 1 : 0, amount });
    if (counts) await enterScore(work, race.started, { uid, outcome, finished });
    if (amount) await addToCareer(db, uid, won);
    if (amount) await addCredit(work, { uid, cause: `race:${code}:${rid}`, kind: 'race', amount });
  }
}
