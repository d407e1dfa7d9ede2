import { hook } from '../core/hook';

/** Whether the horn, high-beam and ride-height buttons are shown, and the own horn may sound. */
export const airkHudOn = hook((): boolean => false);

/** Whether the high beam is on. */
export const airkSelOn = hook((): boolean => false);

/** Draws those buttons and moves the ride height, once a race frame. */
export const airkHud = hook((): void => {});
