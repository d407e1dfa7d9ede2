import { cloudHizli } from '../account/hooks';
import { markUnsaved } from '../account/unsaved';
import { wallNow } from '../core/clock';
import { own } from '../core/json';
import { rules } from '../rules/state';
import { lsGet, lsSet, putS } from '../shell/storage';
import { GAR_ALL } from '../vehicle/fitted';
import { mpZqrBildir } from './ratingNotice';
import { garSnap } from './record';
import { CARS_OWN, garage, NEON, SKIN, SOLD } from './state';
import { storeBalance } from './sums';

/** Older builds kept the balance as plain text; that key now always holds this. */
export const PLAIN_MONEY = '12500';

/** Tells the cloud save that something worth a quick push has changed. */
function pushSoon(): void {
  markUnsaved();
  cloudHizli();
}

/** Stores money and garage together; follows every change of the balance. */
export function saveShop(): void {
  storeBalance();
  garSnap();
  putS('zq_gar', GAR_ALL);
  // While the signed write has never landed (storage full), the plain key may hold the only copy of the balance.
  if (lsGet('zq_money2') !== null) lsSet('zq_money', PLAIN_MONEY);
  pushSoon();
}

/** Stores the garage; follows every change of levels or paint. */
export function saveUpg(): void {
  garSnap();
  putS('zq_gar', GAR_ALL);
  pushSoon();
  mpZqrBildir(false);
}

export function saveCars(): void {
  putS('zq_cars', CARS_OWN);
  pushSoon();
}

export function saveSold(): void {
  putS('zq_sold', SOLD);
  markUnsaved();
}

export function saveNoAds(): void {
  putS('zq_noads', garage.NOADS ? 1 : 0);
  pushSoon();
}

export function saveSkins(): void {
  putS('zq_skin', { own: SKIN.own, eq: SKIN.eq });
  pushSoon();
}

export function saveNeon(): void {
  putS('zq_neon', { own: NEON.own, on: NEON.on, col: NEON.col });
  pushSoon();
}

/** The ownership stamp of a car bought now; where cars can be sold, it must outdate the car's last sale. */
export function carOwnStamp(car: string): number {
  return rules.CARSELL_ON ? Math.max(wallNow(), (own(SOLD, car) ?? 0) + 1) : 1;
}
