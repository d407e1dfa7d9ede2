/** The end of a level: all that it has changed is put back. */

import { guard } from '../../../core/guard';
import { KU_PL_CFG } from '../../../crash3d/police/settings.data';
import { KU_PL } from '../../../crash3d/police/state';
import { kuYkTemizle } from '../demolition/step';
import { KU } from '../state';
import { kuSpKornaBirak } from './horn';
import { forgetRollover } from './rollover';
import { restoreSettings } from './settings';
import type { FugitiveRun } from './types';

function shrinkWreckPool(run: FugitiveRun): void {
  if (run.maxW0 === null) return;
  KU_PL_CFG.maxW = run.maxW0;
  run.maxW0 = null;
  for (const wreck of KU_PL.W.splice(KU_PL_CFG.maxW)) wreck.on = false;
}

function releaseButtons(): void {
  kuSpKornaBirak();
  KU.kornaSure = 0;
  KU.kornaTet = false;
  KU.selBas = false;
}

export function kuSpTemizle(run: FugitiveRun): void {
  guard(kuYkTemizle);
  guard(restoreSettings, run);
  guard(shrinkWreckPool, run);
  guard(forgetRollover);
  guard(releaseButtons);
  if (KU.sp === run) Object.assign(KU, { sp: null, variant: {} } satisfies Partial<typeof KU>);
}
