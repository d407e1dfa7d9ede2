/** How a bot drives: round the traffic, round the player, and slowly past the cameras. Speed caps are in m/s. */

import { CAR_LENGTH, LNS } from '../../drive/lanes';
import { LS } from '../../drive/level';
import { MPR } from '../../drive/netRace';
import { onRoad, trfPos } from '../../drive/traffic';
import type { CameraZone, Level } from '../../drive/types/level';
import type { Bot } from '../../drive/types/run';
import type { Traffic } from '../../drive/types/traffic';
import { S } from '../../vehicle/state';
import { caughtSpeed } from '../lanes/cameras';
import { botAccK, botRadarVl, speedForCamera, speedsIn } from './botPace';

const NO_CAP = Number.POSITIVE_INFINITY;
const UP_FIRST = [1, -1];
const DOWN_FIRST = [-1, 1];
/** A bot keeps out of a lane in which a rival is this near, m. */
const ELBOW_ROOM = 10;
const TAILGATING = 6;

const gapTo = (entry: Traffic, bot: Bot) => trfPos(entry) - bot.d;
const isIn = (entry: Traffic, lane: number) => Math.round(entry.lane) === lane;
const playerIn = (lane: number) => S.lane === lane || Math.abs(S.laneVis - lane) < 0.6;

function carAhead(bot: Bot, lane: number): Traffic | null {
  let nearest: Traffic | null = null;
  for (const entry of LNS.trf) {
    if (isIn(entry, lane) && gapTo(entry, bot) > 0 && (!nearest || trfPos(entry) < trfPos(nearest))) nearest = entry;
  }
  return nearest;
}

/** Whether a lane exists and has no traffic from `behind` to `ahead` metres of the bot. */
function isClear(bot: Bot, lane: number, behind: number, ahead: number): boolean {
  for (const entry of LNS.trf) {
    if (isIn(entry, lane) && gapTo(entry, bot) > -behind && gapTo(entry, bot) < ahead) return false;
  }
  return onRoad(lane);
}

function rivalBeside(bot: Bot, lane: number): boolean {
  for (const other of LS.bots) {
    if (other !== bot && other.fin === null && other.lane === lane && Math.abs(other.d - bot.d) < ELBOW_ROOM)
      return true;
  }
  return false;
}

/** The speed at which one gets clear of a bumper this near, m, on a car that drives at `v`. */
function dropBack(gap: number, v: number): number {
  if (gap > TAILGATING) return NO_CAP;
  return gap < CAR_LENGTH ? 0.95 * v : v;
}

/** A bot that runs into another one from behind passes it; boxed in, it drops back by a car's length. */
function passRival(bot: Bot): number {
  for (const other of LS.bots) {
    const gap = other.d - bot.d;
    if (other === bot || other.fin !== null || other.lane !== bot.lane || gap < 0 || gap > TAILGATING) continue;
    for (const dir of UP_FIRST) {
      const lane = bot.lane + dir;
      const playerBeside = playerIn(lane) && Math.abs(S.dist - bot.d) < ELBOW_ROOM;
      if (bot.laneCd > 0 || playerBeside || rivalBeside(bot, lane) || !isClear(bot, lane, 8, 60)) continue;
      return moveOver(bot, lane, 0.7);
    }
    return dropBack(gap, other.v);
  }
  return NO_CAP;
}

function timeToContact(bot: Bot, lane: number): number {
  let soonest = Number.POSITIVE_INFINITY;
  for (const entry of LNS.trf) {
    const closing = bot.v - entry.v;
    if (isIn(entry, lane) && closing > 0.5 && gapTo(entry, bot) >= -8)
      soonest = Math.min(soonest, gapTo(entry, bot) / closing);
  }
  return soonest;
}

function moveOver(bot: Bot, lane: number, cooldown: number): number {
  bot.lane = lane;
  bot.laneCd = cooldown;
  return NO_CAP;
}

function heldUpBy(bot: Bot, ahead: Traffic): number {
  if (gapTo(ahead, bot) <= CAR_LENGTH) bot.v = Math.min(bot.v, ahead.v);
  return ahead.v;
}

/** Nobody creeps into the car ahead, be it ever so slowly. */
const touching = (bot: Bot, ahead: Traffic) => (isIn(ahead, bot.lane) ? dropBack(gapTo(ahead, bot), ahead.v) : NO_CAP);

