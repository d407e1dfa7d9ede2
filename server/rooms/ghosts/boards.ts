/** Finding a run to race against, and the boards. */

import { weekStart } from '../../../src/rules/day';
import {
  type Ghost,
  GhostQuery,
  type GhostReply,
  GhostTopQuery,
  type GhostTopReply,
} from '../../../src/rules/wire/rooms';
import type { Db } from '../../frame/database/tables';
import { type PlayerCall, playerRoute } from '../../frame/routes';
import { NAMELESS, storedRating } from '../members';
import type { GhostRow, GhostTimeRow } from './tables';

/** A player meets one of so many, those nearest to his rating. */
const NEAR = 6;
const TOP = 10;

const ghostsOver = (db: Db, dist: number) =>
  db
    .selectFrom('ghosts')
    .innerJoin('accounts', 'accounts.uid', 'ghosts.uid')
    .selectAll('ghosts')
    .select('nick')
    .where('dist', '=', dist);

type Found = GhostRow & { nick: string | null };

const ghostOf = (db: Db, { uid, dist, car }: Pick<GhostRow, 'uid' | 'dist' | 'car'>): Promise<Found | undefined> =>
  ghostsOver(db, dist).where('ghosts.uid', '=', uid).where('car', '=', car).executeTakeFirst();

/** Somebody else's run with a car about as strong, or else the player's own. */
async function nearGhost({ db, server, player: { uid } }: PlayerCall, dist: number): Promise<Found | undefined> {
  const rating = await storedRating(db, uid);
  const others = ghostsOver(db, dist).where('ghosts.uid', '!=', uid).limit(NEAR);
  const near = [
    ...(await others.where('zqr', '>=', rating).orderBy('zqr').execute()),
    ...(await others.where('zqr', '<', rating).orderBy('zqr', 'desc').execute()),
  ];
  near.sort((a, b) => Math.abs(a.zqr - rating) - Math.abs(b.zqr - rating));
  const choice = near.slice(0, NEAR);
  if (choice.length) return choice[server.draw(choice.length)];
  return ghostsOver(db, dist).where('ghosts.uid', '=', uid).orderBy('time').limit(1).executeTakeFirst();
}

const boardOf = (db: Db, { dist, board, week }: Pick<GhostTimeRow, 'dist' | 'board' | 'week'>) =>
  db.selectFrom('ghostTimes').where('dist', '=', dist).where('board', '=', board).where('week', '=', week);

async function findGhost(call: PlayerCall<unknown, GhostQuery>): Promise<Found | undefined> {
  const { db, query } = call;
  const dist = Number(query.dist);
  if (query.who) return ghostOf(db, { uid: query.who, dist, car: query.car ?? '' });
  if (!query.top) return nearGhost(call, dist);
  const best = await boardOf(db, { dist, board: 'all', week: 0 })
    .select(['uid', 'dist', 'car'])
    .orderBy('time')
    .limit(1)
    .executeTakeFirst();
  return best && ghostOf(db, best);
}

export const ghost = playerRoute({
  method: 'GET',
  path: 'mp/ghost',
  query: GhostQuery,
  async handle(call): Promise<GhostReply> {
    const found = await findGhost(call);
    if (!found) return { ghost: null };
    const { uid, time, car, cfg, nick, zqr } = found;
    const trace: Ghost['trace'] = JSON.parse(found.trace);
    return { ghost: { time, car, cfg, trace, nick: nick ?? NAMELESS, zqr, own: uid === call.player.uid } };
  },
});

export const ghostTop = playerRoute({
  method: 'GET',
  path: 'mp/ghosttop',
  query: GhostTopQuery,
  async handle({ db, now, player, query }): Promise<GhostTopReply> {
    const board = boardOf(db, {
      dist: Number(query.dist),
      board: query.car || 'all',
      week: query.week === '1' ? weekStart(now) : 0,
    });
    const rows = await board
      .innerJoin('accounts', 'accounts.uid', 'ghostTimes.uid')
      .select(['ghostTimes.uid as uid', 'nick', 'car', 'time'])
      .orderBy('time')
      .limit(TOP)
      .execute();
    const own = await board.select('time').where('uid', '=', player.uid).executeTakeFirst();
    const faster =
      own &&
      (await board
        .select(({ fn }) => fn.countAll().as('count'))
        .where('time', '<', own.time)
        .executeTakeFirst());
    return {
      top: rows.map((row) => ({ ...row, nick: row.nick ?? NAMELESS, you: row.uid === player.uid })),
      you: own ? { rank: Number(faster?.count ?? 0) + 1, time: own.time } : null,
    };
  },
});
