/** Rooms and their races: what is said in a room, the list of rooms, results and pay, and recorded runs ("ghosts"). */

import { type Static, type TProperties, Type } from '@sinclair/typebox';
import { type Ok, Text, Uid, Whole } from './common';

const Flag = Type.Union([Type.Literal(0), Type.Literal(1)]);
/** Metres, and metres a second. No car of the game gets beyond these. */
const Metres = Type.Number({ minimum: -1000, maximum: 100_000 });
const Speed = Type.Number({ minimum: -150, maximum: 150 });
/** Seconds of a game's own clock. */
const GameTime = Type.Number({ minimum: -1e6, maximum: 1e9 });
const Car = Text(24);
/** The look string: paint, parts and skin. JSON would spell a character that cannot be printed with six. */
const Look = Type.String({ maxLength: 120, pattern: '^[ -~]*$' });

export const RoomCode = Type.String({ pattern: '^[a-z0-9]{4}$' });
export const RaceId = Type.String({ pattern: '^[a-z0-9]{2,16}$' });
export const RaceMode = Type.Union([
  Type.Literal('drag'),
  Type.Literal('elim'),
  Type.Literal('roll'),
  Type.Literal('sokak'),
]);
export type RaceMode = Static<typeof RaceMode>;

const says = <T extends string, P extends TProperties>(t: T, fields: P) =>
  Type.Object({ t: Type.Literal(t), ...fields });

/** Everything that a player may say in a room, by type. The server passes on these fields alone. */
export const ROOM_MESSAGES = {
  /** His car, and the word for the screen that he is on. */
  oda: says('oda', { car: Car, st: Text(40) }),
  rdy: says('rdy', { on: Flag }),
  /** His car has changed: the server works out its rating again. */
  zqr: says('zqr', {}),
  /** He leaves. Without this word his seat is kept for a while. */
  cik: says('cik', {}),

  /** The host's settings: race, series, base map and 3D map, traffic, lanes, jumps, weather. */
  cfg: says('cfg', {
    di: Whole(99),
    sm: Whole(9),
    mi: Type.Optional(Type.Integer({ minimum: -1, maximum: 999 })),
    m3: Type.Optional(Type.Integer({ minimum: -1, maximum: 999 })),
    tf: Type.Optional(Whole(9)),
    ln: Type.Optional(Flag),
    jp: Type.Optional(Flag),
    hv: Type.Optional(Whole(9)),
  }),
  kick: says('kick', { uid: Uid }),
  /** The vote on the rating limit: proposal, a guest's vote, and the host's result. */
  zqrp: says('zqrp', { v: Type.Number() }),
  zqrv: says('zqrv', { ok: Flag }),
  zqrs: says('zqrs', { v: Type.Number(), ok: Flag }),

  /** Everybody loads; each says when he has; the host calls it off, or starts. */
  prep: says('prep', {
    mode: Type.Optional(RaceMode),
    dist: Type.Optional(Whole(100_000)),
    mp: Type.Optional(Type.Integer({ minimum: -1, maximum: 999 })),
    sd: Type.Optional(Whole(999_999_999)),
    nt: Type.Optional(Flag),
  }),
  prepok: says('prepok', {
    c: Type.Optional(Car),
    k: Type.Optional(Look),
    prepId: Type.Optional(RaceId),
    phase: Type.Optional(Type.Union([Type.Literal('assets'), Type.Literal('ready')])),
  }),
  prepx: says('prepx', { why: Type.Optional(Text(24)), prepId: Type.Optional(RaceId) }),
  start: says('start', {
    rid: RaceId,
    dist: Type.Optional(Whole(100_000)),
    mode: Type.Optional(RaceMode),
    seed: Type.Optional(Whole(999_999_999)),
    /** A rematch or a later leg; a best of three; a tournament and its leg; a rolling start's km/h. */
    rem: Type.Optional(Flag),
    bo3: Type.Optional(Flag),
    tour: Type.Optional(Flag),
    leg: Type.Optional(Whole(2)),
    rv: Type.Optional(Whole(999)),
    /** Map, rain, traffic, lane changes, jumps, number of lanes, night. */
    mp: Type.Optional(Type.Integer({ minimum: -1, maximum: 999 })),
    wx: Type.Optional(Flag),
    tf: Type.Optional(Whole(9)),
    ln: Type.Optional(Flag),
    jp: Type.Optional(Flag),
    lns: Type.Optional(Whole(9)),
    nt: Type.Optional(Flag),
    prize: Type.Optional(Flag),
  }),

  /** A racer's car, fifteen times a second. */
  state: says('state', {
    rid: Type.Optional(RaceId),
    d: Metres,
    v: Speed,
    /** Engine speed, gear, car and look. */
    r: Type.Number(),
    g: Text(2),
    c: Car,
    k: Look,
    /** Wheelspin, lane, the blinking after a hit, damage, engine running, gas, height, false start. */
    s: Type.Optional(Flag),
    l: Type.Optional(Whole(9)),
    f: Type.Optional(Flag),
    b: Type.Optional(Whole(2)),
    e: Type.Optional(Flag),
    a: Type.Optional(Type.Number()),
    j: Type.Optional(Type.Number()),
    u: Type.Optional(Flag),
    ts: GameTime,
    /** Horn, high beam, air suspension, brakes, police lights, neon, nitro. */
    h: Type.Optional(Whole(99)),
    hl: Type.Optional(Flag),
    as: Type.Optional(Type.Number({ minimum: 0, maximum: 2 })),
    br: Type.Optional(Whole(2)),
    pl: Type.Optional(Flag),
    ne: Type.Optional(Text(6)),
    nz: Type.Optional(Flag),
  }),
  finish: says('finish', {
    rid: RaceId,
    time: Type.Number({ minimum: 0, maximum: 3600 }),
    u: Type.Optional(Flag),
  }),
  gate: says('gate', { rid: RaceId, i: Whole(9) }),
  elim: says('elim', { rid: RaceId, gi: Whole(9) }),
  bump: says('bump', { to: Uid, v: Speed }),
  dry: says('dry', {}),
  remreq: says('remreq', {}),
  remlobi: says('remlobi', {}),

  /** A ping to everybody, and a racer's answer to it: its number, a monotonic clock (ms), and both games' clocks. */
  png: says('png', { ns: Whole(), m: Type.Number(), a: GameTime }),
  pog: says('pog', { to: Uid, m: Type.Optional(Type.Number()), a: GameTime, b: GameTime }),
} as const;

