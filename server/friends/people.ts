/** How players are shown to each other: never with a token or an anchor. */

import { isKnownCar } from '../../src/rules/carTables';
import type { FriendRow } from '../../src/rules/wire/friends';
import type { Db } from '../frame/database/tables';
import type { Live } from '../frame/live/live';
import { whoIsOnline } from '../presence';
import { FIRST_CAR } from '../rooms/members';

const AT_ONCE = 400;

/** By account. Who has been deleted meanwhile is not among them. */
export async function peopleOf(db: Db, live: Live, uids: readonly string[]): Promise<Map<string, FriendRow>> {
  const people = new Map<string, FriendRow>();
  for (let from = 0; from < uids.length; from += AT_ONCE) {
    const rows = await db
      .selectFrom('accounts')
      .leftJoin('saves', 'saves.uid', 'accounts.uid')
      .leftJoin('lastSeen', 'lastSeen.uid', 'accounts.uid')
      .select([
        'accounts.uid as uid',
        'code',
        'nick',
        'av',
        'car',
        'rating',
        'saves.at as saved',
        'lastSeen.at as seen',
      ])
      .where('accounts.uid', 'in', uids.slice(from, from + AT_ONCE))
      .execute();
    const online = await whoIsOnline(
      live,
      rows.map(({ uid }) => uid),
    );
    // Without a spread, which would cost more than the query.
    for (const { uid, code, nick, av, car, rating, saved, seen } of rows)
      people.set(uid, {
        uid,
        code,
        nick,
        av,
        online: online.has(uid) ? 1 : 0,
        seen: Math.max(saved ?? 0, seen ?? 0),
        car: car && isKnownCar(car) ? car : FIRST_CAR,
        zqr: rating ?? 0,
      });
  }
  return people;
}
