/** The clock by which arranged races are judged. */

import { MPR } from '../../drive/netRace';
import { FINISH_DELAY, FOUL_SECONDS } from '../../rules/netRaces';
import { S } from '../../vehicle/state';

/** Seconds since green. */
export const mprRawT = (): number => S.time - MPR.t0 - MPR.goT;

/** The time that the player would get at the line now. */
export const mprNowT = (): number => mprRawT() + (MPR.foul ? FOUL_SECONDS : 0);

/** Below this no time can be true, s. */
export const SHORTEST_RACE = 0.5;

/**
 * Whether the race clock has reached the player's own time, so that nobody can still come in under it. The server's time
 * for him may be far beyond this clock, if his game stood still: then it has no more to wait for than a penalty.
 */
export const hasReached = (own: number): boolean => mprRawT() >= Math.min(own, (MPR.rawFin ?? own) + FOUL_SECONDS);

/**
 * The same, and no opponent can still turn out to have been faster. `isOpen`: he has finished too, and the server has yet
 * to say at what time, or whether the own one counts as it is.
 */
export function winIsSafe(own: number, isOpen: boolean): boolean {
  const crossed = MPR.rawFin ?? own;
  return hasReached(own) && !(isOpen && mprRawT() < crossed + FINISH_DELAY);
}
