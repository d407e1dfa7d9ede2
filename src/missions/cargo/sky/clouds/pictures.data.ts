import type { WeatherId } from '../weathers.data';
import type { CloudKind } from './kinds.data';

const numbered = (stem: string): string[] => [1, 2, 3].map((i) => `cargo/clouds/${stem}_${i}`);

/** The painted clouds by weather and kind. What has none here is painted by the game itself. */
export const KU_BULUT_VERI: Partial<Record<WeatherId, Partial<Record<CloudKind, readonly string[]>>>> = {
  acik: { b: numbered('bank'), s: numbered('high') },
};
