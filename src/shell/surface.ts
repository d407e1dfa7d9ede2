import { freeBuffer } from '../core/buffers';
import { attempt } from '../core/guard';
import { roundTo } from '../core/math';
import { forgetPictures } from './cache';
import { inSpareTime } from './spareTime';
import { shell, ZQ_MEM } from './state';

/** Every off-screen canvas that the game has made and that may still be alive. */
const CVS_ALL: WeakRef<HTMLCanvasElement>[] = [];
const BIG_PIXELS = 800 * 600;
/** The list is rid of dead ones when it has grown by so many. */
const MOST_NEW = 512;
let pruneAt = MOST_NEW;

/** A new off-screen canvas of at least 1 × 1 pixels, as its context; `.canvas` is the picture. */
export function newSurface(w: number, h: number, options?: CanvasRenderingContext2DSettings): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, w);
  canvas.height = Math.max(1, h);
  if (CVS_ALL.push(new WeakRef(canvas)) > pruneAt) pruneAt = MOST_NEW + cvCensus().n;
  const context = canvas.getContext('2d', options);
  if (context) return context;
  tvkSifirla(canvas);
  ZQ_MEM.refused = true;
  throw new Error('no 2D context');
}

/** How often canvases have been painted anew. */
const revisions = new WeakMap<CanvasImageSource, number>();

export const revisionOf = (picture: CanvasImageSource): number => revisions.get(picture) ?? 0;

/** Tells whoever compares drawings that a canvas shows something else from now on. */
export function noteRepainted(canvas: HTMLCanvasElement): void {
  revisions.set(canvas, revisionOf(canvas) + 1);
}

/** Empties a canvas for a new picture, at a new size if need be: the first use of a new canvas costs ten times as much. */
export function reuseCanvas(canvas: HTMLCanvasElement, w: number, h: number): CanvasRenderingContext2D {
  const context = canvas.getContext('2d');
  if (!context) throw new Error('no 2D context');
  noteRepainted(canvas);
  if (canvas.width === w && canvas.height === h) context.clearRect(0, 0, w, h);
  else {
    canvas.width = Math.max(1, w);
    canvas.height = Math.max(1, h);
  }
  return context;
}

/** Emptied canvases are let go singly, ms apart. The browser tidies up after each, and a few hundred at once take a frame. */
const leaving = new Set<HTMLCanvasElement>();
const LEAVE_MS = 100;

function letNextGo(): void {
  const [next] = leaving;
  leaving.delete(next);
  if (leaving.size) setTimeout(letNextGo, LEAVE_MS);
}

/** Gives a canvas's memory back at once, without waiting for the collector. It must not be drawn afterwards. */
export function tvkSifirla(canvas: HTMLCanvasElement | null | undefined): void {
  if (!canvas) return;
  canvas.width = 0;
  canvas.height = 0;
  if (!leaving.size) setTimeout(letNextGo, LEAVE_MS);
  leaving.add(canvas);
}

/** The same for pixels that were read, or have been put. */
export const freePixels = ({ data }: { data: Uint8ClampedArray }): void => freeBuffer(data.buffer);

const spent: (HTMLCanvasElement | ImageBitmap)[] = [];

function freeNext(): boolean {
  const picture = spent.pop();
  if (picture && 'close' in picture) picture.close();
  else tvkSifirla(picture);
  return spent.length > 0;
}

const returned: HTMLCanvasElement[] = [];
/** Canvases for the next pictures. A few hundred that are dropped at once leave the browser a frame of tidying up. */
const emptied: HTMLCanvasElement[] = [];
const MOST_EMPTIED = 300;

function emptyNext(): boolean {
  const canvas = returned.pop();
  tvkSifirla(canvas);
  if (canvas && emptied.length < MOST_EMPTIED) emptied.push(canvas);
  return returned.length > 0;
}

/** An emptied canvas at its new size, or else a new one. */
export function anySurface(w: number, h: number): CanvasRenderingContext2D {
  const canvas = emptied.pop();
  return canvas ? reuseCanvas(canvas, Math.max(1, w), Math.max(1, h)) : newSurface(w, h);
}

/** How often, ms, and how many times it is asked whether all canvases are back. */
const BACK_YET_MS = 50;
const MOST_ASKED = 60;
const back = { asked: 0, timer: undefined as ReturnType<typeof setTimeout> | undefined };

/** Until it is back, a canvas takes no drawing. One that has no size never comes back. */
const isAway = (canvas: HTMLCanvasElement | undefined): boolean =>
  canvas !== undefined && canvas.width > 0 && canvas.getContext('2d')?.isContextLost?.() === true;

function repaintOnceBack(): void {
  if (back.asked++ < MOST_ASKED && CVS_ALL.some((reference) => isAway(reference.deref()))) {
    back.timer = setTimeout(repaintOnceBack, BACK_YET_MS);
    return;
  }
  returned.length = emptied.length = 0;
  forgetPictures();
}

/** The browser's graphics process has died, and the main canvas is back: the others follow singly, and all are blank. */
export function repaintLost(): void {
  clearTimeout(back.timer);
  back.asked = 0;
  repaintOnceBack();
}

/** For the only owner of a canvas, made without options: empties it between the next frames, for another picture. */
export function returnSurface(canvas: HTMLCanvasElement): void {
  returned.push(canvas);
  inSpareTime(emptyNext);
}

/**
 * The same between the next frames: a screenful of pictures at once takes as long as a frame. Whoever keeps many gives
 * them back like this, or the collector does it all at once, in the midst of a drive.
 */
export function freeSoon(picture: HTMLCanvasElement | ImageBitmap | null): void {
  if (!picture) return;
  spent.push(picture);
  inSpareTime(freeNext);
}

/** Lets drawing code that paints into `shell.ctx` paint into another context. */
export function withContext<T>(context: CanvasRenderingContext2D, draw: () => T): T {
  const before = shell.ctx;
  shell.ctx = context;
  try {
    return draw();
  } finally {
    shell.ctx = before;
  }
}

/** Pins a context's shadow blur to 0, or frees it again; drawing code goes on setting it either way. */
export function pinShadowBlur(context: CanvasRenderingContext2D, pinned: boolean): void {
  Reflect.deleteProperty(context, 'shadowBlur');
  context.shadowBlur = 0;
  if (pinned) Object.defineProperty(context, 'shadowBlur', { configurable: true, get: () => 0, set: () => {} });
}

export const hasPinnedBlur = (context: CanvasRenderingContext2D): boolean => Object.hasOwn(context, 'shadowBlur');

/** Counts the live off-screen canvases: how many, their megapixels, and how many are big. */
export function cvCensus(): { n: number; mpx: number; big: number } {
  let n = 0;
  let pixels = 0;
  let big = 0;
  for (const reference of CVS_ALL) {
    const canvas = reference.deref();
    if (!canvas) continue;
    CVS_ALL[n++] = reference;
    const size = canvas.width * canvas.height;
    pixels += size;
    if (size >= BIG_PIXELS) big++;
  }
  CVS_ALL.length = n;
  return { n, mpx: roundTo(pixels / 1e6, 1), big };
}

/** "Warms" a picture: draws it unseen, so that it is on the graphics chip before it is needed. */
export function gpuIsit(picture: CanvasImageSource): void {
  const { ctx } = shell;
  ctx.save();
  ctx.globalAlpha = 0.004;
  // A canvas that has been freed meanwhile throws.
  attempt(() => ctx.drawImage(picture, 0, 0, 2, 2), undefined);
  ctx.restore();
}
