/** Checks for data that comes from outside: storage, network, bridges. */

type KeysOf<T> = T extends unknown ? keyof T : never;

/** What should be a T, or one of several: the names of its fields are known, and none of their values. */
export type Unchecked<T> = { [K in KeysOf<T>]: unknown };

/** `isRecord<T>` lets only the fields of a T be read. */
export function isRecord<T = Record<string, unknown>>(value: unknown): value is Unchecked<T> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The value of a JSON text, or null when it is no text or does not parse. */
export function parseJson(text: unknown): unknown {
  if (typeof text !== 'string') return null;
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** The record in a JSON text; an empty one when the text holds anything else. */
export function parseRecord(text: unknown): Record<string, unknown> {
  const value = parseJson(text);
  return isRecord(value) ? value : {};
}

/** The value if it is a finite number, else the fallback. */
export function finite(value: unknown, fallback = 0): number {
  return typeof value === 'number' && Number.isFinite(value) ? value : fallback;
}

/** A table's own entry: a foreign key such as "constructor" finds nothing. */
export function own<T>(table: Readonly<Record<string, T>>, key: unknown): T | undefined {
  return typeof key === 'string' && Object.hasOwn(table, key) ? table[key] : undefined;
}

export function isOneOf<T>(options: readonly T[], value: unknown): value is T {
  return options.some((option) => option === value);
}

/** The value if it is a record, else an empty one; `fieldsOf<T>` lets only the fields of a T be read. */
export function fieldsOf<T = Record<string, unknown>>(value: unknown): Unchecked<T>;
export function fieldsOf(value: unknown): Record<string, unknown> {
  return isRecord(value) ? value : {};
}

/** A record's entries, without the key that would set a prototype; none for anything else. */
export function entriesOf(value: unknown): [key: string, value: unknown][] {
  return Object.entries(fieldsOf(value)).filter(([key]) => key !== '__proto__');
}

/** The value if it is a list, else an empty one. */
export function listOf(value: unknown): unknown[] {
  return Array.isArray(value) ? value : [];
}

/** A finite number, also one written as text, else the fallback. `Number()` alone throws on some records. */
export function numberFrom(value: unknown, fallback = 0): number {
  return finite(typeof value === 'string' && value.trim() ? Number(value) : value, fallback);
}

/** The whole part of a finite number, also of one written as text; 0 for anything else. */
export function wholeFrom(value: unknown): number {
  return Math.trunc(numberFrom(value)) || 0;
}

/** The value if it is a text, else the fallback. */
export function textOf(value: unknown, fallback = ''): string {
  return typeof value === 'string' ? value : fallback;
}

/** Whether a value is a whole number above 0. */
export function isCount(value: unknown): value is number {
  return typeof value === 'number' && Number.isSafeInteger(value) && value > 0;
}

/** The texts in a list; none for anything else. */
export function textsOf(value: unknown): string[] {
  return listOf(value).filter((entry) => typeof entry === 'string');
}
