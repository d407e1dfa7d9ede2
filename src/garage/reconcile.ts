import { ev } from '../account/events';
import { garCekErtele } from '../account/hooks';
import { CLOUD, REVK } from '../account/state';
import { isRecord, numberFrom } from '../core/json';
import { CAR_KEY_FORM, isKnownCar } from '../rules/carTables';
import type { GarageAdditions } from '../rules/wire/saves';
import { shell } from '../shell/state';
import { BODY, GAR_ALL, type GarageRecord, type SlotEntry } from '../vehicle/fitted';
import { UPG } from '../vehicle/state';
import { airkOwned, airkSetOwn } from './air/ownership';
import { garHwKontrol } from './highWater';
import { LEVEL_KEYS, ownsCar, SLOT_KEYS } from './keys';
import { clampLevel, variantCount } from './levels';
import { airkGarOwn, readSlots } from './record';
import { saveUpg } from './saves';
import { CARS_OWN, type GarageAddition, garage, SOLD, UOWN } from './state';

// The server remembers each account's garage and gives back what a device has lost.
// It only ever adds ownership: what is fitted stays as the player left it.

const CARS_MAX = 64;
const VARIANTS_MAX = 32;

const isEmpty = ({ o, b }: GarageAddition): boolean => Object.keys(o).length + Object.keys(b).length === 0;
const recordOr = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});
const ascending = (a: number, b: number): number => a - b;

/** The entries of a list that name a variant of the slot other than stock. */
function boughtVariants(key: string, list: unknown): number[] {
  const count = variantCount(key);
  return Array.isArray(list) ? list.filter((entry) => Number.isInteger(entry) && entry > 0 && entry < count) : [];
}

/** The record shows nothing bought ("sahipsiz": ownerless); paint and air suspension don't count. */
export function garSahipsiz(record: unknown): boolean {
  const { o, b } = recordOr(record);
  const hasLevel = Object.entries(recordOr(o)).some(([key, level]) => key !== 'paint' && numberFrom(level) > 0);
  const hasVariant = Object.entries(readSlots(b)).some(([key, slot]) => key !== 'air' && slot?.own.some((v) => v > 0));
  return !hasLevel && !hasVariant;
}

function ownershipIn(record: Record<string, unknown>): GarageAddition {
  const addition: GarageAddition = { o: {}, b: {} };
  const levels = recordOr(record.o);
  for (const key of LEVEL_KEYS) {
    const level = levels[key];
    if (typeof level === 'number' && Number.isFinite(level) && level >= 1) addition.o[key] = clampLevel(key, level);
  }
  for (const key of SLOT_KEYS) {
    const own = boughtVariants(key, recordOr(recordOr(record.b)[key]).own);
    if (own.length > 0) addition.b[key] = { own };
  }
  return addition;
}

/** Returns how many of the variants were new. */
function addVariants(slot: SlotEntry, variants: readonly number[]): number {
  const known = new Set([0, ...slot.own]);
  const all = new Set([...known, ...variants]);
  slot.own = [...all].sort(ascending);
  return all.size - known.size;
}

function addOwnership(car: string, addition: GarageAddition): number {
  if (isEmpty(addition)) return 0;
  const { u, o, b }: Required<GarageRecord> =
    car === garage.GARCUR ? { u: UPG, o: UOWN, b: BODY } : { u: {}, o: {}, b: {}, ...GAR_ALL[car] };
  if (car !== garage.GARCUR) GAR_ALL[car] = { u, o, b };
  let changes = 0;
  for (const [key, level] of Object.entries(addition.o)) {
    if (Math.trunc(o[key] ?? u[key] ?? 0) >= level) continue;
    o[key] = level;
    changes++;
  }
  for (const [key, { own }] of Object.entries(addition.b)) {
    b[key] ??= { eq: 0, own: [0] };
    changes += addVariants(b[key], own);
  }
  return changes;
}

/**
 * Merges the ownership ("sahiplik") of a server garage into the local one and returns the number of changes.
 * Throws on a malformed garage, before anything has changed. Air suspension is only taken with `air`.
 */
export function garSahiplikIsle(serverGarage: unknown, options: { yalnizSahiplik: true; air?: boolean }): number {
  if (!isRecord(serverGarage)) throw new Error('garcek_bozuk');
  const plan = Object.entries(serverGarage)
    .filter(([car]) => isKnownCar(car) && ownsCar(car))
    .map(([car, record]) => {
      if (!isRecord(record)) throw new Error(`garcek_kayit_${car}`);
      return { car, addition: ownershipIn(record), air: options.air && airkGarOwn(recordOr(record.b).air) };
    });
  let changes = 0;
  for (const { car, addition, air } of plan) {
    changes += addOwnership(car, addition);
    if (air && !airkOwned(car) && airkSetOwn(car)) changes++;
  }
  if (changes > 0) saveUpg();
  return changes;
}

