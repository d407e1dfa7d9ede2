import { MP } from '../drive/racers';
import type { ScreenName } from '../shell/state';

/** The result's button for a rematch. */
export const MP_REMBTN = { on: false, x: 0, y: 0, w: 0, h: 0 };

/** The result's button for the lobby. */
export const MP_LOBBTN = { on: false, x: 0, y: 0, w: 0, h: 0 };

/** The link to the room's server. Times are monotonic ms. */
export const MPN = {
  /** The server answers pings. */
  server: false,
  /** The last ping's number and time, and those that are unanswered: number to time. */
  seq: 0,
  lastPing: Number.NEGATIVE_INFINITY,
  pings: new Map<number, number>(),
  /** The last frame that has looked for an answer, by wall time. */
  lastLook: 0,
  /** The server's last answer; its smoothed ping and the change between pings, ms; the last ping as measured. */
  lastAck: 0,
  ms: null as number | null,
  jitter: 0,
  lastMs: null as number | null,
  /** Since when the link is bad, or good again. */
  badSince: null as number | null,
  goodSince: null as number | null,
  /** It is weak; it is lost. */
  warn: false,
  lost: false,
};

/** The vote on the room's rating limit: the proposal, seconds left, and by id 1 for yes and -1 for no. */
export const MPV = {
  on: false,
  prop: 9999,
  t: 0,
  votes: {} as Record<string, 1 | -1 | undefined>,
  /** The host's next proposal, an index of `ZQR_LIMS`. */
  pick: null as number | null,
  /** The host has settled the vote. */
  sent: false,
};

/** A league room that starts by itself until this monotonic time, ms; 0 for none. */
export const LIG3ROOM = { code: '', until: 0 };

/** The host's box about his own car over the limit. */
export const OVERW = { on: false };

/** The result's votes ("oy") by id: a rematch, or back to the lobby. */
export const REM = {
  oy: {} as Record<string, 'rem' | 'lobi' | undefined>,
  /** The finished board's age, s. */
  t: 0,
  /** Everybody is in; somebody has left for the lobby. */
  kilit: false,
  cikis: false,
  /** Who takes part ("katılan"): the real players at the start. */
  kat: [] as string[],
};

/** Seconds before a finished board may be left. */
export const REM_BEKLE = 3;

/** A best-of-three series: races won by id, whether somebody has won two, and its room. */
export const MPS = { on: false, done: false, wins: {} as Record<string, number | undefined>, room: '' };

/** A tournament of three legs: the legs run, and the points by id. */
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

/** A room is entered only once the server has saved the car: what is waited for, and until which monotonic time. */
export interface SaveWait {
  uid: string;
  token: string;
  car: string;
  zqr: number;
  /** The number of the first save that counts. */
  minSeq: number;
  until: number;
}

export const multiplayer = {
  /** The request to create a room, or to join one from the given screen, while it waits. */
  MP_CREATE_REQ: null as SaveWait | null,
  MP_JOIN_REQ: null as (SaveWait & { screen: ScreenName; key: string }) | null,
};

/** In a room, or on the way into one. */
export const hasRoom = (): boolean => MP.code !== '' || multiplayer.MP_JOIN_REQ !== null;
