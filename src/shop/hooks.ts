import { hook } from '../core/hook';

/** Whether a gate or a notice stands in the way ("engel"), so that an offer's window would run unseen. */
export const nyEngel = hook((): boolean => true);
