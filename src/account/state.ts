/** The account, and what the game knows of the server. */

/** What one push ("makbuz": receipt) carried: its id, money, revision, wall time, spend times and favourites. */
export interface PushReceipt {
  sid: string;
  money: number;
  rev: number;
  t: number;
  h: number[];
  fg?: Record<string, unknown>;
}

/** The receipt reconciled last, the balance that this gave, and the server's money and revision then. */
export interface ReceiptMark {
  sid: string;
  merged: number;
  S?: number;
  r?: number;
}

/** The balance `L` on which server and device last agreed, with the spends `u` that it holds only in parts `p`. */
interface MoneyAnchor {
  seq: number;
  L: number;
  t?: number;
  u: number[];
  p: [time: number, part: number][];
  /** Uncertain: rebuilt at launch. */
  bel?: boolean;
}

/** The cloud account and the state of its save. */
export const CLOUD = {
  uid: '',
  token: '',
  /** There is progress that the server has not seen. */
  dirty: false,
  /** An upload is in flight. */
  busy: false,
  /** Locked for a restart. */
  kilit: false,
  /** Runs once when an upload has ended. One slot: chain to what is there. */
  after: null as (() => void) | null,
  /** Push receipts, oldest first; the mark; and since when those of the last launch wait for an answer. */
  makbuzlar: [] as PushReceipt[],
  makbuzIsaret: null as ReceiptMark | null,
  makbuzBekle: 0,
  /** The money of each push that is still unanswered. */
  ucusS: {} as Record<string, number>,
  cap: null as MoneyAnchor | null,
  /** The last save that the server has confirmed. */
  saveProof: null as { uid: string; token: string; car: string; zqr: number; rev: number; seq: number } | null,
  /** A save from the server that still waits to be applied. */
  pend: null as object | null,
};

/** The recovery of an account from the start link; 'yok' until it has begun. */
export const REC = { st: 'yok' };

export const account = {
  /** The account anchor that came with the start link. */
  ANCHOR: '',
  /** While above 0 the spend log notes nothing. */
  HARC_SUS: 0,
};

/** The presence heartbeat: when the last one went (0 lets the next go at once), and a name that awaits its verdict. */
export const PRES = {
  t: 0,
  nickPending: false,
  nickTry: '',
  /** The name to go back to; empty for a first name. */
  nickPrev: '',
  /** Automatic ("oto") alternatives tried for a name that is taken, and what they are formed from. */
  nickOtoN: 0,
  nickOtoBase: '',
};

/** The status server: `t` is the time of the last ping. */
export const SV = {
  t: 0,
  /** Server time (ms; 0 while unknown) at the monotonic time `monoBase`. */
  serverBase: 0,
  monoBase: 0,
  /** 1 once the game server has set that clock, and the time in its last accepted reply. */
  wst: 0,
  wlast: 0,
};

/** From the update manifest: the lowest app build accepted, and the one below which an update is suggested. */
export const UPDN = { minvc: 0, apkoner: 0 };

/** When an update was last applied. */
export const CHZ = { yenilemeKilit: 0 };

/** Telemetry: whether it is on, the events already recorded, and the taps of this launch. */
export const EVT = {
  on: false,
  seen: new Set<string>(),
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
  /** 1 once a refresh was answered ("cevap"). */
  cevap: 0,
  /** A spend is in flight; for an item or a repair, `ucus` is the wall time at which it left. */
  busy: false,
  ucus: 0,
  /** The gem shop's information and error lines. */
  msg: '',
  err: '',
};

/** Store billing: `busy` while a purchase runs, `yasak` 1 when the account may not buy. */
export const BILL = { busy: false, yasak: 0 };

/** Cars taken back after a refund: the account, and the car of each open revocation. */
export const REVK = { uid: '', ac: {} as Record<string, string> };

/** Request signing: server clock minus ours (ms), and the server's last refusal ("red"). */
export const SURK = {
  ofs: 0,
  red: null as { k: string; min: number; t: number } | null,
};
