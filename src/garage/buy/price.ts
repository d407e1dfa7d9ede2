import { clamp } from '../../core/math';
import { GEM_RATE, garage } from '../state';

/** Gems for a whole price. */
export const gemFullFor = (price: number): number => Math.max(1, Math.ceil(price / GEM_RATE));

/** Splits a price into the coins that the player has and the gems that cover the rest. */
export function gemNeedFor(price: number): { coin: number; need: number } {
  const coin = clamp(garage.MONEY, 0, price);
  return { coin, need: coin >= price ? 0 : gemFullFor(price - coin) };
}
