/** The police spread over the lanes behind the player, and keep out of those where a wreck lies. */

import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { kuSivilOnde } from '../police/avoidance';
import { isChasing, playerLane } from '../police/cars';
import { kuEnkazX } from '../police/sight';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { KC_FM as K } from './tuning.data';

/** What speaks for a lane: few lanes to cross, the other side of the player than the first cars, his own lane. */
const WORTH = { crossing: 0.6, otherSide: 1.2, playersLane: 0.3 };
/** A wreck this far behind still counts, m. */
const JUST_PASSED = 3;

const isBehind = (position: number): boolean => S.dist - position >= K.arka;

const outranks = (other: PoliceCar, car: PoliceCar): boolean =>
  other === KU.rearC || (car !== KU.rearC && other.i < car.i);

/** Both are well behind the player and near each other, and the other one has the choice. */
function goesFirst(other: PoliceCar, car: PoliceCar, position: number): boolean {
  if (other === car || !isChasing(other) || !outranks(other, car) || !isBehind(position)) return false;
  const place = trfPos(other.tr);
  return isBehind(place) && Math.abs(place - position) < K.pencere;
}

function hasWreck(lane: number, car: PoliceCar, position: number): boolean {
  for (const other of KU.cops) {
    if (other === car || other.st !== 'kaza' || !other.kazaOk) continue;
    const { x, l } = kuEnkazX(other);
    const ahead = x - position;
    if (Math.round(l) === lane && ahead > -JUST_PASSED && ahead < K.enkazMes) return true;
  }
  return false;
}

function isTaken(lane: number, car: PoliceCar, position: number): boolean {
  for (const other of KU.cops) {
    if (Math.round(other.tgt) !== lane && Math.round(other.tr.lane) !== lane) continue;
    if (goesFirst(other, car, position)) return true;
  }
  return false;
}

/** A civilian in one of the lanes that it would have to cross. */
function isBarred(lane: number, { tr }: PoliceCar, position: number): boolean {
  const from = Math.round(tr.lane);
  const way = Math.sign(lane - from);
  for (let crossed = from; crossed !== lane; ) {
    crossed += way;
    if (kuSivilOnde(crossed, position, K.sivil, tr)) return true;
  }
  return false;
}

/** The side of the player, in lanes, that those who go first leave open; 0 if there are none. */
function openSide(car: PoliceCar, position: number): number {
  const first = KU.cops.filter((other) => goesFirst(other, car, position));
  const mean = first.reduce((sum, { tr }) => sum + tr.lane, 0) / first.length;
  return first.length && (mean >= playerLane() ? -1 : 1);
}

function costOf(lane: number, wanted: number, side: number): number {
  const crossing = WORTH.crossing * Math.abs(lane - wanted);
  const beside = lane - playerLane();
  if (beside * side > 0) return crossing - WORTH.otherSide;
  return beside === 0 ? crossing - WORTH.playersLane : crossing;
}

/** The lane with the least cost, the lower one if two are equal. */
function cheapest(lanes: readonly number[], cost: (lane: number) => number): number | undefined {
  let best: number | undefined;
  for (const lane of lanes) if (best === undefined || cost(lane) < cost(best)) best = lane;
  return best;
}

const LANES = Array.from({ length: C.lanes }, (_, lane) => lane);

export function kuSpFmSerit(car: PoliceCar, target: number, position: number): number {
  const wanted = Math.round(target);
  if (!isTaken(wanted, car, position) && !hasWreck(wanted, car, position)) return target;
  const open = LANES.filter((lane) => !hasWreck(lane, car, position) && !isBarred(lane, car, position));
  const free = open.filter((lane) => !isTaken(lane, car, position));
  const side = openSide(car, position);
  return (
    cheapest(free, (lane) => costOf(lane, wanted, side)) ?? cheapest(open, (lane) => Math.abs(lane - wanted)) ?? target
  );
}
