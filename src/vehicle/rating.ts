/** The rating, the ZQR, of the player's own cars. */

import { _L } from '../i18n/text';
import { NO_RATING_LIMIT, scoreOf, TOP_TIER, tierIdxOf, zqrOf } from '../rules/rating';
import { fittedLevels } from './setup';
import { vehicle } from './state';

/** Power score of one of the player's cars with what is fitted to it. */
function carScore(id: string): number {
  return scoreOf(id, fittedLevels(id));
}

/** Power score of the active car. */
function mpScore(): number {
  return carScore(vehicle.CAR);
}

export { mpScore as powerScore };

export function carZQR(id: string): number {
  return zqrOf(carScore(id));
}

/** The rating of the player's car. */
export function myZQR(): number {
  return zqrOf(mpScore());
}

/** The class of the player's car, by its rating. */
export function myTier(): number {
  return tierIdxOf(mpScore());
}

/** Factor on the body's pitch: the fastest cars sit stiffer. */
export function pitchScale(): number {
  return myTier() === TOP_TIER ? 0.75 : 0.9;
}

/** A room's limit on the rating, in words. */
export function zqrLimStr(limit: number): string {
  return limit >= NO_RATING_LIMIT ? _L('SINIRSIZ') : String(limit);
}
