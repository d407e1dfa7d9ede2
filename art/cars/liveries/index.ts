import * as exotics from './exotics';
import type { Livery } from './livery';
import * as tuners from './tuners';

/** By skin id. */
export const LIVERIES: Record<string, Livery> = { ...tuners, ...exotics };
