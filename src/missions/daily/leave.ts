/** The way back from a run to the mission's screen. */

import { silenceEngine } from '../../audio/silence';
import { guard } from '../../core/guard';
import { navReset, resetTarget } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { msn3Leave, msnLeave } from '../hooks';
import { GOREV } from '../state';

/** Leaves the mission that runs, and returns (dön) to the screen. */
export function gorevDon(): void {
  guard(msnLeave);
  guard(msn3Leave);
  GOREV.donus = false;
  navReset('gorev');
  silenceEngine();
}

resetTarget.define(function backToMissions(wanted) {
  if (!GOREV.donus || shell.SCREEN !== 'game' || (wanted !== 'menu' && wanted !== 'levels')) return wanted;
  GOREV.donus = false;
  return 'gorev';
});
