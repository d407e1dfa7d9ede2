/** The heist's lasting sounds. */

import { msn3DragStop } from './drag';
import { msn3MuzikDur } from './music/director';
import { msn3SirenStop } from './siren';

/** Ends them all. In a heist that goes on they return with its next frame. */
export function silence(): void {
  msn3SirenStop();
  msn3DragStop();
  msn3MuzikDur();
}
