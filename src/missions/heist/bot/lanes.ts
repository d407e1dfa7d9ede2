/** Which lane the partner takes: never the player's, nor the container's, nor one beyond the player beside it. */

import { LNS } from '../../../drive/lanes';
import { onRoad, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { setSpeed } from '../../chase/helpers';
import { msn3DorseRear } from '../geometry';
import { msn3Ev } from '../log';
import { msn3CivAhead, msn3LaneFree } from '../road';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Bot, Phase } from '../types';

const PAUSE = 0.6;
/** The gap that a lane change needs, m. */
const ROOM = { ahead: 60, behind: 20 };
/** Civilians around the place beside the trailer, and how they make room, m/s². */
const YIELD = { ahead: 64, behind: 24, pace: 6, topK: 1.25, lowK: 0.5 };

/** Under the card of a win the crew drives on as before. */
export const botPhase = (): Phase => (MSN3.ph === 'result' ? 'pull' : MSN3.ph);

/** The partner takes his place behind the trailer. */
export function msn3BotZoneOn(): boolean {
  if (!C.hookBothBehind || !MSN3.K?.attached || !['yetis', 'kanca', 'fren'].includes(MSN3.ph)) return false;
  return msn3DorseRear() - S.dist - C.carLen <= C.hookZoneEnter;
}

/** The lane beside the trailer that the bot likes best. */
export function msn3BotZoneLane({ base }: Bot): number {
  const trailer = Math.round(MSN3.K?.dLaneVis ?? 0);
  const [upper, lower] = [trailer + 1, trailer - 1];
  if (!onRoad(upper)) return onRoad(lower) ? lower : base;
  return onRoad(lower) && Math.abs(lower - base) < Math.abs(upper - base) ? lower : upper;
}

function takenByBot(lane: number, self: Bot): boolean {
  for (const bot of MSN3.bots) if (bot !== self && bot.tgt === lane) return true;
  return false;
}

function nearContainer(lane: number, position: number): boolean {
  const { K } = MSN3;
  if (!K) return false;
  const apart = Math.abs(lane - K.dLaneVis);
  const lead = position - K.pos;
  switch (botPhase()) {
    case 'pull':
      return lane === K.dLane || apart < 0.6 || (Math.abs(K.latV) > 0.25 && apart < 1.4 && lead < 4);
    case 'drop':
      return apart < 0.6 && lead < 20;
    case 'release':
      return apart < 0.6;
    default:
      return false;
  }
}

const isBad = (lane: number, bot: Bot, position: number): boolean =>
  lane === Math.round(S.laneVis) || lane === S.lane || takenByBot(lane, bot) || nearContainer(lane, position);

/** The way to a lane leads through the player. */
function crosses(lane: number, bot: Bot, position: number): boolean {
  if (Math.abs(position - S.dist) >= 14) return false;
  const from = Math.round(bot.tr.lane);
  const [low, high] = [Math.min(from, lane) + 0.3, Math.max(from, lane) - 0.3];
  const between = (at: number) => at > low && at < high;
  return between(Math.round(S.laneVis)) || between(S.laneVis) || between(S.lane);
}

const isFree = (lane: number, bot: Bot, position: number): boolean =>
  msn3LaneFree(lane, position, ROOM.ahead, ROOM.behind, bot.tr, true);

const isOpen = (lane: number, bot: Bot, position: number): boolean =>
  !isBad(lane, bot, position) && !crosses(lane, bot, position);

/** The free lane nearest to `base`; −1 if there is none. */
function bestLane(bot: Bot, position: number, base: number): number {
  let best = -1;
  for (let lane = 0; lane < LNS.lanes; lane++) {
    if (best >= 0 && Math.abs(lane - base) >= Math.abs(best - base)) continue;
    if (isOpen(lane, bot, position) && isFree(lane, bot, position)) best = lane;
  }
  return best;
}

function firstOpenLane(bot: Bot, position: number): number {
  for (let lane = 0; lane < LNS.lanes; lane++) if (isOpen(lane, bot, position)) return lane;
  return -1;
}

export const isSettled = ({ tr, tgt }: Bot): boolean => Math.abs(tr.lane - tgt) < 0.3;

function wantsToChange(bot: Bot, position: number, base: number): boolean {
  if (isBad(bot.tgt, bot, position)) return true;
  if (!isSettled(bot)) return false;
  const civilian = msn3CivAhead(bot.tr, bot.tr.lane, position, 45);
  if (civilian && civilian.v < bot.tr.v + 1) return true;
  return base !== bot.tgt && isOpen(base, bot, position) && isFree(base, bot, position);
}

export function chooseLane(bot: Bot, position: number, base: number): void {
  if (bot.lcCd > 0 || !wantsToChange(bot, position, base)) return;
  let lane = bestLane(bot, position, base);
  if (lane < 0 && isBad(bot.tgt, bot, position)) lane = firstOpenLane(bot, position);
  if (lane < 0 || lane === bot.tgt) return;
  bot.tgt = lane;
  bot.lcCd = PAUSE;
}

/** Civilians beside the trailer make room: who is ahead speeds up, who is behind falls back. */
export function clearZone(bot: Bot, position: number, lane: number, dt: number): void {
  if (Math.abs(bot.tr.lane - lane) <= 0.3 || isFree(lane, bot, position)) return;
  for (const car of LNS.trf) {
    const away = trfPos(car) - position;
    const there = Math.abs(car.lane - lane) < 0.7 && away > -YIELD.behind && away < YIELD.ahead;
    if (!there || car.msn3 || car.wreck) continue;
    car.vc ??= car.v;
    if (away >= 0) setSpeed(car, Math.max(car.v, Math.min(YIELD.topK * MSN3.vL, car.v + YIELD.pace * dt)));
    else setSpeed(car, Math.max(YIELD.lowK * car.vc, car.v - YIELD.pace * dt));
  }
  if (!bot.zoneYield) msn3Ev('civ_yield_zone');
  bot.zoneYield = true;
}
