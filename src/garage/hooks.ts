import { hook } from '../core/hook';

// The car may be changed anywhere, and the rooms of races with others must learn of it at once.

/** Tells the room the player's car and screen; `force` also when neither has changed. */
export const mpOdaBildir = hook((_force?: boolean): void => {});

/** An open entry to a prize race must be checked with the server anew. */
export const prizeCarChanged = hook((): void => {});