type Said = { [T in keyof typeof ROOM_MESSAGES]: Static<(typeof ROOM_MESSAGES)[T]> };
export type RoomWord = keyof Said;
/** A message to the room, of one type or of any. */
export type RoomMessage<T extends RoomWord = RoomWord> = Said[T];

/** A word as the game says it: the link adds the race's id. */
export type SpokenWord = { [T in RoomWord]: Omit<RoomMessage<T>, 'rid'> & { rid?: string } }[RoomWord];

/** Somebody in a room, as the server knows him. */
export interface RoomMember {
  uid: string;
  name: string;
  /** The rating of his saved car. */
  pd: number;
  /** Profile picture; online wins and races; career percent. */
  av: number;
  w: number;
  r: number;
  sp: number;
  rdy?: 0 | 1;
  car?: string;
  st?: string;
}

/** What the server adds to a start. */
interface StartAdditions extends Partial<Pick<LeagueTerms, 'prepId' | 'mapKey'>> {
  racers: RoomMember[];
  /** ms; absent in a race of one, which counts for nothing. */
  serverStart?: number;
  /** A league race: whether it counts, and else why not. */
  lb5?: 0 | 1;
  lig?: 0 | 1;
  ligReason?: string;
  /** Until when results are accepted, ms. */
  resultDeadline?: number;
}

/** What the server has the two racers of a league match load. Its start repeats every field. */
export interface LeagueTerms {
  t: 'prep';
  prepId: string;
  mode: 'drag';
  /** Metres. */
  dist: number;
  seed: number;
  /** Map and its key; rain, traffic, night, lane changes, jumps and lanes. */
  mp: number;
  mapKey: string;
  wx: 0 | 1;
  tf: 0 | 1;
  nt: 0 | 1;
  ln: 1;
  jp: 0;
  lns: 4;
  racers: RoomMember[];
}

/** Words for the server's own ears. */
type Unheard = 'zqr' | 'cik' | 'kick';
type Relayed = {
  [T in Exclude<RoomWord, Unheard | 'start'>]: RoomMessage<T> & { uid: string };
}[Exclude<RoomWord, Unheard | 'start'>];

/** Why a player is not let in. */
export type EntryRefusal = { t: 'full' | 'noroom' | 'badpass' | 'kicked' } | { t: 'badtier'; you: number; mt: number };

/** Why nobody is sent away: a race, a league room, nobody there, not the host's business. And the seconds to wait. */
export interface KickRefusal {
  sebep: 'yaris' | 'lig' | 'yok' | 'yetki';
  kalanSn?: number;
}

