import { CLOUD } from './state';

/** The server lacks something of the profile, or has coins for it: the next push has a reason to go. */
export function markUnsaved(): void {
  CLOUD.dirty = true;
}
