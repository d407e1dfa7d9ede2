import { hook } from '../core/hook';

/**
 * Starts a level of the police series, or the running one of the fugitive series; false when it cannot. The missions that
 * these levels are come after the career in their row, and end in its result.
 */
export const startMissionLevel = hook((_ch: number, _idx: number): boolean => false);
