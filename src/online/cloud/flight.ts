/** The one request that may be in flight: a registration, a recovery or a push. */

import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { shell } from '../../shell/state';

/** After so long it counts as hung, and the next may leave: at once if the clock has been set back meanwhile. */
const HUNG_AFTER_MS = 20_000;

export function takeOff(): void {
  CLOUD.busy = true;
  CLOUD.busyT = wallNow();
}

export function releaseHung(): void {
  if (Math.abs(wallNow() - CLOUD.busyT) > HUNG_AFTER_MS) CLOUD.busy = false;
}

/** The stored profile has been replaced or deleted, and the game only waits for its restart. */
export const profileLocked = (): boolean => CLOUD.kilit || shell.SAVE_KILIT === 1;

/** From now on nothing of the profile in memory is pushed or stored. */
export function lockProfile(): void {
  CLOUD.kilit = true;
  CLOUD.dirty = false;
  shell.SAVE_KILIT = 1;
}
