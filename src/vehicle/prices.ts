/*
 * Prices the shared part catalogues in place for one car, so a later call for another car
 * overwrites what the previous one wrote.
 */
import { upgradePrice, variantPrice } from '../rules/prices';
import { BODY_PARTS } from './bodyParts.data';
import { vehicle } from './state';
import { MECH_PARTS, VIS_PARTS } from './upgrades.data';

/** Writes a car's prices into the part catalogues. */
export function priceApply(car = vehicle.CAR): void {
  for (const part of [...MECH_PARTS, ...VIS_PARTS]) {
    // The paint has no level names, so its prices end up undefined.
    part.prices = part.lvls?.map((_, level) => upgradePrice(car, part.key, level));
  }
  for (const { key, variants } of BODY_PARTS) {
    for (const [index, variant] of variants.entries()) variant.price = variantPrice(car, key, index);
  }
}
