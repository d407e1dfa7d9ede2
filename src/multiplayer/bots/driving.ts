/** How the room's bots drive: points on the road with a reaction time, a top speed and an eye for the traffic. */

import { clamp, clamp01, roundTo } from '../../core/math';
import { between } from '../../core/random';
import { ELIM, LNS } from '../../drive/lanes';
import { MPL, MPR, type RoomBot } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { onRoad, trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { KMH_PER_MS } from '../../vehicle/constants';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { putOut, reportGate, timeLeftFor } from '../race/gates';

const MERGE_SPEED = ELIM.MERGE_KMH / KMH_PER_MS;
/** m/s². */
const BRAKING = 7;
/** Room that a lane change needs: to the traffic behind and ahead, and to any racer, m. */
const CLEAR = { behind: 8, ahead: 65, racer: 10 };
/** A racer this far ahead is in the way, m. */
const IN_THE_WAY = { from: 4, to: 11 };
/** Where each gear ends, km/h. */
const GEAR_ENDS = [25, 55, 95, 140, 190, 260];
const GEAR_NAMES = ['1', '2', '3', '4', '5', '6'];
const COASTING = 0.18;

/** Puts the bots on the start line. */
export function mpBotRaceInit(): void {
  for (const bot of MPL.bots) {
    Object.assign(bot, { d: 0, v: 0, fin: null, elim: false, gi: 0, flash: 0, laneCd: 0, gasA: 0 });
    if (MPR.mode === 'roll') bot.v = MPR.rollV / KMH_PER_MS;
    bot.react = 0.35 + 1.2 * (1 - bot.skill) + between(0, 0.3);
    bot.lane = clamp(MPR.racers.indexOf(bot.uid), 0, LNS.lanes - 1);
  }
}

/** Whether a bot may move into a lane. */
export function mpBotLaneFree(bot: RoomBot, lane: number): boolean {
  for (const car of LNS.trf) {
    const gap = trfPos(car) - bot.d;
    if (car.lane === lane && gap > -CLEAR.behind && gap < CLEAR.ahead) return false;
  }
  if (!MPR.elim && S.lane === lane && Math.abs(S.dist - bot.d) < CLEAR.racer) return false;
  for (const uid in MP.peers) {
    const { l, d } = MP.peers[uid];
    if (uid !== bot.uid && l === lane && Math.abs(d - bot.d) < CLEAR.racer) return false;
  }
  return true;
}

/** Changes lanes if it can, rather up than down. */
function moveOver(bot: RoomBot): boolean {
  if (bot.laneCd > 0) return false;
  const up = bot.lane + 1;
  const down = bot.lane - 1;
  if (onRoad(up) && mpBotLaneFree(bot, up)) bot.lane = up;
  else if (onRoad(down) && mpBotLaneFree(bot, down)) bot.lane = down;
  else return false;
  bot.laneCd = 0.6 + 0.6 * (1 - bot.skill);
  return true;
}

function trafficAhead(bot: RoomBot): Traffic | null {
  let nearest: Traffic | null = null;
  for (const car of LNS.trf) {
    const ahead = car.lane === bot.lane && trfPos(car) > bot.d;
    if (ahead && (!nearest || trfPos(car) < trfPos(nearest))) nearest = car;
  }
  return nearest;
}

/** Goes round slower traffic or stays behind it; gives the speed to aim for. */
function mindTraffic(bot: RoomBot): number {
  const car = trafficAhead(bot);
  if (!car) return bot.vmax;
  const gap = trfPos(car) - bot.d;
  const closing = bot.v - car.v;
  if (gap >= 45 + 60 * bot.skill || closing <= 2) return bot.vmax;
  const aim = moveOver(bot) ? bot.vmax : Math.min(bot.vmax, 0.98 * car.v);
  if (gap > ELIM.CARLEN) return aim;
  if (closing > 8) {
    bot.v = 0.92 * car.v;
    bot.flash = 1.2;
  } else {
    bot.v = car.v;
  }
  return aim;
}

/** The speed of a racer who is in the way; infinite when nobody is. */
function racerInTheWay(bot: RoomBot): number {
  const inTheWay = (lane: number | undefined, d: number) =>
    lane === bot.lane && d - bot.d > IN_THE_WAY.from && d - bot.d < IN_THE_WAY.to;
  let slowest = !MPR.elim && inTheWay(S.lane, S.dist) ? S.speed : Number.POSITIVE_INFINITY;
  for (const uid in MP.peers) {
    const { l, d, v } = MP.peers[uid];
    if (uid !== bot.uid && v < slowest && inTheWay(l, d)) slowest = v;
  }
  return slowest;
}

function speedToAimFor(bot: RoomBot): number {
  if (!MPR.laneOk || bot.flash > 0) return bot.vmax;
  const aim = mindTraffic(bot);
  const blocking = racerInTheWay(bot);
  return blocking === Number.POSITIVE_INFINITY || moveOver(bot) ? aim : Math.min(aim, Math.max(blocking, MERGE_SPEED));
}

function drive(bot: RoomBot, sinceLaunch: number, dt: number): void {
  // Past the line it rolls out.
  const aim = bot.fin === null ? speedToAimFor(bot) : 0;
  const ramp = Math.min(1, 0.45 + 0.18 * sinceLaunch);
  bot.gasA = aim - bot.v > 0.3 ? 1 : COASTING;
  bot.v = bot.v < aim ? Math.min(aim, bot.v + bot.acc * ramp * dt) : Math.max(aim, bot.v - BRAKING * dt);
  bot.d += bot.v * dt;
}

function passGates(bot: RoomBot): void {
  for (; bot.gi < MPR.gates.length && bot.d >= MPR.gates[bot.gi].d; bot.gi++) reportGate(bot.gi);
  if (timeLeftFor(bot.gi) >= 0) return;
  bot.elim = true;
  putOut(bot.uid, bot.gi);
  showMsg(`${bot.name}${_L(' ELENDİ! (Kapı ')}${bot.gi + 1})`, TONE.warn, 1.8);
}

function finish(bot: RoomBot, raceTime: number): void {
  bot.fin = MPR.fins[bot.uid] = roundTo(raceTime, 3);
  showMsg(`${bot.name}${_L(' bitirdi: ')}${decimalText(bot.fin, 2)}${_L(' sn')}`, TONE.muted, 1.6);
}

/** Writes what another player's packet would tell. */
function publish(bot: RoomBot, elapsed: number, sinceLaunch: number): void {
  const kmh = bot.v * KMH_PER_MS;
  const found = GEAR_ENDS.findIndex((end) => kmh < end);
  const gear = found < 0 ? GEAR_ENDS.length - 1 : found;
  const from = gear > 0 ? GEAR_ENDS[gear - 1] : 0;
  const blips = 1000 + 700 * Math.max(0, Math.sin(5 * elapsed + bot.uid.length));
  MP.peers[bot.uid] ??= { uid: bot.uid, d: 0, v: 0, c: bot.car, k: bot.k, e: 1, off: 0 };
  const peer = MP.peers[bot.uid];
  peer.d = bot.d;
  peer.v = bot.v;
  peer.g = GEAR_NAMES[gear];
  peer.r = kmh < 1 ? blips : 1800 + 4600 * clamp01((kmh - from) / (GEAR_ENDS[gear] - from));
  peer.s = sinceLaunch > 0 && sinceLaunch < 0.8 ? 1 : 0;
  peer.l = bot.lane;
  peer.f = bot.flash > 0 ? 1 : 0;
  if (sinceLaunch > 0) peer.a = bot.gasA;
  else peer.a = kmh < 1 ? 0.3 : 0.2;
  // It is where it says it is: nothing is to be carried on.
  peer.rxT = peer.ts = S.time;
}

/** A frame of the bots' race. */
export function mpBotTick(dt: number): void {
  if (!MPR.on) return;
  const elapsed = S.time - MPR.t0;
  const raceTime = elapsed - MPR.goT;
  for (const bot of MPL.bots) {
    if (bot.elim) continue;
    bot.flash = Math.max(0, bot.flash - dt);
    bot.laneCd = Math.max(0, bot.laneCd - dt);
    const sinceLaunch = raceTime - bot.react;
    if (sinceLaunch > 0) drive(bot, sinceLaunch, dt);
    else if (MPR.mode === 'roll' && MPR.green) bot.d += bot.v * dt;
    if (MPR.mode === 'elim') passGates(bot);
    if (!bot.elim && bot.fin === null && bot.d >= MPR.dist) finish(bot, raceTime);
    if (!bot.elim) publish(bot, elapsed, sinceLaunch);
  }
}
