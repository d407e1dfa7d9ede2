import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';

/** The own car's speed in km/h, whichever way it moves. */
export const ownKmh = (): number => Math.abs(S.speed) * KMH_PER_MS;

/** 100 km/h in m/s: where the first phase of every acceleration model ends. */
export const V100 = 27.78;
