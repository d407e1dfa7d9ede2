/** How near the police are, and how many should be there. */

import { trfPos } from '../../../drive/traffic';
import { msn3DorseRear } from '../geometry';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';

/** Police cars from the start on. */
const FIRST = 2;

/** Metres from the load's rear back to the foremost police car's nose, wrecks included. */
export function msn3PolGap(): number {
  let gap = 1e9;
  for (const { tr } of MSN3.cops) gap = Math.min(gap, msn3DorseRear() - trfPos(tr) - C.carLen);
  return gap;
}

/** The farther the escape, the more. */
export function msn3CopTarget(): number {
  let cars = FIRST;
  if (MSN3.ph === 'pull') for (const [from, count] of C.copWaves) if (MSN3.prog >= from) cars = Math.max(cars, count);
  return Math.min(cars, C.copMax);
}
