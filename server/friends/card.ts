/** A player's card, as others may see it. */

import { weekStart } from '../../src/rules/day';
import { CardQuery, type CardReply, type PlayerCard } from '../../src/rules/wire/friends';
import { accountOf, accountWithCode } from '../accounts/records';
import type { Db } from '../frame/database/tables';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Server } from '../frame/service';
import { careerBoard, careerOf, tierOf } from '../leagues/career';
import { weekRankOf, weekScoreOf } from '../leagues/week';
import { shownIn, shownOf } from '../saves/shown';
import { peopleOf } from './people';
import { areFriends, friendsOf, hasAsked } from './tables';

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

export const card = playerRoute({
  method: 'GET',
  path: 'mp/card',
  query: CardQuery,
  async handle({ server, db, live, now, player, query }): Promise<CardReply> {
    const account = await (query.code ? accountWithCode(db, query.code) : accountOf(db, query.uid ?? ''));
    const person = account && (await peopleOf(db, live, [account.uid])).get(account.uid);
    if (!person) throw new Refusal(404, 'nouser');
    const { uid, car } = person;
    const { own, fav, score } = (await shownOf(db, uid)) ?? shownIn({}, car);
    return {
      card: {
        ...person,
        now,
        tier: tierOf(score),
        career: await careerLine(server, db, uid),
        weekly: await weekLine(server, db, uid, now),
        ghosts: await bestRuns(db, uid),
        friends: await friendsOf(db, uid),
        badges: [],
        fav: fav || car,
        own,
        friend: (await areFriends(db, player.uid, uid)) ? 1 : 0,
        pend: (await hasAsked(db, player.uid, uid)) ? 1 : 0,
      },
    };
  },
});
