/**
 * A loan is a change of car that is never stored. The live records belong to the car that is driven, the garage's to the
 * player: saves and purchases find the own car there, as if it stood at home.
 */

import type { Tuning } from '../vehicle/fitted';
import { vehicle } from '../vehicle/state';
import { dmgApply, dmgSnap } from './damageStore';
import { garApply, garSnap } from './record';
import { forgetCarPictures } from './variants';

/** In place of a car's key: stock, sound, and in nobody's garage. */
const FROM_NO_GARAGE = '';
const UNTUNED: Tuning = { g: {} };

/** The player's own car, also while another is lent. */
export const chosenCar = (): string => vehicle.LOAN?.own ?? vehicle.CAR;

/** Whether the car that is driven is not the player's. */
export const drivesLentCar = (): boolean => chosenCar() !== vehicle.CAR;

/** Lends a stock car in place of any other that is lent; or the player's own, which only has its damage set aside. */
export function lendCar(car: string, tune = UNTUNED): void {
  returnCar();
  const own = vehicle.CAR;
  garSnap();
  dmgSnap();
  vehicle.LOAN = { own, tune: car === own ? null : tune };
  vehicle.CAR = car;
  if (car !== own) garApply(FROM_NO_GARAGE);
  dmgApply(FROM_NO_GARAGE);
  forgetCarPictures();
}

/** Gives the player the own car back, with all that was bought for it meanwhile. */
export function returnCar(): void {
  const { LOAN } = vehicle;
  if (!LOAN) return;
  const wasLent = drivesLentCar();
  vehicle.LOAN = null;
  vehicle.CAR = LOAN.own;
  if (wasLent) garApply(LOAN.own);
  dmgApply(LOAN.own);
  forgetCarPictures();
}
