import { hook } from '../core/hook';

/**
 * Whether a gate or a notice stands in the way ("engel"), so that an offer's window would run unseen. An answer of the
 * server may open it at any moment, and the menu's notices are spread over the rooms above.
 */
export const nyEngel = hook((): boolean => true);
