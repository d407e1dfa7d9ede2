/** A car and its parts as one number, the ZQR. Rooms and leagues admit by it, so it is reckoned in whole numbers. */

import { fieldsOf, own, wholeFrom } from '../core/json';
import { clamp } from '../core/math';
import { hasTurbo, isKnownCar, UPG_EFF, ZQR_BASE } from './carTables';
import { UPGRADE_PRICES } from './partPrices.data';

/** Label, the power score below which the tier holds, and colour. */
export const TIERS: readonly (readonly [label: string, below: number, colour: string])[] = [
  ['D', 110, '#8593a8'],
  ['C', 150, '#54c47a'],
  ['B', 190, '#4ea3cd'],
  ['A', 230, '#c86bd8'],
  ['S', 260, '#ff9f43'],
  ['S+', Infinity, '#ff4d3f'],
];
export const TOP_TIER = TIERS.length - 1;

/** The rating limit that admits every car. */
export const NO_RATING_LIMIT = 9999;
/** Below this a room would admit nobody's car. */
export const LOWEST_RATING_LIMIT = 300;
/** The rating limits that a room can be given. */
export const ZQR_LIMS = [450, 550, 650, 800, 1000, NO_RATING_LIMIT];

/** Fitted level by upgrade; a missing one is stock. */
type Levels = Readonly<Record<string, number | undefined>>;

/** Power score of a stock car. */
export const zqrBaseOf = (car: string): number => own(ZQR_BASE, car) ?? 100;

/** "The turbo counts" towards this car's rating. */
export const turboSayilir = hasTurbo;

/** Power score of a car with these levels fitted. */
export function scoreOf(car: string, { motor = 0, turbo = 0, exhaust = 0, tires = 0, gearbox = 0 }: Levels): number {
  const points = 13 * motor + (turboSayilir(car) ? 18 * turbo : 0) + 3 * exhaust + 4 * tires + 8 * gearbox;
  const percent = Math.round(100 * (own(UPG_EFF, car) ?? 1));
  return zqrBaseOf(car) + Math.round((points * percent) / 100);
}

/** The rating of a power score: 3.7 times as much, to the nearest 5. */
export const zqrOf = (score: number): number => Math.round((score * 37) / 50) * 5;

/** The tier of a power score, as an index into `TIERS`. */
export function tierIdxOf(score: number): number {
  let tier = 0;
  while (tier < TOP_TIER && score >= TIERS[tier][1]) tier++;
  return tier;
}

/** Power score of a car as a saved profile has it fitted. Whatever the save holds, the levels are ones that exist. */
export function savedScore(save: unknown, car: string): number {
  const fitted = fieldsOf(fieldsOf(own(fieldsOf(fieldsOf(save).gar), car)).u);
  const levels = Object.entries(UPGRADE_PRICES).map(([key, prices]): [string, number] => [
    key,
    clamp(wholeFrom(fitted[key]), 0, prices.length - 1),
  ]);
  return scoreOf(car, Object.fromEntries(levels));
}

/** The strongest of the cars that a saved profile owns, and its power score: 0 if it owns none. */
export function strongestCar(save: unknown): { car: string; score: number } {
  let strongest = { car: '', score: 0 };
  for (const [car, owned] of Object.entries(fieldsOf(fieldsOf(save).cars))) {
    const score = owned && isKnownCar(car) ? savedScore(save, car) : 0;
    if (score > strongest.score) strongest = { car, score };
  }
  return strongest;
}
