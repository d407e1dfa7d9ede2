import { _L } from '../i18n/text';
import { GOREV } from '../missions/state';
import { PLAY_NET } from '../online/state';
import { NAV, type Screen, shell } from './state';
import { gpgNote } from './toast';

const DEEPEST = 12;

/** A screen, or a window that opens over one. */
export type Place = Screen | 'inbox' | 'signin' | 'feedback' | 'rating' | 'whatsnew';

/** What nobody draws yet. A room takes out its line when it moves in. */
export const STILL_TO_COME = new Set<Place>([
  'account',
  'daily',
  'feedback',
  'friends',
  'ghost',
  'gorev',
  'inbox',
  'invite',
  'mpcard',
  'mplb',
  'mplobby',
  'mproom',
  'noads',
  'rating',
  'signin',
  'whatsnew',
]);

/** Whether the player may go there; if not, a notice says that it is coming. */
export function mayOpen(place: Place): boolean {
  if (!STILL_TO_COME.has(place)) return true;
  gpgNote(_L('Bu özellik yakında'), '#ffd166');
  return false;
}

// Every move also cancels a race start that still waits for the network.

export function navPush(screen: Screen): void {
  PLAY_NET.pending = null;
  if (shell.SCREEN === screen || !mayOpen(screen)) return;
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

export const onScreen = (...screens: Screen[]): boolean => screens.includes(shell.SCREEN);
