/** The gates that can block the whole game: `kapi` while one is raised, `admitted` once an input has passed. */
export const GATE = { kapi: false, admitted: false };

/** The account lock. */
export const KILIT = { on: false };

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

/** A race start that waits for the network check. */
export const PLAY_NET = { pending: null as (() => void) | null };

/** Telemetry: whether it is on, the events already recorded, and the taps of this launch. */
export const EVT = {
  on: false,
  seen: new Set<string>(),
  taps: 0,
  /** This launch's id, empty until it has one, and the wall time at which it began. */
  sid: '',
  t0: 0,
};

/** The performance log: on for devices that the server has marked; `n` race frames are held, `mjs` ms of menu code. */
export const PLOG = { on: false, n: 0, mjs: 0 };

/** Diagnostics: the last average race frame (ms) and a short list of events. */
export const DIAG = { lastAvg: 0, ev: [] as Record<string, string | number>[] };

/** From the update manifest: the lowest app build accepted, and the one below which an update is suggested. */
export const UPDN = { minvc: 0, apkoner: 0 };

/** "Opening load": the splash or the loading screen is up, since `t0`. */
export const ACILIS_YUK = { on: false, t0: 0 };

/** When an update was last applied. */
export const CHZ = { yenilemeKilit: 0 };

/** The link to the game services: `conf` is the open question whether to switch accounts. */
export const GPG = { linked: false, busy: false, conf: null as { code: string; nick: string; money: number } | null };

/** The inbox and its invitation pop-up; it asks for attention for `blink` more seconds. */
export const NOTE = { on: false, blink: 0, scroll: 0, pop: null as object | null };

/** The panel of players online. */
export const ONLINE = { scroll: 0 };

/** The what's-new window. */
export const WNEW = { on: false, scroll: 0 };

/** The soft update notice. */
export const SOFTK = { on: false };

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

/** The recovery of an account from the start link; 'yok' until it has begun. */
export const REC = { st: 'yok' };

export const online = {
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

/** The update banner on the main menu. */
export const UPD_BAR = { x: 0, y: 0, w: 0, h: 0 };

/** How long a new car carries its badge: 72 hours. */
export const YENI8_YENI_MS = 259_200_000;
