/** The search for an opponent and its questions, as windows. */

import { lig3SearchCancel } from '../../../league/search/search';
import { LIG_ONAY, LIG3Q, league } from '../../../league/state';
import { onScreen } from '../../../shell/navigation';
import { always, taking, type Window } from '../../../shell/screen';
import { tapBadge } from './badge';
import { drawLig3Search, lig3QueuePoll, lig3SearchTap } from './overlay';
import { drawLigDamage, drawLigOnay, ligDamageActive, ligDamageTap, ligOnayTap } from './questions';

/** The warning about a damaged engine before a match. */
export const damageWarningWindow: Window = {
  open: ligDamageActive,
  draw: drawLigDamage,
  tap: taking(ligDamageTap),
  back: taking(() => (league.LIG_DAMAGE = null)),
  covers: always,
};

/** Whether to accept the match that was found. It has to be answered: the back button does nothing to it. */
export const matchQuestionWindow: Window = {
  open: () => LIG_ONAY.on,
  draw: drawLigOnay,
  tap: taking(ligOnayTap),
  covers: always,
};

export const opponentSearchWindow: Window = {
  open: () => LIG3Q.on,
  step: lig3QueuePoll,
  draw: drawLig3Search,
  tap: (at) => lig3SearchTap(at) || tapBadge(at),
  back() {
    const inView = !LIG3Q.bg || onScreen('mplb', 'mplobby');
    if (inView) lig3SearchCancel();
    return inView;
  },
  covers: () => !LIG3Q.bg,
};
