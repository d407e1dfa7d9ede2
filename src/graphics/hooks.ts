/** What the choice of quality calls in the rooms above. */

import { hook } from '../core/hook';

/** The graphics tier has changed: the plane's radio may fall silent. */
export const kuThKipDegisti = hook((): void => {});

/** Whether freeing memory must spare "the race": one is on, or about to begin. */
export const zqMemYarista = hook((): boolean => true);
