/** What holds for every invitation into a room, to a stranger or to a friend. */

import { MINUTE, SECOND } from '../frame/clock';
import { limit } from '../frame/limits';
import type { Live } from '../frame/live/live';
import { Refusal } from '../frame/refusal';
import { type RoomRecord, readRoom } from '../rooms/record';

/** Longer than the 90 s between a player's two heartbeats, one of which brings it. */
export const INVITATION_MS = 2 * MINUTE;

/** The room, if the inviter is in it. */
export async function roomOfInviter(live: Live, code: string, uid: string): Promise<RoomRecord> {
  const room = await readRoom(live, code);
  if (!room) throw new Refusal(404, 'noroom');
  if (!room.members.includes(uid)) throw new Refusal(403, 'notmember');
  return room;
}

export async function countInvitation(live: Live, uid: string): Promise<void> {
  await limit(live, `invitation:${uid}`, 1, 20 * SECOND, 'slow');
  await limit(live, `invitations:${uid}`, 20, 10 * MINUTE, 'slow');
}
