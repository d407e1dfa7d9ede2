/** How a race stands. */

import { S } from '../vehicle/state';
import { peerPos } from './extrapolation';
import { career, LS } from './level';
import { MPR } from './netRace';
import { MP } from './racers';
import type { LevelOptions } from './types/level';
import type { Bot } from './types/run';

/** The penalty for a jumped start (erken: early, ceza: penalty): seconds on the clock and at the finish. */
export const ERKEN_CEZA_SN = 3;

/** Whether a start light holds the racers. */
export const waitingForGreen = (): boolean =>
  MPR.on ? !MPR.green : career.LEVEL !== null && LS.goT !== null && !LS.green;

export const isRacing = (bot: Bot) => bot.fin === null;

/** Whether a bot counts as ahead (önde) of the player now, the penalty for a jumped start included. */
export function y100BotOnde(bot: Bot, level: LevelOptions): boolean {
  if (!isRacing(bot)) return true;
  if (!LS.foul) return bot.d > S.dist;
  const v = Math.max(0, bot.v);
  if (LS.penW === null) return bot.d + ERKEN_CEZA_SN * v >= S.dist;
  return bot.d + v * Math.max(0, ERKEN_CEZA_SN - LS.penW) >= (level.goalDist ?? 0);
}

/** Another racer who is still in the race. */
export const isRival = (uid: string): boolean => uid !== MP.you && !MPR.elims[uid];

/** The rival who is furthest, of those still in the race, or of those that `counts` names. */
export function leadingRival(counts = isRival): string | null {
  let leader: string | null = null;
  let furthest = Number.NEGATIVE_INFINITY;
  for (const uid in MP.peers) {
    const position = peerPos(MP.peers[uid]);
    if (!counts(uid) || position <= furthest) continue;
    leader = uid;
    furthest = position;
  }
  return leader;
}

/** Metres by which the leading rival is ahead; 0 when none is. */
export function mpLeadGap(): number {
  const leader = leadingRival();
  return leader === null ? 0 : Math.max(0, peerPos(MP.peers[leader]) - S.dist);
}
