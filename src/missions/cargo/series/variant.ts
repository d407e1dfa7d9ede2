/** What a level of the series asks of the mission that it is played on. */

import { guard } from '../../../core/guard';
import type { Wreck } from '../../../crash3d/police/state';
import { kuYkCepPolisOk } from '../demolition/pocket';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import type { Variant } from '../variant';
import { tapButtons } from './buttons';
import { kuSpPolisTakla2D } from './crash/flatFlip';
import { kuSpKzfBagla, simulateCrash } from './crash/start';
import { kuSpSelKor } from './flash';
import { kuSpFmSerit } from './formation';
import { kuSpBaslik } from './level';
import { staggersInstead } from './stagger';
import { KC_AGR } from './tuning.data';
import type { FugitiveRun } from './types';

/** The police spread over the road. Beyond its far edge lies the pocket beside a structure. */
function laneFor(car: PoliceCar, lane: number, position: number): number {
  const spread = KU.zorV ? (guard(kuSpFmSerit, car, lane, position) ?? lane) : lane;
  const top = C.lanes - 1;
  return spread > top && !kuYkCepPolisOk(position) ? top : spread;
}

/** The wreck follows a simulated body; where there is no 3D, the car's picture does. */
function wrecked(car: PoliceCar, wreck: Wreck | null): void {
  if (!wreck) guard(kuSpPolisTakla2D, car);
  else if (wreck.tip !== 'ez') guard(kuSpKzfBagla, car, wreck);
}

export const variantOf = (run: FugitiveRun): Variant => ({
  noPlane: !run.ucak,
  noHarpoon: !run.emp,
  difficulty: run.tabana,
  kinds: run.tipler ?? undefined,
  attack: run.attack,
  attackPause: (usual) => (run.atkK ?? usual) * KC_AGR.atkK,
  overlooked: kuSpSelKor,
  crashInSight: true,
  laneFor,
  spares: staggersInstead,
  crashing: simulateCrash,
  wrecked,
  title: kuSpBaslik,
  // Once the career's card has come, it takes the touches; until then there is nothing to touch behind a result.
  tap(at, finger) {
    if (run.bitti) return false;
    return KU.ph === 'sonuc' || tapButtons(at, finger) || null;
  },
});
