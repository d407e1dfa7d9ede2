/** The way back from a run to the mission's screen. */

import { silenceEngine } from '../../audio/silence';
import { leaveModes } from '../../drive/mode';
import { navReset, resetTarget } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { GOREV } from '../state';

/** Leaves the mission that runs, and returns (dön) to the screen. */
export function gorevDon(): void {
  leaveModes();
  GOREV.donus = false;
  navReset('gorev');
  silenceEngine();
}

resetTarget.define(function backToMissions(wanted) {
  if (!GOREV.donus || shell.SCREEN !== 'game' || (wanted !== 'menu' && wanted !== 'levels')) return wanted;
  GOREV.donus = false;
  return 'gorev';
});
