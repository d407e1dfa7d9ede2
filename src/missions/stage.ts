/** What the missions on the lane road begin with. */

import { resetRunFor } from '../career/run/reset';
import { between } from '../core/random';
import { LS, resetLS } from '../drive/level';
import type { Placement } from '../drive/maps/state';
import { openLanes } from '../drive/traffic';
import { weather } from '../drive/weather/state';
import { GYZ } from '../maps/placement/cost';
import { S } from '../vehicle/state';

/** Litres. */
const TANK = 45;
export const START_LANE = 1;

/** An empty road of so many lanes, in the placement's weather, with the player's engine running. */
export function setStage(placement: Placement, lanes: number): void {
  GYZ.bek = {};
  resetRunFor(placement);
  weather.RAINY = Boolean(placement.rain);
  weather.NIGHT = Boolean(placement.night);
  weather.KAPALI = false;
  const lane = START_LANE;
  Object.assign(S, { fuel: TANK, fuelCap: TANK, running: true, rpm: 900, lane, laneVis: lane, laneQ: 0 });
  openLanes(lanes);
  resetLS();
  LS.trfD = between(150, 210);
}
