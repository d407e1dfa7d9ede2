import { ev } from '../account/events';
import { isRecord, numberFrom } from '../core/json';
import { BODY, GAR_ALL, type GarageRecord, type SlotEntry } from '../vehicle/fitted';
import { UPG } from '../vehicle/state';
import { LEVEL_KEYS, ownsCar, SLOT_KEYS } from './keys';
import { clampLevel, variantCount } from './levels';
import { CARS_OWN, garage, type LevelKey, UOWN, VIEW } from './state';

/** Air suspension is marked like a body slot whose variant 1 is owned. */
export const airEntry = (): SlotEntry => ({ eq: 1, own: [0, 1] });

/** Whether a garage's `air` entry says that the air suspension is owned. */
export function airkGarOwn(entry: unknown): boolean {
  return isRecord(entry) && Array.isArray(entry.own) && entry.own.some((variant) => numberFrom(variant) === 1);
}

/** Fitted and owned level of an upgrade in a stored record, in range and with owned never below fitted. */
export function storedLevels(record: GarageRecord | undefined, key: LevelKey): { fitted: number; owned: number } {
  const fitted = clampLevel(key, record?.u[key] ?? 0);
  return { fitted, owned: Math.max(fitted, clampLevel(key, record?.o?.[key] ?? fitted)) };
}

/** Copies the working sets into the loaded car's record. A lent car has none. */
export function garSnap(): void {
  if (!garage.GARCUR) return;
  const slots: GarageRecord['b'] = {};
  for (const key of SLOT_KEYS) slots[key] = { eq: BODY[key].eq, own: [...BODY[key].own] };
  if (airkGarOwn(GAR_ALL[garage.GARCUR]?.b.air)) slots.air = airEntry();
  GAR_ALL[garage.GARCUR] = { u: { ...UPG }, o: { ...UOWN }, b: slots };
}

/** Reports a car that was owned at launch and has lost its record ("kayıp izi": trace of a loss). */
function garKayipIz(car: string): void {
  garage.GAR_ACILIS ??= new Set(Object.keys(CARS_OWN).filter(ownsCar));
  if (garage.GAR_ACILIS.has(car) && ownsCar(car) && !GAR_ALL[car]) ev('gar_kayip');
}

/** Loads a car's record into the working sets; a car without one is stock. */
export function garApply(car: string): void {
  garage.GARCUR = car;
  const record = GAR_ALL[car];
  garKayipIz(car);
  for (const key of LEVEL_KEYS) {
    const { fitted, owned } = storedLevels(record, key);
    UPG[key] = fitted;
    UOWN[key] = owned;
  }
  for (const key of SLOT_KEYS) {
    const stored = record?.b[key];
    const count = variantCount(key);
    const own = (stored?.own ?? []).filter((variant) => Number.isInteger(variant) && variant >= 0 && variant < count);
    if (!own.includes(0)) own.push(0);
    const eq = stored && own.includes(stored.eq) ? stored.eq : 0;
    BODY[key] = { eq, own };
    VIEW[key] = eq;
  }
}

/** The stored record of a car that is not loaded, made or completed so that every level and slot is there. */
export function gemGarKaydi(car: string): Required<GarageRecord> {
  const { u = {}, o = {}, b = {} } = GAR_ALL[car] ?? {};
  for (const key of LEVEL_KEYS) {
    u[key] ??= 0;
    o[key] ??= u[key];
  }
  for (const key of SLOT_KEYS) b[key] ??= { eq: 0, own: [0] };
  const record = { u, o, b };
  GAR_ALL[car] = record;
  return record;
}

/** The members of a stored map that are numbers. */
export function numbersOf(stored: unknown): Record<string, number> {
  const entries = isRecord(stored) ? Object.entries(stored) : [];
  return Object.fromEntries(entries.filter((entry): entry is [string, number] => typeof entry[1] === 'number'));
}

export function readSlots(stored: unknown): GarageRecord['b'] {
  const slots: [string, SlotEntry][] = [];
  for (const [key, entry] of isRecord(stored) ? Object.entries(stored) : []) {
    if (!isRecord(entry)) continue;
    const own = Array.isArray(entry.own) ? entry.own.filter((variant) => typeof variant === 'number') : [0];
    const eq = typeof entry.eq === 'number' ? entry.eq : 0;
    slots.push([key, key === 'air' && airkGarOwn(entry) ? airEntry() : { eq, own }]);
  }
  return Object.fromEntries(slots);
}

/** Gives a stored record its proper shape. Ranges are checked when it is applied, so nothing of a newer build is cut. */
export function readRecord(stored: Record<string, unknown>): GarageRecord {
  const record: GarageRecord = { u: numbersOf(stored.u), b: readSlots(stored.b) };
  if (isRecord(stored.o)) record.o = numbersOf(stored.o);
  return record;
}
