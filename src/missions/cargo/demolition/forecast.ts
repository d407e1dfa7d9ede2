/** Which police cars will lie under a structure, and the hold that makes it come true. */

import { clamp } from '../../../core/math';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { kuOnFrenBitir } from '../police/attack';
import { kuSeritBos } from '../police/avoidance';
import { isChasing, lockOf, playerLane } from '../police/cars';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { isUnder, kuYkSeritIc } from './structure';
import { YK_CFG } from './tuning.data';
import type { StandingStructure } from './types';

/** Lanes that a police car changes in a second. */
const LANE_RATE = 1.6;
/** How long a held car makes no plans of its own, and for how long after the wreck it is held. */
const HOLD = { pause: 3, after: 0.9 };
/** A player who must leave needs this much free road ahead. */
const ROOM = 40;

const goalLane = (car: PoliceCar): number => lockOf(car)?.lane ?? Math.round(car.tgt);

function willBeUnder(y: StandingStructure, car: PoliceCar, seconds: number): boolean {
  const { tr } = car;
  const goal = goalLane(car);
  const lane = tr.lane + clamp(goal - tr.lane, -LANE_RATE * seconds, LANE_RATE * seconds);
  return kuYkSeritIc(y, lane) && kuYkSeritIc(y, goal) && isUnder(y, trfPos(tr) + tr.v * seconds, YK_CFG.marj);
}

/** The police cars that are sure to be under it after so many seconds. */
export const kuYkTahmin = (y: StandingStructure, seconds = y.tI): PoliceCar[] =>
  KU.cops.filter((car) => isChasing(car) && willBeUnder(y, car, seconds));

export function kuYkKilitle({ id, tF, tI }: StandingStructure, cars: readonly PoliceCar[]): void {
  for (const car of cars) {
    const lane = Math.round(car.tgt);
    car.ykK = { lane, v0: Math.max(car.tr.v, 1), bit: KU.t + tF + HOLD.after + tI, y: id };
    car.tgt = lane;
    car.lcCd = Math.max(car.lcCd, HOLD.pause);
    if (car.fst !== 'bekle') kuOnFrenBitir(car, 'yik');
    car.bw = Math.max(car.bw ?? 0, HOLD.pause);
  }
}

export function kuYkKilitTemizle(): void {
  for (const car of KU.cops) if (car.ykK && (!lockOf(car) || car.st === 'kaza')) car.ykK = null;
}

function isWayFree(from: number, to: number): boolean {
  const side = Math.sign(to - from);
  for (let lane = from; lane !== to; ) {
    lane += side;
    if (!kuSeritBos(lane, S.dist, ROOM)) return false;
  }
  return true;
}

/** The nearest lane that takes the player out from under it. */
export function kuYkGuvenliSerit(y: StandingStructure): number | null {
  const from = playerLane();
  let nearest: number | null = null;
  for (let lane = 0; lane < C.lanes; lane++) {
    if (lane >= y.sr[0] && lane <= y.sr[1]) continue;
    const isNearer = nearest === null || Math.abs(lane - from) < Math.abs(nearest - from);
    if (isNearer && isWayFree(from, lane)) nearest = lane;
  }
  return nearest;
}
