import { buySound } from '../../audio/sfx/chimes';
import { airkSave } from '../../garage/air/choices';
import { airkOwned, airkSetOwn } from '../../garage/air/ownership';
import { saveShop } from '../../garage/saves';
import { AIRK, garage } from '../../garage/state';
import { spendCoins } from '../../garage/wallet';
import { vehicle } from '../../vehicle/state';

/** Pays for air suspension that was just marked owned. The car starts at normal height. */
export function payAirSuspension(car: string, kind: string, coins: number): void {
  spendCoins(kind, coins, { kind: 'air', id: car });
  AIRK.lvl[car] = 0;
  if (car === vehicle.CAR) AIRK.cur = 0;
  saveShop();
  airkSave();
  buySound();
}

/** Delivers ("teslim") air suspension that gems have paid for, and takes the coin share. */
export function airkTeslim(car: string, coin: number): boolean {
  if (!(coin >= 0 && coin <= garage.MONEY) || !AIRK.on || airkOwned(car) || !airkSetOwn(car)) return false;
  payAirSuspension(car, 'gem_air', coin);
  return true;
}
