/** Whatever he has decided, the thief's body never overlaps another in his lane. */

import { LNS } from '../../../drive/lanes';
import { inLaneVis, placeTraffic, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { inTheWay, noteGuard } from '../helpers';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';

/** With his tail more than this share of a car behind the player's, he is the one who has run into the other. */
export const BEHIND_SHARE = 0.6;

export function msnThiefGuards(thief: ChaseCar): void {
  const farthest = S.dist - C.blkGuard - C.carLen;
  if (inLaneVis(thief.lane) && trfPos(thief) < S.dist - BEHIND_SHARE * C.carLen && trfPos(thief) > farthest) {
    placeTraffic(thief, farthest, Math.min(thief.v, Math.max(0, S.speed)));
    noteGuard('rear_guard');
  }
  const apart = C.carLen + C.civGuard;
  for (const car of LNS.trf) {
    if (!inTheWay(car) || Math.abs(car.lane - thief.lane) >= 0.55) continue;
    const rel = trfPos(car) - trfPos(thief);
    if (Math.abs(rel) >= apart) continue;
    const speed = Math.min(thief.v, car.v);
    if (rel > 0) placeTraffic(thief, trfPos(car) - apart, speed);
    else placeTraffic(car, trfPos(thief) - apart, speed);
    noteGuard(rel > 0 ? 'civ_guard' : 'civ_guard_rear');
  }
}
