/** After the takedown the patrol car drives itself to its place behind the wreck. */

import { LNS } from '../../drive/lanes';
import { trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { S } from '../../vehicle/state';
import { msnEv, removeTraffic, topLane } from './helpers';
import { MSN } from './state';
import { MSN_CFG as C } from './tuning';
import type { AutoBrake, ChaseCar } from './types';
import { AT_REST, COARSE_STEP, msnCrashA, msnCrashA0, slideLength } from './wreckLaw';

/** Below this speed the car is creeping up to its place, m/s. */
const CREEPING = 1.5;
/** It has overshot its place by this, and stands on it within this, m. */
const OVERSHOT = 0.3;
const EXACT = 0.02;
const REVERSE_BRAKING = 4;
/** The least deceleration of a thief who has been cut off, m/s²: the patrol car backs up rather than wait for long. */
const CUT_OFF_FLOOR = 2.5;
const HALVINGS = 16;

/** From the wreck's tail back to the patrol car's, at rest, m. */
export const msnEndBack = (): number => (C.endPosOn ? C.carLen + C.endGapM : C.cineBack) + (MSN.p3 ? C.cop3Back : 0);

/** Where the wreck's tail will stand, with the factor `k` on its deceleration. */
export function msnThiefStop(h = COARSE_STEP, k?: number): number {
  const { tr } = MSN;
  if (!tr) return S.dist;
  const full = k === undefined ? msnCrashA() : msnCrashA0() * k;
  return trfPos(tr) + slideLength(tr.v, full, MSN.ct, h > 0 ? h : COARSE_STEP);
}

/** The wreck comes to lie on the side of lane 0. */
export const wreckLiesLow = (): boolean => MSN.laneEnd < (LNS.lanes - 1) / 2;

/** The thief has been cut off and is right behind: the patrol car gives way, or both would creep along as one. */
const cutOff = (tr: ChaseCar): boolean =>
  MSN.mode === 'kes' && trfPos(tr) <= S.dist - C.carLen && Math.abs(tr.lane - S.laneVis) < C.endLat;

export function msnApbInit(): void {
  const spk = MSN.mode === 'spike' ? 1 : 0;
  const cut = MSN.tr && cutOff(MSN.tr) ? 1 : 0;
  const laneT = wreckLiesLow() === Boolean(cut) ? topLane() : 0;
  const pass = cut || !(spk || C.endPosOn) ? 1 : 0;
  MSN.apb = { t: 0, bt: 0, on: 0, xStop: msnThiefStop(), laneT, spk, cut, pass, rev: 0, done: 0, vp: S.speed };
}

/** It may end beyond its place, and then backs up. */
const startsAhead = ({ spk, cut }: AutoBrake): boolean => spk === 1 || cut === 1;

function brakeSuffices(apb: AutoBrake, dt: number): boolean {
  const v = S.speed;
  const room = msnThiefStop(dt) - msnEndBack() - S.dist - (apb.on ? 0 : (v * C.apbRamp) / 2);
  const allowed = apb.on ? C.apbAMax : C.apbA * 1.05;
  return (room > 0.05 && v ** 2 / (2 * room) <= allowed) || (v < CREEPING && room > -0.5);
}

/** The factor between two bounds at which the wreck slides to `target`. */
function solve(target: number, weakest: number, hardest: number, dt: number): number {
  let low = weakest;
  let high = hardest;
  for (let i = 0; i < HALVINGS; i++) {
    const middle = (low + high) / 2;
    if (msnThiefStop(dt, middle) > target) low = middle;
    else high = middle;
  }
  return (low + high) / 2;
}

/** First the slide grows, then the patrol car brakes harder than is comfortable, then the slide grows to its limit. */
function slideFactor(apb: AutoBrake, dt: number): number {
  const v = S.speed;
  const from = S.dist + C.carLen + (v * Math.max(0, C.apbRamp - apb.bt)) / 2 + C.endGapM;
  const comfortable = from + v ** 2 / (2 * C.endAP);
  const hardest = from + v ** 2 / (2 * C.apbAMax);
  const mild = Math.min(1, C.endAMin / msnCrashA0());
  const floor = Math.min(mild, (apb.cut ? CUT_OFF_FLOOR : C.endAFloor) / msnCrashA0());
  if (msnThiefStop(dt, 1) >= comfortable) return 1;
  const mildStop = msnThiefStop(dt, mild);
  if (mildStop >= comfortable) return solve(comfortable, mild, 1, dt);
  if (mildStop >= hardest) return mild;
  return msnThiefStop(dt, floor) >= hardest ? solve(hardest, floor, mild, dt) : floor;
}

/** Where the patrol car could not stop behind the wreck, the wreck slides farther. */
export function msnEndPosTick(dt: number): void {
  const { apb, tr } = MSN;
  if (!C.endPosOn || !apb || apb.done || dt <= 0 || !tr || tr.v <= AT_REST) return;
  MSN.endPos ??= { on: 0 };
  if (!MSN.endPos.on) {
    if (brakeSuffices(apb, dt)) return;
    MSN.endPos.on = 1;
    apb.on = 1;
    apb.pass = apb.cut;
    msnEv('endpos_on');
  }
  MSN.endK = slideFactor(apb, dt);
}

function arrive(apb: AutoBrake): void {
  apb.done = 1;
  S.brake = 1;
}

/** Past its place, it waits for the wreck and then backs up by `back` metres. */
function reverse(apb: AutoBrake, back: number, wreckMoves: boolean, dt: number): void {
  apb.bt += dt;
  S.speed = 0;
  S.brake = wreckMoves && !apb.rev ? 1 : 0;
  if (S.brake) return;
  apb.rev = 1;
  const speed = Math.min(C.spkRevV, Math.sqrt(2 * REVERSE_BRAKING * Math.max(0, back)) + 0.3);
  const step = back > EXACT ? Math.min(back, speed * dt) : 0;
  S.dist -= step;
  if (back - step <= EXACT) arrive(apb);
}

/** What the car's own brakes have done in this frame counts towards the deceleration, or is given back. */
function brake(apb: AutoBrake, left: number, dt: number): void {
  apb.bt += dt;
  const needed = left > EXACT ? S.speed ** 2 / (2 * left) : C.apbAMax;
  let v = Math.max(0, apb.vp - Math.min(C.apbAMax, needed) * Math.min(1, apb.bt / C.apbRamp) * dt);
  if (v < CREEPING && v * dt >= left) v = left > 0.004 ? Math.min(v, left / dt) : 0;
  if (v < 0.005 && left < 0.5) v = 0;
  S.speed = v;
  S.brake = v > 0.3 ? 1 : 0;
  if (v === 0 && left < 0.5 && !(startsAhead(apb) && left < -OVERSHOT)) arrive(apb);
}

function nearTheArrest(car: Traffic): boolean {
  if (car.msn || Math.abs(trfPos(car) - S.dist) >= 140) return false;
  return Math.abs(car.lane - S.laneVis) < 1.2 || (MSN.tr !== null && Math.abs(car.lane - MSN.tr.lane) < 1.2);
}

/** Takes the civilians out of the way of the patrol car and the wreck. */
export function msnCineClear(): void {
  removeTraffic(nearTheArrest);
}

function timeToBrake(left: number, wreckMoves: boolean): boolean {
  const v = S.speed;
  return left <= v ** 2 / (2 * C.apbA * C.apbMargin) + (v * C.apbRamp) / 2 + 0.3 || (!wreckMoves && v > 0.3);
}

/** In the cut-scene it goes on until the car stands, but leaves the lane to the scene. */
export function msnApbTick(dt: number, inCine = false): void {
  const { apb, tr } = MSN;
  if (!apb || apb.done || dt <= 0 || !tr) return;
  apb.t += dt;
  S.gas = 0;
  S.laneQ = 0;
  S.clutch = 1;

  const wreckMoves = tr.v > AT_REST;
  apb.xStop = wreckMoves ? msnThiefStop(dt) : trfPos(tr);
  const left = apb.xStop - msnEndBack() - S.dist;
  if (timeToBrake(left, wreckMoves)) apb.on = 1;
  if (!wreckMoves || trfPos(tr) - S.dist > C.carLen + 1.5) apb.pass = 1;

  if (!apb.on) S.brake = 0;
  else if (startsAhead(apb) && (apb.rev || (left < -OVERSHOT && S.speed < 0.05))) reverse(apb, -left, wreckMoves, dt);
  else brake(apb, left, dt);
  // He has still to get past.
  if (apb.cut && wreckMoves) apb.done = 0;
  apb.vp = S.speed;

  if (!inCine && apb.t >= C.apbLaneDelay && apb.pass) {
    S.lane = apb.laneT;
    S.laneVis += (apb.laneT - S.laneVis) * Math.min(1, dt * C.apbLane);
  }
  msnCineClear();
}

/**
 * The wreck never slides through the patrol car: alongside it, that is never the slower one. Nor does the patrol car drive
 * through a thief whom it arrests from behind.
 */
export function msnEndPosGuard(wreck: ChaseCar, apb: AutoBrake): void {
  if (!MSN.endPos?.on || wreck.v <= AT_REST || Math.abs(wreck.lane - S.laneVis) >= C.endLat) return;
  const rel = trfPos(wreck) - S.dist;
  if (rel <= -C.carLen - 1 || rel >= C.carLen) return;
  const fromBehind = MSN.mode === 'kes' && rel > 0;
  if (fromBehind ? S.speed > wreck.v : S.speed < wreck.v) S.speed = apb.vp = wreck.v;
}
