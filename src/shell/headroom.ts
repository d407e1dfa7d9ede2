import { freeBuffer } from '../core/buffers';
import { monoNow } from '../core/clock';
import { attempt } from '../core/guard';
import { roughMemoryGb } from './device';

const MIB = 1 << 20;
/** Below so much memory there may be no room even for what is never used, GB. */
const LEAST_GB = 4;
/** With half as much, the collector comes in the skin shop's first seconds, and with more hardly less often. Bytes. */
const HEADROOM = { perGb: 128 * MIB, mostGb: 8 };
/** Surely more than may be lacking until the collector comes by itself. */
const JUMP = 128 * MIB;

function headroomFor(gb: number): number {
  // Windows counts what is reserved as used, and so do the warnings of its browsers.
  if (gb < LEAST_GB || navigator.userAgent.includes('Windows')) return 0;
  return Math.min(HEADROOM.mostGb, gb) * HEADROOM.perGb;
}

const reserve = (bytes: number): ArrayBuffer | null => attempt(() => new ArrayBuffer(bytes), null);

let headroom: ArrayBuffer | null = null;

/** What seems to be in use on its account. It is never written to, so it takes up no real memory. */
export const headroomBytes = (): number => headroom?.byteLength ?? 0;

/**
 * The browser's collector goes through all of the memory, and halts a slow phone for 40 ms or more, once that has grown by a
 * tenth or so since it last came. Every call of a canvas leaves it a little, and every screen its pictures, so it came each
 * five seconds. With this much more that seems to be in use, a tenth is more too.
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

/** Brings the collector at once, by a jump in what seems to be in use. */
function callCollector(): void {
  // A browser that doesn't tell its memory may fill the jump with zeros, and its collector isn't known to mind.
  const jump = roughMemoryGb() > 0 ? reserve(JUMP) : null;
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

/** Whether it is still to come before what is shown next. */
let isAwaited = true;

/**
 * The collector is to spare every drive and the first menu. Whoever shows them tells whether what they need at first is
 * there: as soon as it is, and while a loading screen still covers the halt, the collector is sent for, once.
 */
export function collectOnceReady(isReady: boolean): void {
  if (isReady && isAwaited) callCollector();
  isAwaited = !isReady;
}
