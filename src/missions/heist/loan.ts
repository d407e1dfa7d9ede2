/**
 * The heist's car: the player's own with its damage put aside, or the crew's if that one can't be had. The cargo mission
 * and the fugitive series lend by it too.
 */

import type { SavedRecord } from '../../account/state';
import { own } from '../../core/json';
import { CARS } from '../../vehicle/cars';
import { S, vehicle } from '../../vehicle/state';
import { msn3BuildSaveReal } from '../hooks';
import { forgetCar, keepLent, SOUND, swapIn, swapOut } from '../loan';
import type { Loan } from '../types';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { OwnLoan } from './types';

/** Whether the player may keep this car. */
export const msn3OwnCarOk = (key = vehicle.CAR): boolean =>
  C.ownCar && own(CARS, key) !== undefined && !CARS[key].msnLoan && key !== C.car;

function lend(): OwnLoan | Loan {
  if (!msn3OwnCarOk()) return swapIn(C.car, {});
  const { dmg, pistonBroken: pb, blockCracked: bc, dmgSavedAt: dsa, dmgWarned: dw } = S;
  Object.assign(S, SOUND);
  return { car: vehicle.CAR, dmg, pb, bc, dsa, dw };
}

function takeBack(loan: OwnLoan | Loan): void {
  if ('ode' in loan) {
    swapOut(loan);
    return;
  }
  const { car, dmg, pb: pistonBroken, bc: blockCracked, dsa: dmgSavedAt, dw: dmgWarned } = loan;
  vehicle.CAR = car;
  Object.assign(S, { dmg, pistonBroken, blockCracked, dmgSavedAt, dmgWarned });
}

export function msn3LoanOn(): void {
  if (MSN3.loan) return;
  MSN3.loan = lend();
  forgetCar();
}

export function msn3LoanOff(): void {
  const { loan } = MSN3;
  if (!loan) return;
  MSN3.loan = null;
  takeBack(loan);
  forgetCar();
}

msn3BuildSaveReal.define(function buildRealSave(build): SavedRecord {
  const { loan } = MSN3;
  if (!loan || MSN3.inBS) return build();
  MSN3.inBS = 1;
  MSN3.loan = null;
  takeBack(loan);
  try {
    // A copy, since the save refers to records that the loan is about to change again.
    return JSON.parse(JSON.stringify(build()));
  } finally {
    MSN3.loan = lend();
    MSN3.inBS = 0;
  }
});

export function msn3LoanGuard(): void {
  const { loan } = MSN3;
  if (loan && !MSN3.inBS) keepLent('ode' in loan ? loan.ode : loan.car);
}
