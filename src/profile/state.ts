/** Lifetime statistics: `play` in seconds, `earn` in coins. */
export const STAT = { play: 0, earn: 0 };

/** The player's name. */
export const NICK = { n: '' };

/** The consent overlay: open ("açık"), or the game is locked because it could not be set up. */
export const ONAY = { ac: false, kilit: false };

/** The settings screen: its tab, and how far it is scrolled. */
export const SETV = { tab: 'drive', scroll: 0 };

/** The choice of a profile picture. */
export const AVSEL = { scroll: 0 };

/** The strip of cars on the player's card. */
export const PCG = { scroll: 0 };

/** The account screen: `silAcik` while the window about deleting is open. */
export const ACC = { silAcik: false };
