import { oyunSimdi } from '../account/serverDay';
import { MPL } from '../drive/netRace';
import { MP } from '../drive/racers';
import { _L } from '../i18n/text';
import { go } from '../shell/navigation';
import { leaveQueue } from './matches';
import { clearLobbyView, mpRetDuyur } from './refusal';

/** Goes to the lobby and joins the room of an invitation, unless that has run out at the server's time `until`. */
export function mpInviteJoin(room: string, pw: string, until: number): void {
  clearLobbyView();
  Object.assign(MPL, { entry: '', err: '', showRooms: false, showCreate: false, showPrize: false });
  go('mplobby');
  if (until && until <= oyunSimdi()) {
    mpRetDuyur(_L('Davet artık geçerli değil — yeni bir davet iste.'));
    return;
  }
  leaveQueue();
  MPL.joinRejected = false;
  // A room that is gone is not to be opened anew.
  MP.join(room, pw, '', null, false);
  if (!MPL.joinRejected) MPL.err = _L('Bağlanıyor…');
}
