/** The screens of friends. */

import { backOutOfHub } from '../multiplayer/lobby/leaveHub';
import type { Screen } from '../shell/screen';
import { cardTap, drawCard, drawFriends, friendsTap } from './hooks';
import { FRND } from './state';

export const friendsScreen: Screen = { draw: drawFriends, tap: friendsTap, back: backOutOfHub };

/** Another player's card. */
export const playerCardScreen: Screen = { leave: () => (FRND.unfConfirm = null), draw: drawCard, tap: cardTap };
