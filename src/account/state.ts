/** The account, and what the game knows of the server. */

import type { Unchecked } from '../core/json';
import type { Profile } from '../rules/wire/accounts';

/** The starred cars added ("eklenen") and removed ("çıkarılan"). */
export interface FavouriteChanges {
  e: string[];
  c: string[];
}

/** Changes as they were sent, with each car's operation count at that moment; older receipts have no counts. */
export interface SentChanges extends FavouriteChanges {
  s?: Record<string, number>;
}

/** What one push ("makbuz": receipt) carried: its id, money, revision, wall time, spend times and favourites. */
export interface PushReceipt {
  sid: string;
  money: number;
  rev: number;
  t: number;
  h: number[];
  fg?: SentChanges;
}

/** The receipt reconciled last, the balance that this gave, and the server's money and revision then. */
export interface ReceiptMark {
  sid: string;
  merged: number;
  S?: number;
  r?: number;
}

/** The balance `L` on which server and device last agreed, with the spends `u` that it holds only in parts `p`. */
export interface MoneyAnchor {
  seq: number;
  L: number;
  t?: number;
  u: number[];
  p: [time: number, part: number][];
  /** Uncertain: rebuilt at launch. */
  bel?: boolean;
}

/** The whole profile as it leaves the device. Its `save` refers to live records: who keeps it, copies it. */
export interface SavedRecord {
  money: number;
  /** 1 once a checksum has failed on this device. */
  tamper: 0 | 1;
  anchor?: string;
  /** The server's revision that it builds on. */
  rev?: number;
  /** Asks for the state of the daily challenge. */
  spdq?: 1;
  save: Record<string, unknown>;
}

/** A push: its number in this launch, its account, and the car and rating that it carried. */
export interface SentSave {
  seq: number;
  uid: string;
  token: string;
  car: string;
  zqr: number;
}

/** An account's profile from the server. `_mz` marks a conflict's whose money has been rebased. */
export interface LinkedProfile extends Partial<Unchecked<Profile>> {
  /** The revision, as `/load` calls it. */
  updated_at?: unknown;
  _mz?: 1;
}

/** The cloud account and the state of its save. */
export const CLOUD = {
  uid: '',
  token: '',
  /** There is progress that the server has not seen. */
  dirty: false,
  /** A push, a registration or a recovery is in flight, since the wall time `busyT`. */
  busy: false,
  busyT: 0,
  /** The last revision of the server's save that this device knows; 0 for none. */
  rev: 0,
  /** Pushes begun in this launch, and those that are neither answered nor given up ("uçuş": flight). */
  saveSeq: 0,
  kUcus: 0,
  /** Locked for a restart. */
  kilit: false,
  /** Runs once when an upload has ended. One slot: chain to what is there. */
  after: null as (() => void) | null,
  /** Push receipts, oldest first; the mark; and since when those of the last launch wait for an answer. */
  makbuzlar: [] as PushReceipt[],
  makbuzIsaret: null as ReceiptMark | null,
  makbuzBekle: 0,
  /** Receipts resolved ("çözüldü") in this launch, with the server's money and revision last seen for them. */
  makbuzCozuldu: new Map<string, { S: number | null; rev: number }>(),
  /** The money of each push that is still unanswered: by its number, or by "e" and its id for an earlier launch's. */
  ucusS: {} as Record<string, number>,
  cap: null as MoneyAnchor | null,
  /** The last save that the server has confirmed. */
  saveProof: null as (SentSave & { rev: number }) | null,
  /** A save from the server that still waits to be applied. */
  pend: null as LinkedProfile | null,
  /** One stale ("eski") refusal has been put up with; the server has gone back ("geri") to an older revision. */
  c409eski: 0,
  revGeri: 0,
  /** The revision and the push at which the money last got a new base ("taban"). */
  tabanRev: 0,
  tabanSeq: 0,
  /** Replies in a row whose collection ("tahsil") failed, and whether the push that tries again is planned. */
  tahsilN: 0,
  tahsilT: false,
  /** Wall times since which the opening sync waits for the server's revision and for its save; that is being applied. */
  revDog: 0,
  acuz: 0,
  acuzUyg: false,
};

/** The search for the account that this device had. */
export const REC = {
  /** Not begun, in flight, waiting until `next`, no such account, found. */
  st: 'yok' as 'yok' | 'ucuyor' | 'bekle' | '404' | 'bulundu',
  next: 0,
  /** Waits used up so far. */
  n: 0,
  /** The running pass: its start and its number; the number of the last that was told to slow down. */
  t0: 0,
  k: 0,
  r429: 0,
};

export const account = {
  /** Names this installation of the native app, and opens its account: a secret. Empty in a browser. */
  ANCHOR: '',
  /** An account may be found again: by the anchor, or by the key that an emptied browser has kept. */
  wayBack: false,
  /** A try to get an account has failed. */
  unreachable: false,
  /** The account is new, and could not be stored: it is lost at the end of this launch. */
  fleeting: false,
  /** The server does not know the account; or it has been deleted ("gone"), which is remembered. */
  lost: '' as '' | 'auth' | 'gone',
  /** The code of the friend who has invited, until there is an account. */
  REF_PEND: '',
  /** The reason ("sebep") of the restore that is about to restart the game. */
  RST_SEBEP: '' as '' | 'recover' | 'kod' | 'gpg' | '409' | '409a',
  /** The entitlements have been asked for in this launch; have been answered; the question has failed. */
  ENTS_SORULDU: false,
  ENTS_YANIT: false,
  ENTS_HATA: false,
  /** While above 0 the spend log notes nothing. */
  HARC_SUS: 0,
};

