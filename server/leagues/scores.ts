/** Entering a league race into its week. */

import { finite, own, parseRecord } from '../../src/core/json';
import { weekStart } from '../../src/rules/day';
import type { Work } from '../frame/service';
import type { ResultRow } from '../rooms/race/tables';
import { storedSave } from '../saves/tables';
import type { Outcome } from './judgement';
import type { WeekScoreRow } from './tables';

/**
 * A win is worth more than two losses cost: one win and two losses, none of them cut off at zero,
 * leave 5 - 2 - 2 = 1.
 */
export const POINTS: Record<Outcome, number> = { win: 5, draw: 0, loss: -2 };

/**
 * A race without an outcome brings nothing, and neither does a win marked 2, which is beyond the
 * day's allowance over new accounts. Marks 0 and 1 score in full. Losses are marked 0 when
 * settled, so they keep their cost.
 */
export const pointsFor = (outcome: Outcome | undefined, { overNewcomer }: Pick<ResultRow, 'overNewcomer'>): number =>
  outcome && overNewcomer < 2 ? POINTS[outcome] : 0;

/**
 * The week's row before its first race. With reached at 0, that race sets the time even if it
 * gains no points.
 */
const EMPTY: Omit<WeekScoreRow, 'uid' | 'week'> = {
  ...{ pts: 0, wins: 0, losses: 0, draws: 0, dnf: 0, races: 0 },
  ...{ car: '', cars: '{}', reached: 0 },
};

interface Score {
  uid: string;
  /** Undefined if nobody has finished. */
  outcome: Outcome | undefined;
  /**
   * If false, the race is added to dnf, whatever its outcome.
   */
  finished: boolean;
  points: number;
}

/** A race counts for the week in which it started. */
export async function enterScore(
  { db, now }: Work,
  started: number,
  { uid, outcome, finished, points }: Score,
): Promise<void> {
  const week = weekStart(started);
  // The row must exist before the update below can count on it. If it is already there, its scores
  // stay as they are.
  await db
    .insertInto('leagueWeeks')
    .values({ ...EMPTY, uid, week })
    .onConflict((conflict) => conflict.doNothing())
    .execute();
  // From here on no other race of this player can change the row.
  const row = await db
    .updateTable('leagueWeeks')
    .set((before) => ({ races: before('races', '+', 1) }))
    .where('uid', '=', uid)
    .where('week', '=', week)
    .returningAll()
    .executeTakeFirstOrThrow();
  // Points stop at zero: a loss at 1 point gives 0, not -1, and the next win then gives 5.
  const pts = Math.max(0, row.pts + points);
  const car = (await storedSave(db, uid))?.car ?? '';
  const cars = parseRecord(row.cars);
  await db
    .updateTable('leagueWeeks')
    .set({
      pts,
      wins: row.wins + Number(outcome === 'win'),
      losses: row.losses + Number(outcome === 'loss'),
      draws: row.draws + Number(outcome === 'draw'),
      dnf: row.dnf + Number(!finished),
      car,
      cars: JSON.stringify({ ...cars, [car]: finite(own(cars, car)) + 1 }),
      reached: pts > row.pts || !row.reached ? now : row.reached,
    })
    .where('uid', '=', uid)
    .where('week', '=', week)
    .execute();
}
