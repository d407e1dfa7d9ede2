/** What the game notes about its own speed. */

/** The performance log: on for devices that the server has marked; `n` race frames are held, `mjs` ms of menu code. */
export const PLOG = { on: false, n: 0, mjs: 0 };

/** Diagnostics: the last average race frame (ms) and a short list of events. */
export const DIAG = { lastAvg: 0, ev: [] as Record<string, string | number>[] };
