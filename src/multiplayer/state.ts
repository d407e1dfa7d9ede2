/** The result's button for a rematch. */
export const MP_REMBTN = { on: false, x: 0, y: 0, w: 0, h: 0 };

/** The result's button for the lobby. */
export const MP_LOBBTN = { on: false, x: 0, y: 0, w: 0, h: 0 };

/** The link: the server answers pings, its smoothed ping (ms), the wall time of its last answer, a weak link. */
export const MPN = { server: false, ms: null as number | null, lastAck: 0, warn: false };

/** The rematch: votes ("oy") by id, the finished board's age (s), and whether everybody is in. */
export const REM = { oy: {} as Record<string, 'rem' | 'lobi' | undefined>, t: 0, kilit: false };

/** Seconds before a finished board may be left. */
export const REM_BEKLE = 3;

/** A best-of-three series. */
export const MPS = { on: false, done: false, wins: {} as Record<string, number | undefined> };

/** A tournament of three legs. */
export const MPT = { on: false, done: false, leg: 0, pts: {} as Record<string, number | undefined> };

/** A line of the results: the finish time, or the index of the gate that eliminated the racer. */
export interface ResultRow {
  uid: string;
  name: string;
  t: number | null;
  elim?: number;
}

/** The back button of the multiplayer screens, which others share. */
export const MPB_BACK = { x: 16, y: 14, w: 120, h: 36 };

export const multiplayer = {
  /** The request to create a room, or to join one, while it is in flight. */
  MP_CREATE_REQ: null as object | null,
  MP_JOIN_REQ: null as object | null,
};
