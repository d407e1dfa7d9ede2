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