/** Owned, and neither sold nor taken back after a refund. */
function mayReceive(car: string): boolean {
  const revoked = Boolean(CLOUD.uid) && REVK.uid === CLOUD.uid && Object.values(REVK.ac).includes(car);
  return CAR_KEY_FORM.test(car) && isKnownCar(car) && ownsCar(car) && !revoked && !SOLD[car];
}

function validAddition(levels: Record<string, unknown>, slots: Record<string, unknown>): GarageAddition {
  const addition: GarageAddition = { o: {}, b: {} };
  for (const key of LEVEL_KEYS) {
    const level = levels[key];
    if (typeof level === 'number' && level >= 1 && level === clampLevel(key, level)) addition.o[key] = level;
  }
  for (const [key, list] of Object.entries(slots)) {
    if (!Array.isArray(list)) throw new Error('garek_own');
    if (list.length > VARIANTS_MAX) throw new Error('garek_own_boyut');
    const own = boughtVariants(key, list);
    if (own.length > 0) addition.b[key] = { own };
  }
  return addition;
}

/** Validates ("doğrula") the additions of a save reply. One malformed entry throws, and so rejects them all. */
export function garEkDogrula(field: unknown): Record<string, GarageAddition> {
  if (!isRecord(field)) throw new Error('garek_tip');
  if (Object.keys(field).length > CARS_MAX) throw new Error('garek_boyut');
  const additions: Record<string, GarageAddition> = {};
  for (const [car, entry] of Object.entries(field)) {
    if (!isRecord<GarageAdditions[string]>(entry)) throw new Error('garek_kayit');
    if (entry.o != null && !isRecord(entry.o)) throw new Error('garek_o');
    if (entry.b != null && !isRecord(entry.b)) throw new Error('garek_b');
    if (!mayReceive(car)) continue;
    const addition = validAddition(recordOr(entry.o), recordOr(entry.b));
    if (!isEmpty(addition)) additions[car] = addition;
  }
  return additions;
}

function enqueue(car: string, addition: GarageAddition): void {
  const uid = CLOUD.uid ?? '';
  if (garage.GAREK_BEK?.uid !== uid) garage.GAREK_BEK = { uid, g: {}, own: {} };
  const queue = garage.GAREK_BEK;
  // Another stamp means the car was sold and bought again: what waited was for the old one.
  const waiting = (queue.own[car] === CARS_OWN[car] && queue.g[car]) || { o: {}, b: {} };
  for (const [key, level] of Object.entries(addition.o)) waiting.o[key] = Math.max(level, waiting.o[key] ?? 0);
  for (const [key, { own }] of Object.entries(addition.b)) {
    waiting.b[key] = { own: [...new Set([...(waiting.b[key]?.own ?? []), ...own])] };
  }
  queue.g[car] = waiting;
  queue.own[car] = CARS_OWN[car];
}

/** Takes ("al") the additions of a save reply; returns the changes made now, 0 when they must wait or are dropped. */
export function garEkAl(field: unknown): number {
  if (field == null) return 0;
  let additions: [string, GarageAddition][];
  try {
    additions = Object.entries(garEkDogrula(field));
  } catch (error) {
    ev('garek_bozuk');
    console.warn('garek', error instanceof Error ? error.message : error);
    return 0;
  }
  if (additions.length === 0) return 0;
  for (const [car, addition] of additions) enqueue(car, addition);
  return garEkUygula();
}

/** Applies ("uygula") the waiting additions, unless a race, a room or a mission is under way. */
export function garEkUygula(): number {
  const queue = garage.GAREK_BEK;
  if (!queue) return 0;
  const isVoid = queue.uid !== (CLOUD.uid ?? '') || CLOUD.kilit || shell.SAVE_KILIT;
  if (!isVoid && garCekErtele()) return 0;
  garage.GAREK_BEK = null;
  if (isVoid) return 0;

  const due = Object.entries(queue.g).filter(([car]) => mayReceive(car) && queue.own[car] === CARS_OWN[car]);
  const changes = garSahiplikIsle(Object.fromEntries(due), { yalnizSahiplik: true });
  if (changes > 0) {
    ev('garek_ok');
    garHwKontrol(false);
  }
  return changes;
}
