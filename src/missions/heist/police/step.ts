/** A frame of the police. */

import { clamp } from '../../../core/math';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { msn3Ekip } from '../crew';
import { msn3DorseRear } from '../geometry';
import { msn3Kv } from '../rating';
import { MSN3 } from '../state';
import { msn3Sync } from '../traffic';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, Cop } from '../types';
import { isReeling, sameLane } from './cars';
import { msn3CopCrashTick } from './crash';
import { msn3BlokContact, msn3BlokTick, type Wish } from './cutIn';
import { msn3CopFxTick } from './particles';
import { hunt, topSpeed, trail } from './pursuit';
import { msn3RamCheck, msn3RamTick } from './ram';
import { msn3CopRelease } from './release';
import { msn3CopPushTick, undoSwerve } from './sidePush';
import { msn3CopWaves } from './waves';

/** Under the card of a won heist they give up, m/s². */
const GIVES_UP = 4;
/** Left to the load, to somebody of the crew and to a wreck, m. */
const GAP = { load: 0.3, crew: 0.5, wreck: 0.4 };
/** It falls back behind them so fast, m/s: at once would be a jump. */
const FALL_BACK = 30;

/** One police car's wish after another. */
const wish: Wish = { v: 0, lane: 0 };

/**
 * In these phases `drive` steers by `hunt` and `place` keeps the gaps to load, crew and wrecks. In
 * the other phases that reach `drive`, the car only trails.
 */
const isHunting = (): boolean => MSN3.ph === 'fren' || MSN3.ph === 'drop' || MSN3.ph === 'pull';

/** The player may still be stopped. */
const isOpen = (): boolean => MSN3.ph === 'pull' && !MSN3.winCine;

/**
 * `stumble` counts down to 0, and the swing shrinks with it. The last tick writes a rotation of
 * exactly 0, so the early return may leave `rot` alone afterwards.
 */
function tremble(cop: Cop, dt: number): void {
  if (cop.stumble <= 0) return;
  cop.stumble = Math.max(0, cop.stumble - dt);
  cop.tr.rot = 0.1 * Math.sin(18 * cop.stumble) * Math.min(1, cop.stumble / C.polStumbleT);
}

/** Once the crew has won, nobody brakes right before one of it. */
function letPass({ tr }: Cop, position: number, v: number): number {
  if (!MSN3.winCine) return v;
  let least = v;
  for (const { lane, rear, v: pace } of msn3Ekip()) {
    // Tail is compared with tail: the police car has to be ahead by less than three car lengths.
    const before = position > rear && position - rear < 3 * C.carLen;
    if (before && sameLane(tr.lane, lane)) least = Math.max(least, pace);
  }
  return least;
}

function limitSpeed(cop: Cop, K: Convoy): void {
  const top = topSpeed(K);
  // An attacker's limit is raised only while it hunts. With settings of 1.2 and 1.0, for example,
  // it may go 1.2 times as fast as the others. The floor of 0.01 keeps a zero setting from
  // dividing by zero.
  const fast = cop.atak && isHunting() ? C.copAtakCapK / Math.max(0.01, C.polCapK) : 1;
  wish.v = clamp(wish.v, 0, top * fast);
}

/**
 * The wish is approached only as far as braking and acceleration allow in this frame. At 8 m/s²
 * and a frame of 0.05 s, a car at 30 m/s that wishes for 40 gets 30.4. While `ram` is set,
 * `ramRecK` scales the acceleration.
 */
function newSpeed({ tr, ram }: Cop, dt: number): number {
  const up = msn3Kv('polAcc') * (ram ? C.ramRecK : 1);
  return clamp(wish.v, tr.v - msn3Kv('polDec') * dt, tr.v + up * dt);
}

/** Where its tail may be at most, so that its nose stays `gap` short of something in its lane. */
function stopShort(position: number, rear: number, gap: number): number {
  // Something level with the tail or behind it doesn't count, and the result is never further
  // ahead than `position`. With a car 4 m long, a tail at 100, a rear at 104 and a gap of 0.5, the
  // tail goes back to 99.5.
  return position < rear ? Math.min(position, rear - gap - C.carLen) : position;
}

/** It never drives into the load, somebody of the crew or an old wreck. */
function place(cop: Cop, K: Convoy, position: number, speed: number, dt: number): number {
  const { tr } = cop;
  let at = position;
  let v = speed;
  if (isHunting()) {
    if (sameLane(tr.lane, K.dLaneVis)) at = stopShort(at, msn3DorseRear(), GAP.load);
    for (const { lane, rear } of msn3Ekip()) if (sameLane(tr.lane, lane)) at = stopShort(at, rear, GAP.crew);
    for (const other of MSN3.cops) {
      // A fresh wreck isn't an obstacle until `copReactT` has passed.
      const isOld = other.crashed && other.crashT >= C.copReactT;
      if (other === cop || !isOld || !sameLane(tr.lane, other.tr.lane)) continue;
      const short = stopShort(at, trfPos(other.tr), GAP.wreck);
      // The wreck's speed is taken over only if it really holds this car back; one further ahead
      // in the lane changes nothing.
      if (short < at) v = Math.min(v, other.tr.v);
      at = short;
    }
  }
  // This comes after all the gaps, so it wins over them: in a frame of 0.02 s the car gives way by
  // 0.6 m at most, and an overlap may take several frames to clear.
  at = Math.max(at, position - FALL_BACK * dt);
  msn3Sync(tr, at, v);
  return at;
}

