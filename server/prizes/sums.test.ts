/** Prize races in which anything may happen. `npm run season` drives a thousand of them. */

import { expect, test } from 'vitest';
import { DAY, HOUR } from '../frame/clock';
import { eventually } from '../testing/kit';
import type { Racer } from '../testing/racer';
import { AT_FULL_SCALE, openSeason } from '../testing/season';
import { onSeveralMachines } from '../testing/stores';

const PLAYERS = Number(process.env.PRIZE_PLAYERS ?? (AT_FULL_SCALE ? 200 : 12));
const RACES = Number(process.env.PRIZE_RACES ?? (AT_FULL_SCALE ? 1000 : 12));
const START_MONEY = 25_000;

test.runIf(onSeveralMachines())(
  'whatever becomes of a prize race, no coin appears or is lost',
  async () => {
    const { db, players, roll, pass, round, now } = await openSeason(PLAYERS);
    const chance = (share: number): boolean => roll() < share;
    const careers = players.map(({ uid }) => ({ uid, wins: 0, races: 3, pts: 3 }));
    await db.insertInto('careers').values(careers).execute();
    await pass(DAY);

    /** Pays the fee, over a line that loses replies: what has been paid is given back, or asked for again. */
    async function enter(player: (typeof players)[number]): Promise<string> {
      const entries = await Promise.all([1, 2].map(() => player.post('mp/prizeenter', { scope: 0 })));
      if (chance(0.1)) await player.post('mp/prizecancel', { id: entries[0].id });
      const { k } = await player.post('mp/prizeenter', { scope: 0 });
      if (chance(0.7)) await player.save();
      return String(k);
    }

    async function giveUp(racer: Racer, player: (typeof players)[number]): Promise<void> {
      const rid = racer.drive?.rid ?? '';
      const race = await db.selectFrom('races').select('code').where('rid', '=', rid).executeTakeFirst();
      await player.post('mp/prizeforfeit', { code: race?.code, rid });
      racer.say({ t: 'cik' });
    }

    /** What each race, and each entry without one, has moved since then, by account. */
    async function gainsSince(since: number): Promise<Map<string, Map<string, number>>> {
      const entries = await db.selectFrom('prizeEntries').selectAll().where('created', '>=', since).execute();
      const credits = await db.selectFrom('credits').selectAll().where('created', '>=', since).execute();
      const gains = new Map<string, Map<string, number>>();
      for (const { uid, cause, amount } of credits) {
        const [, id, rid] = cause.split(':');
        const key = rid ?? entries.find((entry) => entry.id === id)?.rid ?? id;
        const own = gains.get(key) ?? new Map<string, number>();
        gains.set(key, own.set(uid, (own.get(uid) ?? 0) + amount));
      }
      return gains;
    }

    /** What each account has gained. The server forgets fees and refunds after a week. */
    const booked = new Map<string, number>();
    let driven = 0;
    for (let n = 0; driven < RACES; n++) {
      const since = now();
      const keys = new Map<string, string>();
      for (const player of players) keys.set(player.uid, await enter(player));
      await round({
        keys,
        kill: n % 3 === 1 ? (n % 2 ? 0 : 1) : undefined,
        async each(racer, player) {
          const fate = roll();
          if (fate < 0.003) racer.socket.terminate();
          else if (fate < 0.006) await giveUp(racer, player);
        },
      });
      await pass(DAY);
      // Whoever has found no race gets his fee back, which a busy machine may do late.
      const open = db.selectFrom('prizeEntries').select('id').where('state', '=', 'open');
      await eventually(async () => expect(await open.execute()).toEqual([]));

      const gains = await gainsSince(since);
      for (const [key, own] of gains) {
        expect([key, [...own.values()].reduce((a, b) => a + b)]).toEqual([key, 0]);
        for (const [uid, amount] of own) booked.set(uid, (booked.get(uid) ?? 0) + amount);
      }
      const results = await db.selectFrom('results').selectAll().where('started', '>=', since).execute();
      for (const { rid, uid, time } of results) {
        const rival = results.find((result) => result.rid === rid && result.uid !== uid);
        if (time === null || !rival) continue;
        // Nobody who has arrived loses to a slower one, and a draw costs nothing.
        const fastest = time <= (rival.time ?? Infinity);
        const gain = time === rival.time ? 0 : fastest ? 2500 : -2500;
        // A fee that no save has collected just goes.
        expect([rid, gains.get(rid)?.get(uid) ?? 0]).toEqual([rid, gain]);
      }
      driven += results.length / 2;
    }

    for (const player of players) await player.save();
    const open = await db.selectFrom('credits').select('cause').where('rev', '<=', 0).execute();
    expect(open).toEqual([]);
    for (const { uid, money } of players) expect([uid, money]).toEqual([uid, START_MONEY + (booked.get(uid) ?? 0)]);
    expect(players.reduce((sum, { money }) => sum + money, 0)).toBe(START_MONEY * PLAYERS);
  },
  AT_FULL_SCALE ? 10 * HOUR : undefined,
);
