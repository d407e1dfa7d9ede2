/** What the fuel gauge and the fuel's warnings both go by. */

import { S } from './state';

/** The reserve, as a share of the load. */
export const FUEL_RESERVE = 0.12;

/** Enough has been driven to estimate the range. */
export function fuelRngOn(): boolean {
  return S.fuel !== null && !S.fuelLegacy && S.fuelLpm > 0 && S.dist > 60;
}
