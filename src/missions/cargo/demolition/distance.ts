/** Before a structure the two nearest police cars are held where it will fall on them. */

import { clamp } from '../../../core/math';
import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { aheadOfPlayer, isChasing } from '../police/cars';
import { KU } from '../state';
import type { PoliceCar } from '../types';
import { KC_YG, YK_CFG } from './tuning.data';
import type { Demolition, StandingStructure } from './types';

/** Until its start is so far behind the player. */
const PASSED = 2;

const isNear = ({ st, x0 }: StandingStructure): boolean =>
  st === 'bekle' && x0 - S.dist < YK_CFG.totemMes + 20 && x0 - S.dist > -PASSED;

function mayBeHeld(car: PoliceCar): boolean {
  const behind = -aheadOfPlayer(car);
  return isChasing(car) && !car.ykK && car.fst !== 'fren' && !car.tk2 && behind > -1 && behind < KC_YG.ara;
}

function hold(car: PoliceCar, gap: number): void {
  const error = -aheadOfPlayer(car) - gap;
  const v = Math.max(0, S.speed + clamp(error * KC_YG.k, -KC_YG.dv, KC_YG.dv));
  placeOnRoad(car.tr, trfPos(car.tr), v);
}

export function kuYkMesafe({ list }: Demolition): void {
  if (KU.res || KU.ph !== 'kacis' || S.speed < KC_YG.vMin || !list.some(isNear)) return;
  const nearest = KU.cops.filter(mayBeHeld).sort((a, b) => aheadOfPlayer(b) - aheadOfPlayer(a));
  for (const [i, gap] of KC_YG.hedef.entries()) if (nearest[i]) hold(nearest[i], gap);
}