/** The bots of championship 150 look ahead in time, and mind their rivals. */
function weaveExpertly(bot: Bot, ahead: Traffic): number {
  const now = timeToContact(bot, bot.lane);
  if (now >= 6) return NO_CAP;
  let best = -1;
  let longest = 1.5 * now;
  for (const dir of UP_FIRST) {
    const lane = bot.lane + dir;
    const playerBeside = Math.round(S.laneVis) === lane && Math.abs(S.dist - bot.d) < ELBOW_ROOM;
    if (bot.laneCd > 0 || !isClear(bot, lane, 10, 28) || rivalBeside(bot, lane) || playerBeside) continue;
    const there = timeToContact(bot, lane);
    if (there <= longest) continue;
    best = lane;
    longest = there;
  }
  const cap = gapTo(ahead, bot) < 45 ? heldUpBy(bot, ahead) : NO_CAP;
  return best < 0 ? cap : moveOver(bot, best, 0.4);
}

function weave(bot: Bot, ahead: Traffic): number {
  if (gapTo(ahead, bot) >= 80 || bot.v - ahead.v <= 2) return NO_CAP;
  const cap = heldUpBy(bot, ahead);
  for (const dir of UP_FIRST) {
    if (bot.laneCd <= 0 && isClear(bot, bot.lane + dir, 8, 60)) return moveOver(bot, bot.lane + dir, 0.7);
  }
  return cap;
}

/** Whether the player is in the bot's way; one who waits out a jumped start is off the track. */
const blockedByPlayer = (bot: Bot) => !MPR.on && LS.penW === null && S.dist > bot.d && playerIn(bot.lane);

function passPlayer(bot: Bot): number {
  const gap = S.dist - bot.d;
  if (!blockedByPlayer(bot) || gap >= 40 || bot.v - S.speed <= 0.5) return NO_CAP;
  let best = -1;
  let mostRoom = -1;
  for (const dir of DOWN_FIRST) {
    const lane = bot.lane + dir;
    if (bot.laneCd > 0 || (playerIn(lane) && gap < 12) || !isClear(bot, lane, 8, 30) || rivalBeside(bot, lane))
      continue;
    const ahead = carAhead(bot, lane);
    const room = ahead ? gapTo(ahead, bot) : Number.POSITIVE_INFINITY;
    if (room <= mostRoom) continue;
    best = lane;
    mostRoom = room;
  }
  return best < 0 ? Math.max(0, S.speed) + 0.6 * Math.max(0, gap - 7) : moveOver(bot, best, 0.5);
}

function brakeForCameras(bot: Bot, zones: readonly CameraZone[], dt: number): number {
  let cap = NO_CAP;
  bot.rdS = false;
  for (const trap of zones) {
    if (bot.d > trap.b) continue;
    const allowed = speedForCamera(trap, bot.d + bot.v * dt);
    cap = Math.min(cap, allowed);
    if (botRadarVl(trap.lim) < bot.vmax - 0.1 && (bot.d >= trap.a || allowed < bot.v + 0.3)) bot.rdS = true;
  }
  return cap;
}

function passCameras(bot: Bot, zones: readonly CameraZone[], oncePerRace: boolean): void {
  for (let i = 0; i < zones.length; i++) {
    if ((oncePerRace ? bot.rd : bot.rz & (1 << i)) || !speedsIn(zones[i], bot.d, bot.v)) continue;
    bot.rd = true;
    bot.rz |= 1 << i;
    bot.rdF = S.time;
    bot.v = caughtSpeed(zones[i].lim);
  }
}

/** Moves the bot on, but never through the player. */
function advance(bot: Bot, dt: number): void {
  const furthest = blockedByPlayer(bot) ? S.dist - CAR_LENGTH : Number.POSITIVE_INFINITY;
  if (bot.d + bot.v * dt <= furthest) bot.d += bot.v * dt;
  else {
    bot.d = furthest;
    bot.v = Math.min(bot.v, Math.max(0, S.speed));
  }
}

export function driveBot(bot: Bot, level: Level, dt: number): void {
  const expert = level.y2 !== undefined;
  bot.laneCd = Math.max(0, bot.laneCd - dt);
  const ahead = carAhead(bot, bot.lane);
  let target = bot.vmax;
  if (ahead) target = Math.min(target, expert ? weaveExpertly(bot, ahead) : weave(bot, ahead), touching(bot, ahead));
  target = Math.min(target, passPlayer(bot));
  target = Math.min(target, passRival(bot));
  if (level.radar) target = Math.min(target, brakeForCameras(bot, level.radar, dt));
  bot.v = Math.min(target, bot.v + bot.acc * botAccK(bot.v, bot.vmax) * dt);
  if (level.radar) passCameras(bot, level.radar, expert);
  advance(bot, dt);
}
