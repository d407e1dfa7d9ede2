/** Everything that can lie over a screen, and in which order. */

import { saveWaitWindow } from '../account/saveWait';
import { softwareDrawingWindow } from '../graphics/gpuProbe';
import {
  crewInGarageWindow,
  crewInLobbyWindow,
  leagueCallWindow,
  leagueEndWindow,
  leagueLoadingWindow,
  leagueRulesWindow,
  prizeEndWindow,
} from '../league/windows';
import { gateWindow } from '../online/gates/window';
import { inboxWindow } from '../online/inbox/window';
import { newCarsWindow } from '../online/notices/newCars';
import { ratingWindow } from '../online/notices/rating';
import { softGateWindow } from '../online/notices/softUpdate';
import { swapNoticeWindow } from '../online/notices/swappedControls';
import { updateNoticeWindow } from '../online/notices/updateReady';
import { whatsNewWindow } from '../online/notices/whatsNew';
import { roomInvitationWindow } from '../online/presence/invitation';
import { playersOnlineWindow } from '../online/presence/playersPanel';
import { giftWindow } from '../online/rewards/giftBox';
import { lostAccountWindow } from '../online/signin/lostAccount';
import { signInWindow, takeOverWindow } from '../online/signin/windows';
import { deletionWindow } from '../profile/account/deletionWindow';
import { transferWindow } from '../profile/account/transferWindow';
import { consentWindow } from '../profile/consent/overlay';
import { namePromptWindow } from '../profile/namePrompt';
import { matchInvitationWindow } from '../screens/friends/banner';
import { skinEffectsWindow } from '../screens/garage/effectsWindow';
import { hornPickerWindow } from '../screens/garage/hornPicker';
import { lateRewardWindow } from '../screens/league/lateReward';
import { damageWarningWindow, matchQuestionWindow, opponentSearchWindow } from '../screens/league/search/windows';
import {
  crewOnMenuWindow,
  graphicsAdviceWindow,
  mentorWindow,
  noRoomWindow,
  preparingWindow,
} from '../screens/menu/windows';
import { loadingWindow } from '../screens/raceLoading/screen';
import { roomBoxesWindow } from '../screens/room/screen';
import type { Window } from '../shell/screen';
import { ACILIS_YUK, shell } from '../shell/state';
import { toastWindow } from '../shell/toast';
import { textEntryWindow } from '../shell/widgets/textEntry';
import { adWaitWindow } from '../shop/ads/wait';
import { purchaseWindow } from '../shop/buy/dialog';
import { saleWindow } from '../shop/selling/dialog';

/** Topmost first: input goes down this list, steps and drawing go up it. */
export const WINDOWS: readonly Window[] = [
  // The barriers.
  textEntryWindow,
  consentWindow,
  gateWindow,
  namePromptWindow,
  adWaitWindow,
  saveWaitWindow,
  leagueEndWindow,
  prizeEndWindow,

  // Over any screen.
  toastWindow,
  lateRewardWindow,
  leagueLoadingWindow,
  loadingWindow,
  damageWarningWindow,
  matchQuestionWindow,
  opponentSearchWindow,
  roomInvitationWindow,

  // Mostly over the screens of online play.
  playersOnlineWindow,
  crewInGarageWindow,
  leagueCallWindow,
  roomBoxesWindow,
  crewInLobbyWindow,
  leagueRulesWindow,

  // Over the menu. Of the notices that come once, the lowest is checked first.
  softGateWindow,
  ratingWindow,
  inboxWindow,
  softwareDrawingWindow,
  newCarsWindow,
  updateNoticeWindow,
  swapNoticeWindow,
  graphicsAdviceWindow,
  whatsNewWindow,
  mentorWindow,
  preparingWindow,
  noRoomWindow,
  giftWindow,
  crewOnMenuWindow,
  lostAccountWindow,
  takeOverWindow,
  signInWindow,
  matchInvitationWindow,

  // Over the account, the car shop and the garage.
  deletionWindow,
  transferWindow,
  saleWindow,
  purchaseWindow,
  skinEffectsWindow,
  hornPickerWindow,
];

/** The back button has an order of its own for these, and comes to all others after them. */
const BACK_FIRST: readonly Window[] = [
  consentWindow,
  damageWarningWindow,
  adWaitWindow,
  gateWindow,
  saveWaitWindow,
  softGateWindow,
  hornPickerWindow,
  leagueLoadingWindow,
  leagueEndWindow,
  prizeEndWindow,
  opponentSearchWindow,
  leagueRulesWindow,
  inboxWindow,
  roomInvitationWindow,
  textEntryWindow,
  deletionWindow,
  takeOverWindow,
];

export const BACK_ORDER = [...new Set([...BACK_FIRST, ...WINDOWS])];
export const BOTTOM_UP = WINDOWS.toReversed();

/** Whether a window can lie over the screen on show. */
export const belongsHere = ({ over }: Window): boolean => over?.includes(shell.SCREEN) ?? true;

export const isOpen = (window: Window): boolean => belongsHere(window) && (window.open?.() ?? true);

/** Offers an input to each open window, topmost first, until one has used it up. */
export function windowTakes(offer: (window: Window) => boolean | undefined): boolean {
  return WINDOWS.some((window) => isOpen(window) && offer(window));
}

/** Whether something keeps the wheel and the keys from the screen. */
export const screenCovered = (): boolean => ACILIS_YUK.on || windowTakes(({ covers }) => covers?.());
