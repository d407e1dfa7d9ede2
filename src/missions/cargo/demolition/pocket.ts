/** The safety pocket beside a structure: a short lane beyond the road's far edge, from which the player brings it down. */

import { laneSwish } from '../../../audio/sfx/laneSwish';
import { guard } from '../../../core/guard';
import { LNS } from '../../../drive/lanes';
import { levelOver } from '../../../drive/level';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { isChasing } from '../police/cars';
import { KU, kuYkYk } from '../state';
import { KU_CFG as C } from '../tuning.data';
import { hitsTo } from './structure';
import { YK_CEP } from './tuning.data';
import type { Demolition, Pocket, StandingStructure, StructureKind } from './types';

const TAP_PAUSE = 0.14;
/** Police cars must be so far past the place where it hits the road, m; they leave the pocket this fast, lanes/s. */
const CLEAR = 2;
const LEAVE_RATE = 3.2;

const topLane = (): number => C.lanes - 1;
/** The lane of every pocket. */
const kuYkCepSerit = (): number => C.lanes;

/** Only what stands at the far edge has one. */
export const pocketOf = ({ kenar }: StructureKind, x0: number, x1: number): Pocket | null =>
  kenar === topLane() ? { l: kuYkCepSerit(), a: x0 - YK_CEP.once, b: x1 + YK_CEP.sonra } : null;

const isStanding = ({ st }: StandingStructure): boolean => st !== 'iptal';

/** The structure whose pocket lies beside this place. */
export function kuYkCepAt(position: number): StandingStructure | null {
  const list = kuYkYk()?.list;
  if (!list) return null;
  for (const y of list) if (y.cep && isStanding(y) && position >= y.cep.a && position <= y.cep.b) return y;
  return null;
}

/** The structure beside whose pocket a car may drive there: before the ramp at its end. */
export function kuYkCepGirOk(position: number): StandingStructure | null {
  const y = kuYkCepAt(position);
  return y?.cep && position + C.carLen <= y.cep.b - YK_CEP.rampa ? y : null;
}

/** The police stay out of a pocket until they are past a structure that may still fall on them. */
export function kuYkCepPolisOk(position: number): boolean {
  const y = kuYkCepGirOk(position);
  if (!y) return false;
  return (y.st !== 'bekle' && y.st !== 'tetik') || position > hitsTo(y) + CLEAR;
}

/** The player has lane buttons that work. */
export const mayChooseLane = (): boolean =>
  KU.on && KU.sp !== null && !KU.oto && !KU.res && LNS.on && LNS.btns && !levelOver();

/** True if the player has moved from the road into a pocket. */
export function enterPocket(dir: number): boolean {
  const atEdge = dir === 1 && Math.round(S.lane) === topLane() && S.laneCd <= 0;
  if (!atEdge || !mayChooseLane() || !kuYkCepGirOk(S.dist)) return false;
  S.lane = kuYkCepSerit();
  S.laneCd = TAP_PAUSE;
  S.laneP = S.laneBlkT = S.laneQ = 0;
  guard(laneSwish);
  return true;
}

function bringPlayerBack({ cin }: Demolition): void {
  if (S.lane <= topLane() || kuYkCepGirOk(S.dist)) return;
  S.lane = topLane();
  S.laneQ = 0;
  if (cin) cin.lane = Math.min(cin.lane, topLane());
}

export function kuYkCepTick(yk: Demolition, dt: number): void {
  bringPlayerBack(yk);
  for (const car of KU.cops) {
    const { tr } = car;
    const isOut = tr.lane > topLane() + 0.001 || car.tgt > topLane();
    if (!isOut || !isChasing(car) || kuYkCepPolisOk(trfPos(tr))) continue;
    car.tgt = Math.min(car.tgt, topLane());
    if (tr.lane > topLane()) tr.lane = Math.max(topLane(), tr.lane - LEAVE_RATE * dt);
  }
}

/** Takes the player out of the pocket beside the road. */
export function kuSpCepBirak(atOnce = false): void {
  const top = C.lanes - 1;
  if (S.lane > top) {
    S.lane = top;
    S.laneQ = 0;
  }
  if (atOnce) S.laneVis = Math.min(S.laneVis, top);
}
