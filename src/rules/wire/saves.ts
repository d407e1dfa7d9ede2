/** The cloud save. */

import { type Static, Type } from '@sinclair/typebox';
import type { Entitlements } from './accounts';
import { Anchor, Build, Fields, type Ok, type ServerClock, Text, Whole } from './common';

/** A level won again: its chapter `key`, the multiplier `mul`, the taxi's takings `tx`; `dly` marks a daily pick. */
export const Claim = Type.Object({
  id: Type.String({ minLength: 1, maxLength: 96 }),
  key: Text(24),
  idx: Type.Integer(),
  perfect: Type.Optional(Type.Boolean()),
  mul: Type.Number(),
  tx: Type.Optional(Type.Number()),
  dly: Type.Optional(Type.Number()),
  ack: Type.Optional(Type.Number()),
});
export type Claim = Static<typeof Claim>;

/** A record by car, with room for more cars than there are. */
const ByCar = Type.Record(Type.String(), Type.Unknown(), { maxProperties: 128 });

/** The fields of a saved profile that the server reads. It keeps all others as they come. */
export const SavedProfile = Type.Object({
  car: Type.Optional(Text(40)),
  cars: Type.Optional(ByCar),
  gar: Type.Optional(ByCar),
  prog: Type.Optional(Fields),
  done: Type.Optional(Fields),
  retro: Type.Optional(Type.Union([Type.Null(), Type.Object({ c: Text(40) })])),
  sprClaims: Type.Optional(Type.Array(Claim, { maxItems: 20 })),
});

/** Names an installation of the game, or one of its launches. */
const RandomId = Type.String({ pattern: '^[0-9a-f]{12}$' });
/** A launch, how often it has changed the balance, and the coins that this comes to. */
const LaunchSum = Type.Tuple([RandomId, Whole(), Type.Number()]);
export type LaunchSum = Static<typeof LaunchSum>;
/** What the player has won and spent on a device, by launch: without all that the server has added. */
const Sums = Type.Object({ d: RandomId, l: Type.Array(LaunchSum, { maxItems: 40 }) });
export type Sums = Static<typeof Sums>;

/** Coins spent: kind, amount, time in ms. */
const Spend = Type.Object({ k: Text(12), a: Type.Number(), t: Type.Number() });

export const SaveBody = Type.Object({
  money: Type.Number({ minimum: 0 }),
  save: SavedProfile,
  /** The revision that this save builds on. */
  rev: Type.Optional(Whole()),
  /** The id of this push. */
  sid: Type.Optional(Type.String({ pattern: '^[0-9a-f]{16}$' })),
  anchor: Type.Optional(Anchor),
  vc: Type.Optional(Build),
  hj: Type.Optional(Type.Array(Spend, { maxItems: 32 })),
  /** The device's launches whose coins it does not know to be on the server, and the running one. */
  sums: Type.Optional(Sums),
  /** The refunds whose cars this device has removed. */
  revokeAck: Type.Optional(Type.Array(Whole(), { maxItems: 8 })),
});
export type SaveBody = Static<typeof SaveBody>;

/** The last spends that the server has seen, as of revision `r`. */
export interface SpendProof {
  r: number;
  l: [time: number, amount: number, kind: string][];
}

/** Owned upgrade levels `o` and body variants `b`, by car. */
export type GarageAdditions = Record<string, { o: Record<string, number>; b: Record<string, number[]> }>;

export interface ClaimReply {
  id: string;
  /** 0: nothing is paid. */
  base: number;
  tx: number;
  mul: number;
  dly: 0 | 1;
}

/** What became of the claims, and how many of a day's are used. */
export interface ReplayReply {
  replies: ClaimReply[];
  used: number;
  day: string;
}

/** The daily picks that are paid. */
export interface DailyPicks {
  on: 1;
  day: string;
  ids: string[];
}

export interface ReplayReplies {
  spReplay?: ReplayReply;
  spDaily: DailyPicks;
}

/** The rewards of invitations, which are not among the `credits`. */
export interface Bonuses {
  welcome?: number;
  refEarned?: number;
  /** A box: its coins, its tier, and the friend's name. */
  refLog?: { a: number; t: string; n?: string }[];
}

export interface SaveReply extends Ok, ServerClock, ReplayReplies, Bonuses {
  rev: number;
  money: number;
  credits: { k: string; a: number }[];
  /** A fee is still open, since the balance does not cover it. */
  tahsilHata?: 1;
  gpg: 0 | 1;
  spReplayExtraOk: 1;
  spRxV: number;
  retroAck?: string;
  garEk?: GarageAdditions;
  airEk?: string[];
  /** The acknowledged refunds that are closed. */
  rvDone?: number[];
}

/** Status 409 of `/save`. */
export interface SaveConflict {
  error: 'conflict';
  rev: number;
  money: number;
  save: Record<string, unknown>;
  sid: string | null;
  revSrc: 'save';
  hjs: SpendProof;
  /** What the balance holds of this device's launches; missing if that is not known. */
  sums?: LaunchSum[];
}

/** Before the first save: revision 0 and no `save`. */
export interface LoadReply extends ServerClock {
  updated_at: number;
  money: number;
  save: Record<string, unknown> | null;
  hjs: SpendProof | null;
}

export const PurchasesQuery = Type.Object({ dev: Type.Optional(RandomId) });

export interface PurchasesReply extends Ok {
  rev: number;
  money: number;
  sid: string | null;
  /** As in a conflict, for the device that is named in the query. */
  sums?: LaunchSum[];
  ents?: Entitlements;
}
