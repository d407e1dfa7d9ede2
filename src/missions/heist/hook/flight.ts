/** The thrown hooks on their way. What they look like is the drawing's. */

import { msn3Ev } from '../log';
import { msn3HookClick } from '../sound/cues';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Throw } from '../types';

/** A missed hook flies less far. */
export const MISS_FLIGHT = 0.8;

function lands(): void {
  if (MSN3.K) MSN3.K.lockFx = 0.8;
  msn3HookClick();
  msn3Ev('hook_land');
}

/** Where a hook is after another frame; null once it is back in the car. */
function fly(hook: Throw, dt: number): Throw | null {
  hook.t += dt;
  if (hook.st === 'fly' && hook.t >= C.throwT + C.flyT) return { st: 'stuck', t: 0 };
  if (hook.st === 'miss' && hook.t >= C.throwT + MISS_FLIGHT * C.flyT + C.missReelT) return null;
  return hook.st === 'snap' && hook.t >= C.missReelT ? null : hook;
}

export function flyHooks(dt: number): void {
  const { hk, hkB } = MSN3;
  if (hk) MSN3.hk = fly(hk, dt);
  if (hkB) MSN3.hkB = fly(hkB, dt);
  if (hk?.st === 'fly' && MSN3.hk?.st === 'stuck') lands();
}
