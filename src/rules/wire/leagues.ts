/**
 * The league: waiting for an opponent, its matches, and the boards of the week, of all time and of the strongest
 * garages. The boards are asked for without a body.
 */

import { type Static, Type } from '@sinclair/typebox';
import { type Ok, QueryBuild, Text } from './common';
import { RaceId, RoomCode } from './rooms';

/** Of the socket on which an opponent is waited for: the league's queue ("std"), or the key of a prize entry. */
export const QueueQuery = Type.Object({ k: Type.Optional(Text(32)) });

/** Ratings that can be met: so far to either side of the player's own, which is held between the other two. */
export interface RatingWindow {
  fark: number;
  alt: number;
  ust: number;
}

/** He waits, with this rating. It comes again whenever either changes. */
export interface Queued {
  t: 'queued';
  pd: number;
  /** An older server's name for the queue. */
  cls?: string;
  pencere?: RatingWindow;
}

export interface FoundMatch {
  t: 'match';
  k: 'std' | 'prize';
  /** The room. */
  code: string;
  players: { uid: string; name: string }[];
  /** The opponent's rating. */
  pd: number;
  lb5?: 1;
  /** Metres. */
  ligDist?: number;
}

export type QueueEvent = { t: 'qping' } | Queued | FoundMatch;

/** Waiting players by rating, from `band` on. */
export type QueueStatReply = { band: number; n: number }[];

/** A match is declined, by the player or because he has not answered (`oto`). Answered with `Ok`. */
export const DeclineBody = Type.Object({
  code: RoomCode,
  oto: Type.Optional(Type.Union([Type.Literal(0), Type.Literal(1)])),
});
export type DeclineBody = Static<typeof DeclineBody>;

export const RaceQuery = Type.Object({ code: RoomCode, rid: RaceId });
export type RaceQuery = Static<typeof RaceQuery>;

/** What has become of a racer. `time` is null for one who has not finished, `cut` 1 if his opponent has. */
export interface JudgedRow {
  uid: string;
  time: number | null;
  foul: 0 | 1;
  cut: 0 | 1;
}

/** How a league race stands, seen by the player who asks. */
export interface LeagueRaceReply extends Ok {
  code: string;
  rid: string;
  rows: JudgedRow[];
  state: 'racing' | 'final';
  /** Only once it is final, and only if somebody has finished. */
  outcome?: 'win' | 'draw' | 'loss';
  points: number;
  counted: 0 | 1;
  provisional: 0 | 1;
  provisionalWinner?: string;
}

export const BoardQuery = Type.Object({ vc: Type.Optional(QueryBuild) });

/** The version of the league's rules that a game must know to show a week. */
export const LEAGUE_RULES = 2;

/** A player in the week's list. */
export interface WeekRow {
  uid: string;
  nick: string;
  rank: number;
  pts: number;
  /** The car of his last league race, and the one that he drives most of all. */
  car: string;
  commonCar?: string;
  /** 1 for staff, who are listed outside the ranking. */
  staff?: 0 | 1;
  /** 1 when his points are unknown. */
  err?: 0 | 1;
}

/** The player's own week. `rank` is null before his first race. */
export interface OwnWeek {
  uid: string;
  nick: string;
  rank: number | null;
  pts: number;
  wins: number;
  losses: number;
  draws: number;
  /** Races that he has not finished. */
  dnf: number;
  /** Percent; null before the first race. */
  winRate: number | null;
  car?: string;
  commonCar?: string;
  staff?: 0 | 1;
  err?: 0 | 1;
}

/** A prize of a week that is over. */
export interface WeekAward {
  /** Under review ("held"), still on its way, or there. */
  status: 'held' | 'pending' | 'paid';
  amount: number;
  /** 0 while it waits in the inbox, 1 once the coins are in the balance. */
  taken?: 0 | 1;
}

/** When a week begins and ends, ms. Before the league's first one the phase is "upcoming". */
export interface LeaguePeriod {
  starts: number;
  ends: number;
  phase: 'upcoming' | 'open';
}

export interface WeekReply {
  rulev: typeof LEAGUE_RULES;
  period: LeaguePeriod;
  serverNow: number;
  /** The week's label. It changes with the week. */
  week: string;
  /** Coins by place, from the first on; null where there are none. */
  prizes: (number | null)[];
  /** Points that a loss costs. */
  lossPts: number;
  /** Coins for a race: to the winner, and to a loser who has finished. */
  macCoin: { WIN: number; LOSS: number } | null;
  /** The first ten. */
  top: WeekRow[];
  you: OwnWeek | null;
  /** The newest first. */
  awards: WeekAward[];
  /** The week before is still being settled; prizes are held back for now. */
  settling: boolean;
  paymentPaused: boolean;
}

export interface CareerRow {
  uid: string;
  nick: string;
  /** Profile picture. */
  av: number;
  wins: number;
  races: number;
  /** 3 for a win, 1 for any race. */
  pts: number;
}

/** All time. `total` counts everybody who has raced. */
export interface CareerBoardReply {
  top: CareerRow[];
  you: { uid: string; rank: number; pts: number; wins: number } | null;
  total: number;
}

/** The best car of a garage. */
export interface GarageRow {
  uid: string;
  nick: string;
  av: number;
  car: string;
  /** D, C, B, A, S or S+. */
  tier: string;
  zqr: number;
}

export interface GarageBoardReply {
  top: GarageRow[];
  you: { uid: string; rank: number; zqr: number; tier: string } | null;
  total: number;
}
