/** The third hit, if the player has never changed cars, kills the thief's engine: he rolls out on the shoulder. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp, lerp } from '../../../core/math';
import { between } from '../../../core/random';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { setSpeed, topLane } from '../helpers';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { p2RefakatBirak } from './escort';
import { p2KacakSivilSinir, silenceBrain } from './overrule';
import { P2EMP } from './tuning.data';
import type { Breakdown, Emp } from './types';

/**
 * The cap counts the whole shared list MSN.fx.sm, not just this car's puffs, so other smoke in it
 * leaves fewer for the engine.
 */
const MOST_PUFFS = 22;

/**
 * Picks the nearer edge of the road as the goal: with a top lane of 2, a thief in lane 0.9 heads
 * below lane 0, while one in lane 1 or higher goes past lane 2. The speed and lane that he has now
 * are copied, because the tick works from those copies and not from the car.
 */
export function p2ArizaBasla(emp: Emp, thief: ChaseCar): void {
  const beyond = C.shoulderL * P2EMP.ariza.banket;
  const hedef = thief.lane < topLane() / 2 ? -beyond : topLane() + beyond;
  emp.ariza = { t: 0, v: Math.max(0, thief.v), hedef, smT: 0, dur: 0, lane: thief.lane };
  emp.st = null;
  p2RefakatBirak();
  MSN.sway = null;
  MSN.swayRot = 0;
  msnTone(140, 0.45, 0.06, 'sawtooth');
  msnTone(70, 0.6, 0.05, 'square', 0.16);
  vib([40, 30, 80]);
}

/**
 * Adds up the time and pays out one puff per smSn, so the rate does not depend on the frame rate.
 * With a full list the loop still uses up the time, so no burst follows when room appears.
 */
function smoke(broken: Breakdown, dt: number): void {
  const { sm } = MSN.fx;
  const { smSn } = P2EMP.ariza;
  for (broken.smT += dt; broken.smT >= smSn; broken.smT -= smSn) {
    if (sm.length >= MOST_PUFFS) continue;
    const flight = { vx: between(-66, -26), vy: between(-60, -34), life: 0, max: between(1, 1.6) };
    sm.push({ x: between(22, 44), y: between(-24, -16), r: between(5, 9), ...flight, dust: false });
  }
}

/** A body is beside the way to the shoulder; one that he moves away from does not count. */
const blocks = (lane: number, position: number, from: number, to: number, at: number): boolean =>
  Math.abs(lane - to) < 0.9 &&
  Math.abs(lane - to) <= Math.abs(lane - from) + 0.001 &&
  Math.abs(position - at) < C.carLen + 3;

/**
 * Tests the lane that he would reach in this step, not the shoulder itself. The player is tested
 * apart, since he is not in the traffic list, and the thief must skip himself or he would block
 * his own way.
 */
function wayIsFree(thief: ChaseCar, to: number): boolean {
  const at = trfPos(thief);
  if (blocks(S.laneVis, S.dist, thief.lane, to, at)) return false;
  for (const car of LNS.trf) if (car !== thief && blocks(car.lane, trfPos(car), thief.lane, to, at)) return false;
  return true;
}

/**
 * Moves at most lcHiz * dt lanes per tick. If a body blocks the step he keeps his lane and the
 * next tick tries again.
 */
function drift(thief: ChaseCar, { hedef }: Breakdown, dt: number): void {
  if (Math.abs(hedef - thief.lane) <= 0.005) return;
  const most = P2EMP.ariza.lcHiz * dt;
  const to = thief.lane + clamp(hedef - thief.lane, -most, most);
  if (wayIsFree(thief, to)) thief.lane = to;
}

export function p2ArizaTick(emp: Emp, thief: ChaseCar, dt: number): void {
  const { ariza: broken } = emp;
  if (!broken) return;
  if (MSN.ph !== 'result') smoke(broken, dt);
  if (MSN.ph !== 'go' || emp.bitti) return;

  const { dec0, dec1, rampSn, durV } = P2EMP.ariza;
  broken.t += dt;
  // The braking itself changes from dec0 to dec1 over rampSn seconds: halfway through, it is the
  // mean of the two, and afterwards it stays at dec1.
  const dying = broken.v - lerp(dec0, dec1, Math.min(1, broken.t / rampSn)) * dt;
  // Below durV the speed snaps to exactly 0, which the test for dur at the end relies on.
  broken.v = dying < durV ? 0 : dying;
  setSpeed(thief, Math.min(broken.v, Math.max(0, thief.v) + 0.01));
  p2KacakSivilSinir(thief, dt);
  // If the car has ended up slower than planned, the plan takes over the lower speed, so he does
  // not pick up again on the next tick.
  broken.v = Math.min(broken.v, thief.v);
  thief.brk = 0;
  MSN.sway = null;
  MSN.swayRot = 0;
  silenceBrain(thief, MSN.th);
  // Goes back to the lane of the last tick before drifting, so that any steering done in between
  // is undone and drift alone moves him sideways.
  thief.lane = broken.lane;
  drift(thief, broken, dt);
  broken.lane = thief.lane;
  if (broken.v === 0) broken.dur = 1;
}
