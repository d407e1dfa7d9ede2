import { GOREV } from '../missions/state';
import { PLAY_NET } from '../online/state';
import { NAV, type Screen, shell } from './state';

const DEEPEST = 12;

// Every move also cancels a race start that still waits for the network.

export function navPush(screen: Screen): void {
  PLAY_NET.pending = null;
  if (shell.SCREEN === screen) return;
  if (NAV.push(shell.SCREEN) > DEEPEST) NAV.shift();
  shell.SCREEN = screen;
}

export function navBack(fallback: Screen = 'menu'): void {
  PLAY_NET.pending = null;
  shell.SCREEN = NAV.pop() ?? fallback;
}

/** Goes to a screen and forgets the way there. The race of a daily mission returns to the missions. */
export function navReset(screen: Screen = 'menu'): void {
  PLAY_NET.pending = null;
  NAV.length = 0;
  shell.BACK_ONAY_T = 0;
  const backToMissions = GOREV.donus && shell.SCREEN === 'game' && (screen === 'menu' || screen === 'levels');
  if (backToMissions) GOREV.donus = false;
  shell.SCREEN = backToMissions ? 'gorev' : screen;
}
