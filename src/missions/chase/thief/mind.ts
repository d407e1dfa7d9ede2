/** What the thief knows, remembers and decides. */

import type { Brain, Phase } from '../types';

/** A uniform draw from 0 to 1. */
export type Draw = () => number;

export interface Civilian {
  lane: number;
  /** From the thief's tail to its tail, m. */
  rel: number;
  v: number;
}

/** One frame as he sees it. */
export interface Situation {
  dt: number;
  t: number;
  ph: Phase;
  /** Speeds: the player's smoothed, present and top speed, and his own. */
  avg: number;
  vP: number;
  vL: number;
  vT: number;
  /** From the player's nose to his tail. */
  gap: number;
  /** His lane, whole and exact, and the one that he moves to; likewise the player's. */
  lane: number;
  laneF: number;
  tgt: number | null;
  pLane: number;
  pTgt: number;
  lanes: number;
  civ: Civilian[];
  /** Seconds for which the player has been in the PIT position. */
  aligned: number;
  sqBar: number;
  /** The player's power is cut; the player is stuck behind a car. */
  cut: boolean;
  pBlock: boolean;
  lives: number;
  /** A spike strip is being set up. */
  arm: boolean;
  vCap: number | null;
}

export interface Decision {
  /** The speed to head for, and how hard he may accelerate and brake. */
  v: number;
  acc: number;
  dec: number;
  lamp: boolean;
  /** The side of a lane change that starts now, or 0. */
  start: number;
  /** The body begins to drift towards the signalled lane. */
  early: boolean;
  /** The length of a nitro shot that starts now. */
  nitroStart: number;
  /** He begins his escape from behind the player. */
  esc: boolean;
  /** Something ahead has limited his speed. */
  limited: boolean;
}

/** One deciding. */
export interface Turn {
  th: Brain;
  s: Situation;
  d: Decision;
  random: Draw;
}

// biome-ignore format: one concern a line
export const UNDECIDED: Readonly<Decision> = {
  v: 0, acc: 0, dec: 0, lamp: false, start: 0, early: false, nitroStart: 0, esc: false, limited: false,
};

export function msnThiefNew(random: Draw = Math.random): Brain {
  // biome-ignore format: one concern a line
  return {
    nitOn: 0, nitCd: 0, nitUsed: {}, nitLives: 0,
    lcT: 3 + 2 * random(), lcCool: 0, sig: 0, sigDir: 0, sigFake: false, pend: null, fakeSince: 99,
    burstT: 3 + 3 * random(), burstOn: 0, blockCd: 0,
    fbSince: 99, fbLamp: 0, fbMode: null, fbReal: 0,
    evadeUsed: false, evadeOn: 0, evadeMode: '', evadeReq: 0,
    resistUsed: 0, resistT: 0, resistMode: '',
    dodge: null, dodgeReq: 0, dodgeCd: 0,
    blk: null, blkOpen: 0,
  };
}

export const drawn = (turn: Turn, from: number, to: number): number => from + turn.random() * (to - from);

/** The player has caught up, and he matches the player's speed. */
export const matching = (s: Situation): boolean => s.ph === 'follow' || s.ph === 'go';

/** He is in the middle of a manoeuvre. */
export const busy = ({ th, s, d }: Turn): boolean =>
  th.sig > 0 || s.tgt !== null || th.pend !== null || th.dodge !== null || d.start !== 0;

export function signal(th: Brain, side: number, seconds: number, feint = false): void {
  th.sig = seconds;
  th.sigDir = side;
  th.sigFake = feint;
}
