/** Global objects with which a test harness asks for variants of an effect. The game creates none of them. */

import { career } from '../career/state';
import { finite, isRecord } from '../core/json';
import { ONB } from '../firstrun/state';
import { MPR } from '../multiplayer/state';
import { shell } from './state';

export function testSwitch(name: string): Record<string, unknown> | null {
  // Asking a window for a name that it lacks searches the document too, and this is asked in every frame.
  const value: unknown = Object.hasOwn(globalThis, name) && Reflect.get(globalThis, name);
  return isRecord(value) ? value : null;
}

/** The variant that a switch asks for; 0 without one. */
export const testVariant = (name: string): number => Math.max(0, Math.trunc(finite(testSwitch(name)?.i)));

/** The switches' buttons show in a plain free drive. */
export const inPlainFreeDrive = (): boolean => shell.SCREEN === 'game' && !MPR.on && !career.LEVEL && !ONB.on;
