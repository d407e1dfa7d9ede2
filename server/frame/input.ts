/** Nothing from outside reaches a service but through here. */

import type { Static, TSchema } from '@sinclair/typebox';
import { TypeCompiler } from '@sinclair/typebox/compiler';
import { Refusal } from './refusal';

const DEEPEST = 12;
/** No record or list of the game has so many entries, nor a record that lies deeper. Thousands would keep all others waiting. */
const MOST_ENTRIES = 400;
const DEEP = { from: 4, entries: 32 };
const utf8 = new TextDecoder('utf-8', { fatal: true });

/** PostgreSQL stores no NUL. */
const isSoundText = (text: string): boolean => !text.includes('\0');

function isSound(value: unknown, depth: number): boolean {
  if (typeof value === 'string') return isSoundText(value);
  if (typeof value === 'number') return Number.isFinite(value);
  if (typeof value !== 'object' || value === null) return true;
  if (depth === DEEPEST) return false;
  if (Array.isArray(value)) return value.length <= MOST_ENTRIES && value.every((entry) => isSound(entry, depth + 1));
  let room = depth < DEEP.from ? MOST_ENTRIES : DEEP.entries;
  for (const key in value) {
    if (--room < 0 || key === '__proto__' || !isSoundText(key) || !isSound(Reflect.get(value, key), depth + 1))
      return false;
  }
  return true;
}

const bad = (at: string): Refusal => new Refusal(400, 'bad', { at });

export function utf8Of(bytes: Uint8Array): string {
  try {
    return utf8.decode(bytes);
  } catch {
    throw bad('encoding');
  }
}

export function jsonOf(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw bad('json');
  }
}

/** A function that hands a value back with the schema's type, or refuses it. */
export function checkerOf<S extends TSchema>(schema: S): (value: unknown) => Static<S> {
  const compiled = TypeCompiler.Compile(schema);
  return (value) => {
    if (!isSound(value, 0)) throw bad('value');
    if (compiled.Check(value)) return value;
    throw bad(compiled.Errors(value).First()?.path.slice(0, 80) || '/');
  };
}
