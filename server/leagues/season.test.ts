/** Three weeks of the league, judged by its races alone. Set `SEASON_PLAYERS` for a larger one. */

import { expect, test, vi } from 'vitest';
import { weekStart } from '../../src/rules/day';
import { DAY, MINUTE } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import { LONGEST_RACE } from '../rooms/race/deadlines';
import { openSeason } from '../testing/season';
import { onSeveralMachines } from '../testing/stores';
import { PRIZES } from './awards';

const PLAYERS = Number(process.env.SEASON_PLAYERS ?? 12);
const PATIENCE = { timeout: 30_000, interval: 200 };

interface Tally {
  pts: number;
  reached: number;
}

/** The points of a week, from nothing but what each racer has driven. */
async function tallied(db: Db, week: number): Promise<Map<string, Tally>> {
  const races = await db
    .selectFrom('races')
    .selectAll()
    .where('kind', '=', 'league')
    .where('started', '>=', week)
    .where('started', '<', week + 7 * DAY)
    .orderBy('settled')
    .execute();
  const tallies = new Map<string, Tally>();
  for (const { code, rid, settled } of races) {
    const results = await db
      .selectFrom('results')
      .selectAll()
      .where('code', '=', code)
      .where('rid', '=', rid)
      .execute();
    const [one, other] = results.map(({ uid, time }) => ({ uid, time: time ?? Infinity }));
    if (results.every(({ after }) => after === null)) continue;
    for (const [own, rival] of [
      [one, other],
      [other, one],
    ]) {
      const { pts, reached } = tallies.get(own.uid) ?? { pts: 0, reached: 0 };
      const gain = own.time < rival.time ? 5 : own.time > rival.time ? -2 : 0;
      const now = Math.max(0, pts + gain);
      tallies.set(own.uid, { pts: now, reached: now > pts || !reached ? (settled ?? 0) : reached });
    }
  }
  return tallies;
}

test.runIf(onSeveralMachines())('a season, with processes dying in it, ends as its races say', async () => {
  const { db, pass, round, now } = await openSeason(PLAYERS);
  let raced = 0;
  for (let week = 0; week < 3; week++) {
    const starts = weekStart(now());
    raced += await round(week === 2 ? { kill: 0 } : {});
    await pass(DAY / 4);
    if (week === 1) raced += await round({ kill: 1 });
    const expected = await tallied(db, starts);
    const rows = await db.selectFrom('leagueWeeks').selectAll().where('week', '=', starts).execute();
    expect(new Map(rows.map(({ uid, pts }) => [uid, pts]))).toEqual(
      new Map([...expected].map(([uid, { pts }]) => [uid, pts])),
    );

    await pass(starts + 7 * DAY + LONGEST_RACE + 2 * MINUTE - now());
    const best = [...expected]
      .filter(([, { pts }]) => pts > 0)
      .sort(([a, one], [b, other]) => other.pts - one.pts || one.reached - other.reached || (a < b ? -1 : 1))
      .map(([uid], place) => ({ uid, amount: PRIZES[place] }));
    const awards = db.selectFrom('leagueAwards').select(['uid', 'amount']).where('week', '=', starts).orderBy('place');
    await vi.waitFor(async () => expect(await awards.execute()).toEqual(best.slice(0, PRIZES.length)), PATIENCE);
  }
  // Most find a race in each round, whatever dies.
  expect(raced).toBeGreaterThan(3 * PLAYERS);

  await pass(4 * DAY);
  const awards = await db.selectFrom('leagueAwards').select(['uid', 'amount', 'gift']).execute();
  const credits = db.selectFrom('credits').select(['uid', 'amount', 'cause']).where('kind', '=', 'lig');
  const paid = awards.map(({ gift, ...award }) => `${award.uid} ${award.amount} gift:${gift}`).sort();
  await vi.waitFor(
    async () =>
      expect((await credits.execute()).map(({ uid, amount, cause }) => `${uid} ${amount} ${cause}`).sort()).toEqual(
        paid,
      ),
    PATIENCE,
  );
});
