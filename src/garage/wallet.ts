/** The only writer of `garage.MONEY`. Nothing here stores: `saveShop` follows, once the whole deal is done. */

import { ev } from '../account/events';
import { harcamaKaydet } from '../account/spendLog';
import { account } from '../account/state';
import { guard } from '../core/guard';
import { wholeCoins } from '../rules/money';
import { garage, type PurchaseItem } from './state';
import { countCoins, countPurchase } from './sums';

const purse: { MONEY: number } = garage;

/** Replaces the balance with one that was worked out elsewhere: by a save, or with the server. */
export function setBalance(coins: number): void {
  purse.MONEY = wholeCoins(coins);
}

/** A change that begins on this device, and that the server learns of from the next save. */
function changeBalance(coins: number): void {
  countCoins(coins - purse.MONEY);
  purse.MONEY = coins;
}

/** Adds coins that the player has won here, up to the most that can be held. */
export function earnCoins(amount: number): void {
  changeBalance(wholeCoins(purse.MONEY + amount));
}

/** Adds coins, or takes them if they are below 0, that the server has put into its balance as well. */
export function receiveCoins(amount: number): void {
  setBalance(purse.MONEY + amount);
}

/** Notes what coins were spent for; `item` if it can be had only once. */
function noteSpend(kind: string, amount: number, item?: PurchaseItem): void {
  harcamaKaydet(kind, amount);
  if (item && amount > 0 && account.HARC_SUS === 0) countPurchase(item, amount);
}

/** Takes coins. The caller has checked the balance. */
export function spendCoins(kind: string, amount: number, item?: PurchaseItem): void {
  changeBalance(wholeCoins(purse.MONEY - amount));
  noteSpend(kind, amount, item);
}

/** Runs a purchase that takes its full price in coins, of which gems have paid `worth`. Only the rest is noted. */
export function buyWithGemWorth(kind: string, worth: number, purchase: () => void, item?: PurchaseItem): void {
  const before = purse.MONEY;
  changeBalance(before + worth);
  account.HARC_SUS++;
  guard(purchase);
  account.HARC_SUS--;
  if (purse.MONEY < before) noteSpend(kind, before - purse.MONEY, item);
}

/** Gems must never turn into coins: cuts the balance back to `before`, and tells whether it had to. */
export function cutBackTo(before: number): boolean {
  if (purse.MONEY <= before) return false;
  changeBalance(before);
  ev('gem_kirpma');
  return true;
}
