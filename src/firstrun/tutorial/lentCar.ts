/** The car that the tutorial lends, which is the first that a new player sees. */

import { KALIPER_IMG } from '../../carart/calipers/baking';
import { kaliperTip } from '../../carart/calipers/choice';
import { drawnPictures, parseLook } from '../../carart/look';

export const LENT_CAR = 'evo8';

/** The pictures that it is drawn from. */
export function lentCarPictures(): string[] {
  return [...drawnPictures(parseLook(LENT_CAR, '')), KALIPER_IMG[kaliperTip(LENT_CAR)].ad];
}
