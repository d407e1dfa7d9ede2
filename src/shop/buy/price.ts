import { GEMS } from '../../account/state';
import { own } from '../../core/json';
import { clamp } from '../../core/math';
import { garage, type PurchaseItem } from '../../garage/state';
import { gemFullFor } from '../../rules/money';
import { vehicle } from '../../vehicle/state';
import { gemBekAnahtar } from './gemMarks';

/** The price in coins by which the gems for an item are counted: the server's own, once it has told it. */
export const gemPriceOf = (item: PurchaseItem, price: number): number =>
  own(GEMS.asked, gemBekAnahtar(item, item.car || vehicle.CAR)) ?? price;

/** Splits a price into the coins that the player has and the gems that cover the rest. */
export function gemNeedFor(price: number, gemPrice = price): { coin: number; need: number } {
  const coin = clamp(garage.MONEY, 0, price);
  return { coin, need: coin >= price ? 0 : gemFullFor(gemPrice - coin) };
}
