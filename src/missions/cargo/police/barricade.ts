/** Two police cars that stand across two lanes. No escape has them at present. */

import { randomBelow } from '../../../core/random';
import { kuSesDarbe } from '../../../crash3d/sound/synthetic';
import { kuEv, shakeStage } from '../../../crash3d/state';
import { inLaneVis, placeOnRoad, trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { S } from '../../../vehicle/state';
import { removeTraffic } from '../../chase/helpers';
import { CARGO_COL, kuMsg } from '../messages';
import { kuHit } from '../outcome';
import { KU_ISI } from '../police.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { aheadOfPlayer } from './cars';
import { kuPolisKaza } from './crash';
import { kuCopMake } from './make';
import { kuZv } from './settings';

/** The share of his speed that the player keeps. */
const KEPT = 0.35;
const ENDS_BEHIND = 120;

/** The seconds of the escape at which one comes. */
const schedule = (): readonly number[] => (KU.zor === 'zor' ? KU_ISI.barAra.slice(1) : KU_ISI.barAra.slice(0, 1));

function place(): void {
  KU.barN++;
  const lane = 1 + randomBelow(2);
  for (const each of [lane, lane + 1]) {
    const car = kuCopMake(each, S.dist + KU_ISI.barMes, 0);
    car.st = 'bar';
    car.kind = 3;
  }
  kuMsg(_L('BARİKAT! Sağ şeride geç'), CARGO_COL.warn, 1.8);
  kuEv(`barikat:${lane}`);
}

function crashInto(car: PoliceCar): void {
  car.bhit = true;
  kuHit('cop', 2 * kuZv('copHitDmg'));
  S.speed *= KEPT;
  kuSesDarbe(1);
  shakeStage(0, 1);
  kuPolisKaza(car);
  kuMsg(_L('Barikata çarptın!'), CARGO_COL.bad, 1.4);
}

const isPassed = (car: PoliceCar): boolean => car.st === 'bar' && aheadOfPlayer(car) < -ENDS_BEHIND;

export function kuBarikatTick(): void {
  if (KU_ISI.barOn && KU.ph === 'kacis' && KU.tPh >= (schedule()[KU.barN] ?? Number.POSITIVE_INFINITY)) place();
  if (!KU.cops.some(({ st }) => st === 'bar')) return;
  for (const car of KU.cops) {
    if (car.st !== 'bar') continue;
    placeOnRoad(car.tr, trfPos(car.tr), 0);
    if (!car.bhit && inLaneVis(car.tr.lane) && Math.abs(aheadOfPlayer(car)) < C.carLen) crashInto(car);
  }
  const passed = new Set(KU.cops.filter(isPassed).map(({ tr }) => tr));
  if (!passed.size) return;
  KU.cops = KU.cops.filter(({ tr }) => !passed.has(tr));
  removeTraffic((entry) => passed.has(entry));
}
