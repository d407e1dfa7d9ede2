/** What a race between friends pays. */

import { sql } from 'kysely';
import { dayStart } from '../../../src/rules/day';
import { addCredit } from '../../coins/credits';
import type { Db } from '../../frame/database/tables';
import type { Work } from '../../frame/service';
import { addToCareer } from '../../leagues/career';
import { winnerOf } from './ranking';
import { championOf } from './series';
import { changeResult, type RaceRow, type ResultRow } from './tables';

/** Coins. Beside them, a level of the career pays 500 to 11,000. */
const PAY = { win: 1000, finish: 400, series: 1000, tournament: 2000 };
/** Two accounts are paid for so many races against each other in a day. */
const PAID_PER_PAIR = 10;
/** Of a day's paid races only the latest are looked through. Hardly anybody has more, but a script could have thousands. */
const MOST_LOOKED_AT = 200;

/** Only where the query itself says so can the databases use the index over what was paid. */
const NOTHING = sql.lit(0);

/** Whether there is a rival among these accounts against whom he has not been paid that often today. */
async function mayBePaid(db: Db, uid: string, uids: string[], now: number): Promise<boolean> {
  const paid = db
    .selectFrom('results')
    .select(['code', 'rid'])
    .where('uid', '=', uid)
    .where('amount', '>', NOTHING)
    .where('started', '>=', dayStart(now))
    .orderBy('started', 'desc')
    .limit(MOST_LOOKED_AT);
  const usedUp = await db
    .selectFrom(paid.as('own'))
    .innerJoin('results as rival', (join) =>
      join.onRef('own.code', '=', 'rival.code').onRef('own.rid', '=', 'rival.rid'),
    )
    .select('rival.uid')
    .where('rival.uid', 'in', uids)
    .where('rival.uid', '!=', uid)
    .groupBy('rival.uid')
    .having(({ fn }) => fn.countAll(), '>=', PAID_PER_PAIR)
    .execute();
  // Nobody has raced alone: if no rival is left here, he has deleted his account since.
  return usedUp.length < Math.max(uids.length - 1, 1);
}

export async function payRacers(work: Work, race: RaceRow, results: ResultRow[]): Promise<void> {
  const { db, now } = work;
  const winner = winnerOf(results);
  const champion = await championOf(db, race);
  const prize = race.leg === null ? PAY.series : PAY.tournament;
  const uids = results.map(({ uid }) => uid);

  for (const result of results) {
    const { uid, code, rid, state } = result;
    const won = uid === winner;
    const earned = won ? PAY.win : state === 'finished' ? PAY.finish : 0;
    const amount = earned && (await mayBePaid(db, uid, uids, now)) ? earned : 0;
    const bonus = amount && uid === champion ? prize : 0;
    await changeResult(db, result, { state, won: won ? 1 : 0, amount, bonus });
    if (amount) await addToCareer(db, uid, won);
    if (amount) await addCredit(work, { uid, cause: `race:${code}:${rid}`, kind: 'race', amount: amount + bonus });
  }
}
