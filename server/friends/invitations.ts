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
import { type Draw, newId } from '../frame/secrets';
import { noticesFor } from '../inbox/notices';
import { isOnline } from '../presence';
import { countInvitation, INVITATION_MS, roomOfInviter } from '../presence/invitations';
import { readRoom } from '../rooms/record';
import { areFriends, requestsTo } from './tables';

const MOST_INVITATIONS = 10;
/** The game takes a shorter list for a complete one. */
const MOST_REQUESTS = 100;

const listOf = (uid: string): string => `friends' invitations:${uid}`;

/** In a list, the newest stand first. */
const idAt = (now: number, draw: Draw): string => `${1e14 - now}${newId(draw, 16)}`;

type Sent = Omit<Invitation, 'id' | 'pw'> & { sender: string };

/** Those whose sender is still in the room, with its password. */
async function invitationsFor(live: Live, uid: string): Promise<Invitation[]> {
  const invitations: Invitation[] = [];
  for (const [id, text] of await live.page(listOf(uid), '', MOST_INVITATIONS)) {
    const { sender, ...sent }: Sent = JSON.parse(text);
    const room = await readRoom(live, sent.room);
    if (room?.members.includes(sender)) invitations.push({ id, pw: room.pw, ...sent });
  }
  return invitations.sort((a, b) => a.ts - b.ts);
}

export const invites = playerRoute({
  method: 'GET',
  path: 'mp/invites',
  query: InvitesQuery,
  async handle(call): Promise<InvitesReply> {
    const { db, live, player, query } = call;
    const asking = await requestsTo(db, player.uid, MOST_REQUESTS);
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
  async handle({ server, db, live, now, player, body }): Promise<FriendInviteReply> {
    const { uid } = player;
    const { to, room } = body;
    await roomOfInviter(live, room, uid);
    if (!(await areFriends(db, uid, to))) throw new Refusal(403, 'notfriend');
    await countInvitation(live, uid);
    const sent: Sent = { sender: uid, room, ts: now, from_nick: player.nick, av: player.av };
    await live.enter(listOf(to), idAt(now, server.draw), JSON.stringify(sent), INVITATION_MS);
    const [last] = (await live.page(listOf(to), '', MOST_INVITATIONS + 1)).slice(MOST_INVITATIONS);
    if (last) await live.leave(listOf(to), last[0]);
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
