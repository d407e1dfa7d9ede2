/** The plane crashes. */

import { guard } from '../../../core/guard';
import { kuSesPatla } from '../../../crash3d/sound/synthetic';
import { kuBitir } from '../outcome';
import { kuRadyoDur } from '../radio/transmission';
import { KU, kuFaz } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Failure } from '../types';
import { kuEnkazKur } from './wreck';

/** Nobody speaks from a plane that burns. */
function hushRadio(): void {
  KU.dlg = KU.pm = null;
  KU.dlgQ.length = 0;
  guard(kuRadyoDur);
}

/** The plane has crashed. */
export function kuCakil(why: Failure): void {
  if (KU.res) return;
  KU.cakT = C.cakT;
  kuFaz('cakilma');
  kuBitir(false, why);
  hushRadio();
  guard(kuEnkazKur);
  KU.shk = 2;
  kuSesPatla();
}
