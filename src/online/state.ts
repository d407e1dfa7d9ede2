/** The gates that can block the whole game: `kapi` while one is raised, `admitted` once an input has passed. */
export const GATE = { kapi: false, admitted: false };

/** The account lock. */
export const KILIT = { on: false };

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

/** The update banner on the main menu. */
export const UPD_BAR = { x: 0, y: 0, w: 0, h: 0 };
