/** Small questions about the mission's police cars. */

import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import type { FateLock } from '../demolition/types';
import { KU_DUR } from '../police.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';

/** Neither crashed nor standing in a barricade. */
export const isChasing = ({ st }: PoliceCar): boolean => st === 'kov';

/** The hold on a police car that something will fall on, while it lasts. */
export const lockOf = ({ ykK }: PoliceCar): FateLock | null => (ykK && KU.t < ykK.bit ? ykK : null);

export function kuCopsAktif(): number {
  let count = 0;
  for (const car of KU.cops) if (isChasing(car)) count++;
  return count;
}

/** Metres from the player's rear end to the car's. */
export const aheadOfPlayer = (car: PoliceCar): number => trfPos(car.tr) - S.dist;

/** Nearer to the player than this, m, none of them moves over into his lane. */
export const noDive = (): number => 1.7 * C.carLen;
export const closeToPlayer = (position: number): boolean => Math.abs(position - S.dist) < noDive();

export const playerLane = (): number => Math.round(S.laneVis);

export const isLane = (lane: number): boolean => lane >= 0 && lane < LNS.lanes;

/** The lane on this side of another, or on its other side at the road's edge. */
export const besideLane = (lane: number, side: 1 | -1): number => (isLane(lane + side) ? lane + side : lane - side);

/** Whether one of them is so near to the player: along the road in car lengths, and across it in lanes. */
export function policeWithin(cars: number, lanes: number): boolean {
  for (const car of KU.cops) {
    if (!isChasing(car) || Math.abs(car.tr.lane - S.laneVis) > lanes) continue;
    if (Math.abs(aheadOfPlayer(car)) <= cars * C.carLen) return true;
  }
  return false;
}

export const playerStands = (): boolean => Math.abs(S.speed) < KU_DUR.v;

/** One car is enough to hold a player who does not move. */
export const standsAmongPolice = (): boolean => playerStands() && policeWithin(KU_DUR.boy, KU_DUR.serit);

/** The player dawdles: they box him in. */
export const playerIsSlow = (): boolean => KU.tPh > C.pinBas && S.speed < 1.8 * C.pinV;

export function takePlayerSpeed(loss: number): void {
  S.speed = Math.max(0, S.speed - loss);
}
