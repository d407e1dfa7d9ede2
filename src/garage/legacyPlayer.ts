/** Tells a player from before car ownership from a new one. */

import { isRecord, numberFrom } from '../core/json';
import { getS, lsGet } from '../shell/storage';

/** The first app build that stored car ownership. */
export const CARS_OWN_VC = 305;

const valuesOf = (record: unknown): unknown[] => (isRecord(record) ? Object.values(record) : []);
const anyAboveZero = (record: unknown): boolean => valuesOf(record).some((value) => numberFrom(value) > 0);

const slotWasUsed = (slot: unknown): boolean =>
  isRecord(slot) && (numberFrom(slot.eq) > 0 || (Array.isArray(slot.own) && slot.own.length > 1));

const carWasTuned = (car: unknown): boolean =>
  isRecord(car) && (anyAboveZero(car.u) || anyAboveZero(car.o) || valuesOf(car.b).some(slotWasUsed));

/** Whether the device holds the traces ("iz") of a player from before car ownership. */
export function oyunIziVar(): boolean {
  const lastBuild = Number.parseInt(lsGet('zq_lastvc') ?? '', 10);
  if (Number.isFinite(lastBuild)) return lastBuild < CARS_OWN_VC;
  return anyAboveZero(getS('zq_prog')) || valuesOf(getS('zq_gar')).some(carWasTuned);
}
