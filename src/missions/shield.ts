import { levelOver } from '../drive/level';
import { vehicle } from '../vehicle/state';

/**
 * The shield (kalkan) around a mission that has lent a car: until its end the server is neither told nor asked of the
 * profile. A career level has ended once its card is up.
 */
export const gorevKalkan = (): boolean => vehicle.LOAN !== null && !levelOver();
