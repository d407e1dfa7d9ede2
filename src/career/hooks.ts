import { hook } from '../core/hook';
import type { Level } from '../drive/types/level';
import type { ChaseOverrides } from '../drive/types/police';

/** Starts a level of the police series; false when it cannot. */
export const spPolisBasla = hook((_ch: number, _idx: number): boolean => false);

/** Starts the running level of the fugitive series; false when it cannot. */
export const kuStartSp = hook((_level: Level): boolean => false);

/** The chase's settings for a level of the EMP series. */
export const P2_KESICI = hook((_idx: number): ChaseOverrides => ({}));
