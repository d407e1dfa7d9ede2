import { hook } from '../core/hook';

/** The loading step of a league match without a lobby. */
export const mlLigTick = hook((): void => {});

/** Whether the loading screen's warm-up is complete; a map module wraps it to add its own. */
export const mlIsinmaBitti = hook((): boolean => false);
