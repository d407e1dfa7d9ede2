import { NOTE, ONLINE } from '../account/inbox';
import { ML } from '../drive/loading';
import { MPL, MPR } from '../drive/netRace';
import { go } from '../shell/navigation';
import { entryLost } from './matches';

/** Clears what lies over the lobby: the inbox, its pop-up and the list of players. */
export function clearLobbyView(): void {
  Object.assign(NOTE, { on: false, view: null, pop: null });
  ONLINE.on = false;
}

/** Announces a refused ("ret") join in the lobby. */
export function mpRetDuyur(text: string): void {
  Object.assign(MPL, { err: text, joinRejected: true });
  entryLost();
  clearLobbyView();
  if (!MPR.on && !ML.lig5) go('mplobby');
}
