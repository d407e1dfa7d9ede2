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

/** Only where the query itself says so can the databases use the index over what was paid. */
const NOTHING = sql.lit(0);

/** For each account, how many of today's races against each other one it was paid for. */
async function paidToday(db: Db, uids: string[], now: number): Promise<Map<string, number>> {
  const rows = await db
    .selectFrom('results as own')
    .innerJoin('results as rival', (join) =>
      join.onRef('own.code', '=', 'rival.code').onRef('own.rid', '=', 'rival.rid'),
    )
    .select(['own.uid as uid', 'rival.uid as rival'])
    .select(({ fn }) => fn.countAll().as('races'))
    .where('own.uid', 'in', uids)
    .where('rival.uid', 'in', uids)
    .where('own.amount', '>', NOTHING)
    .where('own.started', '>=', dayStart(now))
    .groupBy(['own.uid', 'rival.uid'])
    .execute();
  return new Map(rows.map(({ uid, rival, races }) => [`${uid} ${rival}`, Number(races)]));
}

export async function payRacers(work: Work, race: RaceRow, results: ResultRow[]): Promise<void> {
  const { db, now } = work;
  const winner = winnerOf(results);
  const champion = await championOf(db, race);
  const prize = race.leg === null ? PAY.series : PAY.tournament;
  const uids = results.map(({ uid }) => uid);
  const paid = await paidToday(db, uids, now);
  const mayBePaid = (uid: string) =>
    uids.some((rival) => rival !== uid && (paid.get(`${uid} ${rival}`) ?? 0) < PAID_PER_PAIR);

  for (const result of results) {
    const { uid, code, rid, state } = result;
    const won = uid === winner;
    const earned = won ? PAY.win : state === 'finished' ? PAY.finish : 0;
    const amount = mayBePaid(uid) ? earned : 0;
    const bonus = amount && uid === champion ? prize : 0;
    await changeResult(db, result, { state, won: won ? 1 : 0, amount, bonus });
    if (amount) await addToCareer(db, uid, won);
    if (amount) await addCredit(work, { uid, cause: `race:${code}:${rid}`, kind: 'race', amount: amount + bonus });
  }
}
