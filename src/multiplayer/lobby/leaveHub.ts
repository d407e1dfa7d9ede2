import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { navReset } from '../../shell/navigation';
import { leaveQueue } from '../matches';

/** Stops searching for an opponent and returns to the menu. */
export function mpHubExit(): void {
  leaveQueue();
  MPL.err = '';
  navReset('menu');
}

/** The back button beside the lobby: to the menu, unless the player is in a room. */
export function backOutOfHub(): boolean {
  if (MP.active) return false;
  mpHubExit();
  return true;
}
