/** Removing a car from the garage, and finding what is left of it. */

import { markUnsaved } from '../../account/unsaved';
import { PEER_COMP } from '../../carart/state';
import { fieldsOf, listOf, own } from '../../core/json';
import { ONB } from '../../firstrun/state';
import { setCar } from '../../garage/activeCar';
import { dmgApply } from '../../garage/damageStore';
import { FAV, favDus, favGecerli, favYaz } from '../../garage/favourites';
import { ownsCar } from '../../garage/keys';
import { chosenCar } from '../../garage/loan';
import { garApply } from '../../garage/record';
import { saveCars, saveSkins } from '../../garage/saves';
import { CARS_OWN, DMGS, GTP, garage, SKIN } from '../../garage/state';
import { saveGears, saveGtp } from '../../garage/tuning';
import { forgetCarPictures } from '../../garage/variants';
import { FALLBACK_CAR } from '../../rules/save/withoutCar';
import { getS, hasS, putS } from '../../shell/storage';
import type { SignedKey } from '../../shell/storedKeys';
import { GAR_ALL, GT } from '../../vehicle/fitted';
import { vehicle } from '../../vehicle/state';
import { SHOP } from '../state';

const STORED_BY_CAR = ['zq_cars', 'zq_gar', 'zq_gt', 'zq_gtp', 'zq_dmgs'] as const;

/** Whether a stored entry tells of the car. One that cannot be read proves nothing, and so counts as a trace. */
function storageHolds(key: SignedKey, holds: (stored: Record<string, unknown>) => unknown): boolean {
  const stored = getS(key);
  return stored === null ? hasS(key) : Boolean(holds(fieldsOf(stored)));
}

const wearsSkin = (car: string): boolean =>
  Boolean(SKIN.eq[car]) || storageHolds('zq_skin', ({ eq }) => own(fieldsOf(eq), car));

const isFavourite = (car: string): boolean =>
  [FAV.k, ...FAV.ks, ...FAV.ge].includes(car) ||
  storageHolds('zq_fav', ({ k, ks, ge }) => [k, ...listOf(ks), ...listOf(ge)].includes(car));

/** The player's car, and that whose parts are loaded: in the tutorial they differ. */
const isInUse = (car: string): boolean => [chosenCar(), garage.GARCUR].includes(car);

/** Whether any trace ("kalıntı") of a car is left, in memory or in storage. */
export function revkKalinti(car: string): boolean {
  const inMemory = ownsCar(car) || GT[car] || GTP[car] || ((GAR_ALL[car] || DMGS[car]) && !isInUse(car));
  if (inMemory || wearsSkin(car) || isFavourite(car)) return true;
  return STORED_BY_CAR.some((key) => storageHolds(key, (stored) => own(stored, car)));
}

/** The switch stores the old car's parts and damage, so it comes before they are deleted. */
export function stepOutOf(car: string, preferred: string): void {
  if (!isInUse(car)) return;
  const next = [preferred, ...Object.keys(CARS_OWN)].find((other) => other !== car && favGecerli(other));
  if (next || car !== FALLBACK_CAR) setCar(next ?? FALLBACK_CAR);
}

function dropRecords(car: string): void {
  for (const table of [CARS_OWN, garage.GAREK_BEK?.g ?? {}, GAR_ALL, DMGS, GT, GTP]) Reflect.deleteProperty(table, car);
  if (garage.GARCUR === car) garApply(car);
  if (vehicle.CAR === car) dmgApply(car);
  saveCars();
  putS('zq_gar', GAR_ALL);
  putS('zq_dmgs', DMGS);
  saveGears();
  saveGtp();
}

/** Removes a car with all that is tied to it, but for the skins that were bought. `showcase` may take its place there. */
export function dropCar(car: string, showcase = ''): void {
  dropRecords(car);
  if (wearsSkin(car)) {
    delete SKIN.eq[car];
    saveSkins();
  }
  if (isFavourite(car)) {
    if (FAV.k === car) FAV.k = showcase;
    favDus(car);
    favYaz();
  }
  if (SHOP.sel === car) SHOP.sel = chosenCar();
  PEER_COMP.delete(`_shop_${car}`);
  forgetCarPictures();
  markUnsaved();
}

/** Drops ("düşür") a refunded car ("araç"). */
export function revkAracDusur(car: string): void {
  stepOutOf(car, FAV.k);
  const driven = chosenCar() === car ? '' : chosenCar();
  dropCar(car, ownsCar(driven) ? driven : '');
  if (ONB.carPrev === car) ONB.carPrev = driven;
}
