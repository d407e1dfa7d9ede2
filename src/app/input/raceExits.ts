/** The ways out of a race. */

import { silenceEngine } from '../../audio/silence';
import { clearLevel } from '../../career/state';
import { _L } from '../../i18n/text';
import { prizeForfeit } from '../../league/hooks';
import { PRIZE } from '../../league/state';
import { MPR } from '../../multiplayer/state';
import { showMsg } from '../../shell/message';
import { navReset } from '../../shell/navigation';
import { leaveRoom } from '../leaveRoom';

const FORFEIT_SECONDS = 4;

/** In a running prize race leaving costs the stake, so it takes two presses. True in such a race. */
export function askToForfeit(): boolean {
  if (!MPR.on || !MPR.prize || !MPR.green || MPR.fin !== null || MPR.over) return false;
  if (PRIZE.confirmT > 0) prizeForfeit();
  else {
    PRIZE.confirmT = FORFEIT_SECONDS;
    showMsg(_L("⚠ Çıkarsan yenilmiş sayılırsın. Onaylamak için 4 sn içinde tekrar MENÜ'ye bas."), '#ff6b6b', 3);
  }
  return true;
}

/** The menu button and Escape. */
export function quitToMenu(): void {
  if (askToForfeit()) return;
  leaveRoom();
  clearLevel();
  navReset('menu');
  silenceEngine();
}
