import { buySound } from '../../audio/sfx/chimes';
import { wallNow } from '../../core/clock';
import { finite, own } from '../../core/json';
import { gorevKalkan } from '../../missions/hooks';
import { cloudPush, ev } from '../../online/hooks';
import { CLOUD } from '../../online/state';
import { hasAccount } from '../../shop/gems';
import { CARS_PENDING } from '../../vehicle/carGates';
import { CAR_PRICES } from '../../vehicle/carTables';
import { priceRound } from '../../vehicle/prices';
import { vehicle } from '../../vehicle/state';
import { isKnownCar, ownsCar } from '../keys';
import { airEntry, airkGarOwn, garSnap, gemGarKaydi } from '../record';
import { saveShop, spendCoins } from '../saves';
import { AIRK, GAR_ALL, garage } from '../state';
import { airkSave } from './choices';

/** Air suspension costs this share ("oran") of the car's price, and at least `AIRK_MIN` coins. */
export const AIRK_ORAN = 0.1;
export const AIRK_MIN = 3000;
/** How long a purchase waits ("bekle") for the server's list, and the least time between ("ara") its pushes, ms. */
const AIRK_SV_BEKLE = 12_000;
const AIRK_SV_ARA = 5000;
const SERVER_CARS_MAX = 64;

export const airkOwned = (car = vehicle.CAR): boolean => AIRK.on && airkGarOwn(own(GAR_ALL, car)?.b.air);

/** 0 for a car without a price. */
export function airkPrice(car: string): number {
  const carPrice = finite(own(CAR_PRICES, car));
  return carPrice > 0 ? priceRound(Math.max(AIRK_MIN, AIRK_ORAN * carPrice)) : 0;
}

export function airkBuyOk(car: string): boolean {
  return AIRK.on && ownsCar(car) && !CARS_PENDING[car] && !airkOwned(car) && airkPrice(car) > 0 && !gorevKalkan();
}

/** Marks a car's air suspension owned; false if refused. The caller saves. */
export function airkSetOwn(car: string): boolean {
  if (!isKnownCar(car) || !ownsCar(car) || gorevKalkan()) return false;
  if (car === garage.GARCUR) garSnap();
  gemGarKaydi(car).b.air = airEntry();
  return true;
}

/** Pays for air suspension that was just marked owned. The car starts at normal height. */
export function payAirSuspension(car: string, kind: string, coins: number): void {
  spendCoins(kind, coins);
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

/** Takes the server's ("sunucu") list of cars with air suspension from a save reply; returns how many were new. */
export function airkSunucuEk(list: unknown): number {
  AIRK.svOk = 1;
  if (list == null) return 0;
  if (!Array.isArray(list) || list.length > SERVER_CARS_MAX) {
    ev('airek_bozuk');
    return 0;
  }
  let added = 0;
  for (const car of list) {
    if (typeof car !== 'string' || !isKnownCar(car) || !ownsCar(car)) continue;
    if (!airkOwned(car)) added += airkSetOwn(car) ? 1 : 0;
    else if (AIRK.coinAl[car]) {
      // It was paid twice ("çift").
      delete AIRK.coinAl[car];
      ev('airek_cift');
    }
  }
  if (added > 0) {
    saveShop();
    ev('airek_ok');
  }
  return added;
}

/** Asks for a push ("itiş") of the save, but not too often; true when it did. */
export function airkItis(): boolean {
  if (wallNow() - AIRK.svItT < AIRK_SV_ARA) return false;
  AIRK.svItT = wallNow();
  CLOUD.dirty = true;
  cloudPush();
  return true;
}

/** True while a purchase should wait for the first save reply, which may say that the car has it already. */
export function airkSvBekle(): boolean {
  if (AIRK.svOk || !hasAccount() || globalThis.navigator?.onLine === false) return false;
  AIRK.svT0 ||= wallNow();
  airkItis();
  return wallNow() - AIRK.svT0 <= AIRK_SV_BEKLE;
}
