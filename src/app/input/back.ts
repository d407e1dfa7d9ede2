/** The phone's back button: each press closes one layer. */

import { gencEylem } from '../../online/youngPage';
import { navBack } from '../../shell/navigation';
import { PLAY_NET, shell } from '../../shell/state';
import { isOpening } from '../dispatch';
import { shownScreen } from '../screens';
import { BACK_ORDER, isOpen } from '../windows';

/** False hands the press back to the native shell, which then decides about leaving the app. */
export function zqBack(): boolean {
  gencEylem();
  PLAY_NET.pending = null;
  // The player has yet to see what would close.
  if (isOpening()) return true;
  for (const window of BACK_ORDER) {
    if (!isOpen(window)) continue;
    if (window.back?.()) return true;
    if (window.compulsory) return false;
  }
  if (shownScreen().back?.()) return true;
  if (shell.SCREEN === 'menu') return false;
  navBack();
  return true;
}
