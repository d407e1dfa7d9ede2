/** The convoy drives: the lorry with its load, and after the drop the lorry alone and the container on the road. */

import { clamp } from '../../core/math';
import { trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { S } from '../../vehicle/state';
import { removeTraffic } from '../chase/helpers';
import { sallanmaGuncelle } from './convoy/sway';
import { msn3DorseRear, msn3TirFrontM } from './geometry';
import { msn3Hit } from './outcome';
import { msn3Kv } from './rating';
import { MSN3 } from './state';
import { msn3Sync } from './traffic';
import { MSN3_CFG as C } from './tuning.data';
import type { Convoy } from './types';

/** The lorry's own pace while it is coupled, m/s². */
const UP = 2.5;
const DOWN = 4;
/** A lane's width in the sway's unit. */
export const SWAY_LANE = 40;
/** This far ahead the lorry leaves the traffic, m. */
const OUT_OF_SIGHT = 900;

/** Running into the trailer: from which closing speed it hurts (m/s), how much, and how often (s). */
const RUN_INTO = { dv: 8, damage: 10, every: 1.5 };
/** So deep into the convoy's end, the player has come from there and not from the side, m. */
const END = 3;

const convoyNose = (K: Convoy): number => K.tirPos + msn3TirFrontM();

/** A civilian right before the lorry, which never brakes for one. */
function inItsWay(car: Traffic): boolean {
  const { K } = MSN3;
  if (!K || car.msn3 || car.noHit || Math.abs(car.lane - K.lane) >= 0.8) return false;
  const ahead = trfPos(car) - convoyNose(K);
  return ahead > -2 && ahead < 60;
}

function driveCoupled(K: Convoy, dt: number): void {
  const wanted = K.tirV * (MSN3.tirBoosted ? C.tirBoost : 1);
  K.v = clamp(wanted, K.v - DOWN * dt, K.v + UP * dt);
  K.pos += K.v * dt;
  K.tirPos = K.pos;
  K.dLane = K.dLaneVis = K.lane;
  K.kont = sallanmaGuncelle(K.sway, dt, K.lane * SWAY_LANE, 0).aciRad;
}

function driveApart(K: Convoy, dt: number): void {
  K.tirV = Math.max(K.tirV, Math.min(C.tirEscK * (MSN3.vT || MSN3.vL), K.tirV + msn3Kv('tirAcc') * dt));
  K.tirPos += K.tirV * dt;
  K.horn = Math.max(0, K.horn - dt);
  if (!K.load || !K.free) return;
  K.v = Math.max(Math.min(K.v, C.dropFloor), K.v - C.dropFric * dt);
  K.pos += K.v * dt;
}

export function msn3KonvoyTick(dt: number): void {
  const { K } = MSN3;
  if (!K) return;
  if (K.attached) driveCoupled(K, dt);
  else driveApart(K, dt);
  K.hit = Math.max(0, K.hit - dt);
  K.lockFx = Math.max(0, K.lockFx - dt);
  msn3PlaceConvoy(K);
}

function isTractor(car: Traffic): boolean {
  return car.msn3 === 'tir';
}

/** Moves the convoy's entries in the traffic to where it is, and clears the lorry's way. */
export function msn3PlaceConvoy(K: Convoy): void {
  removeTraffic(inItsWay);
  K.dorse.lane = K.dLaneVis;
  msn3Sync(K.dorse, K.pos, K.v);
  if (K.attached || K.tirPos - S.dist < OUT_OF_SIGHT) msn3Sync(K.tir, K.tirPos, K.attached ? K.v : K.tirV);
  else removeTraffic(isTractor);
}

/** From behind, the player can't drive into the trailer. */
function stopBehind(K: Convoy, rear: number): void {
  const closing = S.speed - K.v;
  if (closing > RUN_INTO.dv && S.time - MSN3.lastDorseHit > RUN_INTO.every) {
    MSN3.lastDorseHit = S.time;
    msn3Hit('dorse', RUN_INTO.damage);
    S.speed = 0.9 * K.v;
  } else if (closing > 0) S.speed = K.v;
  S.dist = Math.min(S.dist, rear - 0.1 - C.carLen);
}

/** In front, the lorry's nose pushes him along. */
function pushAlong(K: Convoy, nose: number): void {
  S.speed = Math.max(S.speed, K.v);
  S.dist = Math.max(S.dist, nose + 0.1);
}

/** Player and coupled convoy are solid to each other. Who changes lane into its side goes back to where he came from. */
export function msn3DorseBlock(): void {
  const { K } = MSN3;
  if (!K?.attached || Math.abs(S.laneVis - K.dLaneVis) >= 0.55) return;
  const [rear, nose] = [msn3DorseRear(), convoyNose(K)];
  const intoRear = S.dist + C.carLen - rear;
  const intoNose = nose - S.dist;
  if (intoRear < -0.3 || intoNose < -0.3) return;
  if (intoRear < END) stopBehind(K, rear);
  else if (intoNose < END) pushAlong(K, nose);
  else S.lane = K.lane + (S.laneVis > K.dLaneVis ? 1 : -1);
}
