/** Taking in a recorded run. */

import { sql } from 'kysely';
import { parseRecord } from '../../../src/core/json';
import { isKnownCar } from '../../../src/rules/carTables';
import { weekStart } from '../../../src/rules/day';
import { ghostCross, SAMPLE_S } from '../../../src/rules/ghostTrace';
import { fastestAt } from '../../../src/rules/pace';
import { savedScore, zqrOf } from '../../../src/rules/rating';
import type { Ok } from '../../../src/rules/wire/common';
import { GhostBody } from '../../../src/rules/wire/rooms';
import { deleteSome } from '../../frame/database/portions';
import type { Db } from '../../frame/database/tables';
import { hourly } from '../../frame/jobs';
import { takeSpace } from '../../frame/limits';
import { Refusal } from '../../frame/refusal';
import { playerRoute } from '../../frame/routes';
import { sizeOf } from '../../saves/sizes';
import { storedSave } from '../../saves/tables';
import { garageOf } from '../members';
import type { GhostTimeRow } from './tables';

const TIME_TOLERANCE = 0.2;
/** What rounding to 0.1 m and a changed speed within a sample can add to a speed, m/s. */
const SPEED_TOLERANCE = 3;
/** What a car that sets off just before the line can gain within a sample, m. */
const SPARE_METRES = 1;
/** Some back up before green, and cross the line rolling: as if they had set off so many metres earlier. */
const RUN_UP = 5;

/** The game records up to the line: the next sample would lie behind it. Any other run would stand there when raced. */
function hasArrived({ trace, dist }: GhostBody): boolean {
  const [before, last] = trace.slice(-2);
  return last + 2 * (last - before) + SPARE_METRES >= dist;
}

/** Whether a car can have driven like this. */
function isBelievable(run: GhostBody): boolean {
  const { trace, car, dist, time } = run;
  if (!isKnownCar(car) || !hasArrived(run) || trace[0] > SPEED_TOLERANCE) return false;
  if (Math.abs(ghostCross(trace, dist) - time) > TIME_TOLERANCE) return false;
  let lowest = 0;
  return trace.every((metres, sample) => {
    lowest = Math.min(lowest, metres);
    const speed = sample ? (metres - trace[sample - 1]) / SAMPLE_S : 0;
    return speed <= fastestAt(car, metres - lowest + RUN_UP) + SPEED_TOLERANCE;
  });
}

/** Enters a time on a board, unless the account has a better one there. */
async function enterTime(db: Db, row: GhostTimeRow): Promise<void> {
  await db
    .insertInto('ghostTimes')
    .values(row)
    .onConflict((conflict) =>
      conflict
        .columns(['uid', 'dist', 'board', 'week'])
        .doUpdateSet({ time: row.time, car: row.car })
        .where('ghostTimes.time', '>', row.time),
    )
    .execute();
}

export const upload = playerRoute({
  method: 'POST',
  path: 'mp/ghost',
  body: GhostBody,
  perMinute: 30,
  bytesOf: sizeOf,
  async handle(call): Promise<Ok> {
    const { db, now, player, body } = call;
    const { uid } = player;
    const { dist, time, car, cfg, trace } = body;
    if (!isBelievable(body)) throw new Refusal(400, 'trace');
    if (!(await garageOf(db, uid)).owns(car)) throw new Refusal(409, 'car');
    await takeSpace(call, 1);
    const zqr = zqrOf(savedScore(parseRecord((await storedSave(db, uid))?.save), car));
    const run = { time, zqr, at: now, cfg, trace: JSON.stringify(trace) };
    await db
      .insertInto('ghosts')
      .values({ uid, dist, car, ...run })
      .onConflict((conflict) =>
        conflict.columns(['uid', 'dist', 'car']).doUpdateSet(run).where('ghosts.time', '>', time),
      )
      .execute();
    for (const week of [0, weekStart(now)])
      for (const board of ['all', car]) await enterTime(db, { uid, dist, board, week, car, time });
    return { ok: 1 };
  },
});

/** Last week's boards are shown nowhere. */
export const forgetOldBoards = hourly('old ghost boards', ({ db, now }) =>
  deleteSome(db, 'ghostTimes', sql`week > 0 and week < ${weekStart(now)}`),
);
