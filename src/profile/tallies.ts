/** Which cars the cards show, and how many are owned. */

import { own } from '../core/json';
import { ownsCar } from '../garage/keys';
import { CARSHOP_ALL } from '../rules/carTables';
import { CARS_PENDING, YENI8 } from '../vehicle/carGates';
import { CARS } from '../vehicle/cars';

/** The key of a car that this build has and does not hold back; else empty. */
export const pcKey = (key: unknown): string =>
  typeof key === 'string' && own(CARS, key) && !CARS_PENDING[key] ? key : '';

/** Of a list of keys, those of cars that this build has and does not hold back. */
export const pcOwn = (keys: unknown): string[] => (Array.isArray(keys) ? keys.filter(pcKey) : []);

/** The owned cars in the shop's order. */
export const pcardGarList = (): string[] => CARSHOP_ALL.filter((key) => ownsCar(key) && pcKey(key));

export const carsOwned = (): number => pcardGarList().length;

/** The cars that count for the full garage's trophy ("kupa"), whose target was set before the eight new ones came. */
export const carsOwnedKupa = (): number => pcardGarList().filter((key) => !own(YENI8, key)).length;

export const carsTotal = (): number => pcOwn(CARSHOP_ALL).length;
