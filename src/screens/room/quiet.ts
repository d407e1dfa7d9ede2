import { ADBEK, ADS, adInFlight } from '../../account/ads';
import { ML } from '../../drive/loading';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { PRIZE } from '../../league/state';

/** Whether an ad for the engine's repair is loading or playing ("sürüyor"). */
export function mpFixAdSuruyor(): boolean {
  return adInFlight() && (ADBEK.on ? ADBEK.tag : ADS.tag) === 'fix';
}

/** Whether the player is in a room in which no race runs, loads or is about to start. */
export const roomIsQuiet = (): boolean => MP.active && !MPR.on && !ML.on && !ML.lig5 && !MPL.pendStart;

/** A room of the prize race has rules of its own. */
export const inPrizeRoom = (): boolean => PRIZE.active && MP.active;
