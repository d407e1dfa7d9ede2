/** What the player can see: only there may the police run into something. */

import { patrolCar, policeScale } from '../../../crash3d/police/renderer';
import { Wreck } from '../../../crash3d/police/state';
import { inSight } from '../../../crash3d/view';
import { RACE_VIEW } from '../../../drive/racers';
import { trfPos } from '../../../drive/traffic';
import { OWN_X, PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';

/** Whether a car whose middle is there, m, is at least partly in the picture. */
export function kuEkranda(middle: number, halfLength = C.carLen / 2): boolean {
  const from = RACE_VIEW.on ? RACE_VIEW.dist : S.dist;
  return inSight(OWN_X + (middle - from) * PXM, halfLength * PXM);
}

/** What lies in a crashed police car's place. Wrecks are used again, by other cars. */
export const wreckOf = ({ w3, w3id }: PoliceCar): Wreck | null =>
  w3 instanceof Wreck && w3.on && w3.id === w3id ? w3 : null;

/** Where a crashed police car lies: its rear end, m, and its lane. */
export function kuEnkazX(car: PoliceCar): { x: number; l: number } {
  const wreck = wreckOf(car);
  if (!wreck) return { x: trfPos(car.tr), l: car.tr.lane };
  const C3 = patrolCar();
  const toMiddle = C3 ? ((C3.W / 2 - C3.ox) * policeScale(C3, wreck.lane)) / PXM : 0;
  return { x: wreck.x - toMiddle, l: wreck.lane };
}