function moveAcross({ tr, tgt }: Cop, dt: number): void {
  // The share is capped at 1, so a long frame can't carry the car past its target.
  tr.lane += (tgt - tr.lane) * Math.min(1, C.polLc * dt);
  if (Math.abs(tgt - tr.lane) < 0.02) tr.lane = tgt;
}

function showWarning(cop: Cop, K: Convoy, position: number): void {
  // The nose has to be past the catch line while the car is beside the load, not in its lane.
  const isAhead = position + C.carLen >= K.pos + C.catchAhead && Math.abs(cop.tr.lane - K.dLaneVis) > 0.3;
  cop.ahead = isOpen() && (C.catchMode === 'blok' ? cop.blok !== null : isAhead);
}

function drive(cop: Cop, K: Convoy, dt: number, position: number): void {
  const { tr } = cop;
  // `wish` is shared by all the cars. The lane is preset here, but `v` is not, so it holds the
  // previous car's value until something below writes it.
  wish.lane = cop.tgt;
  if (!isHunting()) trail(cop, position, wish);
  else if (!hunt(cop, K, position, wish)) return;
  limitSpeed(cop, K);
  const cutsIn = isOpen() && C.catchMode === 'blok';
  // It runs after the limit, so a speed that it puts into `wish` isn't capped by `limitSpeed`.
  if (cutsIn) msn3BlokTick(cop, K, position, wish, dt);
  if (cop.ram) {
    cop.ram.t += dt;
    if (cop.ram.t >= C.ramRecT) cop.ram = null;
  }
  if (MSN3.winCine) wish.v = Math.min(wish.v, K.v - C.winCopDrop);

  tr.brk = wish.v < tr.v - 0.5 ? 1 : 0;
  const at = place(cop, K, position, letPass(cop, position, newSpeed(cop, dt)), dt);
  cop.tgt = wish.lane;
  // The swerve must be gone before the lane change moves on, because the push then takes `tr.lane`
  // as its new base. Otherwise each frame's swerve would be added to the last one.
  undoSwerve(cop);
  moveAcross(cop, dt);
  if (MSN3.ph === 'pull' && C.copPush) msn3CopPushTick(cop, dt, at);
  if (cutsIn) msn3BlokContact(cop);
  showWarning(cop, K, at);
}

function step(cop: Cop, K: Convoy, dt: number): void {
  const { tr } = cop;
  const position = trfPos(tr);
  cop.lcCd = Math.max(0, cop.lcCd - dt);
  cop.hitCd = Math.max(0, cop.hitCd - dt);
  cop.ramCd = Math.max(0, cop.ramCd - dt);
  msn3CopFxTick(cop, dt);
  // It comes before the branches, so a ram or crash that it sets is handled in the same frame. A
  // crash goes before a ram, and a ram before normal driving.
  if (MSN3.ph === 'pull' && C.ramOn) msn3RamCheck(cop, K, position);
  if (cop.crashed) msn3CopCrashTick(cop, dt, position);
  else if (cop.ram && isReeling(cop)) msn3RamTick(cop, cop.ram, K, dt, position);
  else {
    tremble(cop, dt);
    if (MSN3.ph === 'release') msn3CopRelease(cop, dt);
    else if (MSN3.ph === 'result') msn3Sync(tr, position, letPass(cop, position, Math.max(0, tr.v - GIVES_UP * dt)));
    else drive(cop, K, dt, position);
  }
}

export function msn3CopsTick(dt: number): void {
  const { K } = MSN3;
  if (!K) return;
  // Removing wrecks replaces the array `MSN3.cops`, so it is done before the loop below starts on
  // it.
  if (MSN3.ph === 'pull') msn3CopWaves(K);
  if (dt > 0) {
    // The player's sideways speed in lanes per second: from 1.0 to 1.1 in 0.02 s gives 5. Without
    // a previous lane it is 0, and a frame of no length is left out so that nothing is divided by
    // zero.
    MSN3.latVP = (S.laneVis - (MSN3.lvPrev ?? S.laneVis)) / dt;
    MSN3.lvPrev = S.laneVis;
  }
  for (const cop of MSN3.cops) step(cop, K, dt);
}
