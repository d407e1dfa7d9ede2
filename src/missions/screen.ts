/*
 * Gives the shell the daily missions' screen, and sends a race's exit to the menu or the levels
 * there instead.
 */
import { resetTarget } from '../shell/navigation';
import type { Screen } from '../shell/screen';
import { shell } from '../shell/state';
import { gorevBack, gorevCiz, gorevTap } from './hooks';
import { GOREV } from './state';

/** The daily missions. */
export const missionScreen: Screen = { draw: gorevCiz, tap: gorevTap, back: gorevBack };

resetTarget.define(function backToMissions(wanted) {
  if (!GOREV.donus || shell.SCREEN !== 'game' || (wanted !== 'menu' && wanted !== 'levels')) return wanted;
  // Cleared on use, so one race redirects one exit.
  GOREV.donus = false;
  return 'gorev';
});
