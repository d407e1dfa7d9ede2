/** The login reward: one for each day in UTC, in cycles of seven days in a row. */

import { DAILY_COIN, DAILY_GEM } from '../../src/rules/loginReward';
import { DailyClaimBody, type DailyClaimReply, type DailyReply } from '../../src/rules/wire/rewards';
import { DAY } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import type { Migration } from '../frame/database/tables';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Service, Work } from '../frame/service';
import { dailyLetter } from '../inbox/letters';
import { sendNotice } from '../inbox/notices';

declare module '../frame/database/tables' {
  interface Tables {
    /** The last claim: its day since 1970, and the days claimed in its cycle with it. */
    daily: { uid: string; day: number; idx: number; cycles: number };
  }
}

/**
 * `uid` alone is the key, so an account has one row, which each later claim overwrites.
 */
const createDaily: Migration = (db) =>
  createTable(db, 'daily', { uid: 'account', day: 'whole', idx: 'whole', cycles: 'whole' }, { key: ['uid'] });

const CYCLE = DAILY_COIN.length;
const dayOf = (ms: number): number => Math.floor(ms / DAY);

/**
 * With `can` true, `idx` counts the days already claimed in the running cycle, from 0 to `CYCLE -
 * 1`, and `claim` builds on it. With `can` false it is the stored value, which may be `CYCLE`
 * itself.
 */
async function stateOf({ db, now }: Work, uid: string): Promise<DailyReply> {
  const last = await db.selectFrom('daily').selectAll().where('uid', '=', uid).executeTakeFirst();
  const { day = 0, idx = 0, cycles = 0 } = last ?? {};
  const today = dayOf(now);
  const next = (today + 1) * DAY;
  // Not only equality: if the clock has gone back behind the last claim, that day must not pay
  // again.
  if (day >= today) return { idx, can: false, cycles, next };
  // With a cycle of seven, a claim yesterday at 3 gives 3, and one at 7 gives 0, which begins the
  // next cycle. After a missed day it is 0 too, but `cycles` stays.
  return { idx: day === today - 1 ? idx % CYCLE : 0, can: true, cycles, next };
}

const state = playerRoute({ method: 'GET', path: 'daily', handle: (call) => stateOf(call, call.player.uid) });

/** It pays by a gift, which waits in the inbox if this answer is lost. */
const claim = playerRoute({
  method: 'POST',
  path: 'dailyclaim',
  body: DailyClaimBody,
  async handle(call): Promise<DailyClaimReply> {
    const { uid } = call.player;
    const before = await stateOf(call, uid);
    if (!before.can) throw new Refusal(409, 'done');
    const idx = before.idx + 1;
    // `before.idx` counts from 0 and so picks the coins, while `idx` counts from 1. At 6 the claim
    // pays `DAILY_COIN[6]`, stores 7, adds the gems and completes a cycle.
    const [coins, gems] = [DAILY_COIN[before.idx], idx === CYCLE ? DAILY_GEM : 0];
    const claimed = { day: dayOf(call.now), idx, cycles: before.cycles + (idx === CYCLE ? 1 : 0) };
    await call.db
      .insertInto('daily')
      .values({ uid, ...claimed })
      .onConflict((conflict) => conflict.column('uid').doUpdateSet(claimed))
      .execute();
    const id = await sendNotice(call, { uid, coins, gems, tr: dailyLetter(idx, coins, gems) });
    return { idx, cycles: claimed.cycles, next: before.next, coin: coins, gem: gems, gift: { id, claim: 1 } };
  },
});

/**
 * Add later steps at the end: `migrateWithin` skips as many as it has recorded for this name.
 */
export const daily: Service = { name: 'daily', migrations: [createDaily], routes: [state, claim] };
