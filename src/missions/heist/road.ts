/** What is free on the road. The crew's bot and the police ask the same. */

import { LNS } from '../../drive/lanes';
import { onRoad, trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { MSN3_CFG as C } from './tuning.data';

/** Lanes apart at which two cars are in each other's way. */
const IN_LANE = 0.7;

/** Whether nobody but `self` is in a lane from `behind` to `ahead` metres around a place. */
export function msn3LaneFree(
  lane: number,
  position: number,
  ahead: number,
  behind: number,
  self: Traffic,
  noCop = false,
): boolean {
  if (!onRoad(lane)) return false;
  for (const car of LNS.trf) {
    if (car === self || car.msn3 === 'tir' || car.msn3 === 'dorse' || (noCop && car.msn3 === 'cop')) continue;
    const away = trfPos(car) - position;
    if (Math.abs(car.lane - lane) < IN_LANE && away > -behind && away < ahead) return false;
  }
  return true;
}

/** The nearest civilian, wrecks included, whose tail is less than `within` metres ahead, or level. */
export function msn3CivAhead(self: Traffic, lane: number, position: number, within: number): Traffic | null {
  let nearest = within;
  let found: Traffic | null = null;
  for (const car of LNS.trf) {
    if (car.msn3 || car === self || Math.abs(car.lane - lane) >= IN_LANE) continue;
    const away = trfPos(car) - position;
    if (away <= -C.carLen || away >= nearest) continue;
    nearest = away;
    found = car;
  }
  return found;
}
