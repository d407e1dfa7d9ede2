/** The prizes of a week: a gift in the inbox, which nobody who lets it lie loses. */

import { weekStart } from '../../src/rules/day';
import type { WeekAward } from '../../src/rules/wire/leagues';
import { addCredit } from '../coins/credits';
import { DAY, MINUTE } from '../frame/clock';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import { schedule } from '../frame/jobs';
import type { Job, Work } from '../frame/service';
import { prizeLetter } from '../inbox/letters';
import { giftCause, sendNotice } from '../inbox/notices';
import { LONGEST_RACE } from '../rooms/race/deadlines';
import { bestOf } from './ranking';

/** Coins by place. The rules say that places 4 to 6 get the same, and places 7 to 10. */
export const PRIZES = [50_000, 30_000, 20_000, 10_000, 10_000, 10_000, 5000, 5000, 5000, 5000];
const WEEK = 7 * DAY;
/** By then the last races of a week have been settled. */
const SETTLED_BY = LONGEST_RACE + MINUTE;
const GIFT_WAITS = 3 * DAY;

export const isSettling = (now: number): boolean => now < weekStart(now) + SETTLED_BY;

/** Pays whoever has not taken his gift. Both ways have the same cause, so the coins come once. */
export const payAward: Job = {
  kind: 'league award',
  async run(work, key) {
    const [uid, week] = key.split(' ');
    const award = await work.db
      .selectFrom('leagueAwards')
      .selectAll()
      .where('uid', '=', uid)
      .where('week', '=', Number(week))
      .executeTakeFirst();
    if (award) await addCredit(work, { uid, cause: giftCause(award.gift), kind: 'lig', amount: award.amount });
  },
};

async function award(work: Work, week: number, uid: string, place: number): Promise<void> {
  const { db, now } = work;
  const amount = PRIZES[place - 1];
  const gift = await sendNotice(work, { uid, coins: amount, tr: prizeLetter(place) });
  await db.insertInto('leagueAwards').values({ week, uid, place, amount, gift }).execute();
  await schedule(db, payAward, `${uid} ${week}`, now + GIFT_WAITS);
}

/** After a stop that was longer than a week, it makes up for each one that was missed. */
export const endWeek: Job = {
  kind: 'league week',
  async run(work, _, due) {
    const ended = weekStart(due) - WEEK;
    const open = await work.db
      .selectFrom('races')
      .select('rid')
      .where('kind', '=', 'league')
      .where('settled', 'is', null)
      .where('started', '<', ended + WEEK)
      .executeTakeFirst();
    if (open) throw new Error('A race of the week is still to be settled.');
    const best = await bestOf(work.db, work.settings, ended, PRIZES.length);
    for (const [index, { uid, pts }] of best.entries()) if (pts > 0) await award(work, ended, uid, index + 1);
  },
  next: (due) => weekStart(due) + WEEK + SETTLED_BY,
};

const awardIn = prepared((db, { uid, week }: { uid: string; week: number }) =>
  db.selectFrom('leagueAwards').selectAll().where('uid', '=', uid).where('week', '=', week),
);

/** The player's prize of the last week, if any. */
export async function awardsOf(db: Db, uid: string, now: number): Promise<WeekAward[]> {
  const [row] = await awardIn(db, { uid, week: weekStart(now) - WEEK });
  if (!row) return [];
  const credit = await db
    .selectFrom('credits')
    .select('rev')
    .where('uid', '=', uid)
    .where('cause', '=', giftCause(row.gift))
    .executeTakeFirst();
  // In between, the next save brings the coins.
  const taken = credit ? (credit.rev ? 1 : undefined) : 0;
  return [{ status: 'paid', amount: row.amount, taken }];
}
