/** The car that a mission has lent by `lendCar`. */

import { cloudHizli } from '../account/hooks';
import { CLOUD } from '../account/state';
import type { DriveMode } from '../drive/mode';
import { returnCar } from '../garage/loan';
import { S, vehicle } from '../vehicle/state';
import { gorevTahsilDene } from './daily/credit';
import { GOREV } from './state';

/** Its coolant and oil never get hotter, °C. */
const HOTTEST = { water: 112, oil: 126 };

/** It takes no harm: a mission has a health of its own. Every step. */
export function spareCar(): void {
  S.dmg = 0;
  S.pistonBroken = S.blockCracked = false;
  S.waterT = Math.min(S.waterT, HOTTEST.water);
  S.oilT = Math.min(S.oilT, HOTTEST.oil);
}

/** The player is in the own car again, and the server hears of all that has waited for that. */
function spLoanOff(): void {
  if (!vehicle.LOAN) return;
  returnCar();
  if (GOREV.tahsil) gorevTahsilDene();
  else if (CLOUD.dirty) cloudHizli();
}

/** A mode of its own, so that no mission can forget to give the car back: it is left as they are, and after them. */
export const lentCar: DriveMode = {
  on: () => vehicle.LOAN !== null,
  leave: spLoanOff,
  sparesEngine: true,
};
