/** The end of a career level that a mission has run: the police series and the fugitive series. */

import { spSeviyeOde } from '../career/progress/payment';
import { markFailed } from '../career/run/failure';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { activeLevel, career, LS, levelOver } from '../drive/level';
import type { Rank } from '../drive/types/level';
import { cheerStart } from '../render/fx/celebration';

/** Puts the level's card up and pays a win, once. `reason` is the text of a failure, `why` its code. */
export function spSeriSonuc(won: boolean, outcome: { rank?: Rank; reason?: string; why?: string }): void {
  const level = activeLevel();
  if (!level || levelOver()) return;
  if (!won) {
    markFailed(outcome.reason ?? '', outcome.why ?? '');
    return;
  }
  career.lvlDoneT = 1;
  LS.perfect = false;
  LS.doneAt = monoNow();
  LS.rank = LS.takipRank = outcome.rank ?? 'B';
  guard(cheerStart);
  spSeviyeOde(level, 0);
}
