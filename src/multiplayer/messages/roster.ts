/** The people in a room, as the server tells of them. */

import { finite, isRecord, listOf, textOf, wholeFrom } from '../../core/json';
import { MPL, type RoomPlayer } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import type { RoomMember } from '../../rules/wire/rooms';
import { MOST_BOTS, seatBots } from '../bots/roster';

const MOST_RACERS = 4;

/** Null for what is no player. */
export function playerFrom(value: unknown): RoomPlayer | null {
  if (!isRecord<RoomMember>(value) || typeof value.uid !== 'string' || !value.uid) return null;
  const { uid, name, pd, av, w, r, sp, rdy, car, st } = value;
  return {
    uid,
    name: textOf(name),
    pd: wholeFrom(pd),
    av: wholeFrom(av),
    // Without figures the cards show a dash.
    ...(r !== undefined && { w: finite(w), r: finite(r), sp: finite(sp) }),
    rdy: rdy ? 1 : 0,
    car: textOf(car),
    st: textOf(st),
  };
}

export const playersFrom = (value: unknown): RoomPlayer[] => listOf(value).flatMap((entry) => playerFrom(entry) ?? []);

/** Takes the racers of a start as the room's players; the bots stay with a player who races alone. */
export function mpApplyStartRoster(racers: unknown): void {
  const roster = playersFrom(racers);
  const uids = new Set(roster.map(({ uid }) => uid));
  const whole = roster.length === listOf(racers).length && uids.size === roster.length;
  if (!whole || roster.length > MOST_RACERS || !uids.has(MP.you)) return;
  MPL.bots = roster.length === 1 ? MPL.bots.slice(0, MOST_BOTS) : [];
  MPL.players = roster;
  seatBots();
}
