/** The state of the loading screen before a race. */

import type { LeagueTerms } from '../rules/wire/rooms';
import { shell } from '../shell/state';

/** A rival's car that the loading screen composes: its look string, and the time of the first attempt. */
export interface LoadTask {
  uid: string;
  car: string;
  k: string;
  done: boolean;
  t0: number | null;
}

/** A league match without a lobby, while it loads. Times are monotonic ms. */
export interface LeagueLoad {
  /** The loading screen's step, in place of the usual one. */
  step(): void;
  /** Its room. */
  code: string;
  /** The server's terms, once they have come. */
  prep: LeagueTerms | null;
  /** When the player first saw them; 0 before. */
  shownAt: number;
  /** The racers whose car is known. */
  assets: Set<string>;
  readySent: boolean;
  /** The host has asked for the start. */
  startSent: boolean;
  cancel: boolean;
  cancelAt: number;
  /** When it is given up. */
  deadline: number;
}

function newLoading() {
  return {
    on: false,
    /** Single player or multiplayer. */
    mode: 'sp' as 'sp' | 'mp',
    /** When it opened: monotonic ms, and game time. */
    t0: 0,
    ts0: 0,
    /** The time stamp of the frame in which it last closed. */
    closedIn: Number.NEGATIVE_INFINITY,
    /** The rivals' cars, the next one to try, and how many are finished of how many. */
    tasks: [] as LoadTask[],
    i: 0,
    done: 0,
    total: 0,
    /** The background picture, 1 to 6, and the tip. */
    bg: 1,
    tip: '',
    /** The own "ready" is sent; who is ready; the league opponent's car. */
    sent: false,
    ok: {} as Record<string, 0 | 1 | undefined>,
    cars: {} as Record<string, string | undefined>,
    /** The warm-up ("ısınma"): its step, the frames of its last step, and whether it is complete. */
    isinmaAdim: 0,
    isinmaKare: 0,
    isinmaTamam: false,
    /** The step that the stall guard watches (-1: none), and since when. */
    adimK: -1,
    adimT: 0,
    /** The scenery has been baked, and so has all else that the race shows at its start, or nothing waits for it. */
    scenery: false,
    painted: false,
    /** It has been on show for a frame. */
    begun: false,
    /** How many other cars were ready when the race was last drawn whole behind the screen. */
    carsDrawn: 0,
    /** How long the scenery has taken, s: the warm-up gets its own time afterwards. */
    baked: 0,
    /** Whether the race is drawn behind the screen in this frame, and whose turn the last spare frame was. */
    racing: false,
    turn: 0,
    /** The preloaded map of a networked race (-1: none); whether the map's pictures are ready, and their number. */
    ag3dIdx: -1,
    hrtOk: false,
    hrtTop: 0,
    /** The most progress shown so far. */
    fMax: 0,
    /** The longest that the cars' warm-up queue has been, and whether it may work in this frame. */
    isit0: 0,
    isitOk: false,
    lig5: null as LeagueLoad | null,
    /** Seconds of glow after a swallowed tap. */
    tap: 0,
  };
}

/** The loading screen before a race. Physics waits while it is `on`. */
export const ML = newLoading();

/** Begins another. The league match that it belongs to is there already. */
export function renewLoading(begun: Partial<typeof ML>): void {
  Object.assign(ML, newLoading(), { lig5: ML.lig5 }, begun);
}

/** Whether this frame draws a drive's first picture, the dearest of all. */
export const isFirstPicture = (): boolean => ML.closedIn === shell.last;

/** So long after the screen closed, much runs and is drawn for the first time, ms. */
const OPENING_MS = 300;
/** Whether a drive has just come on show, and its frames have no time for work ahead. */
export const hasJustOpened = (): boolean => shell.last - ML.closedIn < OPENING_MS;
