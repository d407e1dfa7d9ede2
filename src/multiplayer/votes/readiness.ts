/** Who in the room is ready to race. */

import { hazirCan } from '../../audio/sfx/chimes';
import { vib } from '../../audio/sfx/haptics';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost, mpRealPlayers } from '../../drive/seats';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { mpVoteReset } from './limit';

/** The host has been told that everybody is ready ("hazır"). */
let MP_HAZIR_UYARI = false;

/** Before each race: nobody is ready for the next one yet, and no vote runs. */
export function mpRdyReset(): void {
  for (const player of MPL.players) player.rdy = 0;
  MP_HAZIR_UYARI = false;
  mpVoteReset();
}

/** Rings once all guests are ready. */
export function mpHerkesHazir(): void {
  const guests = mpRealPlayers().filter(({ uid }) => uid !== MP.you);
  const allReady = MP.active && mpIsHost() && !MPR.on && guests.length > 0 && guests.every(({ rdy }) => rdy);
  if (allReady && !MP_HAZIR_UYARI) {
    hazirCan();
    vib([70, 60, 70]);
    showMsg(_L('✓ HERKES HAZIR'), TONE.go, 2.2);
    // It may still say that nobody is.
    MPL.err = '';
  }
  MP_HAZIR_UYARI = allReady;
}
