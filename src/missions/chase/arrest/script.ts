/** The times and places of the arrest. */

import { MSN } from '../state';

/** Seconds, and design units beside a car in the nearest lane. */
export const MSN_CINE = {
  /** From the scene's start: when it may be skipped, and the longest waits for the patrol car and for the partners. */
  skipAfter: 0.5,
  driveMax: 9,
  p2Wait: 8,
  /** From the patrol car's stop: the officers get out and run; the suspect appears, gets out and walks. */
  tDoor: 0.45,
  tRun: 1.7,
  tSusAt: 0.85,
  tSusOut: 0.35,
  tSusWalk: 0.7,
  /** He turns his back, the cuffs are put on, and the picture is held. */
  tTurn: 0.5,
  tReach: 0.7,
  tHold: 1,
  /** The suspect stands this far before his car, and the officers so far from him. */
  spotX: 28,
  cop1X: -52,
  cop2X: 26,
  /** The first officer leaves his lane so far past his own car, and reaches the thief's so far behind that. */
  walkPad: 10,
  runPad: 10,
};

export function msnCineT(): { arrive: number; click: number; end: number } {
  const { tDoor, tRun, tTurn, tReach, tHold } = MSN_CINE;
  const click = tDoor + tRun + tTurn + tReach;
  return { arrive: tDoor + tRun, click, end: click + tHold };
}

/** The scene plays, or its last picture stays under the card of a win. */
export const arrestInView = (): boolean =>
  MSN.cn !== null && (MSN.ph === 'cine' || (MSN.ph === 'result' && MSN.res?.ok === 1));

const LONG_OVER = 99;

/** Seconds since the patrol car stood; −1 before. */
export function msnCineU(): number {
  const { cn } = MSN;
  if (cn && MSN.ph === 'result') return LONG_OVER;
  return cn && cn.a !== null ? cn.t - cn.a : -1;
}

/** Where the suspect and the two officers stand in the end, in camera space. */
export interface Spot {
  xs: number;
  x1: number;
  x2: number;
  y: number;
  k: number;
}

export function msnCineSpot(): Spot | null {
  if (!MSN.cs) return null;
  const { right, gy, k } = MSN.cs;
  const xs = right + MSN_CINE.spotX * k;
  return { xs, x1: xs + MSN_CINE.cop1X * k, x2: xs + MSN_CINE.cop2X * k, y: gy + 3 * k, k };
}
