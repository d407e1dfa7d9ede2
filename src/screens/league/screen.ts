/*
 * Picks the drawing by MPLB.scope: the week or the other boards. Taps go to lig3LbTap first, and
 * to mpLbTap only if it declines.
 */
import { MPLB } from '../../league/state';
import { backOutOfHub } from '../../multiplayer/lobby/leaveHub';
import type { Screen } from '../../shell/screen';
import { drawMpLbOther, mpLbTap } from './boards';
import { drawLig2, lig3LbTap } from './week';

export const leagueScreen: Screen = {
  draw: () => (MPLB.scope === 'week' ? drawLig2() : drawMpLbOther()),
  tap: (at) => lig3LbTap(at) || mpLbTap(at),
  back: backOutOfHub,
};
