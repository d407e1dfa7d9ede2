/** The vote on a room's rating limit. The host announces its result, and the server has counted too. */

import { clamp } from '../../src/core/math';
import { LOWEST_RATING_LIMIT, NO_RATING_LIMIT } from '../../src/rules/rating';
import type { RoomMessage } from '../../src/rules/wire/rooms';
import { isRacing, type Room, share, tell } from './room';

export interface Vote {
  limit: number;
  yes: Set<string>;
}

const limitOf = (value: number): number => clamp(Math.round(value), LOWEST_RATING_LIMIT, NO_RATING_LIMIT);

/** Once a race is enough: it takes the line on which the others read how they are doing themselves. */
export function openVote(room: Room, { v }: RoomMessage<'zqrp'>): void {
  const { race } = room;
  if (race?.hadVote && !race.isOver) return;
  if (race) race.hadVote = true;
  room.vote = { limit: limitOf(v), yes: new Set([room.host]) };
  tell(room, { t: 'zqrp', v, uid: room.host });
}

export function castVote(room: Room, uid: string, { ok }: RoomMessage<'zqrv'>): void {
  if (ok) room.vote?.yes.add(uid);
  else room.vote?.yes.delete(uid);
  tell(room, { t: 'zqrv', ok, uid });
}

/** Whoever has guests needs their votes. A result that they do not bear out ends the vote as a rejection. */
export function closeVote(room: Room, { v, ok }: RoomMessage<'zqrs'>): void {
  const limit = limitOf(v);
  const { vote, seats, host } = room;
  if (!vote && isRacing(room)) return;
  const votes = [...seats.keys()].filter((uid) => vote?.yes.has(uid)).length;
  const won = seats.size === 1 || (vote?.limit === limit && 2 * votes > seats.size);
  room.vote = null;
  if (ok && won) room.mt = limit;
  tell(room, { t: 'zqrs', v: limit, ok: ok && won ? 1 : 0, uid: host });
  share(room);
}
