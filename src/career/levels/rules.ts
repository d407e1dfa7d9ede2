/** Goals and failures that single levels bring along. */

import { curLevel, LS } from '../../drive/level';
import { _L } from '../../i18n/text';
import { spdK } from '../../i18n/units';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';

const REVERSE_LIMIT_KMH = 20;
const SPIN_LIMIT = 0.6;

/**
 * Sets the origin that reversedBy measures from, so it has to run before that check.
 */
export function markStart(): void {
  LS.d0 = S.dist;
}

/**
 * Counts net travel backwards: with the mark at 2 m, the car at -13 m has reversed 15 m, and
 * rolling forward takes metres off again.
 */
export const reversedBy = (metres: number): boolean => LS.d0 - S.dist >= metres;

export function reversingTooFast(): string | null {
  return kmh() > spdK(REVERSE_LIMIT_KMH) ? _L('Geri viteste çok hızlandın!') : null;
}

export function wheelspinFails(): string | null {
  return S.spinVis > SPIN_LIMIT ? _L('Patinaj! Karda gaza yüklenme.') : null;
}

/**
 * A level without goalDist counts as 300 m long.
 */
export const arrivedInChains = (): boolean => S.chain && S.dist >= (curLevel().goalDist ?? 300);
