/** The daily mission ("görev"): its status, the opening and the end of a run, and the doubling of its reward by an ad. */

import { type Static, Type } from '@sinclair/typebox';
import { Build, type Refused, Text, Uid } from './common';

export type MissionKind = 'polis' | 'konteyner' | 'kargo';
/** An entry with the full reward, or a replay. */
export type EntryKind = 'tam' | 'tekrar';

const RunId = Type.String({ pattern: '^[a-z0-9]{16,32}$' });

/** What is left ("kalan") today: full entries, replays, and doublings by an ad. */
export interface Allowance {
  hak_kalan: number;
  tekrar_kalan: number;
  reklam_hak: number;
}

export interface MissionStatusReply extends Allowance {
  on: 0 | 1;
  gun: string;
  gorev: MissionKind;
  /** Full entries in a day. */
  hak: number;
  /** Coins for a full entry and for a replay: at normal difficulty, and at each of the three. */
  odul: number;
  tekrar_odul: number;
  seviye_on: 1;
  sev_odul: readonly number[];
  sev_tekrar: readonly number[];
  reklam_on: 0 | 1;
  reklam_carpan: number;
  /** When the next day begins, ms. */
  yenilenme: number;
  serverNow: number;
}

export const MissionStartBody = Type.Object({
  /** Stays the same when a start is tried again. */
  istek: RunId,
  gun: Text(10),
  gorev: Text(16),
  mod: Type.Optional(Type.Union([Type.Literal('kolay'), Type.Literal('zor')])),
  /** The open run that the player abandons. */
  terk_sid: Type.Optional(RunId),
  vc: Type.Optional(Build),
  apk: Type.Optional(Build),
  pv: Type.Optional(Build),
  car: Type.Optional(Text(32)),
});
export type MissionStartBody = Static<typeof MissionStartBody>;

/** Refused with 503 `kapali`, 409 `gun_degisti`, or 409 `acik_oturum`. */
export interface MissionStartReply extends Allowance {
  sid: string;
  gun: string;
  gorev: MissionKind;
  tip: EntryKind;
  seviye: number;
  /** Until when its result is accepted, ms. */
  son_ts: number;
  serverNow: number;
}

/** 409 `acik_oturum`, with the open run. */
export interface OpenRunRefused extends Refused, Pick<MissionStartReply, 'sid'> {}

const Log = Type.Array(Type.Tuple([Text(16), Type.Number()]), { maxItems: 64 });

export const MissionEndBody = Type.Object({
  sid: RunId,
  ok: Type.Union([Type.Literal(0), Type.Literal(1)]),
  /** The mission's clock, s. */
  t: Type.Number({ minimum: 0 }),
  /** Phases and events, each with its time. */
  log: Type.Object({ ph: Log, ev: Log }),
  res: Type.Record(Type.String(), Type.Union([Text(12), Type.Number()])),
});
export type MissionEndBody = Static<typeof MissionEndBody>;

/** Refused with 404 `sid`, 409 `terk` or 410 `suresi_doldu`. After any other answer the game sends the result again. */
export interface MissionEndReply extends Allowance {
  ok: 0 | 1;
  odul: number;
  tip: EntryKind;
  /** The offer ("teklif") to multiply the reward by `carpan`, which adds `reklam_ek`; it ends at `son`, ms. */
  teklif?: { nonce: string; son: number };
  carpan: number;
  reklam_ek: number;
}

export const MissionAdBody = Type.Object({ sid: RunId });

export interface MissionAdReply extends Allowance {
  /** Confirmed, or still awaited. */
  durum: 'onaylandi' | 'bekliyor';
  odul: number;
  /** The bonus alone. */
  odul2x: number;
}

/** The ad network's word that a player has watched an ad; `custom` is "g2x|sid|nonce". */
export const AdConfirmationBody = Type.Object({ uid: Uid, custom: Text(64) });
