import { own } from '../core/json';
import { imgFailed } from '../shell/images';
import { CARS_PENDING } from './carGates';
import { CARS } from './cars';

/**
 * Whether a car may be shown and driven: this app build has it, and its picture has not failed.
 * Asking starts no load, or a look at the list would fetch every car at full size.
 */
export const carAvail = (car: string): boolean => !CARS_PENDING[car] && !imgFailed(own(CARS, car)?.base ?? '');
