import { hook } from '../core/hook';

/** Tells the room the player's car and screen; `force` also when neither has changed. */
export const mpOdaBildir = hook((_force?: boolean): void => {});

/** The active car has changed: an open entry to a prize race must be checked with the server anew. */
export const prizeCarChanged = hook((): void => {});
