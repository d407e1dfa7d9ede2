/** Bridges, tunnels and overpasses, which a low plane cannot pass. */

import { KOPRU_L, kopruListe, overpassesBetween, YSK_L, yasakListe } from '../../../drive/maps/zones';
import type { Obstacle } from '../types';

function pairs(list: readonly number[], kindOf: (i: number) => Obstacle[2]): Obstacle[] {
  return Array.from({ length: list.length / 2 }, (_, i) => [list[2 * i], list[2 * i + 1], kindOf(i)]);
}

/** The obstacles of the current map that touch [from, to], in their order on the road. */
export function kuKapsama(from: number, to: number): Obstacle[] {
  if (!(to >= from)) return [];
  kopruListe(from, to);
  const bridges = KOPRU_L.length / 2;
  yasakListe(from, to);
  // That list begins with the bridges.
  const obstacles = pairs(YSK_L, (i) => (i < bridges ? 'kopru' : 'tunel'));
  return [...obstacles, ...pairs(overpassesBetween(from, to), () => 'ust')].sort(([a], [b]) => a - b);
}
