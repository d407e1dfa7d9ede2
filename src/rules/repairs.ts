/** What an engine repair costs. */

import { gemFullFor } from './money';
import { carPrice, carSeg } from './prices';

/** The classes of damage: cracked block and broken piston, one of them, or only wear ("hafif": light). */
export const REPAIR_TIERS = ['blokPiston', 'blok', 'piston', 'hafif'] as const;
export type RepairTier = (typeof REPAIR_TIERS)[number];

/** Coins for a car of the cheapest segment. */
const BASE_COST: Record<RepairTier, number> = { blokPiston: 4000, blok: 3000, piston: 1000, hafif: 500 };
/** Factor by price segment. */
export const FIX_SEG_MUL = [1, 2, 3];
/** Cars from this price up form an elite segment with a factor of its own; 0 switches it off. */
export const FIX_ELIT: number = 0;
/** The factor on repairs in the elite segment. */
export const FIX_ELIT_MUL = 6;
const ELITE_SEGMENT = 3;

/** A car's price segment for repairs. */
export function fixSeg(car: string): number {
  return FIX_ELIT > 0 && carPrice(car) >= FIX_ELIT ? ELITE_SEGMENT : carSeg(car);
}

/** The factor on a car's repairs. */
export function fixSegMul(car: string): number {
  const segment = fixSeg(car);
  return segment === ELITE_SEGMENT ? FIX_ELIT_MUL : FIX_SEG_MUL[segment];
}

export const repairCoins = (car: string, tier: RepairTier): number => BASE_COST[tier] * fixSegMul(car);
export const repairGems = (car: string, tier: RepairTier): number => gemFullFor(repairCoins(car, tier));
