/** After a failure everybody brakes, and whoever is behind the player stays there. */

import { clamp } from '../../core/math';
import { placeTraffic, trfPos } from '../../drive/traffic';
import { S } from '../../vehicle/state';
import { msn3DorseRearM, msn3TirFrontM } from './geometry';
import { msn3PlaceConvoy } from './lorry';
import { msn3CopCrashTick } from './police/crash';
import { msn3CopFxTick } from './police/particles';
import { msn3WrecksTick } from './police/wrecks';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Cop, HeistCar } from './types';
import { msn3YawTick } from './yaw';

/** m/s² */
const BRAKING = 6;
/** A taut rope stops the partner harder, and holds from so far ahead of the container on, m. */
const ROPE = { braking: 20, length: 20 };
/** Left between two that stand, m; and how fast a larger gap may close, m/s for each metre. */
const GAP = 2;
const CLOSING = 1;
/** A container that stands doesn't turn any more, m/s. */
const TURNS_FROM = 1;

/** The speed of something that reaches from `rear` to `nose`, so that it doesn't come through the player. */
function slowed(v: number, rear: number, nose: number, apart: number, dt: number): number {
  const braked = Math.max(0, v - BRAKING * dt);
  const behind = S.dist - nose;
  if (rear < S.dist) return Math.min(braked, S.speed + CLOSING * Math.max(0, behind - GAP));
  const ahead = rear - S.dist - C.carLen;
  return apart < 1 && ahead < GAP ? Math.max(braked, S.speed) : braked;
}

/** The partner can't drive away from the container that he is tied to. */
function onRope(car: HeistCar, rear: number, v: number, dt: number): number {
  const { K } = MSN3;
  if (car.msn3 !== 'bot' || !K || K.attached || rear - K.pos < ROPE.length) return v;
  return Math.min(v, Math.max(K.v, car.v - ROPE.braking * dt));
}

function slowCar(car: HeistCar, dt: number): void {
  const rear = trfPos(car);
  const v = slowed(car.v, rear, rear + C.carLen, Math.abs(car.lane - S.laneVis), dt);
  placeTraffic(car, rear, onRope(car, rear, v, dt));
  car.brk = 1;
}

/** One that has crashed spins to its end; the others straighten up. */
function slowCop(cop: Cop, dt: number): void {
  cop.ahead = false;
  msn3CopFxTick(cop, dt);
  if (cop.crashed) {
    msn3CopCrashTick(cop, dt, trfPos(cop.tr));
    return;
  }
  Object.assign(cop.tr, { rot: 0, ys: 1 });
  slowCar(cop.tr, dt);
}

function slowConvoy(dt: number): void {
  const { K } = MSN3;
  if (!K) return;
  const nose = K.attached ? K.pos + msn3TirFrontM() : K.pos;
  const apart = Math.abs(K.dLaneVis - S.laneVis);
  // A lorry that is ahead drives away with its load.
  const flees = K.attached && nose > S.dist;
  if (!flees) K.v = slowed(K.v, K.pos - msn3DorseRearM(), nose, apart, dt);
  K.pos += K.v * dt;
  K.tirPos = K.attached ? K.pos : K.tirPos + K.tirV * dt;
  if (K.load && K.v > TURNS_FROM) msn3YawTick(K, dt);
  msn3PlaceConvoy(K);
}

export function runOut(dt: number): void {
  S.speed = clamp(S.speed - BRAKING * dt, 0, Math.max(0, S.speed));
  // A stalling engine would tell of it under the card.
  S.clutch = 1;
  slowConvoy(dt);
  for (const { tr } of MSN3.bots) slowCar(tr, dt);
  for (const cop of MSN3.cops) slowCop(cop, dt);
  msn3WrecksTick(dt);
}
