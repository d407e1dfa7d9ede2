/** A lent car stands in for the player's own, whose parts and damage wait in `MSN.loan`. */

import type { SavedRecord } from '../account/state';
import { NEON } from '../garage/state';
import { forgetCarPictures } from '../garage/variants';
import { BODY, GT } from '../vehicle/fitted';
import { S, STATC, UPG, vehicle } from '../vehicle/state';
import { MSN } from './chase/state';
import { MSN_CFG, MSN_GT } from './chase/tuning';
import { msnBuildSaveReal } from './hooks';
import type { Loan } from './types';

/** The lent car's coolant and oil never get hotter, °C. */
const HOTTEST = { water: 112, oil: 126 };
const STOCK = { ...UPG };
/** The state of a car without damage. */
export const SOUND = { dmg: 0, pistonBroken: false, blockCracked: false, dmgSavedAt: 0, dmgWarned: false };

/** Puts the player's car aside and a stock, sound one in its place. */
export function swapIn(lent: string, options: Loan['o']): Loan {
  const slots = Object.entries(BODY);
  const loan: Loan = {
    car: vehicle.CAR,
    ode: lent,
    o: options,
    upg: { ...UPG },
    body: Object.fromEntries(slots.map(([key, slot]) => [key, slot.eq])),
    ...{ dmg: S.dmg, pb: S.pistonBroken, bc: S.blockCracked, dsa: S.dmgSavedAt, dw: S.dmgWarned },
    neon: NEON.on,
    gt: GT[lent],
  };
  Object.assign(UPG, STOCK);
  for (const [, slot] of slots) slot.eq = 0;
  NEON.on = 0;
  if (options.gt) GT[lent] = { ...options.gt, g: { ...options.gt.g } };
  vehicle.CAR = lent;
  Object.assign(S, SOUND);
  return loan;
}

export function swapOut(loan: Loan): void {
  vehicle.CAR = loan.car;
  Object.assign(UPG, loan.upg);
  for (const [key, slot] of Object.entries(BODY)) slot.eq = loan.body[key] ?? slot.eq;
  NEON.on = loan.neon;
  const { dmg, pb: pistonBroken, bc: blockCracked, dsa: dmgSavedAt, dw: dmgWarned } = loan;
  Object.assign(S, { dmg, pistonBroken, blockCracked, dmgSavedAt, dmgWarned });
  if (loan.gt) GT[loan.ode] = loan.gt;
  else delete GT[loan.ode];
}

/** The car is another: its figures and pictures are made anew. */
export function forgetCar(): void {
  STATC.key = null;
  forgetCarPictures();
}

/** The lent car stays the current one, and takes no harm: the mission has a health of its own. */
export function keepLent(car: string): void {
  if (vehicle.CAR !== car) {
    vehicle.CAR = car;
    forgetCar();
  }
  S.dmg = 0;
  S.pistonBroken = false;
  S.blockCracked = false;
  S.waterT = Math.min(S.waterT, HOTTEST.water);
  S.oilT = Math.min(S.oilT, HOTTEST.oil);
}

export function spLoanOn(lent: string, options: Loan['o'] = {}): void {
  if (MSN.loan) return;
  MSN.loan = swapIn(lent, options);
  forgetCar();
}

export function spLoanOff(): void {
  if (!MSN.loan) return;
  swapOut(MSN.loan);
  MSN.loan = null;
  forgetCar();
}

const patrolGears = (): Loan['o'] => (MSN_CFG.gearTune ? { gt: MSN_GT } : {});

export function msnLoanOn(): void {
  spLoanOn(MSN_CFG.car, patrolGears());
}

export const msnLoanOff = spLoanOff;

/** Draws with the patrol car in place of the player's own, which a level's payment has already given back. */
export function asPatrolCar(draw: () => void): void {
  MSN.loan = swapIn(MSN_CFG.car, patrolGears());
  try {
    draw();
  } finally {
    if (MSN.loan) swapOut(MSN.loan);
    MSN.loan = null;
  }
}

msnBuildSaveReal.define(function buildRealSave(build): SavedRecord {
  const { loan } = MSN;
  if (!loan || MSN.inBS) return build();
  MSN.inBS = 1;
  MSN.loan = null;
  swapOut(loan);
  try {
    // A copy, since the save refers to records that the loan is about to empty again.
    return JSON.parse(JSON.stringify(build()));
  } finally {
    MSN.loan = swapIn(loan.ode, loan.o);
    MSN.inBS = 0;
  }
});
