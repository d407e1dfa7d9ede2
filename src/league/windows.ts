/** The league's panels and questions, and the street crew, as windows. */

import { inRect } from '../core/geometry';
import { guard } from '../core/guard';
import { ML } from '../drive/loading';
import { always, taking, type Window } from '../shell/screen';
import { ligCagriTick } from './crew/call';
import { crewScene } from './crew/scene';
import { crewTick } from './crew/speech';
import { mlLigRects } from './intro';
import { ligEndActive, ligEndHold } from './match/end';
import { ligEndLeave } from './match/leave';
import { mlLigCancel } from './match/loading';
import { prizeEndActive } from './prizes/end';
import { prizeEndLeave } from './prizes/race';
import { type CrewPlace, MPLB } from './state';

/** The race draws this panel. */
export const leagueEndWindow: Window = {
  /** In a race that is still driven, the controls get them. */
  tap: ligEndHold,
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
  open: prizeEndActive,
  tap: prizeEndActive,
  key: taking((name: string) => (name === 'escape' || name === 'enter') && prizeEndLeave()),
  back: taking(prizeEndLeave),
  covers: always,
  barrier: true,
};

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

/** The league's screen draws the rules, and takes their taps. */
export const leagueRulesWindow: Window = {
  over: ['mplb'],
  open: () => MPLB.rulesOpen,
  back: taking(() => (MPLB.rulesOpen = false)),
};
