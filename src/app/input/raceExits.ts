/** The ways out of a race. */

import { silenceEngine } from '../../audio/silence';
import { wallNow } from '../../core/clock';
import { clearLevel, levelOver } from '../../drive/level';
import { ML } from '../../drive/loading';
import { modeHas, ofMode } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { prizeForfeit } from '../../league/prizes/race';
import { PRIZE } from '../../league/state';
import { anyMatch } from '../../multiplayer/matches';
import { mpBackToLobby } from '../../multiplayer/race/exit';
import { lvKaldigiYer } from '../../screens/career/navigation';
import { navReset, nextPressLeaves } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { showMsg } from '../../vehicle/message';
import { leaveRoom } from '../leaveRoom';

const FORFEIT_SECONDS = 4;

/** In a running prize race leaving costs the stake, so it takes two presses. True in such a race. */
function askToForfeit(): boolean {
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
  // A match that the server settles has its own way out.
  if (askToForfeit() || (MPR.on && anyMatch('leaves'))) return;
  leaveRoom();
  clearLevel();
  navReset('menu');
  silenceEngine();
}

/** The phone's back button, which leaves a running drive only at the second press. */
export function backInRace(): void {
  if (askToForfeit()) return;
  if (MPR.on) {
    mpBackToLobby();
    return;
  }
  const inCareer = Boolean(ofMode('level')?.());
  // A mission's card hides the message line. In the career its end is followed by the level's card, which comes later.
  const showsCard = inCareer ? levelOver() : modeHas('showsResult');
  if (!nextPressLeaves() && !showsCard) {
    shell.BACK_ONAY_T = wallNow();
    // The loading screen covers the message line, and says so itself.
    if (!ML.on) showMsg(_L('Menüye dönmek için tekrar geri'), '#ffd166', 2);
    return;
  }
  if (inCareer) {
    clearLevel();
    lvKaldigiYer();
  }
  navReset(inCareer ? 'levels' : 'menu');
  silenceEngine();
}
