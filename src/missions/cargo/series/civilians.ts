/** Civilians see the police come up behind them: they change lanes, or at least slow down. */

import { clamp, lerp } from '../../../core/math';
import { kuEv } from '../../../crash3d/state';
import { LNS } from '../../../drive/lanes';
import { onRoad, placeTraffic, trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { S } from '../../../vehicle/state';
import { isChasing } from '../police/cars';
import { KU } from '../state';
import type { PoliceCar } from '../types';
import { KC_YV as K } from './tuning.data';
import type { FugitiveRun, Yielding } from './types';

/** Two cars share a lane, or one is entering it. */
const SAME_LANE = 0.9;

/** The next draw, 0 to 1. The sequence is the same in every run. */
export function kuSpYvRnd(run: FugitiveRun): number {
  // The n-th draw hangs on the run's counter yvN alone, so one extra call anywhere shifts the
  // draws after it. Taking off the floor also brings a negative product into range: -3.2 becomes
  // 0.8.
  const noise = Math.sin(12.9898 * ++run.yvN + 78.233) * 43758.5453;
  return noise - Math.floor(noise);
}

/** A civilian who minds his own driving: not one who is swerving for a headlight flash. */
export function kuSpYvUygun(car: Traffic): boolean {
  if (car.ku || car.cop || car.noHit || car.q || car.tir || car.conv || car.msn3 || car.msn || car.siren || car.wreck)
    return false;
  // A car with no flash entry counts as state 3, in which a swerve is over or has found no lane.
  return (KU.sp?.kcSel.get(car)?.st ?? 3) === 3;
}

/** The player is there, or on his way, so near that a civilian would cut him off. */
export function kuSpYvOyuncu(car: Traffic, lane: number, position: number): boolean {
  if (Math.abs(S.laneVis - lane) >= 1 && Math.abs(S.lane - lane) >= 0.6) return false;
  const ahead = S.dist - position;
  // The gap kept behind the civilian grows with the player's excess speed: at 10 m/s faster it is
  // oyArka + 10 * oyK. A slower player adds nothing.
  return ahead < K.oyOn && ahead > -(K.oyArka + Math.max(0, S.speed - car.v) * K.oyK);
}

/**
 * While a car gives way it fills both the lane it is in and the one it heads for: at 1.3 on the
 * way to 2, lanes 1 and 2 are both taken.
 */
const isIn = (car: Traffic, lane: number): boolean => {
  const yielding = KU.sp?.kyv.get(car);
  const heading = yielding?.st === 1 ? yielding.hed : car.lane;
  return Math.abs(car.lane - lane) < SAME_LANE || Math.abs(heading - lane) < SAME_LANE;
};

/**
 * The gap needed depends on who closes in: behind, on how much faster the other drives; in front,
 * on how much faster this car drives.
 */
function leavesRoom(other: Traffic, car: Traffic, position: number): boolean {
  const ahead = trfPos(other) - position;
  const closing = Math.max(0, other.v - car.v);
  const behind = other.ku ? K.arkaPolis + closing * K.ttcP : K.arkaG + closing * K.ttcW;
  return ahead <= -behind || ahead >= K.onG + Math.max(0, car.v - other.v) * K.ttcW;
}

/** Whether a lane is safe for a civilian. */
export function kuSpYvBos(car: Traffic, lane: number, position: number, withoutPolice = false): boolean {
  if (kuSpYvOyuncu(car, lane, position)) return false;
  for (const other of LNS.trf) {
    // ku is looked at first, so noHit doesn't exempt a police car; only withoutPolice does.
    if (other === car || (other.ku ? withoutPolice : other.noHit)) continue;
    if (isIn(other, lane) && !leavesRoom(other, car, position)) return false;
  }
  return true;
}

const newYielding = (): Yielding => ({
  ...{ t: 0, dly: 0, st: 0, cd: 0, org: 0, hed: 0, h0: 0, sw: 0 },
  ...{ slow: false, vc0: 0, gor: 0, fz: 0 },
});

function speedUpAgain(car: Traffic, yielding: Yielding): void {
  // vc0 means something only while slow is set: without this test a car that has never slowed
  // would get 0.
  if (!yielding.slow) return;
  car.vc = yielding.vc0;
  yielding.slow = false;
}

function arrive(car: Traffic, yielding: Yielding, lane: number): void {
  car.lane = lane;
  yielding.st = 2;
  yielding.cd = K.bekle;
}

/** Nobody sees it any more. */
function letGo(car: Traffic, yielding: Yielding, position: number): void {
  speedUpAgain(car, yielding);
  if (yielding.st !== 1) return;
  // He jumps to the end of his lane change: to the target if the player isn't near it, or else
  // back to where he began. With the player near both he stays between lanes, in state 1, and a
  // later tick decides.
  const free = [yielding.hed, yielding.org].find((lane) => !kuSpYvOyuncu(car, lane, position));
  if (free !== undefined) arrive(car, yielding, free);
}

function reconsider(car: Traffic, yielding: Yielding, position: number): void {
  const { org, h0, hed, sw } = yielding;
  const other = hed === org ? h0 : org;
  // The target flips between org and h0, at most vazgec times: with org 1 and h0 2, a blocked 2
  // sends him back to 1. Police don't count on the way back, since the car he yields to may still
  // be in that lane.
  if (sw >= K.vazgec || kuSpYvBos(car, hed, position, hed === org) || !kuSpYvBos(car, other, position, true)) return;
  yielding.hed = other;
  yielding.sw++;
}

/** The player keeps him from moving over; in the end he looks for another way. */
function isHeldUp(car: Traffic, yielding: Yielding, position: number, dt: number): boolean {
  if (!kuSpYvOyuncu(car, yielding.hed, position)) {
    yielding.fz = 0;
    return false;
  }
  yielding.fz += dt;
  if (yielding.fz <= K.dondur) return true;
  // hed can't come out of this search, since kuSpYvBos turns down a lane that the player blocks.
  // This switch isn't counted in sw.
  const way = [yielding.org, yielding.h0].find((lane) => kuSpYvBos(car, lane, position, true));
  if (way === undefined) return true;
  yielding.hed = way;
  yielding.fz = 0;
  return false;
}

function changeLane(car: Traffic, yielding: Yielding, position: number, dt: number): void {
  reconsider(car, yielding, position);
  if (isHeldUp(car, yielding, position, dt)) return;
  const left = yielding.hed - car.lane;
  if (Math.abs(left) <= K.hiz * dt) arrive(car, yielding, yielding.hed);
  else car.lane += Math.sign(left) * K.hiz * dt;
}

/** The nearest police car that closes in from behind, in his lane or on its way there. */
function threatTo(car: Traffic, position: number): PoliceCar | null {
  let nearest: PoliceCar | null = null;
  let distance = Number.POSITIVE_INFINITY;
  for (const cop of KU.cops) {
    const closing = cop.tr.v - car.v;
    const behind = position - trfPos(cop.tr);
    if (!isChasing(cop) || closing <= K.kapanma || behind <= 0.5 || behind >= distance) continue;
    if (behind >= clamp(closing * K.ttc, K.mesafe, K.mesafeMax)) continue;
    if (Math.abs(cop.tr.lane - car.lane) >= SAME_LANE && Math.round(cop.tgt) !== Math.round(car.lane)) continue;
    nearest = cop;
    distance = behind;
  }
  return nearest;
}

/**
 * t goes back to 0 only after more than unut seconds without a threat, so a short gap neither
 * brings a new delay nor lets him speed up.
 */
function calmDown(car: Traffic, yielding: Yielding, dt: number): void {
  yielding.gor += dt;
  if (yielding.gor > K.unut) {
    yielding.t = 0;
    speedUpAgain(car, yielding);
  }
  yielding.cd = Math.max(0, yielding.cd - dt);
}

function moveOver(car: Traffic, yielding: Yielding, cop: PoliceCar, position: number): boolean {
  const from = Math.round(car.lane);
  const side = from >= LNS.lanes / 2 ? 1 : -1;
  // With four lanes, a car in lane 2 tries 3 and then 1; one in lane 1 tries 0 and then 2.
  for (const lane of [from + side, from - side]) {
    if (!onRoad(lane) || lane === Math.round(cop.tgt) || !kuSpYvBos(car, lane, position)) continue;
    Object.assign(yielding, { st: 1, org: from, hed: lane, h0: lane, sw: 0, t: 0 } satisfies Partial<Yielding>);
    kuEv(`sp:yolver:${cop.i}`);
    return true;
  }
  return false;
}

function slowDown(car: Traffic, yielding: Yielding, position: number, dt: number): void {
  const playerAhead = S.dist - position;
  const follows = Math.abs(S.laneVis - car.lane) < 0.6 && playerAhead < 2 && playerAhead > -K.oyArkaSerit;
  if (follows) return;
  car.vc ??= car.v;
  // vc0 is taken once per slowdown. Read anew in each tick, it would have yavasK applied to its
  // own result again and again.
  if (!yielding.slow) {
    yielding.slow = true;
    yielding.vc0 = car.vc;
  }
  car.vc = Math.min(car.vc, Math.max(K.yavasV, yielding.vc0 * K.yavasK));
  if (car.v > car.vc) placeTraffic(car, position, Math.max(car.vc, car.v - K.yavasA * dt));
}

function makeWay(run: FugitiveRun, car: Traffic, cop: PoliceCar, position: number, dt: number): void {
  const yielding = run.kyv.get(car) ?? newYielding();
  run.kyv.set(car, yielding);
  yielding.gor = 0;
  if (yielding.cd > 0) {
    yielding.cd -= dt;
    return;
  }
  // t is 0 when an encounter starts, so each gets one delay; a draw of 0.25 puts it a quarter of
  // the way from dly[0] to dly[1].
  if (yielding.t === 0) yielding.dly = lerp(K.dly[0], K.dly[1], kuSpYvRnd(run));
  yielding.t += dt;
  if (yielding.t < yielding.dly || moveOver(car, yielding, cop, position)) return;
  slowDown(car, yielding, position, dt);
}

export function kuSpYolVer(run: FugitiveRun, dt: number): void {
  for (const car of LNS.trf) {
    if (!kuSpYvUygun(car)) continue;
    const position = trfPos(car);
    const yielding = run.kyv.get(car);
    if (Math.abs(position - S.dist) > K.menzil) {
      if (yielding) letGo(car, yielding, position);
      continue;
    }
    // A lane change once begun runs on without a threat. It must be handled before threatTo, or
    // moveOver could start a second one from between two lanes.
    if (yielding?.st === 1) {
      changeLane(car, yielding, position, dt);
      continue;
    }
    const cop = threatTo(car, position);
    if (cop) makeWay(run, car, cop, position, dt);
    else if (yielding) calmDown(car, yielding, dt);
  }
}
