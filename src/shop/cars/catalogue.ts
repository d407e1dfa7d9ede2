import { ownsCar } from '../../garage/keys';
import { garage } from '../../garage/state';
import { CARSHOP_ALL } from '../../rules/carTables';
import { carPrice } from '../../rules/prices';
import { carAvail } from '../../vehicle/availability';
import { CARS } from '../../vehicle/cars';
import { stockTorque } from '../../vehicle/estimator';
import { vehicle } from '../../vehicle/state';
import { SHOP } from '../state';

// What the shop offers, and what it tells of each car.

/** Stock torque where the estimator finds none: Nm for each unit of a car's `tq`. */
const NM_PER_TQ = 250;

/** The cars on offer, in catalogue order. */
export const shopKeys = (): string[] => CARSHOP_ALL.filter(carAvail);

/** "The money is not enough" for a car that the player has yet to buy. */
export const shopParaYetmez = (car: string): boolean => !ownsCar(car) && carPrice(car) > garage.MONEY;

/** Peak torque as the car is sold, Nm. */
export const shopStokTork = (car: string): number => stockTorque(car) || Math.round(CARS[car].tq * NM_PER_TQ);

/** The car on show: the chosen one, else the driven one. */
export const shownCar = (): string => (Object.hasOwn(CARS, SHOP.sel) ? SHOP.sel : vehicle.CAR);
