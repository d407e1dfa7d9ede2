/** Where there is room for a crew car. */

import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { P2EMP } from './tuning.data';

/** Cars fewer lanes apart than this are in each other's way; and the room between two bodies, m. */
const SAME_LANE = 0.9;
const ROOM = 4;

/** Whether a car's tail lies between two positions of a lane. `own` does not count, nor the thief if he is `spared`. */
function taken(lane: number, from: number, to: number, own: ChaseCar | null, spared: ChaseCar | null): boolean {
  if (Math.abs(S.laneVis - lane) < SAME_LANE && S.dist > from && S.dist < to) return true;
  for (const car of LNS.trf) {
    if (car === own || car === spared || Math.abs(car.lane - lane) >= SAME_LANE) continue;
    const position = trfPos(car);
    if (position > from && position < to) return true;
  }
  return false;
}

/** The lane is free (boş) at a position, the thief aside. */
export const p2Rev4Bos = (lane: number, position: number, own: ChaseCar | null): boolean =>
  !taken(lane, position - C.carLen - ROOM, position + C.carLen + ROOM, own, MSN.tr);

/** A car can be put there. */
export const spotFree = (lane: number, position: number): boolean =>
  !taken(lane, position - C.carLen - ROOM, position + C.carLen + ROOM, null, null);

/** A stun holds in which the player has not yet changed cars: the escort comes up beside the thief. */
export const swapAhead = (): boolean => Boolean(MSN.emp?.st && !MSN.emp.st.takas && !MSN.emp.ariza);

/** Something stands in the lane on the way to the place beside the thief. */
export function p2Rev5Onu(lane: number, position: number, own: ChaseCar | null): boolean {
  if (!MSN.tr || !swapAhead()) return false;
  const beside = trfPos(MSN.tr) - P2EMP.refakat.yan.m;
  return beside > position && taken(lane, position - 1, beside + C.carLen, own, MSN.tr);
}
