/** Prize races: the day's terms, paid entries, and how a race stands. */

import { type Static, Type } from '@sinclair/typebox';
import { type Ok, type Refused, Text, Whole } from './common';
import type { JudgedRow } from './leagues';
import { type NothingNew, type NotSettled, RaceId, type RacePay, RoomCode } from './rooms';

/** Ratings that are admitted, both ends included. */
export interface PrizeBand {
  lo: number;
  hi: number;
}

/** The mode is closed; the account is too young; too few races before; enough for today. */
export type PrizeBar = 'off' | 'age' | 'races' | 'daily';

export interface PrizeInfoReply extends Ok {
  on: 0 | 1;
  eligible: 0 | 1;
  why?: PrizeBar;
  /** The day's bands, the lower first. */
  scopes: PrizeBand[];
  /** The rating of the saved car, and its band: -1 for none. */
  zqr: number;
  scope: number;
  /** Prize races today, and how many there can be: in all, and against one opponent. */
  myToday: number;
  dailyMax: number;
  pairMax: number;
  /** A paid entry that no race has taken yet. */
  pending?: string;
  /** A fee has been given back that no save has brought yet. */
  refunded?: 1;
}

/** Refused with a `PrizeBar`, with `money`, with `scope`, or with `busy`. */
export const PrizeEnterBody = Type.Object({ scope: Whole(1) });
export type PrizeEnterBody = Static<typeof PrizeEnterBody>;

export interface PrizeEnterReply extends Ok {
  id: string;
  /** The key of its queue. */
  k: string;
  /** The account had it already. */
  again?: 1;
}

/** `money`: the balance on record. `scope`: the rating of the saved car. */
export interface PrizeEnterRefused extends Refused {
  have?: number;
  zqr?: number;
}

export const PrizeCancelBody = Type.Object({ id: Text(32) });
export type PrizeCancelBody = Static<typeof PrizeCancelBody>;

/** `refunded` 0: there is no such entry, or a race has taken it. */
export interface PrizeCancelReply extends Ok {
  refunded: 0 | 1;
}

/** The body of `prizebind`, `prizeforfeit` and `prizeclose`. The first two are answered with `Ok`. */
export const PrizeRaceBody = Type.Object({ code: RoomCode, rid: RaceId, prize: Type.Optional(Whole(1)) });
export type PrizeRaceBody = Static<typeof PrizeRaceBody>;

/**
 * How a prize race stands, and the coins that the asking player gets. Once it is `final`, `winner` is null if both have
 * their fee back.
 */
export interface PrizeRaceReply extends Ok, Pick<RacePay, 'amount'> {
  code: string;
  rid: string;
  final: 0 | 1;
  rows: Omit<JudgedRow, 'cut'>[];
  winner: string | null;
  reason?: 'won' | 'forfeit' | 'tie' | 'void';
}

/** The answer of `prizeclose`, and of `payout` for a prize race. */
export type PrizeEndReply = PrizeRaceReply | NotSettled | NothingNew;
