// Times are wall times, ms.

/** The gates that can block the whole game. */
export const GATE = {
  /** One of them is up. */
  kapi: false,
  /** The player has been let in: an input has passed, or the last gate has lifted. */
  admitted: false,
  /** The one-time gate: it was asked for ("sordu"), and it or the hard one was reported ("bildirdi") as shown. */
  sordu: false,
  bildirdi: false,
  /** Its campaign, its end, when the server is next asked, and a question in flight. */
  campaign: '',
  minApk: 0,
  until: 0,
  poll: 0,
  busy: false,
};

/** The lock of the account `uid` for the reason `n`, and the last ("son") note about the appeal, with its time. */
export const KILIT = { on: false, uid: '', n: '', sonNot: '', notT: 0 };

/** The hard update gate. */
export const SERT = {
  on: false,
  /** When its button was pressed, and whether the store has come up since. */
  basT: 0,
  gizlendi: false,
  /** Exempt for this launch, and when a lasting exemption was last looked for. */
  muaf: false,
  kmT: 0,
  /** The report that the store shows no update: in flight, accepted, and its note with that note's time. */
  gonder: false,
  bildirN: false,
  not: '',
  notT: 0,
};

/** The what's-new window: `t` seconds on show, with the `full` changelog; `done` once this launch has looked for news. */
export const WNEW = { on: false, scroll: 0, t: 0, full: false, done: false };

/** The request for a rating, and its answer ("durum"): '1' for rated, 'skip', or anything else for none. */
export const RATE = { on: false, durum: '' };

/** The notices about the swapped controls and about the new cars; `done` for good. */
export const SWAPN = { on: false, done: false };
export const YENI8N = { on: false, done: false };

/** The notice that an update is ready, and that it was shown ("gösterildi") in this launch. */
export const G428 = { on: false, gos: false };

/** The soft update notice. */
export const SOFTK = {
  on: false,
  /** Silenced for this launch ("oturum"), and when it was last closed; -1 until that has been read. */
  oturum: false,
  kapT: -1,
  /** When its button was pressed, and whether the store has come up since. */
  basT: 0,
  gizlendi: false,
};

/** The surprise boxes that wait to be opened. */
export const GIFTQ = {
  /** Oldest first: amount, tier, and the friend's name. */
  list: [] as { a: number; t: string; n: string }[],
  /** The first one's phase, and its seconds in that. */
  ph: 0,
  t: 0,
  /** Its confetti, from the box's middle. */
  parts: [] as { x: number; y: number; vx: number; vy: number; r: number; c: string }[],
};
