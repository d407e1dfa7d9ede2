import { gemUcusta } from '../../account/gems';
import { equipSound } from '../../audio/sfx/chimes';
import { setCar } from '../../garage/activeCar';
import { ownsCar } from '../../garage/keys';
import { CARSHOP_ALL } from '../../rules/carTables';
import { carAvail } from '../../vehicle/availability';
import { vehicle } from '../../vehicle/state';

/** The cars that the player can race with, in showroom order. */
export const mplOwned = (): string[] => CARSHOP_ALL.filter((car) => carAvail(car) && ownsCar(car));

/** Takes the car that stands `step` places further among them; false where there is no other. */
export function mplCarShift(step: number, chime = equipSound): boolean {
  const cars = mplOwned();
  if (gemUcusta() || cars.length < 2) return false;
  const from = Math.max(0, cars.indexOf(vehicle.CAR));
  setCar(cars[(from + step + cars.length) % cars.length]);
  chime();
  return true;
}
