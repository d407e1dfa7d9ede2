import { MPL } from '../drive/netRace';
import { onScreen } from '../shell/navigation';
import { mplCarShift } from './lobby/ownCars';
import { reenterRoom } from './lobby/saveWait';
import { mpHostOverLim } from './ratingLimit';

/** Whoever leafs through his cars enters the room again with the last one only. */
const PAUSE_MS = 700;

let RM_CARW: ReturnType<typeof setTimeout> | undefined;

/** Changes to the next car (1) or the one before (-1) without leaving the room. */
export function rmCarSwitch(step: number): void {
  if (!mplCarShift(step)) return;
  clearTimeout(RM_CARW);
  RM_CARW = setTimeout(() => {
    // An earlier change may still be on its way to the server, with the player outside the room for that long.
    if (onScreen('mproom') && MPL.lastCode && !mpHostOverLim()) reenterRoom();
  }, PAUSE_MS);
}
