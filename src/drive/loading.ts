/** The state of the loading screen before a race. */

import type { LeagueTerms } from '../rules/wire/rooms';
import { shell } from '../shell/state';

/** A rival's car that the loading screen waits for, with its look string. */
interface LoadTask {
  uid: string;
  car: string;
  k: string;
  done: boolean;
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
    /** The rivals' cars, and how many are finished of how many. */
    tasks: [] as LoadTask[],
    done: 0,
    total: 0,
    /** The background picture, 1 to 6, and the tip. */
    bg: 1,
    tip: '',
    /** The own "ready" is sent; who is ready; the league opponent's car. */
    sent: false,
    ok: {} as Record<string, 0 | 1 | undefined>,
    cars: {} as Record<string, string | undefined>,
    /** The warm-up ("ısınma"): how many of its steps are over; the first is the scenery, which has taken so long, s. */
    isinmaAdim: 0,
    scenery: false,
    baked: 0,
    /** The race has been drawn whole behind the screen, or nothing waits for it; and when it was last worked on, s. */
    painted: false,
    drawnAt: 0,
    /** The preloaded map of a networked race (-1: none); whether the map's pictures are ready, and their number. */
    ag3dIdx: -1,
    hrtOk: false,
    hrtTop: 0,
    /** The most progress shown so far. */
    fMax: 0,
    /** The longest that the cars' warm-up queue has been. */
    isit0: 0,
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
export const OPENING_MS = 300;
/** Whether a drive has just come on show, and its frames have no time for work ahead. */
export const hasJustOpened = (): boolean => shell.last - ML.closedIn < OPENING_MS;
