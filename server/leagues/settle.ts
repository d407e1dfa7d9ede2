/** What a league race brings: points for its week, and coins. */

import { dayStart } from '../../src/rules/day';
import { accountOf } from '../accounts/records';
import { addCredit } from '../coins/credits';
import { DAY } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import type { Work } from '../frame/service';
import { changeResult, type RaceRow, type ResultRow } from '../rooms/race/tables';
import { addToCareer } from './career';
import { isVoid, outcomeOf } from './judgement';
import { enterScore, pointsFor } from './scores';

export const MATCH_COINS = { WIN: 750, LOSS: 250 };

/** An account younger than this costs nothing to make. */
const NEW_FOR = DAY;
/** So many of a day's wins over such accounts score. */
const MOST_OVER_NEWCOMERS = 5;

/** Whoever has been deleted meanwhile counts as new. */
async function winOverNewcomer(db: Db, { started }: RaceRow, uid: string, rival = ''): Promise<0 | 1 | 2> {
  if (((await accountOf(db, rival))?.created ?? started) <= started - NEW_FOR) return 0;
  const { count } = await db
    .selectFrom('results')
    .select(({ fn }) => fn.countAll().as('count'))
    .where('uid', '=', uid)
    .where('arranged', '=', 'league')
    .where('started', '>=', dayStart(started))
    .where('overNewcomer', '=', 1)
    .executeTakeFirstOrThrow();
  return Number(count) < MOST_OVER_NEWCOMERS ? 1 : 2;
}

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
    const rival = results.find((other) => other.uid !== uid)?.uid;
    const overNewcomer = counts && won ? await winOverNewcomer(db, race, uid, rival) : 0;
    await changeResult(db, result, { state, won: won ? 1 : 0, amount, overNewcomer });
    const points = pointsFor(outcome, { overNewcomer });
    if (counts) await enterScore(work, race.started, { uid, outcome, finished, points });
    if (amount) await addToCareer(db, uid, won);
    if (amount) await addCredit(work, { uid, cause: `race:${code}:${rid}`, kind: 'race', amount });
  }
}
