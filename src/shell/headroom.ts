import { freeBuffer } from '../core/buffers';
import { monoNow } from '../core/clock';
import { attempt } from '../core/guard';
import { fieldsOf, finite } from '../core/json';
import { roughMemoryGb } from './device';

const MIB = 1 << 20;
const GIB = 1 << 30;
/** Below so much memory there may be no room even for what is never used, GB. */
const LEAST_GB = 4;
/** Only a browser with 64 bits lets a page's heap grow beyond this. It has addresses enough, others have few. Bytes. */
const LARGEST_NARROW_HEAP = 1.25 * GIB;
const HEADROOM = { wide: 1.5 * GIB, narrowPerGb: 64 * MIB, mostGb: 8 };
/** The least jump, and the share of the headroom that is surely more than may be lacking until the collector comes by itself. */
const JUMP = { least: 128 * MIB, share: 1 / 4 };

function headroomFor(gb: number): number {
  if (gb < LEAST_GB) return 0;
  const { jsHeapSizeLimit } = fieldsOf(Reflect.get(performance, 'memory'));
  return finite(jsHeapSizeLimit) > LARGEST_NARROW_HEAP
    ? HEADROOM.wide
    : Math.min(HEADROOM.mostGb, gb) * HEADROOM.narrowPerGb;
}

const reserve = (bytes: number): ArrayBuffer | null => attempt(() => new ArrayBuffer(bytes), null);

let headroom: ArrayBuffer | null = null;

/** What seems to be in use on its account. It is never written to, so it takes up no real memory. */
export const headroomBytes = (): number => headroom?.byteLength ?? 0;

/**
 * The browser's collector goes through all of the memory, and halts a slow phone for 40 ms or more, once that has grown by a
 * tenth or so since it last came. Every call of a canvas leaves it a little, and every screen its pictures, so it came each
 * five seconds. With this much more that seems to be in use, a tenth is far more.
 */
export function startHeadroom(): void {
  const bytes = headroomFor(roughMemoryGb());
  headroom = bytes ? reserve(bytes) : null;
}

/** When it was sent for, ms; 0 once it has come. */
let sentAt = 0;
/** When it last came, ms. */
let came = Number.NEGATIVE_INFINITY;
/** Nobody else holds it, so it goes as the collector comes. */
const bait = new FinalizationRegistry(() => {
  sentAt = 0;
  came = monoNow();
});

/** Brings the collector at once, by a jump in what seems to be in use: behind a loading screen, so that it spares the drive. */
export function callCollector(): void {
  const jump = headroom && reserve(Math.max(JUMP.least, JUMP.share * headroomBytes()));
  if (!jump) return;
  sentAt = monoNow();
  bait.register({}, undefined);
  freeBuffer(jump);
}

/** It goes through the memory in steps before it halts the page, which takes a slow phone this long at most, ms. */
const LONGEST_WAY_MS = 500;
/** A tenth of a second after that it gives back all canvases and pictures that it has found, and halts the page again, ms. */
const GIVING_BACK_MS = 200;

/** Whether it is on its way or still has to give back what it has found. */
export const collectorIsBusy = (): boolean =>
  sentAt > 0 ? monoNow() - sentAt < LONGEST_WAY_MS : monoNow() - came < GIVING_BACK_MS;
