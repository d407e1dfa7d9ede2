/** Reads friends, requests, invitations and cards as the server sends them. */

import { fieldsOf, finite, isRecord, listOf, textOf, textsOf, type Unchecked, wholeFrom } from '../../core/json';
import type { FriendRequestRow, Invitation, InvitesReply, PlayerCard } from '../../rules/wire/friends';

/**
 * Goes by truthiness alone, so `true`, 1 and even the string '0' all give 1. The result is a
 * number because the list's sorting subtracts one `online` from another.
 */
const flag = (value: unknown): 0 | 1 => (value ? 1 : 0);

/** Any row of the friends' list; only a request has its time. */
export function personFrom(value: unknown): FriendRequestRow {
  const { uid, code, nick, av, online, seen, car, zqr, rts } = fieldsOf<FriendRequestRow>(value);
  return {
    uid: textOf(uid),
    code: textOf(code),
    nick: textOf(nick),
    av: wholeFrom(av),
    online: flag(online),
    seen: finite(seen),
    car: textOf(car),
    zqr: wholeFrom(zqr),
    rts: wholeFrom(rts),
  };
}

/**
 * `ts` is read with `wholeFrom`, just as `personFrom` reads `rts`: `listNewRequests` compares the
 * two with `===`, and `freqKey` builds its key from `uid` and `ts`.
 */
export function requestFrom(value: unknown): InvitesReply['freqs'][number] {
  const { uid, nick, av, ts } = fieldsOf<InvitesReply['freqs'][number]>(value);
  return { uid: textOf(uid), nick: textOf(nick), av: wholeFrom(av), ts: wholeFrom(ts) };
}

/**
 * A `ts` of 0 means that the invitation never runs out. With any other, `isOpen` adds 120,000 ms:
 * one stamped 1,000,000 is open until the server's clock reaches 1,120,000.
 */
export function invitationFrom(value: unknown): Invitation {
  const { id, room, pw, ts, from_nick, av } = fieldsOf<Invitation>(value);
  return {
    id: textOf(id),
    room: textOf(room),
    pw: textOf(pw),
    ts: wholeFrom(ts),
    from_nick: textOf(from_nick),
    av: wholeFrom(av),
  };
}

type Career = NonNullable<PlayerCard['career']>;
type Week = NonNullable<PlayerCard['weekly']>;

/**
 * Serves the weekly figures too, to which `playerCardFrom` adds `pts`.
 */
const careerFrom = ({ rank, wins, races }: Unchecked<Career>) => ({
  rank: wholeFrom(rank),
  wins: wholeFrom(wins),
  races: wholeFrom(races),
});

/** Null for anything but a card. */
export function playerCardFrom(value: unknown): PlayerCard | null {
  // Must come before the destructuring, which would throw on null or undefined. `cardOpen` turns
  // the null into its error line.
  if (!isRecord<PlayerCard>(value)) return null;
  const { now, tier, career, weekly, ghosts, friends, badges, fav, own, friend, pend } = value;
  // A missing `career` or `weekly` stays undefined instead of becoming a record of zeros.
  return {
    ...personFrom(value),
    now: finite(now),
    tier: textOf(tier),
    career: isRecord<Career>(career) ? careerFrom(career) : undefined,
    weekly: isRecord<Week>(weekly) ? { ...careerFrom(weekly), pts: wholeFrom(weekly.pts) } : undefined,
    ghosts: listOf(ghosts)
      .map(fieldsOf<PlayerCard['ghosts'][number]>)
      .map(({ dist, time }) => ({ dist: finite(dist), time: finite(time) })),
    friends: wholeFrom(friends),
    badges: textsOf(badges),
    fav: textOf(fav),
    own: textsOf(own),
    friend: flag(friend),
    pend: flag(pend),
  };
}
