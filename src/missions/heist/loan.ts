import { own } from '../../core/json';
import { chosenCar, lendCar } from '../../garage/loan';
import { CARS } from '../../vehicle/cars';
import { MSN3_CFG as C } from './tuning.data';

/** Whether the player may keep this car. */
export const msn3OwnCarOk = (key = chosenCar()): boolean =>
  C.ownCar && own(CARS, key) !== undefined && !CARS[key].msnLoan && key !== C.car;

/** Sets the damage of the player's own car aside, or lends the crew's if that one can't be had. */
export function msn3LoanOn(): void {
  lendCar(msn3OwnCarOk() ? chosenCar() : C.car);
}
