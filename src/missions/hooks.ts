import { hook } from '../core/hook';

/** Fetches pictures again that a mission had released, `lanes` at a time, in the queue of the game's start. */
export const preloadAgain = hook((_names: readonly string[], _lanes: number): void => {});
