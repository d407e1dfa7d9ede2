import { ev } from '../../account/events';
import { cloudPush } from '../../account/hooks';
import { hasAccount } from '../../account/server';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { own } from '../../core/json';
import { isKnownCar } from '../../rules/carTables';
import { airkPrice } from '../../rules/prices';
import { CARS_PENDING } from '../../vehicle/carGates';
import { GAR_ALL } from '../../vehicle/fitted';
import { vehicle } from '../../vehicle/state';
import { ownsCar } from '../keys';
import { airEntry, airkGarOwn, garSnap, gemGarKaydi } from '../record';
import { saveShop } from '../saves';
import { AIRK, garage } from '../state';

/** How long a purchase waits ("bekle") for the server's list, and the least time between ("ara") its pushes, ms. */
const AIRK_SV_BEKLE = 12_000;
const AIRK_SV_ARA = 5000;
const SERVER_CARS_MAX = 64;

/** Whether a car has air suspension. */
export const airkOwned = (car = vehicle.CAR): boolean => AIRK.on && airkGarOwn(own(GAR_ALL, car)?.b.air);

/** Whether air suspension can be bought for a car now. */
export function airkBuyOk(car: string): boolean {
  return AIRK.on && ownsCar(car) && !CARS_PENDING[car] && !airkOwned(car) && airkPrice(car) > 0;
}

/** Marks a car's air suspension owned; false if refused. The caller saves. */
export function airkSetOwn(car: string): boolean {
  if (!isKnownCar(car) || !ownsCar(car)) return false;
  if (car === garage.GARCUR) garSnap();
  gemGarKaydi(car).b.air = airEntry();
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
  markUnsaved();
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
