/** The road comes to rest behind the result card. */

import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { leavePlayer } from './crash';
import { kuAyir } from './formation';

/** Cars nearer than this to each other, in lanes, would touch; and what stays between them, m. */
const TOUCH = 0.55;
const GAP = 0.2;
const WRECK_BRAKES = 8;
/** After a win those behind the player lose so much speed on him, m/s. */
const FALL_BACK = 4;

/** Keeps a car from driving through the player's, wherever it comes from. */
function clearOfPlayer(position: number, lane: number): number {
  const ahead = position - S.dist;
  if (Math.abs(lane - S.laneVis) >= TOUCH || Math.abs(ahead) >= C.carLen + GAP) return position;
  return S.dist + (ahead > 0 ? C.carLen + GAP : -C.carLen - GAP);
}

/** The police slow down with the player, or give up the chase. */
function slowDown(car: PoliceCar, dt: number): void {
  const { tr } = car;
  const wrecked = car.st === 'kaza';
  const behind = KU.res?.ok && trfPos(tr) < S.dist ? FALL_BACK : 0;
  const slowest = wrecked ? 0 : Math.max(0, S.speed - behind);
  const v = Math.max(Math.min(tr.v, slowest), tr.v - (wrecked ? WRECK_BRAKES : C.copDec) * dt);
  tr.brk = 1;
  const position = trfPos(tr);
  placeOnRoad(tr, wrecked ? position : clearOfPlayer(position, tr.lane), v);
  if (wrecked) leavePlayer(car, dt);
}

export function runOut(dt: number): boolean {
  // A stalling engine would put its message over the card.
  S.clutch = 1;
  for (const cop of KU.cops) slowDown(cop, dt);
  kuAyir();
  return false;
}
