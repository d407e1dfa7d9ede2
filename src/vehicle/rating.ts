/** A car and its parts as one number, the ZQR. The server works out the same one, so the rounding matters. */
import { _L } from '../i18n/text';
import { ZQR_BASE } from './carTables';
import { hasTurbo, upgEff } from './factors';
import { fittedLevel } from './setup';
import { vehicle } from './state';

/** Label, the power score below which the tier holds, and colour. */
export const TIERS: readonly (readonly [label: string, below: number, colour: string])[] = [
  ['D', 110, '#8593a8'],
  ['C', 150, '#54c47a'],
  ['B', 190, '#4ea3cd'],
  ['A', 230, '#c86bd8'],
  ['S', 260, '#ff9f43'],
  ['S+', Infinity, '#ff4d3f'],
];
const TOP_TIER = TIERS.length - 1;

const NO_LIMIT = 9999;
/** The rating limits that a room can be given. */
export const ZQR_LIMS = [450, 550, 650, 800, 1000, NO_LIMIT];

export function zqrBaseOf(id: string): number {
  return ZQR_BASE[id] ?? 100;
}

/** "The turbo counts" towards this car's rating. */
export const turboSayilir = hasTurbo;

/** Power score of one of the player's cars with what is fitted to it. */
function carScore(id: string): number {
  const points =
    13 * fittedLevel(id, 'motor') +
    (turboSayilir(id) ? 18 * fittedLevel(id, 'turbo') : 0) +
    3 * fittedLevel(id, 'exhaust') +
    4 * fittedLevel(id, 'tires') +
    8 * fittedLevel(id, 'gearbox');
  return zqrBaseOf(id) + Math.round(points * upgEff(id));
}

/** Power score of the active car. */
export function mpScore(): number {
  return carScore(vehicle.CAR);
}

export function zqrOf(score: number): number {
  return Math.round((score * 3.7) / 5) * 5;
}

export function carZQR(id: string): number {
  return zqrOf(carScore(id));
}

export function myZQR(): number {
  return zqrOf(mpScore());
}

/** Index into `TIERS`. */
export function tierIdxOf(score: number): number {
  let tier = 0;
  while (tier < TOP_TIER && score >= TIERS[tier][1]) tier++;
  return tier;
}

export function myTier(): number {
  return tierIdxOf(mpScore());
}

/** Factor on the body's pitch: the fastest cars sit stiffer. */
export function pitchScale(): number {
  return myTier() === TOP_TIER ? 0.75 : 0.9;
}

export function zqrLimStr(limit: number): string {
  return limit >= NO_LIMIT ? _L('SINIRSIZ') : String(limit);
}
