/** Inviting friends into the room one is in, and what waits for a player. */

import type { Ok } from '../../src/rules/wire/common';
import {
  FriendInviteBody,
  type FriendInviteReply,
  type Invitation,
  InviteAckBody,
  InvitesQuery,
  type InvitesReply,
} from '../../src/rules/wire/friends';
import type { Live } from '../frame/live/live';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import { noticesFor } from '../inbox/notices';
import { isOnline } from '../presence';
import { countInvitation, INVITATION_MS, roomOfInviter } from '../presence/invitations';
import { readRoom } from '../rooms/record';
import { friendshipOf, MOST_FRIENDS, REQUESTS_SHOWN, requestsTo } from './tables';

const listOf = (uid: string): string => `friends' invitations:${uid}`;

type Sent = Omit<Invitation, 'id' | 'pw'> & { sender: string };

/**
 * In their order. A player's list holds one for each friend, so that all of them show; who invites again goes to the end.
 * Anybody can become a friend by the code on a card: those who have stand behind the others, and are the first to give way.
 */
const idOf = (joined: 0 | 1, { ts, sender }: Sent): string => `${joined}${ts}${sender}`;

const heldFor = (live: Live, uid: string) => live.page(listOf(uid), '', MOST_FRIENDS);

/** Those whose sender is still in the room, with its password. */
async function invitationsFor(live: Live, uid: string): Promise<Invitation[]> {
  const invitations = (await heldFor(live, uid)).map(async ([id, text]): Promise<Invitation[]> => {
    const { sender, ...sent }: Sent = JSON.parse(text);
    const room = await readRoom(live, sent.room);
    return room?.members.includes(sender) ? [{ id, pw: room.pw, ...sent }] : [];
  });
  return (await Promise.all(invitations)).flat();
}

export const invites = playerRoute({
  method: 'GET',
  path: 'mp/invites',
  query: InvitesQuery,
  async handle(call): Promise<InvitesReply> {
    const { db, live, player, query } = call;
    const asking = await requestsTo(db, player.uid, REQUESTS_SHOWN);
    const senders = asking.map(({ sender }) => sender);
    const people = senders.length
      ? await db.selectFrom('accounts').select(['uid', 'nick', 'av']).where('uid', 'in', senders).execute()
      : [];
    return {
      invites: await invitationsFor(live, player.uid),
      freqs: asking.flatMap(({ sender, at }) =>
        people.filter(({ uid }) => uid === sender).map((person) => ({ ...person, ts: at })),
      ),
      msg: query.msg ? await noticesFor(call, player) : undefined,
    };
  },
});

export const invite = playerRoute({
  method: 'POST',
  path: 'mp/invite',
  body: FriendInviteBody,
  transaction: false,
  async handle({ db, live, now, player, body }): Promise<FriendInviteReply> {
    const { uid } = player;
    const { to, room } = body;
    await roomOfInviter(live, room, uid);
    const friendship = await friendshipOf(db, to, uid);
    if (!friendship) throw new Refusal(403, 'notfriend');
    await countInvitation(live, uid);
    const sent: Sent = { sender: uid, room, ts: now, from_nick: player.nick, av: player.av };
    for (const [id] of await heldFor(live, to)) if (id.endsWith(uid)) await live.leave(listOf(to), id);
    await live.enter(listOf(to), idOf(friendship.joined, sent), JSON.stringify(sent), INVITATION_MS);
    return { ok: 1, online: (await isOnline(live, to)) ? 1 : 0 };
  },
});

export const acknowledge = playerRoute({
  method: 'POST',
  path: 'mp/inviteack',
  body: InviteAckBody,
  transaction: false,
  async handle({ live, player, body }): Promise<Ok> {
    await live.leave(listOf(player.uid), body.id);
    return { ok: 1 };
  },
});
