/** A police crash in the escape: it begins at once as a simulated body, or flat where there is no 3D. */

import { guard } from '../../../../core/guard';
import { dropPartsOf, KU_PL, type Wreck } from '../../../../crash3d/police/state';
import { msnKzfAktif, msnKzfBagla, POLIS2_KZF } from '../../../chase/crash/simulation';
import { kuSpKzfNeden } from '../../police/cause';
import { KU } from '../../state';
import type { PoliceCar } from '../../types';
import { kuSpKzfGeo } from './hit';
import { kuSpKazaKayit } from './note';

/** Has the wreck follow a body that has taken the hit: it is lightly damaged, and neither burns nor loses parts. */
export function kuSpKzfBagla({ kzfGeo, tr }: PoliceCar, w: Wreck): void {
  if (!kzfGeo || msnKzfAktif(w)) return;
  const { sinif } = msnKzfBagla(w, kzfGeo, { lane0: w.lane0, v0: tr.v });
  dropPartsOf(w);
  w.maske = 0;
  for (const fire of KU_PL.F) fire.on = false;
  KU.st.kzf++;
  if (sinif) KU.st.kzfSinif[sinif] = (KU.st.kzfSinif[sinif] ?? 0) + 1;
}

/** Notes the crash, and sets a simulated body up for it; false where the car crashes as in the daily mission. */
export function simulateCrash(car: PoliceCar): boolean {
  guard(kuSpKazaKayit, car);
  car.kzfGeo = (POLIS2_KZF.on && guard(kuSpKzfGeo, car, kuSpKzfNeden(car))) || null;
  return car.kzfGeo !== null;
}
