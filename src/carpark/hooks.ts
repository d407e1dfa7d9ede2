import { hook } from '../core/hook';

/** The sound of a rev in the car park; there is none yet. */
export const meetRevSfx = hook((): void => {});

/** A sound at the launch of the car park's race, besides that of its cars; there is none yet. */
export const meetDragSfx = hook((): void => {});
