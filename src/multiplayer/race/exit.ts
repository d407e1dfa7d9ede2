/** The way out of the race view. */

import { resetRun } from '../../career/run/reset';
import { MPL, MPR, newRace } from '../../drive/netRace';
import { GHOST, MP, PEER_VIS } from '../../drive/racers';
import { mpOdaBildir } from '../../garage/hooks';
import { go } from '../../shell/navigation';
import { removeBotsFromGuests } from '../bots/roster';
import { ghlbCarDefault } from '../ghosts/board';
import { GHOST_UID } from '../ghosts/replay';
import { anyMatch } from '../matches';
import { hasRoom } from '../state';
import { mpPayout } from './pay';

/** Ends a race against a recorded run. */
export function endGhostRace(): void {
  GHOST.on = false;
  delete MP.peers[GHOST_UID];
  delete PEER_VIS[GHOST_UID];
  if (MP.active) return;
  MPL.players = [];
  MPL.host = '';
}

/** Ends the race view and returns to where the race came from. Whoever has finished is paid all the same. */
export function mpBackToLobby(): void {
  if (anyMatch('leaves')) return;
  mpPayout();
  Object.assign(MPR, newRace());
  resetRun();
  if (GHOST.on) {
    endGhostRace();
    ghlbCarDefault();
    go('ghost');
    return;
  }
  if (MP.active) MPL.odaBittiKod = MP.code;
  removeBotsFromGuests();
  go(hasRoom() ? 'mproom' : 'mplobby');
  // Whoever still drives need not wait for him.
  mpOdaBildir(true);
}
