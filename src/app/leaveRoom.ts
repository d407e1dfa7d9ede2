import { peerAudioStopAll } from '../audio/opponents';
import { MPL, MPR, newRace } from '../drive/netRace';
import { GHOST, MP, PEER_VIS } from '../drive/racers';
import { mpBotClear } from '../multiplayer/bots/roster';
import { MATCHES } from '../multiplayer/matches';
import { mpPayout } from '../multiplayer/race/pay';
import { mpSeriesReset } from '../multiplayer/race/series';
import { hasRoom } from '../multiplayer/state';

/** Ends whatever networked or ghost race is on and leaves its room, so that the next drive starts clean. */
export function leaveRoom(): void {
  if (!MPR.on && !hasRoom() && !GHOST.on) return;
  mpPayout();
  Object.assign(MPR, newRace());
  GHOST.on = false;
  delete MP.peers.ghost;
  delete PEER_VIS.ghost;
  MP.leave();
  MP.cancelMatch();
  mpBotClear();
  mpSeriesReset();
  MPL.players.length = 0;
  MPL.host = MPL.lastCode = MPL.lastPw = '';
  for (const match of MATCHES) match.roomLeft?.();
  peerAudioStopAll();
}
