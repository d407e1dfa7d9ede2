/** All time: what accounts have done in races against others, and the strongest garages. */

import { TIERS, tierIdxOf, zqrOf } from '../../src/rules/rating';
import {
  BoardQuery,
  type CareerBoardReply,
  type CareerRow,
  type GarageBoardReply,
  type GarageRow,
} from '../../src/rules/wire/leagues';
import type { Db } from '../frame/database/tables';
import { playerRoute } from '../frame/routes';
import { NAMELESS } from '../rooms/members';
import { storedSave } from '../saves/tables';
import { boardOf, Standings } from './standings';

const TOP = 10;
/**
 * A win is paid on top of the race itself, so it brings 4 points and any other result 1.
 */
const POINTS = { race: 1, win: 3 };

/** One more race that counts. */
export async function addToCareer(db: Db, uid: string, won: boolean): Promise<void> {
  const [wins, pts] = won ? [1, POINTS.race + POINTS.win] : [0, POINTS.race];
  // The first race inserts the row, and later ones add to what is stored, within one statement and
  // without reading it first. Three races with one win make 1 win, 3 races and 6 points.
  await db
    .insertInto('careers')
    .values({ uid, wins, races: 1, pts })
    .onConflict((conflict) =>
      conflict.column('uid').doUpdateSet((row) => ({
        wins: row('careers.wins', '+', wins),
        races: row('careers.races', '+', 1),
        pts: row('careers.pts', '+', pts),
      })),
    )
    .execute();
}

/**
 * Undefined for an account that has no counted race yet.
 */
export const careerOf = (db: Db, uid: string) =>
  db.selectFrom('careers').selectAll().where('uid', '=', uid).executeTakeFirst();

export const careerBoard = boardOf(async ({ database }, _: 'all') => {
  // The join gives each row its name and picture, and leaves out a career that has no account.
  const top = await database
    .selectFrom('careers')
    .innerJoin('accounts', 'accounts.uid', 'careers.uid')
    .select(['careers.uid as uid', 'nick', 'av', 'wins', 'races', 'pts'])
    .orderBy('pts', 'desc')
    .limit(TOP)
    .execute();
  // One row for each different score, with how many hold it: 9, 9 and 4 points give two rows,
  // counting 2 and 1. That is enough to rank anybody without loading every career.
  const counts = await database
    .selectFrom('careers')
    .select(({ fn }) => ['pts as score', fn.countAll().as('count')])
    .groupBy('pts')
    .execute();
  const rows = top.map((row): CareerRow => ({ ...row, nick: row.nick ?? NAMELESS }));
  return { top: rows, standings: new Standings(counts) };
});

export const global = playerRoute({
  method: 'GET',
  path: 'mp/global',
  query: BoardQuery,
  async handle({ db, server, player: { uid } }): Promise<CareerBoardReply> {
    const { top, standings } = await careerBoard(server, 'all');
    // The player's own figures are read apart from the board, so he gets a rank even outside the
    // first ten. Without a career `you` is null.
    const own = await careerOf(db, uid);
    const you = own ? { uid, rank: standings.rankOf(own.pts), pts: own.pts, wins: own.wins } : null;
    return { top, you, total: standings.total };
  },
});

export const tierOf = (score: number): string => TIERS[tierIdxOf(score)][0];

const garageBoard = boardOf(async ({ database }, _: 'all') => {
  // Both queries below start from this one. Kysely's builders are immutable, so what the first
  // adds does not reach the second. Garages without a score count neither for the top nor for the
  // total.
  const garages = database.selectFrom('saves').where('bestScore', '>', 0);
  const top = await garages
    .innerJoin('accounts', 'accounts.uid', 'saves.uid')
    .select(['saves.uid as uid', 'nick', 'av', 'best as car', 'bestScore'])
    .orderBy('bestScore', 'desc')
    .limit(TOP)
    .execute();
  const counts = await garages
    .select(({ fn }) => ['bestScore as score', fn.countAll().as('count')])
    .groupBy('bestScore')
    .execute();
  // The raw score is taken out of the row here; players are sent the tier and the `zqr` worked out
  // from it.
  const rows = top.map(
    ({ nick, bestScore, ...row }): GarageRow => ({
      ...row,
      nick: nick ?? NAMELESS,
      tier: tierOf(bestScore),
      zqr: zqrOf(bestScore),
    }),
  );
  return { top: rows, standings: new Standings(counts) };
});

export const strongest = playerRoute({
  method: 'GET',
  path: 'mp/zqrtop',
  query: BoardQuery,
  async handle({ db, server, player: { uid } }): Promise<GarageBoardReply> {
    const { top, standings } = await garageBoard(server, 'all');
    // No save and a score of 0 are treated alike: the player gets no line of his own, just as the
    // board leaves such garages out.
    const score = (await storedSave(db, uid))?.bestScore ?? 0;
    const you = score ? { uid, rank: standings.rankOf(score), zqr: zqrOf(score), tier: tierOf(score) } : null;
    return { top, you, total: standings.total };
  },
});
