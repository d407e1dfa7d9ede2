/** The daily reward, and the rewards for inviting friends. */

import type { Screen, Window } from '../shell/screen';
import { dailyTap, drawDaily, drawInvite, giftDraw, giftTap, inviteTap } from './hooks';

export const dailyRewardScreen: Screen = { draw: drawDaily, tap: dailyTap };

export const inviteScreen: Screen = { draw: drawInvite, tap: inviteTap };

/** The surprise box. */
export const giftWindow: Window = { over: ['menu'], draw: giftDraw, tap: giftTap };
