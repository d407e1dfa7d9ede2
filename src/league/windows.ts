/** The league's panels and questions, the invitations to a match and the street crew, as windows. */

import { inRect } from '../core/geometry';
import { guard } from '../core/guard';
import { ML } from '../drive/loading';
import { onScreen } from '../shell/navigation';
import { always, taking, type Window } from '../shell/screen';
import { crewScene } from './crew/scene';
import { crewTick } from './crew/speech';
import {
  drawInviteBanner,
  drawLig3Search,
  drawLigDamage,
  drawLigOdulToast,
  drawLigOnay,
  invAck,
  invPoll,
  lig3SearchCancel,
  lig3SearchTap,
  ligCagriTick,
  ligDamageTap,
  ligEndActive,
  ligEndHold,
  ligEndLeave,
  ligEndPointer,
  mlLigCancel,
  prizeEndLeave,
  prizeEndPointer,
} from './hooks';
import { mlLigRects } from './intro';
import { type CrewPlace, INV, LIG3Q, league, MPLB, PRIZE_END } from './state';

/** The race draws this panel. */
export const leagueEndWindow: Window = {
  tap: ligEndPointer,
  key(name) {
    const held = ligEndHold();
    const leaves = name === 'escape' ? ligEndActive() : name === 'enter' && held;
    if (leaves) ligEndLeave();
    return leaves || held;
  },
  back() {
    const ending = ligEndActive();
    if (ending) ligEndLeave();
    return ending;
  },
  covers: ligEndHold,
  barrier: true,
};

/** The race draws this panel. */
export const prizeEndWindow: Window = {
  open: () => PRIZE_END.on,
  tap: prizeEndPointer,
  key: taking((name: string) => (name === 'escape' || name === 'enter') && prizeEndLeave()),
  back: taking(prizeEndLeave),
  covers: always,
  barrier: true,
};

/** A league reward that came after its panel had closed. */
export const lateRewardWindow: Window = { draw: () => guard(drawLigOdulToast) };

/** The way out of the loading screen of a league match without a lobby. */
export const leagueLoadingWindow: Window = {
  open: () => ML.lig5 !== null,
  tap(at) {
    const cancels = ML.on && inRect(at, mlLigRects().cancel);
    if (cancels) mlLigCancel();
    return cancels;
  },
  back: taking(mlLigCancel),
};

/** The warning about a damaged engine before a match. */
export const damageWarningWindow: Window = {
  open: () => league.LIG_DAMAGE !== null,
  draw: drawLigDamage,
  tap: ligDamageTap,
  back: taking(() => (league.LIG_DAMAGE = null)),
  covers: always,
};

/** Whether to accept the match that was found. The search hands it its taps. */
export const matchQuestionWindow: Window = { draw: drawLigOnay };

export const opponentSearchWindow: Window = {
  draw: drawLig3Search,
  tap: lig3SearchTap,
  back() {
    const inView = LIG3Q.on && (!LIG3Q.bg || onScreen('mplb', 'mplobby'));
    if (inView) lig3SearchCancel();
    return inView;
  },
  covers: () => LIG3Q.on && !LIG3Q.bg,
};

/** The crew's call to the league hour, which speaks through the crew's own bubble. */
export const leagueCallWindow: Window = { step: () => guard(ligCagriTick) };

const crewOn = (screen: 'garage' | 'mplobby', where: CrewPlace): Window => ({
  over: [screen],
  step: crewTick,
  draw: () => crewScene(where),
});

/** The screens hand the crew its taps. */
export const crewInGarageWindow = crewOn('garage', 'garage');
export const crewInLobbyWindow = crewOn('mplobby', 'lobby');

const bannerShown = (): boolean => onScreen('menu', 'mplobby', 'mproom', 'friends', 'mpcard');

/** The screens that show the banner hand it their taps. The back button declines an invitation on any screen. */
export const matchInvitationWindow: Window = {
  step: () => bannerShown() && invPoll(),
  draw: () => bannerShown() && drawInviteBanner(),
  back() {
    const [first] = INV.list;
    if (first) invAck(first.id);
    return first !== undefined;
  },
};

/** The league's screen draws the rules, and takes their taps. */
export const leagueRulesWindow: Window = {
  over: ['mplb'],
  open: () => MPLB.rulesOpen,
  back: taking(() => (MPLB.rulesOpen = false)),
};
