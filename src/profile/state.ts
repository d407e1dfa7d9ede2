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

/** The chosen profile picture: an index of `AVATARS`. */
export const AVA = { i: 0 };

/** The player's name; empty while there is none. */
export const NICK = { n: '' };

/** The consent overlay: open ("açık"), or the game is locked because it could not be set up. */
export const ONAY = { ac: false, kilit: false };

/** The settings screen: its tab, how far it is scrolled, and a short note with the seconds it has left. */
export const SETV = { tab: 'drive', scroll: 0, note: '', noteT: 0 };

/** The choice of a profile picture. */
export const AVSEL = { scroll: 0 };

/** The strip of cars on the player's card. */
export const PCG = { scroll: 0 };

/** The account screen: `silAcik` while the window about deleting is open, `silYazi` the text typed there. */
export const ACC = { silAcik: false, silYazi: '', err: '', msg: '' };

/** Feedback: a message is being sent, and when the last ("son") one went. */
export const FB = { busy: false, son: 0 };
