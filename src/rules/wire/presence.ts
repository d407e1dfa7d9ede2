/** Who is online, and under which name. */

import { type Static, Type } from '@sinclair/typebox';
import { type Ok, type Refused, Text, Uid, Whole } from './common';
import type { Notice } from './inbox';

export const PresenceBody = Type.Object({
  nick: Text(20),
  av: Type.Optional(Whole(999)),
  st: Type.Optional(Type.Union([Type.Literal('menu'), Type.Literal('busy')])),
});
export type PresenceBody = Static<typeof PresenceBody>;

export interface DirectGift {
  id: number;
  amount: number;
  note?: string;
}

export interface PresenceReply extends Ok {
  nick: string;
  /** The number of players online. */
  on: number;
  msg: Notice[];
  gpg: 0 | 1;
  /** The performance log is wanted. */
  pl: 0 | 1;
  /** Coins that the game adds by itself; this server sends them as a notice. */
  gift?: DirectGift;
}

/** Also with status 200. `nick` is the name that the account has, or else one that is free. */
export interface NameRefused extends Ok, Pick<PresenceReply, 'nick'> {
  nick_error: 'taken' | 'bad';
}

/** The same as an error, from older servers: `nick_taken`, or `why` "bad". */
export interface NameTaken extends Refused, Partial<Pick<PresenceReply, 'nick'>> {
  why?: string;
}

export const OnlineQuery = Type.Object({ after: Type.Optional(Type.String({ pattern: '^[a-z0-9]{0,16}$' })) });

export interface OnlineReply {
  /** Account, name, picture, the car's rating, and whether the player is free. */
  who: { u: string; n: string; av: number; c: number; st: 'menu' | 'busy' }[];
  next: string;
}

/** Refused with `noroom`, `notmember`, `offline` or `slow`. The password that counts is the room's own. */
export const InviteBody = Type.Object({ to: Uid, room: Text(16), pw: Type.Optional(Text(64)) });
export type InviteBody = Static<typeof InviteBody>;
