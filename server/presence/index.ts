/** Who is online. The heartbeat also settles the player's name and brings his notices. */

import type { Ok } from '../../src/rules/wire/common';
import {
  InviteBody,
  type NameRefused,
  OnlineQuery,
  type OnlineReply,
  PresenceBody,
  type PresenceReply,
} from '../../src/rules/wire/presence';
import { noteSentNick } from '../accounts/login';
import { accountOf } from '../accounts/records';
import { SECOND } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import type { Live } from '../frame/live/live';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Service } from '../frame/service';
import { inTransaction } from '../frame/work';
import { noticesFor, sendInvitation } from '../inbox/notices';
import { countInvitation, INVITATION_MS, roomOfInviter } from './invitations';
import { allowedPicture, applyLook } from './names';
import { createLastSeen, keepWriting, noteSeen, writeLast } from './seen';

/** The list of the players online, each with whether he is free. */
const ONLINE = 'online';
const ONLINE_MS = 150 * SECOND;
const PAGE = 30;

export const isOnline = async (live: Live, uid: string): Promise<boolean> => (await live.entry(ONLINE, uid)) !== null;

/** Those of these players who are. */
export async function whoIsOnline(live: Live, uids: readonly string[]): Promise<Set<string>> {
  const states = await live.entries(ONLINE, uids);
  return new Set(uids.filter((_, n) => states[n] !== null));
}

const heartbeat = playerRoute({
  method: 'POST',
  path: 'presence',
  body: PresenceBody,
  // Nearly every heartbeat only reads.
  transaction: false,
  async handle(call): Promise<PresenceReply | NameRefused> {
    const { server, live, player, body, headers } = call;
    const { uid, sentNick } = player;
    const av = allowedPicture(server.settings, uid, body.av ?? player.av);
    // A device that repeats its name has chosen none: the player may have renamed himself on another.
    const nick = body.nick === sentNick ? (player.nick ?? body.nick) : body.nick;
    if (nick !== player.nick || av !== player.av || body.nick !== sentNick) {
      const refused = await inTransaction(server, async (work) => {
        const refusal = await applyLook(work, uid, nick, av);
        if (!refusal && body.nick !== sentNick) await noteSentNick(work, headers.authorization, nick);
        return refusal;
      });
      if (refused) return refused;
    }
    await live.enter(ONLINE, uid, body.st ?? 'menu', ONLINE_MS);
    noteSeen(server, uid);
    const [on, msg] = [await live.size(ONLINE), await noticesFor(call, player)];
    return { ok: 1, nick, on, msg, gpg: player.gpg ? 1 : 0, pl: player.perflog ? 1 : 0 };
  },
});

async function looksOf(db: Db, uids: string[]) {
  if (!uids.length) return [];
  return db
    .selectFrom('accounts')
    .leftJoin('saves', 'saves.uid', 'accounts.uid')
    .select(['accounts.uid', 'nick', 'av', 'rating'])
    .where('accounts.uid', 'in', uids)
    .execute();
}

const online = playerRoute({
  method: 'GET',
  path: 'mp/online',
  query: OnlineQuery,
  async handle({ db, live, query }): Promise<OnlineReply> {
    const page = await live.page(ONLINE, query.after ?? '', PAGE);
    const uids = page.map(([uid]) => uid);
    const looks = await looksOf(db, uids);
    const who = page.flatMap(([u, state]): OnlineReply['who'] => {
      const look = looks.find(({ uid }) => uid === u);
      return look?.nick
        ? [{ u, n: look.nick, av: look.av, c: look.rating ?? 0, st: state === 'busy' ? state : 'menu' }]
        : [];
    });
    return { who, next: uids[PAGE - 1] ?? '' };
  },
});

const invite = playerRoute({
  method: 'POST',
  path: 'mp/pinvite',
  body: InviteBody,
  async handle(call): Promise<Ok> {
    const { live, now, player, body } = call;
    await roomOfInviter(live, body.room, player.uid);
    if (!(await isOnline(live, body.to)) || !(await accountOf(call.db, body.to))) throw new Refusal(404, 'offline');
    await countInvitation(live, player.uid);
    await sendInvitation(call, { uid: body.to, room: body.room, sender: player.uid, until: now + INVITATION_MS });
    return { ok: 1 };
  },
});

export const presence: Service = {
  name: 'presence',
  migrations: [createLastSeen],
  start: keepWriting,
  drain: writeLast,
  routes: [heartbeat, online, invite],
  erase: ({ live, afterCommit }, uid) => afterCommit(async () => void (await live.leave(ONLINE, uid))),
};
