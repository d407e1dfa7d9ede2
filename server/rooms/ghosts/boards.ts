/** Finding a run to race against, and the boards. */

import { weekStart } from '../../../src/rules/day';
import type { LockReason } from '../../../src/rules/wire/common';
import {
  type Ghost,
  GhostQuery,
  type GhostReply,
  GhostTopQuery,
  type GhostTopReply,
} from '../../../src/rules/wire/rooms';
import type { Db } from '../../frame/database/tables';
import { type PlayerCall, playerRoute } from '../../frame/routes';
import { newId } from '../../frame/secrets';
import { perServer, type Server } from '../../frame/service';
import { inTurn } from '../../frame/turns';
import { NAMELESS, storedRating } from '../members';
import { type GhostRow, type GhostTimeRow, LOT, LOT_SIGNS } from './tables';

/** A player meets one of so many, those nearest to his rating. */
const NEAR = 6;
const TOP = 10;
/** Whoever is locked for this has no runs for others, until he is unlocked. */
const CHEATING: LockReason = 'hile';

const ghostsOver = (db: Db, dist: number) =>
  db
    .selectFrom('ghosts')
    .innerJoin('accounts', 'accounts.uid', 'ghosts.uid')
    .selectAll('ghosts')
    .select('nick')
    .where('dist', '=', dist)
    .where('locked', 'is distinct from', CHEATING);

type Found = GhostRow & { nick: string | null };

const ghostOf = (db: Db, { uid, dist, car }: Pick<GhostRow, 'uid' | 'dist' | 'car'>): Promise<Found | undefined> =>
  ghostsOver(db, dist).where('ghosts.uid', '=', uid).where('car', '=', car).executeTakeFirst();

const drawOne = <T>({ draw }: Server, rows: T[]): T | undefined => (rows.length ? rows[draw(rows.length)] : undefined);

/** Somebody else's run with a car about as strong, or else the player's own. */
async function nearGhost({ db, server, player: { uid } }: PlayerCall, dist: number): Promise<Found | undefined> {
  const rating = await storedRating(db, uid);
  const others = ghostsOver(db, dist).where('ghosts.uid', '!=', uid).limit(NEAR);
  const ratings = others.clearSelect().select('zqr');
  const near = [
    ...(await ratings.where('zqr', '>=', rating).orderBy('zqr').execute()),
    ...(await ratings.where('zqr', '<', rating).orderBy('zqr', 'desc').execute()),
  ];
  near.sort((a, b) => Math.abs(a.zqr - rating) - Math.abs(b.zqr - rating));
  const like = drawOne(server, near.slice(0, NEAR));
  if (like) {
    // Thousands may be rated alike, as all new players are. So the choice begins anywhere among them.
    const equals = others.where('zqr', '=', like.zqr).orderBy(LOT);
    const from = newId(server.draw, LOT_SIGNS);
    const next = await equals.where(LOT, '>=', from).execute();
    const first = await equals.where(LOT, '<', from).execute();
    const rival = drawOne(server, [...next, ...first].slice(0, NEAR));
    if (rival) return rival;
  }
  return ghostsOver(db, dist).where('ghosts.uid', '=', uid).orderBy('time').limit(1).executeTakeFirst();
}

type Board = Pick<GhostTimeRow, 'dist' | 'board' | 'week'>;

const boardOf = (db: Db, { dist, board, week }: Board) =>
  db.selectFrom('ghostTimes').where('dist', '=', dist).where('board', '=', board).where('week', '=', week);

/** Its best times. */
const bestOf = (db: Db, board: Board, count: number) =>
  boardOf(db, board)
    .innerJoin('accounts', 'accounts.uid', 'ghostTimes.uid')
    .select(['ghostTimes.uid as uid', 'nick', 'car', 'time'])
    .where('locked', 'is distinct from', CHEATING)
    .orderBy('time')
    .limit(count);

async function findGhost(call: PlayerCall<unknown, GhostQuery>): Promise<Found | undefined> {
  const { db, query } = call;
  const dist = Number(query.dist);
  if (query.who) return ghostOf(db, { uid: query.who, dist, car: query.car ?? '' });
  if (!query.top) return nearGhost(call, dist);
  const best = await bestOf(db, { dist, board: 'all', week: 0 }, 1).executeTakeFirst();
  return best && ghostOf(db, { ...best, dist });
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

/** How many on a board are faster than each of these times: one reading of its index, however many times there are. */
async function countFaster(db: Db, board: Board, times: Iterable<number>): Promise<Map<number, number>> {
  const faster = new Map<number, number>();
  const cheats = db.selectFrom('accounts').select('uid').where('locked', '=', CHEATING);
  const uncounted = await boardOf(db, board).select('time').where('uid', 'in', cheats).execute();
  let [count, from] = [0, 0];
  for (const time of [...times].sort((a, b) => a - b)) {
    const between = boardOf(db, board).where('time', '>=', from).where('time', '<', time);
    const { more } = await between.select(({ fn }) => fn.countAll().as('more')).executeTakeFirstOrThrow();
    count += Number(more);
    faster.set(time, count - uncounted.filter((cheat) => cheat.time < time).length);
    from = time;
  }
  return faster;
}

interface Count {
  times: Set<number>;
  faster: Promise<Map<number, number>>;
}

/** By board. */
const nextCounts = perServer(() => new Map<string, Count>());

/** On a long board a count takes milliseconds. So they take turns, and whoever asks before one begins shares it. */
function nextCount(server: Server, board: Board): Count {
  const coming = nextCounts(server);
  const key = Object.values(board).join();
  const times = new Set<number>();
  const begin = () => {
    coming.delete(key);
    return countFaster(server.database, board, times);
  };
  const next = coming.get(key) ?? { times, faster: inTurn(server, begin, 'places') };
  coming.set(key, next);
  return next;
}

async function placeOf(server: Server, board: Board, time: number): Promise<number> {
  const { times, faster } = nextCount(server, board);
  times.add(time);
  return 1 + ((await faster).get(time) ?? 0);
}

export const ghostTop = playerRoute({
  method: 'GET',
  path: 'mp/ghosttop',
  query: GhostTopQuery,
  async handle({ server, db, now, player, query }): Promise<GhostTopReply> {
    const board = {
      dist: Number(query.dist),
      board: query.car || 'all',
      week: query.week === '1' ? weekStart(now) : 0,
    };
    const rows = await bestOf(db, board, TOP).execute();
    const own = await boardOf(db, board).select('time').where('uid', '=', player.uid).executeTakeFirst();
    return {
      top: rows.map((row) => ({ ...row, nick: row.nick ?? NAMELESS, you: row.uid === player.uid })),
      you: own ? { rank: await placeOf(server, board, own.time), time: own.time } : null,
    };
  },
});
