import { ev } from '../account/events';
import { CLOUD } from '../account/state';
import { isRecord, numberFrom } from '../core/json';
import { isKnownCar } from '../rules/carTables';
import { shell } from '../shell/state';
import { getS, putS } from '../shell/storage';
import { BODY, GAR_ALL, type GarageRecord } from '../vehicle/fitted';
import { UPG } from '../vehicle/state';
import { LEVEL_KEYS, ownsCar } from './keys';
import { CARS_OWN, garage, UOWN } from './state';

// Ownership never shrinks in play. The most that each car ever had is kept, so that a loss can be reported.

/** The sum of a car's owned levels, and the number of its owned variants. */
type Ownership = [levels: number, variants: number];

/** How much ("değer": value) of a car is owned; paint, air suspension and the withdrawn shell don't count. */
export function garHwDeger(car: string): Ownership {
  const record: GarageRecord | undefined = car === garage.GARCUR ? { u: UPG, o: UOWN, b: BODY } : GAR_ALL[car];
  if (!record) return [0, 0];
  let levels = 0;
  let variants = 0;
  for (const key of LEVEL_KEYS) {
    if (key !== 'paint') levels += Math.trunc(Math.max(0, record.o?.[key] ?? 0, record.u[key] ?? 0));
  }
  for (const [key, slot] of Object.entries(record.b)) {
    if (key !== 'air' && key !== 'shell') variants += new Set(slot?.own.filter((variant) => variant > 0)).size;
  }
  return [levels, variants];
}

/** A damaged mark is no reason to report tampering. */
function readMark(): unknown {
  const tampered = shell.TAMPER;
  const stored = getS('zq_garhw');
  shell.TAMPER = tampered;
  return stored;
}

/** Raises the mark. Only the first check of a launch reports a drop, and lowers the mark to what is left. */
export function garHwKontrol(first: boolean): void {
  const uid = CLOUD.uid ?? '';
  const stored = readMark();
  const before = isRecord(stored) && stored.uid === uid && isRecord(stored.c) ? stored.c : {};
  const cars: Record<string, Ownership> = {};
  let dropped = false;
  for (const car of Object.keys(CARS_OWN)) {
    if (!ownsCar(car) || !isKnownCar(car)) continue;
    const [levels, variants] = garHwDeger(car);
    const pair = before[car];
    const [mostLevels = 0, mostVariants = 0] = Array.isArray(pair) ? pair.map((count) => numberFrom(count)) : [];
    const lost = first && (levels < mostLevels || variants < mostVariants);
    dropped ||= lost;
    cars[car] = lost ? [levels, variants] : [Math.max(levels, mostLevels), Math.max(variants, mostVariants)];
  }
  if (dropped) ev('gar_dustu');
  const mark = { uid, c: cars };
  if (JSON.stringify(mark) !== JSON.stringify(stored)) putS('zq_garhw', mark);
}
