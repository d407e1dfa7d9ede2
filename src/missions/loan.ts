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

const STOCK = { ...UPG };

function swapIn(lent: string, options: Loan['o']): void {
  const slots = Object.entries(BODY);
  MSN.loan = {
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
  Object.assign(S, { dmg: 0, pistonBroken: false, blockCracked: false, dmgSavedAt: 0, dmgWarned: false });
}

function swapOut(loan: Loan): void {
  MSN.loan = null;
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

export function spLoanOn(lent: string, options: Loan['o'] = {}): void {
  if (MSN.loan) return;
  swapIn(lent, options);
  forgetCar();
}

export function spLoanOff(): void {
  if (!MSN.loan) return;
  swapOut(MSN.loan);
  forgetCar();
}

const patrolGears = (): Loan['o'] => (MSN_CFG.gearTune ? { gt: MSN_GT } : {});

export function msnLoanOn(): void {
  spLoanOn(MSN_CFG.car, patrolGears());
}

export const msnLoanOff = spLoanOff;

/** Draws with the patrol car in place of the player's own, which a level's payment has already given back. */
export function asPatrolCar(draw: () => void): void {
  swapIn(MSN_CFG.car, patrolGears());
  try {
    draw();
  } finally {
    if (MSN.loan) swapOut(MSN.loan);
  }
}

msnBuildSaveReal.define(function buildRealSave(build): SavedRecord {
  const { loan } = MSN;
  if (!loan || MSN.inBS) return build();
  MSN.inBS = 1;
  swapOut(loan);
  try {
    // A copy, since the save refers to records that the loan is about to empty again.
    return JSON.parse(JSON.stringify(build()));
  } finally {
    swapIn(loan.ode, loan.o);
    MSN.inBS = 0;
  }
});
