import { isRecord, parseJson, wholeFrom } from '../../core/json';
import { CAR_KEY_FORM } from '../../rules/carTables';
import { lsGet, lsSet } from '../../shell/storage';
import { type AccessoryChoices, AIRK } from '../state';

// Ride levels and horn choices. They are worth nothing, so they are stored unsigned.

const HORN_ID_MAX = 16;

/** Every car's ride level and horn, as they are stored. */
export const airkPref = () => ({ lvl: AIRK.lvl, horn: AIRK.hornSel });

/** Stores ride levels and horn choices. */
export function airkSave(): void {
  lsSet('zq_airk', JSON.stringify(airkPref()));
}

/** The choices for the cloud save ("kayıt"); nothing while there are none. */
export function airkKayit(): ReturnType<typeof airkPref> | undefined {
  return Object.keys(AIRK.lvl).length + Object.keys(AIRK.hornSel).length > 0 ? airkPref() : undefined;
}

const byCar = (stored: unknown): [string, unknown][] =>
  isRecord(stored) ? Object.entries(stored).filter(([car]) => CAR_KEY_FORM.test(car)) : [];

/** Takes ("al") what is valid of stored choices into `target`. */
export function airkPrefAl(target: AccessoryChoices, stored: unknown): void {
  if (!isRecord(stored)) return;
  for (const [car, value] of byCar(stored.lvl)) {
    const level = wholeFrom(value);
    if (level >= 0 && level <= 2) target.lvl[car] = level;
  }
  for (const [car, id] of byCar(stored.horn)) {
    if (typeof id === 'string' && id.length <= HORN_ID_MAX) target.hornSel[car] = id;
  }
}

export function loadAccessoryChoices(): void {
  const stored = parseJson(lsGet('zq_airk'));
  airkPrefAl(AIRK, isRecord(stored) ? stored : parseJson(lsGet('zq_airk_test_st')));
}