/** The presence heartbeat, and a name that awaits its verdict. */
export const PRES = {
  /** When the last one went, monotonic ms; −Infinity lets the next go at once. */
  t: -Infinity,
  /** One has been answered in this launch; one is in flight. */
  sent: false,
  busy: false,
  nickPending: false,
  nickTry: '',
  /** The name to go back to; empty for a first name. */
  nickPrev: '',
  /** Automatic ("oto") alternatives tried for a name that is taken, and what they are formed from. */
  nickOtoN: 0,
  nickOtoBase: '',
};

/** The status server: `t` is the time of the last ping, as in `PRES`. */
export const SV = {
  t: -Infinity,
  /** The id that it has given an installation without an account; it knows this visit; a request is in flight. */
  uid: '',
  hello: false,
  busy: false,
  /** Server time (ms; 0 while unknown) at the monotonic time `monoBase`. */
  serverBase: 0,
  monoBase: 0,
  /** 1 once the game server has set that clock, and the time in its last accepted reply. */
  wst: 0,
  wlast: 0,
};

/** What the update manifest has said at the launch; 0 where it has not. */
export const UPDN = {
  /** The newest build of the game, and the oldest that may play online. */
  vc: 0,
  mpmin: 0,
  /** The oldest app that can renew the game by itself, that may play, and that is recommended ("öner"). */
  minvc: 0,
  apkmin: 0,
  apkoner: 0,
  /** It has been asked for, at this monotonic time. */
  checked: false,
  t0: 0,
  /** Wall times at which a downloaded update was first seen ready, and at which its button was pressed ("bas"). */
  readyT: 0,
  basT: 0,
};

/** The pace of pushes. */
export const CHZ = {
  /** The planned quick push. */
  t: undefined as ReturnType<typeof setTimeout> | undefined,
  /** Monotonic times of the last pushes, and of the very last. */
  sendT: [] as number[],
  son: -Infinity,
  /** The push that is leaving must outlive the page. */
  ka: false,
  /** When the game last asked to be restarted. */
  yenilemeKilit: 0,
};

/** Telemetry: whether it is on, the events already recorded, and the taps of this launch. */
export const EVT = {
  on: false,
  seen: new Set<string>(),
  /** What waits to be sent: each event's key, and its time since `t0` in ms. */
  buf: [] as [key: string, ms: number][],
  taps: 0,
  /** This launch's id, empty until it has one, and the wall time at which it began. */
  sid: '',
  t0: 0,
};

/** The player's name; empty while there is none. */
export const NICK = { n: '' };

/** The chosen profile picture: an index of `AVATARS`. */
export const AVA = { i: 0 };

/** Lifetime statistics. */
export const STAT = {
  /** Server days on which the game was started, and the last of them as year-month-day. */
  days: 0,
  lastDay: '',
  /** Online results that the server has confirmed. */
  wins: 0,
  races: 0,
  /** Flags: the id of each trophy that was announced (not: is complete), and each account's marks of kept trophies. */
  tr: {} as Record<string, 1>,
  /** Coins earned, and seconds played. */
  earn: 0,
  play: 0,
};

/** The gem wallet. */
export const GEMS = {
  /** The balance as the server last told it. */
  bal: 0,
  /** Game time and number of the last refresh. */
  t: -99,
  fetchSeq: 0,
  /** Purchases answered in this launch. What was asked for before the last of them may not know of it. */
  answers: 0,
  /** 1 once a refresh was answered ("cevap"). */
  cevap: 0,
  /** A spend is in flight; for an item or a repair, `ucus` is the wall time at which it left. */
  busy: false,
  ucus: 0,
  /** By the key of an item's mark: its price in coins, where the server has refused this build's as too low. */
  asked: {} as Record<string, number>,
  /** The gem shop's information and error lines. */
  msg: '',
  err: '',
};

/** Store billing: `busy` while a purchase runs, `yasak` 1 when the account may not buy. */
export const BILL = {
  busy: false,
  yasak: 0,
  /** By product: the price as the store writes it, in millionths, and its currency. */
  prices: {} as Record<string, string>,
  micros: {} as Record<string, number>,
  cur: {} as Record<string, string>,
  /** Queries sent, and the game time of the last and of the first. */
  q: 0,
  qt: -99,
  qi: -99,
  /** The products in the last answer, -1 before the first; the store's last error. */
  got: -1,
  err: '',
  /** 1 once the server has been told how that went. */
  rapor: 0,
};

/** Cars taken back after a refund: the account, the revocations carried out here, and the car of each open one. */
export const REVK = { uid: '', ap: [] as number[], ac: {} as Record<string, string> };

/** Request signing: server clock minus ours (ms), and the server's last refusal ("red"). */
export const SURK = {
  ofs: 0,
  red: null as { k: string; min: number; t: number } | null,
};

/** The link to the game services: `conf` is the open question whether to switch accounts. */
export const GPG = { linked: false, busy: false, conf: null as { code: string; nick: string; money: number } | null };

/** The sign-in gate: the player has chosen to be a guest; a developer wants to see it without the bridge. */
export const GL = { guest: false, test: false };
