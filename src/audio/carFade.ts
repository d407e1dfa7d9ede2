/** A mode of the drive may fade the car's own sounds: engine and tyres through their bus, pops by their level. */

import { modeFactor } from '../drive/mode';

export const carVolume = (): number => modeFactor('carVolume');

/** Hisses, crackles and scrapes don't fade: they are left out from the first moment on. */
export const carFades = (): boolean => carVolume() < 1;
