/** A structure hits the road, and the police cars under it; later its wreck stands in their way. */

import { guard } from '../../../core/guard';
import { YK_EZ } from '../../../crash3d/police/settings.data';
import { kuKzs } from '../../../crash3d/sound/placed';
import { kuEv, shakeStage } from '../../../crash3d/state';
import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { CARGO_COL, kuMsg } from '../messages';
import { isChasing } from '../police/cars';
import { kuPolisKaza } from '../police/crash';
import { KU } from '../state';
import type { PoliceCar } from '../types';
import { throwParticles, throwPieces } from './debris';
import { kuYkPatlatKuyruk } from './explosions';
import { isUnder, kuYkSeritIc, middleLane, middleOf } from './structure';
import { YK_CFG } from './tuning.data';
import type { Demolition, StandingStructure } from './types';

const SHAKE = 0.5;
/** The wreck is a little shorter than what has fallen, m, and stops only what drives, m/s. */
const WRECK = { margin: 0.6, slowest: 2 };
const NOTICE = 1.6;

function playImpact(y: StandingStructure): void {
  kuKzs('yikim', middleOf(y), middleLane(y), 1);
  kuKzs('carpma', middleOf(y), middleLane(y), 0.8);
}

export function kuYkPatla(yk: Demolition, y: StandingStructure): void {
  guard(throwParticles, y);
  // In 3D its own parts fly.
  if (!y.k3on) throwPieces(yk, y);
  guard(playImpact, y);
  shakeStage(0, SHAKE);
}

/** It stops where it is: nothing drives through. */
function kuYkDur({ tr }: PoliceCar): void {
  placeOnRoad(tr, trfPos(tr), Math.min(tr.v, YK_CFG.durV));
}

/** `crush` is the side to which it is pushed as it is squashed; 0 lets it roll. */
function hit(yk: Demolition, y: StandingStructure, car: PoliceCar, crush: number): void {
  car.ykHit = y.id;
  guard(kuYkDur, car);
  car.ykEz = crush;
  guard(kuPolisKaza, car, true);
  car.ykEz = 0;
  y.hit++;
  yk.isabet++;
  car.ykK = null;
  kuYkPatlatKuyruk(yk, car, y);
  kuEv(`yk:isabet:${car.i}`);
}

function kuYkBonus(count: number): void {
  if (!count) return;
  KU.tPh += YK_CFG.bonusSn * count;
  kuMsg(_L('Yapı polislerin üstüne yıkıldı! +3 sn'), CARGO_COL.great, NOTICE);
}

const liesUnder = (y: StandingStructure, { tr }: PoliceCar, margin: number): boolean =>
  kuYkSeritIc(y, tr.lane) && isUnder(y, trfPos(tr), margin);

/** The police cars on which it falls. */
export function kuYkEtki(yk: Demolition, y: StandingStructure): void {
  const crush = !YK_EZ.on ? 0 : y.T.kenar >= 2 ? -1 : 1;
  let count = 0;
  for (const car of KU.cops) {
    if (!isChasing(car) || car.ykHit === y.id || !liesUnder(y, car, YK_CFG.vurMarj)) continue;
    hit(yk, y, car, crush);
    count++;
  }
  kuYkBonus(count);
}

/** The police cars that drive into what lies on the road. */
export function kuYkEnkaz(yk: Demolition, y: StandingStructure): void {
  let count = 0;
  for (const car of KU.cops) {
    if (!isChasing(car) || car.tr.v <= WRECK.slowest || !liesUnder(y, car, WRECK.margin)) continue;
    hit(yk, y, car, 0);
    count++;
  }
  kuYkBonus(count);
}
