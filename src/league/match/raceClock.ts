/** The clock by which arranged races are judged. */

import { MPR } from '../../drive/netRace';
import { FOUL_SECONDS } from '../../rules/netRaces';
import { S } from '../../vehicle/state';

/** Seconds since green. */
export const mprRawT = (): number => S.time - MPR.t0 - MPR.goT;

/** The time that the player would get at the line now. */
export const mprNowT = (): number => mprRawT() + (MPR.foul ? FOUL_SECONDS : 0);

/** Below this no time can be true, s. */
export const SHORTEST_RACE = 0.5;

/** How long a win waits for the time of an opponent who says that he has finished too, s. */
const VERDICT_WAIT = 3;

/** Whether the race clock has reached the player's own time, and no opponent can still turn out to have been faster. */
export function winIsSafe(own: number, opponentWaitsForVerdict: boolean): boolean {
  const crossed = MPR.rawFin ?? own;
  return mprRawT() >= own && !(opponentWaitsForVerdict && mprRawT() < crossed + VERDICT_WAIT);
}