/** Whatever comes from a room. Any of it may name the `host`; `lb5` marks a league match. */
export type RoomEvent = { host?: string; lb5?: 1 } & (
  | EntryRefusal
  | {
      t: 'hello';
      you: string;
      /** Pings are answered with `netpong`. */
      netv: 1;
      players: RoomMember[];
      rn: string;
      /** The highest rating admitted. */
      mt: number;
      ligDist?: number;
      autoUntil?: number;
      serverNow?: number;
    }
  | ({ t: 'join' } & RoomMember)
  | { t: 'leave'; uid: string; rid?: string }
  | { t: 'pd'; uid: string; pd: number }
  | ({ t: 'kickRed' } & KickRefusal)
  | { t: 'netpong'; ns: number }
  | (RoomMessage<'start'> & StartAdditions & { uid?: string })
  | Relayed
  | LeagueTerms
  /** The match is off. */
  | ({ t: 'prepx' } & Partial<Pick<LeagueTerms, 'prepId'>>)
);

export interface CreateReply {
  code: string;
}

export const RoomsQuery = Type.Object({ after: Type.Optional(Type.String({ pattern: '^[a-z0-9]{0,16}$' })) });

export interface ListedRoom {
  code: string;
  name: string;
  /** It has a password. */
  lock: boolean;
  /** Number and names of its players. */
  n: number;
  who: string[];
  /** The highest rating admitted. */
  mt: number;
}

export interface RoomsReply {
  rooms: ListedRoom[];
  /** Where the next page begins; empty after the last. */
  next: string;
}

const Seconds = Type.Union([Type.Number({ minimum: 0, maximum: 3600 }), Type.Null()]);

export const ResultBody = Type.Object({
  code: RoomCode,
  rid: RaceId,
  mode: Type.Optional(RaceMode),
  dist: Type.Optional(Whole(100_000)),
  /** With and without the penalty. */
  time: Seconds,
  rawTime: Seconds,
  foul: Flag,
  /** The gate that put him out. */
  gi: Type.Union([Whole(9), Type.Null()]),
  /** A league race that was broken off. */
  cut: Type.Optional(Flag),
});
export type ResultBody = Static<typeof ResultBody>;

/** What counts; nothing for an unknown race. Refused with 409 `already`, or 503 `wait` until the race itself has told. */
export interface ResultReply extends Ok {
  time: number | null;
  foul: 0 | 1;
}

export const PayoutBody = Type.Object({
  code: RoomCode,
  rid: RaceId,
  /** What the player believes to have won. The server knows better. */
  bo3: Type.Optional(Flag),
  tour: Type.Optional(Flag),
  prize: Type.Optional(Flag),
  oppGone: Type.Optional(Flag),
});
export type PayoutBody = Static<typeof PayoutBody>;

export interface RacePay {
  won: 0 | 1;
  amount: number;
  bonus: number;
  total: number;
  /** Older servers': the total, and that it was a prize race. */
  win?: number;
  prize?: 1;
}

export interface NotSettled {
  pending: 1;
  reason?: string;
}

/** It was told before, or the race is unknown. */
export interface NothingNew extends Ok {
  already: 1;
}

/** The pay itself comes with the next save. */
export type PayoutReply = NotSettled | NothingNew | (Ok & RacePay);

/** Whose a race is, if the asking player drove in it. */
export interface PayoutScopeReply extends Ok {
  uid: string;
  code: string;
  rid: string;
  prize: 0 | 1;
}

const GhostDistance = Type.String({ pattern: '^(500|1000|2000)$' });

export const GhostBody = Type.Object({
  dist: Type.Union([Type.Literal(500), Type.Literal(1000), Type.Literal(2000)]),
  time: Type.Number({ exclusiveMinimum: 0, maximum: 80 }),
  car: Car,
  cfg: Look,
  /** Metres at every fifth of a second from green on. */
  trace: Type.Array(Metres, { minItems: 5, maxItems: 399 }),
});
/** Answered with `Ok`. A run that cannot be true: 400 `trace`. A car that no save has yet: 409 `car`. */
export type GhostBody = Static<typeof GhostBody>;

/** One near the player's rating; the record (`top`); or that of a player (`who`) and his car. */
export const GhostQuery = Type.Object({
  dist: GhostDistance,
  top: Type.Optional(Text(1)),
  who: Type.Optional(Uid),
  car: Type.Optional(Car),
});
export type GhostQuery = Static<typeof GhostQuery>;

/** A recorded run. */
export interface Ghost extends Omit<GhostBody, 'dist'> {
  nick: string;
  /** The rating of its car. */
  zqr: number;
  own: boolean;
}

export interface GhostReply {
  ghost: Ghost | null;
}

/** The board of a car or of `all`, of this week or of all time. */
export const GhostTopQuery = Type.Object({
  dist: GhostDistance,
  car: Type.Optional(Car),
  week: Type.Optional(Text(1)),
});

export interface GhostRow {
  uid: string;
  nick: string;
  car: string;
  time: number;
  you: boolean;
}

export interface GhostTopReply {
  top: GhostRow[];
  you: { rank: number; time: number } | null;
}
