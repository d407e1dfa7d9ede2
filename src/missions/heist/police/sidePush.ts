/** A police car beside the player pushes him aside. */

import { clamp } from '../../../core/math';
import { chance } from '../../../core/random';
import { S } from '../../../vehicle/state';
import { msn3Ev } from '../log';
import { msn3Hit } from '../outcome';
import { msn3Kv } from '../rating';
import { MSN3 } from '../state';
import { msn3Sync } from '../traffic';
import { MSN3_CFG as C } from '../tuning.data';
import type { Cop } from '../types';
import { playerSpeed, scaling } from './cars';

/** How exactly one lane apart they must be, and by how much they must overlap, m. */
const BESIDE = { lanes: 0.3, overlap: 2 };
/** Lanes between two cars whose sides touch. */
const TOUCHING = 0.62;
/** A push that has not been advanced for so long was cut short, s. */
const LAPSES = 0.1;

type Push = NonNullable<Cop['push']>;

/** The way to the player, if he is right beside a car in lane `base`; else 0. */
function msn3CopPushSide(position: number, base: number): number {
  const apart = S.laneVis - base;
  const overlap = C.carLen - Math.abs(position - S.dist);
  return Math.abs(Math.abs(apart) - 1) <= BESIDE.lanes && overlap >= BESIDE.overlap ? Math.sign(apart) : 0;
}

/** The car's own lane, without the push's swerve. */
export function undoSwerve(cop: Cop): void {
  if (!cop.push) return;
  if (S.time - cop.push.last < LAPSES) cop.tr.lane = cop.push.base;
  else cop.push = null;
}

function begin(cop: Cop, position: number, dt: number): void {
  const settled = Math.abs(cop.tgt - cop.tr.lane) <= 0.05;
  const busy = MSN3.winCine || cop.ram || cop.stumble > 0 || cop.pushCd > 0 || S.time < MSN3.pushNext;
  if (busy || !settled) return;
  const dir = msn3CopPushSide(position, cop.tr.lane);
  if (!dir || !chance(C.copPushP * dt)) return;
  cop.push = { t: 0, dir, base: cop.tr.lane, hit: false, last: S.time };
  cop.pushCd = C.copPushCd;
  MSN3.pushNext = S.time + C.copPushGap;
  MSN3.pushN++;
  msn3Ev(`cop_push:${cop.i}`);
}

/** The moment at which they touch, if the player is still there. */
function strike(cop: Cop, push: Push, position: number): void {
  push.hit = true;
  if (msn3CopPushSide(position, push.base) !== push.dir) {
    msn3Ev(`cop_push_miss:${cop.i}`);
    return;
  }
  msn3Hit('cop', C.copPushDmg);
  S.speed = Math.max(0, S.speed - C.copPushDv * scaling().s);
  MSN3.shk = Math.max(MSN3.shk, 0.8);
  MSN3.pushHit++;
  MSN3.polHits++;
  msn3Ev(`cop_push_hit:${cop.i}`);
}

function keepBeside({ tr }: Cop, dt: number, position: number): void {
  const wish = playerSpeed() + 0.3;
  msn3Sync(tr, position, clamp(wish, tr.v - msn3Kv('polDec') * dt, tr.v + msn3Kv('polAcc') * dt));
}

export function msn3CopPushTick(cop: Cop, dt: number, position: number): void {
  cop.pushCd = Math.max(0, cop.pushCd - dt);
  const { push } = cop;
  if (!push) {
    begin(cop, position, dt);
    return;
  }
  push.t += dt;
  push.base = cop.tr.lane;
  push.last = S.time;
  const share = Math.min(1, push.t / C.copPushT);
  if (share >= 0.5 && !push.hit) strike(cop, push, position);
  if (!push.hit) keepBeside(cop, dt, position);
  const room = Math.max(0, Math.abs(S.laneVis - push.base) - TOUCHING);
  cop.tr.lane = push.base + push.dir * Math.min(C.copPushOff, room) * Math.sin(Math.PI * share);
  if (share >= 1) cop.push = null;
}
