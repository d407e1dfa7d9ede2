/** What the host's start says. Whatever decides the race is in it, so that every client builds the same one. */

import { clamp } from '../../core/math';
import { chance, randomBelow } from '../../core/random';
import { MAPS_TABAN_N } from '../../drive/maps/current';
import { MPL, type RaceStart } from '../../drive/netRace';
import { MP_DISTS, ROLL_DIST, STREET_DIST } from '../../rules/netRaces';
import { lig3RoomAuto } from '../matches';
import { ag3dMapPick } from '../roomMapChoice';
import { ELIM_RACES, ROLLING_STARTS, TOUR_LEGS } from './modes.data';

const SEEDS = 1e9;
const DRY = 1;
const RAIN = 2;
const RAIN_CHANCE = 0.28;

/** A weather setting: 1 dry, 2 rain, 0 for anything else. */
export const mpWxNorm = (setting: unknown): 0 | 1 | 2 => (setting === DRY || setting === RAIN ? setting : 0);

/** A new race's id. */
export const mpRid = (): string => randomBelow(SEEDS).toString(36) + randomBelow(SEEDS).toString(36);

function mpMapPick(): number {
  const isBaseMap = MPL.mapIdx >= 0 && MPL.mapIdx < MAPS_TABAN_N;
  return ag3dMapPick() ?? (isBaseMap ? MPL.mapIdx : randomBelow(MAPS_TABAN_N));
}

function mpWxPick(): 0 | 1 {
  const setting = lig3RoomAuto() ? 0 : mpWxNorm(MPL.wxIdx);
  return (setting === 0 ? chance(RAIN_CHANCE) : setting === RAIN) ? 1 : 0;
}

/** The race that the room has chosen. */
function chosenRace(leg: number): RaceStart {
  const bo3 = MPL.smode === 1 ? 1 : 0;
  const road: RaceStart = { tf: MPL.trfIdx, ln: MPL.laneOn, jp: MPL.jumpOn };
  if (MPL.smode === 2) {
    const { dist, mode } = TOUR_LEGS[leg];
    return { dist, ...(mode === 'elim' && { mode }), tour: 1, leg, ...road };
  }
  switch (MPL.distIdx) {
    case 7:
      return { dist: STREET_DIST, mode: 'sokak', bo3 };
    case 6:
    case 5:
      return { dist: ROLL_DIST, mode: 'roll', rv: ROLLING_STARTS[MPL.distIdx - 5].kmh, ...road, bo3 };
    case 4:
      return { dist: ELIM_RACES.long.dist, mode: 'elim', bo3 };
    case 3:
      return { dist: ELIM_RACES.short.dist, mode: 'elim', bo3 };
    default:
      return { dist: MP_DISTS[MPL.distIdx], ...road, bo3 };
  }
}

/** The start of the room's next race; `rem` gives everybody a nitro. `leg` counts in a tournament alone. */
export function mpStartPayload(leg: number, rem: 0 | 1): RaceStart {
  return {
    t: 'start',
    seed: randomBelow(SEEDS),
    rid: mpRid(),
    rem,
    mp: mpMapPick(),
    wx: mpWxPick(),
    ...chosenRace(clamp(leg, 0, TOUR_LEGS.length - 1)),
  };
}
