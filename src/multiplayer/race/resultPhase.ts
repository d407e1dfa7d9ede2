/** What can be done once the player's own race is over. */

import { peerAudioStopAll } from '../../audio/opponents';
import { silenceEngine } from '../../audio/silence';
import { modeHas } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { GHOST } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { navReset } from '../../shell/navigation';
import { showMsg } from '../../vehicle/message';
import { mpGhostGo, mpGhostStart } from '../ghosts/start';
import { anyMatch, leaveQueue } from '../matches';
import { mpRoomLeave } from '../room/leave';
import { hasRoom, REM, REM_BEKLE } from '../state';
import { remOyVer, remSayac } from '../votes/rematch';
import { endGhostRace, mpBackToLobby } from './exit';

/** The player has finished a networked race or is eliminated. */
export const mpSonucFaz = (): boolean => MPR.on && (MPR.fin !== null || MPR.elim > 0);

/** Whether the finished board may be left for the lobby. */
export const mpLobiHazir = (): boolean => REM.t >= REM_BEKLE;

/** Whether the result may not be left yet. */
export const mpMenuKilit = (): boolean => mpSonucFaz() && (modeHas('held') || (MPR.over && !mpLobiHazir()));

/** Votes for a rematch; a ghost needs no asking. */
export function mpRematchTap(): void {
  if (GHOST.on) {
    if (GHOST.data) mpGhostStart(GHOST.data);
    else void mpGhostGo();
    return;
  }
  remOyVer('rem');
  if (REM.kilit) return;
  showMsg(`${_L('Rövanş oyun verildi ✓ · ')}${remSayac()}${_L(' — rakip onayı bekleniyor')}`, TONE.success, 2.2);
}

/** Goes from the result to the lobby, and takes everybody along. */
export function mpLobiTap(): void {
  if (!GHOST.on && !anyMatch('settles')) remOyVer('lobi');
  if (MPR.on) mpBackToLobby();
}

/** Leaves the result, and the room, by the menu button. */
export function mpSonucMenuCik(): void {
  if (!mpSonucFaz() || mpMenuKilit()) return;
  const arranged = anyMatch('settles');
  if (MPR.over) mpLobiTap();
  else mpBackToLobby();
  // A match has its own way back.
  if (arranged) return;
  if (hasRoom()) mpRoomLeave();
  leaveQueue();
  if (GHOST.on) endGhostRace();
  peerAudioStopAll();
  navReset('menu');
  silenceEngine();
}
