/** Tells a multiplayer room that the player's rating has changed. */

import { cloudPush } from '../account/hooks';
import { CLOUD } from '../account/state';
import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { MP } from '../drive/racers';

/** Least time between two notices that aren't forced, ms. */
const PAUSE = 1200;

/** Wall time of the last notice ("bildirim"), and whether a deferred one waits ("bekliyor"). */
let ZQR_BILD_T = 0;
let ZQR_BILD_BEK = false;

/** Runs after the next upload. Others wait in the same slot, and go first. */
function afterUpload(action: () => void): void {
  const earlier = CLOUD.after;
  CLOUD.after =
    earlier && earlier !== action
      ? () => {
          guard(earlier);
          action();
        }
      : action;
}

function askServer(): void {
  MP.send({ t: 'zqr' });
}

function announceNow(): void {
  mpZqrBildir(true);
}

function announceAfterPause(): void {
  ZQR_BILD_BEK = false;
  announceNow();
}

/** The server rates the saved garage, so the save has to get there first; one in flight may still hold the old. */
function announce(): void {
  if (CLOUD.busy) {
    afterUpload(announceNow);
  } else if (CLOUD.dirty) {
    afterUpload(askServer);
    cloudPush();
  } else {
    askServer();
  }
}

/** Asks the room's server to rate the player anew; `force` skips the pause between notices. */
export function mpZqrBildir(force = false): void {
  if (!MP.active) return;
  const waited = wallNow() - ZQR_BILD_T;
  if (force || waited >= PAUSE) {
    ZQR_BILD_T = wallNow();
    guard(announce);
  } else if (!ZQR_BILD_BEK) {
    ZQR_BILD_BEK = true;
    setTimeout(announceAfterPause, PAUSE - waited + 50);
  }
}
