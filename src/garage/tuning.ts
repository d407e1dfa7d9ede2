import { markUnsaved } from '../account/unsaved';
import { isRecord, wholeFrom } from '../core/json';
import { clamp } from '../core/math';
import { _T } from '../i18n/text';
import { isKnownCar } from '../rules/carTables';
import { getS, putS } from '../shell/storage';
import type { SignedKey } from '../shell/storedKeys';
import {
  FINAL_MAX,
  FINAL_MIN,
  FINAL_STEP,
  GEAR_MAX,
  GEAR_MIN,
  GEAR_STEP,
  GEAR7_MIN,
  MIX_MAX,
  MIX_MIN,
  PSI_MAX,
  PSI_MIN,
  WG_MAX,
  WG_MIN,
  WG_STEP,
} from '../vehicle/constants';
import { BODY, GT, type Tuning } from '../vehicle/fitted';
import { carGears, finalRaw, finalRefK, forwardGears } from '../vehicle/gears';
import { carMix, carPsi, carWg } from '../vehicle/setup';
import { type ForwardGear, STATC, UPG, vehicle } from '../vehicle/state';
import { LEVEL_KEYS, SLOT_KEYS } from './keys';
import { numbersOf } from './record';
import { GTP, type TuningSlot } from './state';

/** The names a memory slot can take: launch, top speed, mixed. */
export const GTP_NAMES = [_T('KALKIŞ'), _T('SON HIZ'), _T('KARMA')];
export const TUNING_SLOTS = 3;

const hundredths = (value: number): number => Math.round(value * 100) / 100;

export const longestRatio = (gear: string): number => (gear === '7' ? GEAR7_MIN : GEAR_MIN);

/** A copy with the fields in one fixed order and the unset ones left out, so that equal tunings have equal JSON. */
function copyTuning(source: { [Field in keyof Tuning]?: unknown } | undefined): Tuning {
  const copy: Tuning = { g: numbersOf(source?.g) };
  for (const field of ['f', 'b', 'p', 'm'] as const) {
    const value = source?.[field];
    if (typeof value === 'number') copy[field] = value;
  }
  return copy;
}

function readSlot(stored: unknown): TuningSlot | null {
  if (!isRecord(stored) || !isRecord(stored.s)) return null;
  return { n: clamp(wholeFrom(stored.n), 0, GTP_NAMES.length - 1), s: copyTuning(stored.s) };
}

function storedByCar(key: SignedKey): [string, unknown][] {
  const stored = getS(key);
  return isRecord(stored) ? Object.entries(stored).filter(([car]) => isKnownCar(car)) : [];
}

export function loadTuning(): void {
  for (const [car, tuning] of storedByCar('zq_gt')) {
    if (isRecord(tuning) && tuning.g) GT[car] = copyTuning(tuning);
  }
  for (const [car, slots] of storedByCar('zq_gtp')) {
    if (Array.isArray(slots)) GTP[car] = Array.from({ length: TUNING_SLOTS }, (_, i) => readSlot(slots[i]));
  }
}

/** Stores every car's tuning. */
export function saveGears(): void {
  putS('zq_gt', GT);
  markUnsaved();
}

/** Stores the tuning's memory slots. */
export function saveGtp(): void {
  putS('zq_gtp', GTP);
  markUnsaved();
}

/** The active car's tuning, made if it has none. */
export function ensureGT(): Tuning {
  const tuning = GT[vehicle.CAR] ?? { g: {}, f: finalRaw() };
  GT[vehicle.CAR] = tuning;
  return tuning;
}

/** True from the first adjustment until the reset. */
export function gearTuned(): boolean {
  const tuning = GT[vehicle.CAR];
  return tuning !== undefined && (tuning.f !== undefined || Object.keys(tuning.g).length > 0);
}

function commit(): void {
  STATC.key = null;
  saveGears();
}

/** Moves a ratio one step (`direction` is ±1), keeping it a step away from both its neighbours. */
export function gearAdjust(gear: ForwardGear, direction: number): void {
  const gears = forwardGears();
  const at = gears.indexOf(gear);
  if (at < 0) return;
  const ratios = carGears();
  const ratioAt = (index: number): number => ratios[gears[index]];
  const shortest = at > 0 ? Math.min(GEAR_MAX, ratioAt(at - 1) - GEAR_STEP) : GEAR_MAX;
  const longest = Math.max(longestRatio(gear), at < gears.length - 1 ? ratioAt(at + 1) + GEAR_STEP : 0);
  ensureGT().g[gear] = hundredths(Math.max(longest, Math.min(shortest, ratioAt(at) + direction * GEAR_STEP)));
  commit();
}

/** Moves the final drive one step; `direction` is ±1. */
export function finalAdjust(direction: number): void {
  const scale = finalRefK();
  ensureGT().f = hundredths(clamp(finalRaw() + direction * FINAL_STEP, FINAL_MIN * scale, FINAL_MAX * scale));
  commit();
}

/** Moves the wastegate one step; `direction` is ±1. */
export function wgAdjust(direction: number): void {
  ensureGT().b = hundredths(clamp(carWg() + direction * WG_STEP, WG_MIN, WG_MAX));
  commit();
}

/** Moves the tyre pressure one step; `direction` is ±1. */
export function psiAdjust(direction: number): void {
  ensureGT().p = clamp(carPsi() + direction, PSI_MIN, PSI_MAX);
  commit();
}

/** Moves the mixture one step; `direction` is ±1. */
export function mixAdjust(direction: number): void {
  ensureGT().m = clamp(carMix() + direction, MIX_MIN, MIX_MAX);
  commit();
}

/** Back to stock; the memory slots stay. */
export function gearReset(): void {
  delete GT[vehicle.CAR];
  commit();
}

/** A copy of the active car's tuning. */
export const gtpSnap = (): Tuning => copyTuning(GT[vehicle.CAR]);

export const tuningSlot = (slot: number): TuningSlot | null => GTP[vehicle.CAR]?.[slot] ?? null;

/** Remembers the active car's tuning in a slot, under one of `GTP_NAMES`. */
export function gtpSave(slot: number, name: number): void {
  const slots = GTP[vehicle.CAR] ?? [null, null, null];
  slots[slot] = { n: name, s: gtpSnap() };
  GTP[vehicle.CAR] = slots;
  saveGtp();
}

/** Gives the active car the tuning of a memory slot. */
export function gtpLoad(slot: number): void {
  const stored = tuningSlot(slot);
  if (!stored) return;
  GT[vehicle.CAR] = copyTuning(stored.s);
  commit();
}

/** The slot holds exactly the current settings. */
export function gtpActive(slot: number): boolean {
  const stored = tuningSlot(slot);
  return stored !== null && JSON.stringify(stored.s) === JSON.stringify(gtpSnap());
}

/** The number of modifications on the active car: upgrades, paint, body parts, and one for any tuning. */
export function modCount(): number {
  let count = gearTuned() ? 1 : 0;
  for (const key of LEVEL_KEYS) if (UPG[key] > 0) count++;
  for (const key of SLOT_KEYS) if (BODY[key].eq > 0) count++;
  return count;
}
