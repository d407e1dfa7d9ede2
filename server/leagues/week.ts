/** The board of the league's week, which ends on Sunday at 21:00 UTC. */

import { entriesOf, finite, parseRecord } from '../../src/core/json';
import { isKnownCar } from '../../src/rules/carTables';
import { dayAt, weekStart } from '../../src/rules/day';
import { BoardQuery, LEAGUE_RULES, type OwnWeek, type WeekReply, type WeekRow } from '../../src/rules/wire/leagues';
import { DAY } from '../frame/clock';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import { playerRoute } from '../frame/routes';
import type { Player, Server } from '../frame/service';
import { FIRST_CAR, NAMELESS } from '../rooms/members';
import { awardsOf, isSettling, PRIZES } from './awards';
import { bestOf, pointCounts } from './ranking';
import { POINTS } from './scores';
import { MATCH_COINS } from './settle';
import { boardOf, Standings } from './standings';
import type { WeekScoreRow } from './tables';

const TOP = 10;

/**
 * The reply never carries a car that isKnownCar refuses; the first car stands in for it.
 */
const shown = (car: string): string => (isKnownCar(car) ? car : FIRST_CAR);

/** The car that he has driven most, and the last one. */
function carsIn({ car, cars }: Pick<WeekScoreRow, 'car' | 'cars'>): { car: string; commonCar: string } {
  const counts = entriesOf(parseRecord(cars)).map(([key, races]): [string, number] => [key, finite(races)]);
  // Starting from the last car with a count of 0, only a higher count replaces the choice, so the
  // earlier entry wins a tie. With hatch at 1 and golf8 at 2 the result is golf8; without any
  // counts it is the last car.
  const [common] = counts.reduce((most, next) => (next[1] > most[1] ? next : most), [car, 0]);
  return { car: shown(car), commonCar: shown(common) };
}

/**
 * One board serves everybody who asks within the time that boardOf keeps it. The list and the
 * standings are kept together, so weekRankOf takes both from the same board.
 */
const weekBoard = boardOf(async ({ database, settings }, week: number) => {
  const best = await bestOf(database, settings, week, TOP);
  // Places come from the order of the rows, so equal points still get different ranks within the
  // list.
  const top = best.map(
    ({ uid, nick, pts, ...cars }, index): WeekRow => ({
      ...{ uid, nick: nick ?? NAMELESS, rank: index + 1, pts },
      ...carsIn(cars),
    }),
  );
  return { top, standings: new Standings(await pointCounts(database, settings, week)) };
});

const scoreIn = prepared((db, { uid, week }: { uid: string; week: number }) =>
  db.selectFrom('leagueWeeks').selectAll().where('uid', '=', uid).where('week', '=', week),
);

export const weekScoreOf = async (db: Db, uid: string, week: number): Promise<WeekScoreRow | undefined> =>
  (await scoreIn(db, { uid, week }))[0];

/** Whether a player's points came after the board: they belong on it, and aren't there. */
const cameAfter =
  ({ uid, pts }: WeekScoreRow) =>
  ({ top }: { top: WeekRow[] }): boolean => {
    // Listed with 40 points but now at 45, he makes the board outdated. Unlisted, he does so while
    // the list is short, or if he beats its last row: against a tenth with 20 points, 21 is enough
    // and 20 is not, since a tie may rightly leave him out.
    const listed = top.find((row) => row.uid === uid);
    return listed ? listed.pts !== pts : top.length < TOP || pts > top[TOP - 1].pts;
  };

/** Null for staff. Who is not among the first shares his place with all of equal points. */
export async function weekRankOf(server: Server, row: WeekScoreRow): Promise<number | null> {
  const { uid, pts, week } = row;
  // This has to come before the board is read. Staff are not listed on it, so a high score of
  // theirs would find it outdated at each request and have it worked out again.
  if (server.settings.staffUids.includes(uid)) return null;
  const { top, standings } = await weekBoard(server, week, cameAfter(row));
  const listed = top.find((each) => each.uid === uid);
  // Whoever is not listed stands below the whole list, even if he ties with its last rows. With
  // eight scorers and two players at 0 filling the list, another at 0 would rank 9 by points, but
  // gets 11.
  return listed?.rank ?? Math.max(top.length + 1, standings.rankOf(pts));
}

async function ownWeek(server: Server, db: Db, { uid, nick: name }: Player, week: number): Promise<OwnWeek> {
  const staff = server.settings.staffUids.includes(uid) ? 1 : undefined;
  const nick = name ?? NAMELESS;
  const row = await weekScoreOf(db, uid, week);
  // Without a race this week there is no rank to look up, so the board is not read, and no car is
  // named.
  if (!row) return { uid, nick, staff, rank: null, pts: 0, wins: 0, losses: 0, draws: 0, dnf: 0, winRate: null };
  const { pts, wins, losses, draws, dnf, races } = row;
  const rank = await weekRankOf(server, row);
  // enterScore counts a race in each row it makes, so races is at least 1 here. Draws are among
  // them: one win in three races gives 33.
  const winRate = Math.round((100 * wins) / races);
  return { uid, nick, staff, rank, pts, wins, losses, draws, dnf, winRate, ...carsIn(row) };
}

export const weekly = playerRoute({
  method: 'GET',
  path: 'mp/lb',
  query: BoardQuery,
  async handle({ db, now, server, player }): Promise<WeekReply> {
    const starts = weekStart(now);
    // It may find the board outdated.
    const you = await ownWeek(server, db, player, starts);
    // Asked without a check of its own, this takes the kept board, including one that ownWeek has
    // just renewed, so a player's new points show in the list as well as in his own row.
    const { top } = await weekBoard(server, starts);
    // The cost of a loss is sent as a positive number, 2 for -2. The awards are the player's own,
    // and are read afresh rather than kept with the board.
    return {
      rulev: LEAGUE_RULES,
      period: { starts, ends: starts + 7 * DAY, phase: 'open' },
      serverNow: now,
      week: dayAt(starts),
      prizes: PRIZES,
      lossPts: -POINTS.loss,
      macCoin: MATCH_COINS,
      top,
      you,
      awards: await awardsOf(db, player.uid, now),
      settling: isSettling(now),
      paymentPaused: false,
    };
  },
});
