import { clamp } from '../../core/math';
import { garage } from '../../garage/state';
import { gemFullFor } from '../../rules/money';

/** Splits a price into the coins that the player has and the gems that cover the rest. */
export function gemNeedFor(price: number): { coin: number; need: number } {
  const coin = clamp(garage.MONEY, 0, price);
  return { coin, need: coin >= price ? 0 : gemFullFor(price - coin) };
}
