/** The partner drives: ahead while the convoy is chased, behind the trailer at the hook, beside the player in the pull. */

import { clamp } from '../../../core/math';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { S } from '../../../vehicle/state';
import { setSpeed } from '../../chase/helpers';
import { msn3DorseRear } from '../geometry';
import { msn3Ev } from '../log';
import { msn3Kv } from '../rating';
import { msn3CivAhead } from '../road';
import { MSN3 } from '../state';
import { msn3Sync } from '../traffic';
import { MSN3_CFG as C } from '../tuning.data';
import type { Bot, Convoy } from '../types';
import { botPhase, chooseLane, clearZone, isSettled, msn3BotZoneLane, msn3BotZoneOn } from './lanes';

/** How hard a slow civilian ahead speeds up, m/s². */
const YIELD = 6;
/** Between two cars, nose to tail, m. */
const NOSE_GAP = 0.5;
/** Cut off by a civilian, it falls back behind him so fast, m/s: at once would be a jump. */
const FALL_BACK = 30;
/** Faster or slower than the player, to part from him, m/s. */
const PARTING = 2.5;

const playerSpeed = (): number => Math.max(0, S.speed);

/**
 * Steers by distance: the player's speed plus the bot's bias, plus 0.4 m/s for each metre that it
 * is short of its place at S.dist + off. With no bias and 5 m short, that is 2 m/s more than the
 * player, before the band limits it.
 */
function besideSpeed(bot: Bot, K: Convoy, position: number): number {
  const v = playerSpeed();
  if (bot.stumble > 0) return (v + bot.bias) * C.stumbleK;
  const taut = MSN3.ropeTaut || S.dist - K.pos >= C.ropeMax - 1;
  const wanted = v + bot.bias + 0.4 * (S.dist + bot.off - position);
  const target = clamp(wanted, v - msn3Kv(taut ? 'botTautBand' : 'botBand'), v + msn3Kv('botBand'));
  // Too far ahead, it is not slowed below the player here, since place() draws its position back
  // instead.
  return position - S.dist > C.botAheadMax ? Math.max(v, target) : target;
}

/** Past the container, and there it waits for the player. */
function passingSpeed(bot: Bot, K: Convoy, position: number): number {
  const v = playerSpeed();
  if (K.drop?.st !== 'ground') return Math.max(4, v - 1);
  if (C.botDropPace) {
    const wanted = Math.max(S.dist + bot.off, K.pos + C.passMargin + 1);
    return Math.max(v, K.v) + clamp(0.8 * (wanted - position), -4, 7);
  }
  if (position - K.pos <= C.passMargin + 6) return Math.max(v, K.v) + 7;
  return v + clamp(0.5 * (S.dist + bot.off - position), -4, 1);
}

function phaseSpeed(bot: Bot, K: Convoy, position: number, inZone: boolean): number {
  // Positions are those of a car's tail, so a car's length is taken off to bring the nose
  // hookZoneTgt behind the trailer. The correction reaches its limit of 6 m/s at 10 m off.
  if (inZone) return K.v + clamp(0.6 * (msn3DorseRear() - C.carLen - C.hookZoneTgt - position), -6, 6);
  switch (botPhase()) {
    case 'pull':
      return besideSpeed(bot, K, position);
    case 'drop':
      return passingSpeed(bot, K, position);
    case 'release':
      return playerSpeed();
    default:
      return playerSpeed() + clamp(0.5 * (S.dist + bot.yOff - position), -6, 6);
  }
}

/** In the pull a slow civilian ahead is made to speed up. */
function hurryCivilian(bot: Bot, position: number, target: number, dt: number): void {
  // Only a bot that has reached its target lane may push; one in mid-change would hurry a car in
  // the lane it is leaving.
  if (botPhase() !== 'pull' || bot.tgt !== Math.round(bot.tr.lane) || !isSettled(bot)) return;
  const car = msn3CivAhead(bot.tr, bot.tr.lane, position, 40);
  if (!car || car.wreck || trfPos(car) <= position || car.v >= target - 0.5) return;
  if (bot.hurried !== car) msn3Ev('civ_yield');
  bot.hurried = car;
  setSpeed(car, Math.min(target, car.v + YIELD * dt));
}

