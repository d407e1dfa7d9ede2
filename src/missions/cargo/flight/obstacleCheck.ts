/** Whether the plane has flown into something. */

import { kuEv } from '../../../crash3d/state';
import { kuKapsama } from '../road/obstacles';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import { kuCakil } from './crash';

/** Where the plane's nose is, and how far it has to the corridor's end, m. */
export const kuBurun = (): number => (KU.P ? KU.P.x + C.plLen : 0);
export const kuEngelM = (): number => (KU.kor ? KU.kor.E - kuBurun() : Number.POSITIVE_INFINITY);

/** Before the take-off the corridor's end is a crash at any height, and any other obstacle below the safe one. */
export function kuEngelKontrol(): void {
  const { P, kor, res } = KU;
  if (!P || !kor || res) return;
  const nose = kuBurun();
  const before = KU.nPrev ?? nose;
  KU.nPrev = nose;
  if (nose >= kor.E && (KU.ph !== 'kalkis' || P.h < C.hSafe)) {
    kuCakil('engel');
    return;
  }
  if (KU.duzluk || nose <= before || P.h >= C.hSafe) return;
  const met = kuKapsama(before, nose).find(([start]) => start > before && start <= nose);
  if (!met) return;
  kuEv(`engel_disi:${Math.round(met[0])}`);
  kuCakil('engel');
}
