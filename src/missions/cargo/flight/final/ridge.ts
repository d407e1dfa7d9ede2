/** The shape of the ridge at the corridor's end. */

import { KU } from '../../state';
import type { Ridge } from '../../types';

/** The length and height of the virtual corridor's ridge, m. */
export const VIRTUAL_RIDGE = { W: 330, H: 70 };

/** The final camera's ridge, or the one at the end of a virtual corridor. */
export function kuRidgeGeo(): Ridge | null {
  if (KU.zc) return KU.zc;
  return KU.kor?.sanal ? { x0: KU.kor.E, ...VIRTUAL_RIDGE } : null;
}

/** Its height at a place, m. */
export function kuRidgeH({ x0, W, H }: Ridge, place: number): number {
  const u = (place - x0) / W;
  if (!(u > 0 && u < 1)) return 0;
  const hump = Math.sin(Math.PI * u) ** 0.9;
  return Math.max(0, H * hump * (0.84 + 0.09 * Math.sin(0.07 * place + 1.3) + 0.07 * Math.sin(0.19 * place)));
}
