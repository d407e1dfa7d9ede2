/** Who is whose friend, and who has asked. */

import { sql } from 'kysely';
import { DAY } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import { deleteSome } from '../frame/database/portions';
import type { Db, Migration } from '../frame/database/tables';
import { hourly } from '../frame/jobs';
import type { Work } from '../frame/service';

declare module '../frame/database/tables' {
  interface Tables {
    /** A friendship has a row for either side. `joined` is 1 if the friend has come by this player's code. */
    friendships: { uid: string; friend: string; since: number; joined: 0 | 1 };
    /** `uid` is asked by `sender`. */
    friendRequests: { uid: string; sender: string; at: number };
  }
}

export const createFriends: Migration = async (db) => {
  await createTable(
    db,
    'friendships',
    { uid: 'account', friend: 'account', since: 'whole' },
    { key: ['uid', 'friend'], indexes: [['friend']] },
  );
  await createTable(
    db,
    'friendRequests',
    { uid: 'account', sender: 'account', at: 'whole' },
    { key: ['uid', 'sender'], indexes: [['sender'], ['at']] },
  );
};

export const noteWhoJoined: Migration = (db) =>
  db.schema
    .alterTable('friendships')
    .addColumn('joined', 'bigint', (column) => column.notNull().defaultTo(0))
    .execute();

/** Of friends, and of requests that wait for an answer. */
export const MOST_FRIENDS = 200;
/** Strangers can send any number, and they stand before friends and letters. The next come once some are answered. */
export const REQUESTS_SHOWN = 20;
/** The game forgets an older request by itself. */
const REQUEST_DAYS = 7;

export const forgetOldRequests = hourly('old friend requests', ({ db, now }) =>
  deleteSome(db, 'friendRequests', sql`at < ${now - REQUEST_DAYS * DAY}`),
);

export const friendshipOf = (db: Db, uid: string, friend: string) =>
  db.selectFrom('friendships').select('joined').where('uid', '=', uid).where('friend', '=', friend).executeTakeFirst();

export const areFriends = async (db: Db, uid: string, other: string): Promise<boolean> =>
  (await friendshipOf(db, uid, other)) !== undefined;

/** Whether a request of his waits for the other's answer. */
export const hasAsked = async (db: Db, sender: string, uid: string): Promise<boolean> =>
  (await db
    .selectFrom('friendRequests')
    .select('at')
    .where('uid', '=', uid)
    .where('sender', '=', sender)
    .executeTakeFirst()) !== undefined;

export async function friendsOf(db: Db, uid: string): Promise<number> {
  const { count } = await db
    .selectFrom('friendships')
    .select(({ fn }) => fn.countAll().as('count'))
    .where('uid', '=', uid)
    .executeTakeFirstOrThrow();
  return Number(count);
}

/** Both accounts must be locked. False, and nothing changes, if either has as many friends as he can. */
export async function makeFriends({ db, now }: Work, uid: string, other: string, joined: 0 | 1 = 0): Promise<boolean> {
  if (await areFriends(db, uid, other)) return true;
  for (const each of [uid, other]) if ((await friendsOf(db, each)) >= MOST_FRIENDS) return false;
  await db
    .insertInto('friendships')
    .values([
      { uid, friend: other, since: now, joined },
      { uid: other, friend: uid, since: now, joined: 0 },
    ])
    .execute();
  await withdraw(db, uid, other);
  return true;
}

/** Takes back whatever the two have asked each other. */
export async function withdraw(db: Db, uid: string, other: string): Promise<void> {
  for (const [asked, sender] of [
    [uid, other],
    [other, uid],
  ])
    await db.deleteFrom('friendRequests').where('uid', '=', asked).where('sender', '=', sender).execute();
}

/** Leaves a request that waits for its answer. If as many wait as can, it takes the oldest one's place. */
export async function leaveRequest({ db, now }: Work, uid: string, sender: string): Promise<void> {
  const waiting = await requestsTo(db, uid, MOST_FRIENDS);
  if (waiting.some((request) => request.sender === sender)) return;
  if (waiting.length === MOST_FRIENDS) {
    const oldest = waiting[MOST_FRIENDS - 1].sender;
    await db.deleteFrom('friendRequests').where('uid', '=', uid).where('sender', '=', oldest).execute();
  }
  await db.insertInto('friendRequests').values({ uid, sender, at: now }).execute();
}

/** Who asks him, the newest first. */
export const requestsTo = (db: Db, uid: string, most: number) =>
  db
    .selectFrom('friendRequests')
    .select(['sender', 'at'])
    .where('uid', '=', uid)
    .orderBy('at', 'desc')
    .limit(most)
    .execute();
