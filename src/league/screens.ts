/** The screens of the league and of friends. */

import { backOutOfHub } from '../multiplayer/screens';
import type { Screen } from '../shell/screen';
import { cardTap, drawCard, drawFriends, drawMpLb, friendsTap, lig3LbTap, mpLbTap } from './hooks';
import { FRND } from './state';

export const leagueScreen: Screen = { draw: drawMpLb, tap: (at) => lig3LbTap(at) || mpLbTap(at), back: backOutOfHub };

export const friendsScreen: Screen = { draw: drawFriends, tap: friendsTap, back: backOutOfHub };

/** Another player's card. */
export const playerCardScreen: Screen = { leave: () => (FRND.unfConfirm = null), draw: drawCard, tap: cardTap };