function keepApart({ tr }: Bot, position: number, target: number): number {
  const lead = position - S.dist;
  if (MSN3.ph === 'release' || Math.abs(tr.lane - S.laneVis) >= 0.9 || Math.abs(lead) >= C.botSep) return target;
  // With the player at 40 m/s, a bot level with him or ahead asks for at least 42.5, and one
  // behind for 37.5 at most.
  return lead >= 0 ? Math.max(target, playerSpeed() + PARTING) : Math.min(target, playerSpeed() - PARTING);
}

function changeSpeed(bot: Bot, target: number, dt: number): void {
  const { tr } = bot;
  tr.v = clamp(target, tr.v - msn3Kv('botDec') * dt, tr.v + msn3Kv('botAcc') * dt);
  tr.brk = target < tr.v - 0.4 ? 1 : 0;
  const { syncB, ph } = MSN3;
  if (!syncB || !C.frenSync || (ph !== 'fren' && ph !== 'drop')) return;
  // Replaces the gradual change above: dv counts from v0, the speed that drive() stored before
  // this frame's change.
  tr.v = Math.max(0, bot.v0 + syncB.dv);
  tr.brk = 1;
}

/** Neither into the civilian before it nor far ahead of the player. */
function place({ tr }: Bot, position: number, civilian: Traffic | null, dt: number): void {
  let at = position;
  const tail = civilian ? trfPos(civilian) : position;
  if (civilian && tail > position && tail - position < C.carLen + NOSE_GAP) {
    // At 60 frames a second it gives way by half a metre a frame at most, so an overlap may last a
    // few frames.
    at = Math.max(tail - C.carLen - NOSE_GAP, position - FALL_BACK * dt);
    tr.v = Math.min(tr.v, civilian.v);
  }
  const excess = botPhase() === 'pull' ? at - S.dist - C.botAheadMax : 0;
  if (excess > 0) at -= Math.min(excess, msn3Kv('botCatchV') * dt);
  msn3Sync(tr, at, tr.v);
}

function moveAcross({ tr, tgt }: Bot, dt: number): void {
  tr.lane += (tgt - tr.lane) * Math.min(1, dt * C.botLc);
  // The approach slows as it nears the lane and would never quite arrive, so the last 0.02 is
  // jumped.
  if (Math.abs(tgt - tr.lane) < 0.02) tr.lane = tgt;
}

/**
 * The order matters: v0 is taken before the speed changes, the lane is chosen before
 * hurryCivilian() compares it, and place() follows changeSpeed() because it may lower the new
 * speed again.
 */
function drive(bot: Bot, K: Convoy, dt: number): void {
  const { tr } = bot;
  const position = trfPos(tr);
  bot.lcCd = Math.max(0, bot.lcCd - dt);
  bot.v0 = tr.v;
  bot.stumble = Math.max(0, bot.stumble - dt);

  const inZone = msn3BotZoneOn();
  const base = inZone ? msn3BotZoneLane(bot) : bot.base;
  if (inZone) clearZone(bot, position, base, dt);
  chooseLane(bot, position, base);

  let target = phaseSpeed(bot, K, position, inZone);
  hurryCivilian(bot, position, target, dt);
  const civilian = msn3CivAhead(tr, tr.lane, position, 14);
  if (civilian && trfPos(civilian) > position) target = Math.min(target, civilian.v);
  target = clamp(keepApart(bot, position, target), 0, MSN3.vL * (MSN3.zqrS?.bv ?? 1) * 1.02);

  changeSpeed(bot, target, dt);
  place(bot, position, civilian, dt);
  moveAcross(bot, dt);
  bot.vT = target;
}

/**
 * Bots move one after another, so a later one sees the target lane that an earlier one has just
 * taken. frontRel is the greatest lead after they have moved, and msn3CamMax() reads it to leave
 * room for the front car; without bots it is 0, not minus infinity.
 */
export function msn3BotsTick(dt: number): void {
  const { K, bots } = MSN3;
  if (!K) return;
  let lead = Number.NEGATIVE_INFINITY;
  for (const bot of bots) {
    drive(bot, K, dt);
    lead = Math.max(lead, trfPos(bot.tr) - S.dist);
  }
  MSN3.frontRel = bots.length ? lead : 0;
}
