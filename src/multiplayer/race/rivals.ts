/** Where the others are, seen from the player's car. */

import { dragBeep } from '../../audio/sfx/chimes';
import { isOutOfSight, peerPos } from '../../drive/extrapolation';
import { LNS } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import { MP, type Peer } from '../../drive/racers';
import { isRival } from '../../drive/standing';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { peerLane } from '../../physics/lanes/peerContact';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';

/** Cars side by side, m: neither is ahead. */
const SIDE_BY_SIDE = 3;

/** Metres to a rival who drives ahead in the player's lane; 0 to anybody else. */
export function gapInLane(uid: string, peer: Peer): number {
  if (!isRival(uid) || (LNS.on && peerLane(peer) !== S.lane)) return 0;
  return Math.max(0, peerPos(peer) - S.dist);
}

/** Tells the player whom he passes, and who passes him. */
export function overtakingStep(): void {
  for (const uid in MP.peers) {
    const peer = MP.peers[uid];
    if (!isRival(uid) || isOutOfSight(peer)) continue;
    const ahead = peerPos(peer) - S.dist;
    if (Math.abs(ahead) <= SIDE_BY_SIDE) continue;
    const place = ahead < 0 ? 1 : -1;
    if (MPR.ovr[uid] === -place) {
      if (place > 0) showMsg(`🏁 ${mpName(uid)}${_L(' GEÇİLDİ!')}`, TONE.go, 1.6);
      else showMsg(`⚠ ${mpName(uid)}${_L(' SENİ GEÇTİ!')}`, TONE.warn, 1.8);
      dragBeep();
    }
    MPR.ovr[uid] = place;
  }
}
