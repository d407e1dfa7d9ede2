/** Friends, their requests, invitations to their rooms, and players' cards. */

import { type Static, Type } from '@sinclair/typebox';
import { type Ok, QueryBuild, Text, Uid, Whole } from './common';
import type { Notice } from './inbox';
import { RoomCode } from './rooms';

/** A friend code as anybody may type it. */
const FriendCode = Text(16);

export const FriendsQuery = Type.Object({ vc: Type.Optional(QueryBuild) });

export interface FriendRow {
  uid: string;
  code: string;
  nick: string | null;
  av: number;
  online: 0 | 1;
  /** When he was last there, ms; 0 for never. */
  seen: number;
  car: string;
  zqr: number;
}

/** `rts`: when it was made, ms. An answer names it. */
export interface FriendRequestRow extends FriendRow {
  rts: number;
}

export interface FriendsReply {
  /** The player's own friend code. */
  code: string;
  now: number;
  friends: FriendRow[];
  /** Requests to the player, the newest 20, and his own that wait for an answer. */
  in: FriendRequestRow[];
  out: FriendRow[];
}

/** Refused with `nouser`, `self` or `full`. */
export const FriendAddBody = Type.Object({ code: Type.Optional(FriendCode), uid: Type.Optional(Uid) });
export type FriendAddBody = Static<typeof FriendAddBody>;

export interface NewFriend {
  uid: string;
  nick: string | null;
}

/** `pending`: he is asked. Without it they are friends: they already were, or he had asked too. */
export interface FriendAddReply extends Ok {
  pending?: 1;
  friend: NewFriend;
}

/** Refused with `noreq` or `full`. */
export const FriendAnswerBody = Type.Object({
  uid: Uid,
  ts: Whole(),
  ok: Type.Union([Type.Literal(0), Type.Literal(1)]),
});
export type FriendAnswerBody = Static<typeof FriendAnswerBody>;

export type FriendAnswerReply = Ok & ({ accepted: 1; friend: NewFriend } | { declined: 1 });

/** Ends a friendship on both sides. Answered with `Ok`. */
export const UnfriendBody = Type.Object({ uid: Uid });
export type UnfriendBody = Static<typeof UnfriendBody>;

/** By friend code, or else by account. Refused with `nouser`. */
export const CardQuery = Type.Object({
  code: Type.Optional(FriendCode),
  uid: Type.Optional(Uid),
  vc: Type.Optional(QueryBuild),
});
export type CardQuery = Static<typeof CardQuery>;

export interface PlayerCard extends FriendRow {
  now: number;
  /** The tier of his car: D, C, B, A, S or S+. */
  tier: string;
  /** Absent before his first race, or his first one of the week. */
  career?: { rank: number; wins: number; races: number };
  weekly?: { rank: number | null; pts: number; wins: number; races: number };
  /** His best recorded runs. */
  ghosts: { dist: number; time: number }[];
  friends: number;
  badges: string[];
  /** The car that he shows, and all that he owns. */
  fav: string;
  own: string[];
  /** He is a friend; he has yet to answer the player's request. */
  friend: 0 | 1;
  pend: 0 | 1;
}

export interface CardReply {
  card: PlayerCard;
}

/** With `msg` 1 the notices come too. */
export const InvitesQuery = Type.Object({ msg: Type.Optional(Text(1)) });
export type InvitesQuery = Static<typeof InvitesQuery>;

export interface Invitation {
  id: string;
  room: string;
  pw: string;
  ts: number;
  from_nick: string | null;
  av: number;
}

export interface InvitesReply {
  /** One from each friend. The game shows the first. */
  invites: Invitation[];
  /** The newest 20. */
  freqs: { uid: string; nick: string | null; av: number; ts: number }[];
  msg?: Notice[];
}

/** Refused with `notfriend`, `noroom`, `notmember` or `slow`. The password that counts is the room's own. */
export const FriendInviteBody = Type.Object({ to: Uid, room: RoomCode, pw: Type.Optional(Text(64)) });
export type FriendInviteBody = Static<typeof FriendInviteBody>;

export interface FriendInviteReply extends Ok {
  online: 0 | 1;
}

/** An invitation has been answered, one way or the other. Answered with `Ok`. */
export const InviteAckBody = Type.Object({ id: Text(40) });
export type InviteAckBody = Static<typeof InviteAckBody>;
