import { kuParc } from '../../../crash3d/particles';
import { fewEffects } from '../../../crash3d/view';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';

const PUFFS = 12;

/** Smoke from the plane's tyres, so many metres from its tail. */
export function kuLastikTemas(from: number, strength: number): void {
  if (!KU.P) return;
  const puffs = Math.round(PUFFS * strength * (fewEffects() ? 0.5 : 1));
  KU.lastikSz = 1.3 + 0.45 * strength;
  for (let i = 0; i < puffs; i++) kuParc(KU.P.x + from + 1.2 * (Math.random() - 0.5), 0.3, 'lastik', C.lnPl);
  KU.lastikSz = 1;
}
