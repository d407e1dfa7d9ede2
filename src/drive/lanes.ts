/** The records of the multi-lane road. */

import type { Jam, Traffic, TrafficSettings } from './types/traffic';

/** Lanes: the multi-lane road. Lane 0 is the nearest, lowest on the screen. */
export const LNS = {
  on: false,
  lanes: 1,
  /** The traffic, in no order, and the index of the nearest entry ahead in the own lane, or -1. */
  trf: [] as Traffic[],
  trfA: -1,
  /** Game time from which the traffic moves. */
  t0: 0,
  /** The lane buttons show and lanes may be changed. */
  btns: false,
  /** Standing queues, and the index of the one to be warned of, or -1. */
  jams: [] as Jam[],
  jamA: -1,
  /** Game time at which a multiplayer race last removed passed traffic. */
  prune: 0,
  /** The paved lanes; the others are dirt. Null: all are paved. */
  asp: null as { lo: number; hi: number } | null,
};

/** A game time stamp that has long lapsed. */
export const LONG_AGO = -9;

/** A car's length for everybody on the road, m. */
export const CAR_LENGTH = 5;

/** Elimination races: contacts and the reflex nitro. The speed after a merge, offers, and the gaps that allow one. */
export const ELIM = { CARLEN: CAR_LENGTH, MERGE_KMH: 60, RFN_USES: 2, RFN_GAP: 150, RFN_LAST: 300 } as const;

/** A plain car of the traffic, to be pushed to `LNS.trf`. */
export function newTraffic(d0: number, lane: number, v: number, car: string, paint: number): Traffic {
  return {
    d0,
    lane,
    v,
    car,
    paint,
    warnT: LONG_AGO,
    rearT: LONG_AGO,
    hitT: LONG_AGO,
    blkT: LONG_AGO,
    q: 0,
    wreck: 0,
    cop: 0,
    siren: 0,
    noHit: 0,
    conv: 0,
    msn: 0,
    msn3: 0,
    vc: null,
    tir: 0,
    boya: 0,
    renk: 0,
    spr: null,
    len: CAR_LENGTH,
    lenPx: 0,
    tkS: LONG_AGO,
    tkT: 0,
    lnT: null,
    yanT: LONG_AGO,
  };
}

/** The multiplayer street race (sokak: street) and its queues, in metres. */
export const SOKAKMP = {
  DIST: 4000,
  LANES: 4,
  GAP: 145,
  WARN_D: 280,
  JAM_GAP: 650,
  JAM_DEEP: 3,
  JAM_STEP: 11,
} as const;

/** Free drive's settings. Traffic: 0 low, 1 normal, 2 heavy. Weather: 0 automatic, 1 dry, 2 rain. */
export const FD = { trf: 1, wx: 0 };

/** What free drive hands to the traffic spawner. */
export const FREE_TRF: { goalDist: number; traf: TrafficSettings } = {
  goalDist: 1e9,
  traf: { v0: 52, solo: true, gap: 2400, pair: 0, cap: 0 },
};
