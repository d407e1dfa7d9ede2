const values = new Map<string, unknown>();

/** A switch's global. Searching the window in every frame is slow, so the global is made to write into a map. */
export function switchValue(name: string): unknown {
  if (!values.has(name)) {
    values.set(name, Reflect.get(globalThis, name));
    Reflect.defineProperty(globalThis, name, {
      configurable: true,
      get: () => values.get(name),
      set: (value: unknown) => values.set(name, value),
    });
  }
  return values.get(name);
}

/** Global objects with which a test harness asks for variants of an effect. The game creates none of them. */

import { finite, isRecord } from '../core/json';

export function testSwitch(name: string): Record<string, unknown> | null {
  const value = switchValue(name);
  return isRecord(value) ? value : null;
}

/** The variant that a switch asks for; 0 without one. */
export const testVariant = (name: string): number => Math.max(0, Math.trunc(finite(testSwitch(name)?.i)));
