/** Tells a player from before car ownership from a new one. */

import { isRecord } from '../core/json';
import { CARS_OWN_VC } from '../garage/load';
import { getS, lsGet } from '../shell/storage';
import { oyunIziVar } from './hooks';

const valuesOf = (record: unknown): unknown[] => (isRecord(record) ? Object.values(record) : []);
const anyAboveZero = (record: unknown): boolean => valuesOf(record).some((value) => Number(value) > 0);

/**
 * One owned part proves nothing, so the list counts from its second entry: with `eq` at 0, `own:
 * [0]` is unused and `own: [0, 2]` is used.
 */
const slotWasUsed = (slot: unknown): boolean =>
  isRecord(slot) && (Number(slot.eq) > 0 || (Array.isArray(slot.own) && slot.own.length > 1));

const carWasTuned = (car: unknown): boolean =>
  isRecord(car) && (anyAboveZero(car.u) || anyAboveZero(car.o) || valuesOf(car.b).some(slotWasUsed));

oyunIziVar.define(function oyunIziVar(): boolean {
  // A readable build number decides alone. With none stored, `parseInt('')` gives NaN, and the
  // saved progress and garage are searched for traces of play instead.
  const lastBuild = Number.parseInt(lsGet('zq_lastvc') ?? '', 10);
  if (Number.isFinite(lastBuild)) return lastBuild < CARS_OWN_VC;
  return anyAboveZero(getS('zq_prog')) || valuesOf(getS('zq_gar')).some(carWasTuned);
});
