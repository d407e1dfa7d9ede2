/*
 * Plays one league week on a test server whose clock is moved by hand. Scores are written straight
 * into the table instead of being raced, and are then read back through the board's route. The
 * clock next passes the end of the week, so that awards appear, one is claimed by hand and another
 * is left to pay itself. All steps share one database and one clock, so their order matters.
 */
import { expect, test } from 'vitest';
import { weekStart } from '../../src/rules/day';
import { DAY } from '../frame/clock';
import { testServer } from '../testing/kit';
import type { TestPlayer } from '../testing/players';
import { pointCounts } from './ranking';
import { Standings } from './standings';
import type { WeekScoreRow } from './tables';

/**
 * In seconds, as server.pass takes them, whereas DAY and clock.moveTo count in milliseconds.
 */
const DAYS = 86_400;

test('the week ends on Sunday at 21:00 UTC; its prizes come as gifts, or by themselves after three days, once', async () => {
  const server = await testServer({ env: { VITE_STAFF_ROLES: 'staffer1:gm' } });
  const { database, clock } = server.inside;
  const week = weekStart(clock.now());
  const players: TestPlayer[] = [];
  for (let n = 0; n < 13; n++) players.push(await server.register({ nick: `Racer${n}` }));
  // The settings name this uid as staff, so the account has to be made under exactly that uid.
  await database
    .insertInto('accounts')
    .values({ uid: 'staffer1', code: 'STAFF1', created: 0, av: 0, perflog: 0, noticeAck: 0, giftAck: 0 })
    .execute();
  // The last car and the one driven most differ, so commonCar cannot be right by accident.
  const row = (uid: string, pts: number, reached: number): WeekScoreRow => ({
    ...{ week, uid, pts, reached, wins: 1, losses: 0, draws: 0, dnf: 0, races: 1 },
    ...{ car: 'hatch', cars: '{"hatch":1,"golf8":2}' },
  });
  // The second and third have equal points, the third had them first; the ninth and all after have none.
  // A board from before their points keeps nobody from his place.
  expect(await players[0].get('mp/lb')).toMatchObject({ top: [], you: { rank: null } });
  const points = players.map((_, n) => [100, 50, 50, 40, 30, 20, 10, 5][n] ?? 0);
  // Later players have earlier times: player 2 has 98 and comes before player 1 with 99. Among
  // those without points, 12 and 11 have the earliest, and so take the last two places.
  const rows = players.map(({ uid }, n) => row(uid, points[n], 100 - n));
  await database
    .insertInto('leagueWeeks')
    .values([...rows, row('staffer1', 999, 1)])
    .execute();

  const board = await players[12].get('mp/lb');
  expect(board).toMatchObject({
    ...{ rulev: 2, period: { starts: week, ends: week + 7 * DAY }, lossPts: 2, macCoin: { WIN: 750, LOSS: 250 } },
    top: [0, 2, 1, 3, 4, 5, 6, 7, 12, 11].map((n, index) => ({ uid: players[n].uid, rank: index + 1 })),
    you: { rank: 9, commonCar: 'golf8' },
    ...{ awards: [], settling: false },
  });
  // Only one player has more than 50, so both with 50 share rank 2 here, though the board lists
  // them as second and third.
  const counts = await pointCounts(database, server.inside.settings, week);
  expect(new Standings(counts).rankOf(50)).toBe(2);
  expect(new Date(week).toUTCString()).toMatch(/^Sun.*21:00:00/);

  // One second into the next week nobody has a row yet, and the old week's awards are still being
  // settled.
  server.clock.moveTo(week + 7 * DAY + 1000);
  expect(await players[0].get('mp/lb')).toMatchObject({ top: [], you: { rank: null, pts: 0 }, settling: true });
  await server.pass(7 * 60);
  const awardOf = async (player: TestPlayer) => (await player.get('mp/lb')).awards;
  expect(await awardOf(players[0])).toEqual([{ status: 'paid', amount: 50_000, taken: 0 }]);
  expect(await awardOf(players[2])).toMatchObject([{ amount: 30_000 }]);
  expect(await awardOf(players[8])).toEqual([]);

  const [gift] = await players[0].gifts('Racer0');
  await players[0].post('giftclaim', { id: gift });
  expect((await players[0].save()).credits).toEqual([{ k: 'gift', a: 50_000 }]);
  // The gift claimed above must not be paid again, while the unclaimed one now arrives as a credit
  // of another kind.
  await server.pass(3 * DAYS);
  expect((await players[0].save()).credits).toEqual([]);
  expect((await players[2].save()).credits).toEqual([{ k: 'lig', a: 30_000 }]);
  const [late] = await players[2].gifts('Racer2');
  expect(late).toBeDefined();
  expect((await players[2].post('giftclaim', { id: late })).error).toBe('taken');
  expect(await awardOf(players[2])).toMatchObject([{ taken: 1 }]);
  // One award remains for each of the eight players who had points.
  await server.pass(7 * DAYS);
  expect(await database.selectFrom('leagueAwards').selectAll().execute()).toHaveLength(8);
});
