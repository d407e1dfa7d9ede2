/**
 * An engine's wear, as the sum of single ones. Each is named by the moment at which it came: so a repair takes away just
 * what its player saw, whatever other devices do meanwhile.
 */

import { entriesOf, fieldsOf, finite } from '../../core/json';
import { clamp01 } from '../../core/math';

export type Wears = Record<string, number>;

/** What an older game has stored. */
export const UNNAMED = '0';
/** What a sum may be off by. */
export const ROUNDING = 1e-9;

function readWears(stored: unknown): Wears {
  const read = entriesOf(stored).map(([moment, wear]) => [moment, finite(wear)] as const);
  return Object.fromEntries(read.filter(([, wear]) => wear > 0));
}

/** What stored wears come to: at most a whole engine. */
export const sumOfWears = (stored: unknown): number =>
  clamp01(Object.values(readWears(stored)).reduce((sum, wear) => sum + wear, 0));

/** The wears of a stored damage. An older game names none: what it has stored then counts as one. */
export function wearsOf(damage: unknown): Wears {
  const { d, w } = fieldsOf(damage);
  const worn = clamp01(finite(d));
  if (Math.abs(sumOfWears(w) - worn) < ROUNDING) return readWears(w);
  return worn > 0 ? { [UNNAMED]: worn } : {};
}
