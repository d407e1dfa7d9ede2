/** A player's card, as others may see it. */

import { entriesOf, fieldsOf, parseRecord } from '../../src/core/json';
import { isKnownCar } from '../../src/rules/carTables';
import { weekStart } from '../../src/rules/day';
import { savedScore } from '../../src/rules/rating';
import { CardQuery, type CardReply, type PlayerCard } from '../../src/rules/wire/friends';
import { accountOf, accountWithCode } from '../accounts/records';
import type { Db } from '../frame/database/tables';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Server } from '../frame/service';
import { careerBoard, careerOf, tierOf } from '../leagues/career';
import { weekRankOf, weekScoreOf } from '../leagues/week';
import { storedSave } from '../saves/tables';
import { peopleOf } from './people';
import { areFriends, friendsOf } from './tables';

async function careerLine(server: Server, db: Db, uid: string): Promise<PlayerCard['career']> {
  const career = await careerOf(db, uid);
  if (!career) return undefined;
  const { standings } = await careerBoard(server, 'all');
  return { rank: standings.rankOf(career.pts), wins: career.wins, races: career.races };
}

async function weekLine(server: Server, db: Db, uid: string, now: number): Promise<PlayerCard['weekly']> {
  const score = await weekScoreOf(db, uid, weekStart(now));
  return score && { rank: await weekRankOf(server, score), pts: score.pts, wins: score.wins, races: score.races };
}

const bestRuns = (db: Db, uid: string): Promise<PlayerCard['ghosts']> =>
  db
    .selectFrom('ghostTimes')
    .select(['dist', 'time'])
    .where('uid', '=', uid)
    .where('board', '=', 'all')
    .where('week', '=', 0)
    .orderBy('dist')
    .execute();

/** Whether the other has yet to answer a request. */
const isAsked = async (db: Db, uid: string, sender: string): Promise<boolean> =>
  (await db
    .selectFrom('friendRequests')
    .select('at')
    .where('uid', '=', uid)
    .where('sender', '=', sender)
    .executeTakeFirst()) !== undefined;

export const card = playerRoute({
  method: 'GET',
  path: 'mp/card',
  query: CardQuery,
  async handle({ server, db, live, now, player, query }): Promise<CardReply> {
    const account = await (query.code ? accountWithCode(db, query.code) : accountOf(db, query.uid ?? ''));
    const person = account && (await peopleOf(db, live, [account.uid])).get(account.uid);
    if (!person) throw new Refusal(404, 'nouser');
    const { uid, car } = person;
    const save = parseRecord((await storedSave(db, uid))?.save);
    const own = entriesOf(fieldsOf(save.cars)).flatMap(([key, owned]) => (owned && isKnownCar(key) ? [key] : []));
    const fav = own.find((key) => key === save.fav) ?? car;
    return {
      card: {
        ...person,
        now,
        tier: tierOf(savedScore(save, car)),
        career: await careerLine(server, db, uid),
        weekly: await weekLine(server, db, uid, now),
        ghosts: await bestRuns(db, uid),
        friends: await friendsOf(db, uid),
        badges: [],
        fav,
        own,
        friend: (await areFriends(db, player.uid, uid)) ? 1 : 0,
        pend: (await isAsked(db, uid, player.uid)) ? 1 : 0,
      },
    };
  },
});
