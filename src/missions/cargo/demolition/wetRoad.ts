/** The road under a burst tank: the police skid on it. */

import { clamp } from '../../../core/math';
import { chance } from '../../../core/random';
import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { isChasing } from '../police/cars';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { isUnder, kuYkSeritIc } from './structure';
import { YK_KAY as K } from './tuning.data';
import type { Demolition, StandingStructure } from './types';

const maySkid = (car: PoliceCar): boolean => isChasing(car) && !car.ykK && !car.ykHit && !car.ykKay && !car.tk2;

function wet(y: StandingStructure, dt: number): void {
  const { puddle } = y;
  if (!puddle) return;
  puddle.t += dt;
  if (puddle.t >= puddle.sure) {
    y.puddle = null;
    return;
  }
  for (const car of KU.cops) {
    const { tr } = car;
    if (!maySkid(car) || !kuYkSeritIc(y, tr.lane) || !isUnder(y, trfPos(tr), -K.pay)) continue;
    car.ykKay = { t: 0, l0: tr.lane, d: chance(0.5) ? K.yan : -K.yan };
    placeOnRoad(tr, trfPos(tr), K.hiz * tr.v);
  }
}

export function kuYkKaygan({ list }: Demolition, dt: number): void {
  for (const y of list) wet(y, dt);
  for (const car of KU.cops) {
    const { ykKay: skid, tr } = car;
    if (!skid || skid.t >= K.tut || !isChasing(car)) continue;
    skid.t = Math.min(K.tut, skid.t + dt);
    // Whatever its driver steers.
    tr.lane = clamp(skid.l0 + (skid.d * skid.t) / K.tut, 0, C.lanes - 1);
  }
}
