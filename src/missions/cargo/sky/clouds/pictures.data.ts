import type { WeatherId } from '../weathers.data';
import type { CloudKind } from './kinds.data';

/** The painted clouds by weather and kind, as file names. What has none here is painted by the game itself. */
export const KU_BULUT_VERI: Partial<Record<WeatherId, Partial<Record<CloudKind, readonly string[]>>>> = {};
