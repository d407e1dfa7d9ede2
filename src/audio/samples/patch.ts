import { isRecord } from '../../core/json';

/** Changes to a profile. In a list, null keeps what is there. */
export interface Patch {
  readonly [field: string]: number | readonly (number | null)[] | Patch;
}

function patchedField(value: unknown, change: Patch[string]): unknown {
  if (typeof change === 'number') return change;
  if (isList(change)) {
    if (!Array.isArray(value)) return value;
    return Array.from({ length: Math.max(value.length, change.length) }, (_, i) => change[i] ?? value[i]);
  }
  return isRecord(value) ? profYama(value, change) : value;
}

const isList = (change: Patch[string]): change is readonly (number | null)[] => Array.isArray(change);

/** A patched (yama) copy. A list or a record that the original lacks stays out. */
export function profYama<T extends object>(original: T, patch: Patch): T {
  const copy = { ...original };
  for (const [field, change] of Object.entries(patch)) {
    const value = patchedField(Reflect.get(original, field), change);
    if (value !== undefined) Reflect.set(copy, field, value);
  }
  return copy;
}
