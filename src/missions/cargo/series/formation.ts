/** The police spread over the lanes behind the player, and keep out of those where a wreck lies. */

import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { kuSivilOnde } from '../hooks';
import { aheadOfPlayer, isChasing, playerLane } from '../police/cars';
import { kuEnkazX } from '../police/sight';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { KC_FM as K } from './tuning.data';

/** What speaks for a lane: few lanes to cross, the other side of the player than the first cars, his own lane. */
const WORTH = { crossing: 0.6, otherSide: 1.2, playersLane: 0.3 };
/** A wreck this far behind still counts, m. */
const JUST_PASSED = 3;

const isBehind = (car: PoliceCar): boolean => -aheadOfPlayer(car) >= K.arka;

const outranks = (other: PoliceCar, car: PoliceCar): boolean =>
  other === KU.rearC || (car !== KU.rearC && other.i < car.i);

function hasWreck(lane: number, car: PoliceCar, position: number): boolean {
  for (const other of KU.cops) {
    if (other === car || other.st !== 'kaza' || !other.kazaOk) continue;
    const { x, l } = kuEnkazX(other);
    const ahead = x - position;
    if (Math.round(l) === lane && ahead > -JUST_PASSED && ahead < K.enkazMes) return true;
  }
  return false;
}

const isTaken = (lane: number, leaders: readonly PoliceCar[]): boolean =>
  leaders.some(({ tgt, tr }) => Math.round(tgt) === lane || Math.round(tr.lane) === lane);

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

function costOf(lane: number, wanted: number, leaders: readonly PoliceCar[]): number {
  const crossing = WORTH.crossing * Math.abs(lane - wanted);
  const player = playerLane();
  const mean = leaders.reduce((sum, { tr }) => sum + tr.lane, 0) / leaders.length;
  const onOtherSide = leaders.length > 0 && (mean >= player ? lane < player : lane > player);
  if (onOtherSide) return crossing - WORTH.otherSide;
  return lane === player ? crossing - WORTH.playersLane : crossing;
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
  const leads = (other: PoliceCar): boolean =>
    other !== car &&
    isChasing(other) &&
    outranks(other, car) &&
    isBehind(other) &&
    Math.abs(trfPos(other.tr) - position) < K.pencere;
  const leaders = S.dist - position >= K.arka ? KU.cops.filter(leads) : [];
  if (!isTaken(wanted, leaders) && !hasWreck(wanted, car, position)) return target;
  const open = LANES.filter((lane) => !hasWreck(lane, car, position) && !isBarred(lane, car, position));
  const free = open.filter((lane) => !isTaken(lane, leaders));
  return (
    cheapest(free, (lane) => costOf(lane, wanted, leaders)) ??
    cheapest(open, (lane) => Math.abs(lane - wanted)) ??
    target
  );
}
