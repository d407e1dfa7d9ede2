import { ADBEK, ADS } from '../../account/ads';
import { monoNow } from '../../core/clock';
import { ML } from '../../drive/loading';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { PRIZE } from '../../league/state';

/** A repair ad that has been on for longer will not come back. */
const STALE_MS = 90_000;

/** Whether an ad for the engine's repair is loading or playing ("sürüyor"). */
export function mpFixAdSuruyor(): boolean {
  if (ADBEK.on && ADBEK.tag === 'fix') return true;
  return ADS.busy && ADS.tag === 'fix' && monoNow() - ADS.t0 < STALE_MS;
}

/** Whether the player is in a room in which no race runs, loads or is about to start. */
export const roomIsQuiet = (): boolean => MP.active && !MPR.on && !ML.on && !ML.lig5 && !MPL.pendStart;

/** A room of the prize race has rules of its own. */
export const inPrizeRoom = (): boolean => PRIZE.active && MP.active;
