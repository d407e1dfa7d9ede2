/** The car's own horn, sounding as long as its button is held. A long press flashes the headlights too. */

import { airkHornStart, airkHornStop } from '../../../audio/horn/ownHorn';
import { guard } from '../../../core/guard';
import { KU } from '../state';
import { kuSpSelBas } from './flash';
import { KC_KORNA } from './tuning.data';

/** Below this slow motion the hold is no longer counted in real time. */
const LEAST_SLOW = 0.05;

export function pressHorn(): void {
  KU.kornaBas = true;
  KU.kornaSure = 0;
  KU.kornaTet = false;
  guard(airkHornStart);
}

export function kuSpKornaBirak(): void {
  if (!KU.kornaBas) return;
  KU.kornaBas = false;
  // Even a melody ends with the press.
  guard(airkHornStop);
}

export function kuSpKornaTick(dt: number): void {
  if (!KU.kornaBas) return;
  KU.kornaSure += dt / (KU.slowK > LEAST_SLOW ? KU.slowK : 1);
  if (KU.kornaTet || KU.kornaSure < KC_KORNA.uzun) return;
  KU.kornaTet = true;
  guard(kuSpSelBas);
}
