/** The friends, whom one has asked, and ending it. */

import type { Ok } from '../../src/rules/wire/common';
import {
  FriendAddBody,
  type FriendAddReply,
  FriendAnswerBody,
  type FriendAnswerReply,
  type FriendRow,
  FriendsQuery,
  type FriendsReply,
  UnfriendBody,
} from '../../src/rules/wire/friends';
import { lockedPlayer } from '../accounts/login';
import { accountOf, accountWithCode } from '../accounts/records';
import { lockAccounts } from '../frame/database/transaction';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Work } from '../frame/service';
import { inTransaction } from '../frame/work';
import { peopleOf } from './people';
import {
  areFriends,
  friendsOf,
  leaveRequest,
  MOST_FRIENDS,
  makeFriends,
  REQUESTS_SHOWN,
  requestsTo,
  withdraw,
} from './tables';

export const friends = playerRoute({
  method: 'GET',
  path: 'mp/friends',
  query: FriendsQuery,
  async handle({ db, live, now, player: { uid } }): Promise<FriendsReply> {
    const friendships = await db.selectFrom('friendships').select('friend').where('uid', '=', uid).execute();
    const asking = await requestsTo(db, uid, REQUESTS_SHOWN);
    const asked = await db
      .selectFrom('friendRequests')
      .select('uid')
      .where('sender', '=', uid)
      .orderBy('at', 'desc')
      .execute();
    const ids = [...friendships.map(({ friend }) => friend), ...asking.map(({ sender }) => sender)];
    const people = await peopleOf(db, live, [...ids, ...asked.map((request) => request.uid)]);
    const known = (id: string): FriendRow[] => [people.get(id) ?? []].flat();
    return {
      code: (await accountOf(db, uid))?.code ?? '',
      now,
      friends: friendships.flatMap(({ friend }) => known(friend)),
      in: asking.flatMap(({ sender, at }) => known(sender).map((person) => Object.assign(person, { rts: at }))),
      out: asked.flatMap((request) => known(request.uid)),
    };
  },
});

const full = () => new Refusal(409, 'full');

/** Both accounts must be locked. Who has been asked by the other says yes by asking back. */
async function ask(work: Work, uid: string, other: string): Promise<'friends' | 'pending'> {
  const { db } = work;
  const wanted = (await requestsTo(db, uid, MOST_FRIENDS)).some(({ sender }) => sender === other);
  if (wanted || (await areFriends(db, uid, other))) {
    if (!(await makeFriends(work, uid, other))) throw full();
    return 'friends';
  }
  const sent = await db.selectFrom('friendRequests').select('uid').where('sender', '=', uid).execute();
  if (sent.some((request) => request.uid === other)) return 'pending';
  if (sent.length + (await friendsOf(db, uid)) >= MOST_FRIENDS || (await friendsOf(db, other)) >= MOST_FRIENDS)
    throw full();
  await leaveRequest(work, other, uid);
  return 'pending';
}

export const add = playerRoute({
  method: 'POST',
  path: 'mp/friendadd',
  body: FriendAddBody,
  perMinute: 20,
  // Whom it touches is only known once his code has been looked up.
  transaction: false,
  async handle({ server, db, player: { uid }, body }): Promise<FriendAddReply> {
    const other = await (body.code ? accountWithCode(db, body.code) : accountOf(db, body.uid ?? ''));
    if (!other) throw new Refusal(404, 'nouser');
    if (other.uid === uid) throw new Refusal(409, 'self');
    const friend = { uid: other.uid, nick: other.nick };
    const outcome = await inTransaction(server, async (work) => {
      await lockAccounts(work.db, [uid, other.uid]);
      // Either may have been deleted meanwhile.
      await lockedPlayer(work.db, uid);
      if (!(await accountOf(work.db, other.uid))) throw new Refusal(404, 'nouser');
      return ask(work, uid, other.uid);
    });
    return outcome === 'pending' ? { ok: 1, pending: 1, friend } : { ok: 1, friend };
  },
});

export const answer = playerRoute({
  method: 'POST',
  path: 'mp/friendresp',
  body: FriendAnswerBody,
  touches: ({ uid }) => [uid],
  async handle(call): Promise<FriendAnswerReply> {
    const { db, player, body } = call;
    const request = await db
      .selectFrom('friendRequests')
      .select('at')
      .where('uid', '=', player.uid)
      .where('sender', '=', body.uid)
      .executeTakeFirst();
    if (!request || (body.ts && body.ts !== request.at)) throw new Refusal(404, 'noreq');
    if (!body.ok) {
      await withdraw(db, player.uid, body.uid);
      return { ok: 1, declined: 1 };
    }
    if (!(await makeFriends(call, player.uid, body.uid))) throw full();
    const nick = (await accountOf(db, body.uid))?.nick ?? null;
    return { ok: 1, accepted: 1, friend: { uid: body.uid, nick } };
  },
});

export const end = playerRoute({
  method: 'POST',
  path: 'mp/unfriend',
  body: UnfriendBody,
  touches: ({ uid }) => [uid],
  async handle({ db, player, body }): Promise<Ok> {
    for (const [uid, friend] of [
      [player.uid, body.uid],
      [body.uid, player.uid],
    ])
      await db.deleteFrom('friendships').where('uid', '=', uid).where('friend', '=', friend).execute();
    return { ok: 1 };
  },
});
