import { hook } from '../core/hook';

/**
 * Asked while the police cars' renderer is not ready: mends it, and tells whether they may be drawn all the same. Only an
 * escape mends it, whose code comes later; and all who draw such a car ask.
 */
export const kuPlOnar = hook((): boolean => false);
