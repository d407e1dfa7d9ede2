import { hook } from '../core/hook';
import type { Level } from '../drive/types/level';

/** Starts a level of the police series; false when it cannot. */
export const spPolisBasla = hook((_ch: number, _idx: number): boolean => false);

/** Starts the running level of the fugitive series; false when it cannot. */
export const kuStartSp = hook((_level: Level): boolean => false);
