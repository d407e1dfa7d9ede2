import { freeBuffer } from '../core/buffers';
import { attempt } from '../core/guard';
import { roughMemoryGb } from './device';

const BYTES = 128 << 20;
/** A device with less memory may have no addresses to spare, GB. */
const LEAST_GB = 4;

let headroom: ArrayBuffer | null = null;

/** What seems to be in use on its account. It is never written to, so it takes up no real memory. */
export const headroomBytes = (): number => headroom?.byteLength ?? 0;

/**
 * The browser's collector goes through all of the memory, and halts a slow phone for 60 ms, once that has grown by a tenth
 * or so since it last came. Every call of a canvas leaves it a little, so in the midst of a drive it came each six seconds.
 * Now there is a jump in what seems to be in use before the loading screen closes. The collector comes for that at once,
 * behind the screen, and then waits for a tenth of so much more.
 */
export function keepHeadroom(wanted: boolean): void {
  const before = headroom;
  headroom = wanted && roughMemoryGb() >= LEAST_GB ? attempt(() => new ArrayBuffer(BYTES), null) : null;
  // Only now, or there would be no jump.
  if (before) freeBuffer(before);
}
