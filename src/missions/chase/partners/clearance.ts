/** The patrol cars keep out of every other body: the civilians', the thief's, the player's and each other's. */

import { LNS } from '../../../drive/lanes';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { isChaseCar } from '../cars';
import { inTheWay, noteGuard } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { screenXOf } from '../view';

/** A car that slides back is this much slower than what it must get behind, m/s. */
const SLIDING_BACK = 4;
/** It brakes for civilians within this distance, m. */
const LOOK_AHEAD = 80;
const PASSES = 3;

interface Obstacle {
  position: number;
  v: number;
  /** The distance to keep, tail to tail. */
  apart: number;
  civilian: boolean;
}

/** What is in the lane that was looked at last, the foremost first: so `many`, and behind them records to use again. */
const obstacles: Obstacle[] = [];
let many = 0;

export function moveTo(car: ChaseCar, position: number): void {
  placeTraffic(car, position, car.v);
}

/** It is sliding back behind a civilian, and exempt (muaf) from the guards that would throw it forward again. */
export const msnNpcSivMuaf = ({ npcSivT }: ChaseCar): boolean =>
  npcSivT !== null && S.time >= npcSivT && S.time - npcSivT < 0.1;

function note(position: number, v: number, civilian: boolean): void {
  const apart = C.carLen + (civilian ? C.npcSivGap : C.npcGuardGap);
  const obstacle = obstacles[many] ?? { position, v, apart, civilian };
  let place = many++;
  for (; place > 0 && obstacles[place - 1].position < position; place--) obstacles[place] = obstacles[place - 1];
  obstacles[place] = obstacle;
  obstacle.position = position;
  obstacle.v = v;
  obstacle.apart = apart;
  obstacle.civilian = civilian;
}

function lookInto(lane: number): void {
  many = 0;
  for (const car of LNS.trf) {
    if (Math.abs(car.lane - lane) >= C.npcSivSerit) continue;
    if (car === MSN.tr || inTheWay(car)) note(trfPos(car), car.v, car !== MSN.tr);
  }
  if (Math.abs(S.laneVis - lane) < C.npcSivSerit) note(S.dist, Math.max(0, S.speed), false);
}

function inView(position: number): boolean {
  const x = screenXOf(position);
  return x > -C.carLen * PXM - 20 && x < shell.DW + 20;
}

/** Sets a patrol car back behind whatever it overlaps, and brakes it for the civilians ahead. True after an overlap. */
export function msnNpcSivil(car: ChaseCar): boolean {
  if (!MSN.on || !C.npcSivOn) return false;
  const before = trfPos(car);
  let position = before;
  let { v } = car;
  let hit = false;
  lookInto(car.lane);
  for (let i = 0; i < many; i++) {
    const obstacle = obstacles[i];
    if (Math.abs(obstacle.position - position) >= obstacle.apart) continue;
    position = obstacle.position - obstacle.apart;
    v = Math.min(v, obstacle.v);
    hit ||= obstacle.civilian;
  }
  if (before - position > C.npcSivEkranM && (inView(before) || inView(position))) {
    position = before - C.npcSivEkranM;
    v = Math.max(0, v - SLIDING_BACK);
    car.npcSivT = S.time;
  }
  for (let i = 0; i < many; i++) {
    const obstacle = obstacles[i];
    const ahead = obstacle.position - position;
    if (!obstacle.civilian || ahead < obstacle.apart || ahead > LOOK_AHEAD) continue;
    const limit = obstacle.v + Math.sqrt(2 * C.npcSivA * (ahead - obstacle.apart));
    if (v > limit) car.brk = 1;
    v = Math.min(v, limit);
  }
  placeTraffic(car, position, v);
  if (hit) noteGuard('npc_civ_guard');
  return hit;
}

const police: ChaseCar[] = [];

/** Moves the car at `index` off the player, or else it and the later ones off each other. True when any has moved. */
function makeRoom(index: number): boolean {
  const car = police[index];
  const apart = C.carLen + C.ayirGap;
  const fromPlayer = trfPos(car) - S.dist;
  if (!msnNpcSivMuaf(car) && Math.abs(car.lane - S.laneVis) < C.ayirSerit && Math.abs(fromPlayer) < apart) {
    moveTo(car, S.dist + (fromPlayer < 0 ? -apart : apart));
    return true;
  }
  let moved = false;
  for (let later = index + 1; later < police.length; later++) {
    const other = police[later];
    const lead = trfPos(car) - trfPos(other);
    if (Math.abs(other.lane - car.lane) >= C.ayirSerit || Math.abs(lead) >= apart) continue;
    if (lead > 0) moveTo(other, trfPos(car) - apart);
    else moveTo(car, trfPos(other) - apart);
    moved = true;
  }
  return moved;
}

/** Pushes the police cars apart (ayır). What three passes leave is settled in the next frames. */
export function msnAyirTick(): void {
  if (!C.ayirOn) return;
  police.length = 0;
  for (const car of LNS.trf) if (isChaseCar(car) && car.msn === 2) police.push(car);
  for (let pass = 0, moved = true; pass < PASSES && moved; pass++) {
    moved = false;
    for (let i = 0; i < police.length; i++) moved = makeRoom(i) || moved;
  }
}
