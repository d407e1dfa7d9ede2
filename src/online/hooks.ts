import { hook } from '../core/hook';

// Both stand in the profile, which shows much of what is online.

/** Opens the question for the player's name again, with the name that the server has refused, and why. */
export const askNameAgain = hook((_name: string, _refusal: string): void => {});

/** Asks for a message to the makers, or for an appeal against the lock, and sends it. */
export const feedbackAsk = hook((): void => {});
