/** How the police stand to each other: who follows, who may attack next, and that none drives through another. */

import { kuEv } from '../../../crash3d/state';
import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { aheadOfPlayer, isChasing, isLane, lockOf } from './cars';

/** From the rear end of one to that of the next, m, for cars nearer to each other than so many lanes. */
const APART = { cars: 1.4, lanes: 0.9 };
/** Two cars nearer than so many car lengths may not head for one lane. */
const SEPARATE = 2.2;

const stillChases = (car: PoliceCar | null): boolean => car !== null && isChasing(car) && KU.cops.includes(car);

function nearestBehind(): PoliceCar | null {
  let nearest: PoliceCar | null = null;
  for (const car of KU.cops) {
    if (!isChasing(car) || aheadOfPlayer(car) >= 2) continue;
    if (!nearest || aheadOfPlayer(car) > aheadOfPlayer(nearest)) nearest = car;
  }
  return nearest;
}

function appointRear(): void {
  const car = nearestBehind();
  KU.rearC = car;
  if (!car) return;
  if (KU.atkC === car) KU.atkC = null;
  car.fst = 'bekle';
  car.fb = 0;
  car.blok = false;
  kuEv(`formasyon:arka:${car.i}`);
}

function appointCutter(): void {
  KU.kesC = KU.cops.find((car) => isChasing(car) && car !== KU.rearC) ?? null;
  if (KU.kesC) kuEv(`formasyon:kesici:${KU.kesC.i}`);
}

/** Without a harpoon nobody has to stay behind the player. */
function allMayAttack(): null {
  KU.rearC = null;
  if (KU.atkC && !isChasing(KU.atkC)) KU.atkC = null;
  KU.kesC = KU.atkC;
  return null;
}

/** Deals the roles out, and returns the car behind the player. */
export function kuFormasyon(): PoliceCar | null {
  if (KU.variant.noHarpoon) return allMayAttack();
  if (!stillChases(KU.rearC)) KU.rearC = null;
  if (!stillChases(KU.atkC)) KU.atkC = null;
  if (!KU.rearC) appointRear();
  if (!stillChases(KU.kesC) || KU.kesC === KU.rearC) appointCutter();
  return KU.rearC;
}

/** The cars in this frame's order, the foremost first. */
const file: PoliceCar[] = [];

function lineUp(): void {
  file.length = 0;
  for (const car of KU.cops) {
    if (!isChasing(car)) continue;
    let place = file.length;
    for (; place > 0 && trfPos(file[place - 1].tr) < trfPos(car.tr); place--) file[place] = file[place - 1];
    file[place] = car;
  }
}

/** Puts a car that is too close behind another exactly one gap behind it. */
export function kuAyir(): void {
  const gap = C.carLen + APART.cars;
  lineUp();
  for (let i = 0; i < file.length; i++) {
    const { tr } = file[i];
    const front = trfPos(tr);
    for (let j = i + 1; j < file.length; j++) {
      const behind = file[j].tr;
      if (front - trfPos(behind) >= gap || Math.abs(behind.lane - tr.lane) >= APART.lanes) continue;
      placeOnRoad(behind, front - gap, Math.min(tr.v, behind.v));
    }
  }
}

/** The car behind the player goes first, then the oldest. */
function goesBefore(other: PoliceCar, car: PoliceCar): boolean {
  if (car === KU.rearC || other === KU.rearC) return other === KU.rearC;
  return KU.cops.indexOf(other) < KU.cops.indexOf(car);
}

function isTaken(lane: number, car: PoliceCar, position: number): boolean {
  for (const other of KU.cops) {
    if (other === car || !isChasing(other) || Math.round(other.tgt) !== lane) continue;
    if (Math.abs(trfPos(other.tr) - position) < SEPARATE * C.carLen && goesBefore(other, car)) return true;
  }
  return false;
}

/** No two that are close together head for one lane. */
function separate(car: PoliceCar, target: number, position: number): number {
  const lane = Math.round(target);
  if (!KU.zorV || !isTaken(lane, car, position)) return target;
  for (const next of [lane - 1, lane + 1]) if (isLane(next) && !isTaken(next, car, position)) return next;
  return target;
}

/** The lane that a police car takes, of the one that its role wants. */
export function kuSeritAyir(car: PoliceCar, target: number, position: number): number {
  const lock = lockOf(car);
  if (lock) return lock.lane;
  const lane = separate(car, target, position);
  return KU.variant.laneFor?.(car, lane, position) ?? lane;
}
