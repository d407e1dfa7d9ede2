/** Which car the player drives: restored at the start, and switched with everything that belongs to it. */

import { markUnsaved } from '../account/unsaved';
import { own } from '../core/json';
import { lsGet, lsSet } from '../shell/storage';
import { CARS_PENDING } from '../vehicle/carGates';
import { CARS } from '../vehicle/cars';
import { GAR_ALL } from '../vehicle/fitted';
import { priceApply } from '../vehicle/prices';
import { vehicle } from '../vehicle/state';
import { dmgApply, dmgSnap, saveDmg } from './damageStore';
import { mpOdaBildir, prizeCarChanged } from './hooks';
import { returnCar } from './loan';
import { mpZqrBildir } from './ratingNotice';
import { garApply, garSnap } from './record';
import { saveUpg } from './saves';
import { CARS_OWN, garage } from './state';
import { forgetCarPictures } from './variants';

const DEFAULT_CAR = 'hatch';

/** In the catalogue, and not waiting for a newer app. */
function drivable(id: string): boolean {
  return own(CARS, id) !== undefined && !CARS_PENDING[id];
}

/** The stored choice if the player may drive it, else a car that they own. */
function carToRestore(): string {
  const stored = lsGet('zq_car') ?? '';
  const id = drivable(stored) && (CARS_OWN[stored] || garage.CARS_ESKI_KAYIT) ? stored : DEFAULT_CAR;
  // Whoever played before cars had to be bought keeps the one they drove.
  if (garage.CARS_ESKI_KAYIT) CARS_OWN[id] = 1;
  if (CARS_OWN[id]) return id;

  const fallback = Object.keys(CARS_OWN).find((owned) => CARS_OWN[owned] && drivable(owned)) ?? DEFAULT_CAR;
  lsSet('zq_car', fallback);
  return fallback;
}

/** At the start, once the garage and the stored damage are loaded. */
export function restoreActiveCar(): void {
  const id = carToRestore();
  vehicle.CAR = id;
  priceApply(id);
  if (garage.GARCUR !== id) {
    garSnap();
    // A save from before each car had its own garage: its one set of parts belongs to the car being driven.
    if (garage.GAR_LEGACY && GAR_ALL[garage.GARCUR] && !GAR_ALL[id]) {
      GAR_ALL[id] = GAR_ALL[garage.GARCUR];
      delete GAR_ALL[garage.GARCUR];
    }
    garApply(id);
    saveUpg();
  }
  dmgApply(id);
}

/** Makes a catalogue car the active one. */
export function setCar(id: string): void {
  returnCar();
  if (id !== garage.GARCUR) {
    garSnap();
    garApply(id);
    saveUpg();
  }
  if (id !== vehicle.CAR) {
    dmgSnap();
    vehicle.CAR = id;
    dmgApply(id);
    saveDmg();
  }
  lsSet('zq_car', id);
  priceApply(id);
  forgetCarPictures();
  markUnsaved();
  prizeCarChanged();
  mpZqrBildir(true);
  mpOdaBildir(true);
}
