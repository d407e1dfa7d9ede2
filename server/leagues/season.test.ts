/** Three weeks of the league in two processes that die now and then. `npm run season` plays them at full scale. */

import { expect, test, vi } from 'vitest';
import { awarded, type Duel, placeOf, ranked, tallied, weekOf } from '../testing/leagueModel';
import type { TestPlayer } from '../testing/players';
import { AT_FULL_SCALE, openSeason } from '../testing/season';
import { onSeveralMachines } from '../testing/stores';

const PLAYERS = Number(process.env.SEASON_PLAYERS ?? (AT_FULL_SCALE ? 500 : 12));
/** Races of each player in a week. */
const ROUNDS = Number(process.env.SEASON_ROUNDS ?? (AT_FULL_SCALE ? 4 : 1));
const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const PATIENCE = { timeout: 60_000, interval: 200 };
const START_MONEY = 25_000;

test.runIf(onSeveralMachines())(
  'a season, with processes dying in it, ends as its races say',
  async () => {
    const { db, players, driven, pass, round, now } = await openSeason(PLAYERS);
    const money = new Map(players.map(({ uid }) => [uid, START_MONEY]));
    const earn = (uid: string, coins: number) => money.set(uid, (money.get(uid) ?? 0) + coins);

    /** The races of a week as they were judged: honest times count as they were driven, unless the judge has died. */
    async function duelsOf(week: number): Promise<Duel[]> {
      const races = await db.selectFrom('races').selectAll().where('started', '>=', week).execute();
      const results = await db.selectFrom('results').selectAll().where('started', '>=', week).execute();
      return races.flatMap(({ rid, settled }) => {
        const own = results.filter((result) => result.rid === rid);
        for (const { uid, state, time } of own) {
          const ride = driven.get(`${rid} ${uid}`);
          // Where the machine is so busy that news of a finish comes late, it counts for more.
          const counts = ride?.time && time ? Math.max(ride.time, time) : ride?.time;
          if (time !== null || ride?.judged)
            expect({ rid, uid, state, time }).toMatchObject({ rid, uid, time: counts });
        }
        const rides = own.map(({ uid, time }) => ({ uid, time }));
        return own.every(({ after }) => after === null) ? [] : [{ rides, decided: settled ?? 0 }];
      });
    }

    let raced = 0;
    const gifts: { player: TestPlayer; id: number }[] = [];
    for (let week = 0; week < 3; week++) {
      for (let n = 0; n < ROUNDS; n++) {
        raced += await round({ kill: week && n === 0 ? (week === 1 ? 1 : 0) : undefined });
        await pass(6 * HOUR);
      }
      const starts = weekOf(now());
      const tallies = tallied(await duelsOf(starts));
      for (const [uid, { coins }] of tallies) earn(uid, coins);

      const first = ranked(tallies).slice(0, 10);
      for (const player of players) {
        const { top, you } = await player.get('mp/lb');
        const own = tallies.get(player.uid);
        const { pts = 0, wins = 0, losses = 0, draws = 0, dnf = 0 } = own ?? {};
        const rank = own ? placeOf(tallies, player.uid) : null;
        expect(you).toMatchObject({ uid: player.uid, rank, pts, wins, losses, draws, dnf });
        expect(Object(top).map(({ uid }: TestPlayer) => uid)).toEqual(first);
      }

      // An hour later the week's last races are decided, and its prizes are out.
      await pass(starts + 7 * DAY + HOUR - now());
      const best = awarded(tallies);
      const awards = db.selectFrom('leagueAwards').selectAll().where('week', '=', starts).orderBy('place');
      await vi.waitFor(async () => expect(await awards.execute()).toMatchObject(best), PATIENCE);
      for (const [place, { uid, gift: id }] of (await awards.execute()).entries()) {
        const player = players.find((each) => each.uid === uid);
        if (!player) throw new Error('A stranger has won.');
        earn(uid, best[place].amount);
        gifts.push({ player, id });
        // Every other one takes his gift, and all try it again when it is too late.
        if (place % 2) expect((await player.post('giftclaim', { id })).status).toBe(200);
      }
    }
    // Most find a race in each round, whatever dies.
    expect(raced).toBeGreaterThan(2.5 * ROUNDS * PLAYERS);

    await pass(4 * DAY);
    const owed = db.selectFrom('jobs').select('key').where('kind', '=', 'league award');
    await vi.waitFor(async () => expect(await owed.execute()).toEqual([]), PATIENCE);
    for (const { player, id } of gifts) expect((await player.post('giftclaim', { id })).status).not.toBe(200);
    for (const player of players) await player.save();
    expect(new Map(players.map((player) => [player.uid, player.money]))).toEqual(money);
  },
  AT_FULL_SCALE ? 10 * HOUR : undefined,
);
