/** Under `box`: on the main canvas, a rectangle in a cached gradient is painted once and then copied. */

import { ask } from '../ask';
import { onRelease, ZQ_ONBELLEK_KAYIT } from '../cache';
import { paintNow } from '../paintNow';
import { inSpareTime } from '../spareTime';
import { shell } from '../state';
import { freeSoon, newSurface, noteRepainted } from '../surface';

const MIB = 1024 * 1024;
/** "Budget" of all bitmaps, and of the "pool" of spare surfaces, in bytes. */
const GFILL_BUTCE = 24 * MIB;
const GFILL_HAVUZ_MAX = 12 * MIB;
const MOST_SPARES = 2;
const LEAST_SIDE = 4;
const MOST_PIXELS = 2_500_000;
/** A large bitmap's memory takes longer than several fills: only what a menu goes on filling gets one, between frames. */
const FILLS_BEFORE = 60;

/** A bitmap of `W` × `H` pixels that shows the design rectangle `x`, `y`, `w`, `h` at the scale `k`. */
interface Bitmap {
  oc: CanvasRenderingContext2D;
  W: number;
  H: number;
  k: number;
  x: number;
  y: number;
  w: number;
  h: number;
}

export const GFILL = {
  on: true,
  set: new WeakSet<CanvasGradient>(),
  /** Oldest first. */
  lru: new Map<CanvasGradient, Bitmap>(),
  bytes: 0,
  havuz: [] as CanvasRenderingContext2D[],
  hbytes: 0,
};

const bytesOf = ({ canvas }: CanvasRenderingContext2D) => 4 * canvas.width * canvas.height;

const free = ({ canvas }: CanvasRenderingContext2D): void => freeSoon(canvas);

export function gfillRegister(gradient: CanvasGradient): void {
  GFILL.set.add(gradient);
}

/** "Empty the pool". */
export function gfillHavuzBosalt(): void {
  GFILL.havuz.forEach(free);
  GFILL.havuz.length = 0;
  GFILL.hbytes = 0;
}

/** "Delete" a gradient's bitmap; its surface goes to the pool if there is room. */
export function gfillSil(gradient: CanvasGradient): void {
  const bitmap = GFILL.lru.get(gradient);
  if (!bitmap) return;
  const bytes = bytesOf(bitmap.oc);
  GFILL.lru.delete(gradient);
  GFILL.bytes -= bytes;
  if (GFILL.havuz.length < MOST_SPARES && GFILL.hbytes + bytes <= GFILL_HAVUZ_MAX) {
    GFILL.havuz.push(bitmap.oc);
    GFILL.hbytes += bytes;
  } else free(bitmap.oc);
}

/** Makes the bitmap that a menu waits for. */
let makeNext: (() => Bitmap) | null = null;

/** Frees every bitmap and the pool, and tells how many bitmaps there were. */
export function gfillForget(): number {
  makeNext = null;
  const count = GFILL.lru.size;
  for (const gradient of GFILL.lru.keys()) gfillSil(gradient);
  gfillHavuzBosalt();
  return count;
}

onRelease('view', gfillForget);
ZQ_ONBELLEK_KAYIT('gfill_havuz', gfillHavuzBosalt, { yaris: true });

/** Keeps the "budget": the oldest bitmaps go, never the newest. */
function gfillButce(): void {
  for (const gradient of GFILL.lru.keys()) {
    if (GFILL.bytes <= GFILL_BUTCE || GFILL.lru.size === 1) return;
    gfillSil(gradient);
  }
}

/** How often menus have filled a gradient since they last asked for its bitmap. */
const fills = new WeakMap<CanvasGradient, number>();

function pays(gradient: CanvasGradient): boolean {
  const count = fills.get(gradient) ?? 0;
  const enough = count >= FILLS_BEFORE && !makeNext;
  fills.set(gradient, enough ? 0 : count + 1);
  return enough;
}

function makeBetweenFrames(): boolean {
  const makeIt = makeNext;
  makeNext = null;
  if (makeIt) paintNow(makeIt().oc.canvas);
  return false;
}

function blankSurface(W: number, H: number): CanvasRenderingContext2D {
  const index = GFILL.havuz.findIndex(({ canvas }) => canvas.width === W && canvas.height === H);
  if (index < 0) {
    gfillHavuzBosalt();
    return newSurface(W, H);
  }
  const [spare] = GFILL.havuz.splice(index, 1);
  GFILL.hbytes -= bytesOf(spare);
  spare.resetTransform();
  spare.clearRect(0, 0, W, H);
  noteRepainted(spare.canvas);
  return spare;
}

type Shape = Omit<Bitmap, 'oc'>;

/** Paints a gradient's bitmap for an origin that lies so many pixels from its corner. */
function make(gradient: CanvasGradient, shape: Shape, left: number, top: number, kY: number): Bitmap {
  const { W, H, k, x, y, w, h } = shape;
  gfillSil(gradient);
  const oc = blankSurface(W, H);
  oc.setTransform(k, 0, 0, kY, left, top);
  oc.fillStyle = gradient;
  oc.fillRect(x, y, w, h);
  const bitmap = { oc, ...shape };
  GFILL.lru.set(gradient, bitmap);
  GFILL.bytes += bytesOf(oc);
  gfillButce();
  return bitmap;
}

/** In a drive the bitmap, made at once; a menu fills the ordinary way until it has one. */
function newBitmap(gradient: CanvasGradient, shape: Shape, left: number, top: number, kY: number): Bitmap | null {
  if (shell.SCREEN === 'game') return ask(() => make(gradient, shape, left, top, kY), null);
  if (pays(gradient)) {
    makeNext = () => make(gradient, shape, left, top, kY);
    inSpareTime(makeBetweenFrames);
  }
  return null;
}

/** Paints the rectangle from its bitmap; false when it has to be filled the ordinary way. */
export function fillFromBitmap(
  c: CanvasRenderingContext2D,
  gradient: CanvasGradient,
  x: number,
  y: number,
  w: number,
  h: number,
): boolean {
  if (!GFILL.on || !GFILL.set.has(gradient) || c.canvas !== shell.cv) return false;
  const { a, b, c: skew, d, e, f } = c.getTransform();
  if (b !== 0 || skew !== 0 || a <= 0 || d <= 0) return false;
  const left = Math.floor(e + x * a);
  const top = Math.floor(f + y * d);
  const W = Math.ceil(e + (x + w) * a) - left;
  const H = Math.ceil(f + (y + h) * d) - top;
  if (!(W >= LEAST_SIDE && H >= LEAST_SIDE && W * H <= MOST_PIXELS)) return false;

  let bitmap = GFILL.lru.get(gradient);
  if (!bitmap || bitmap.W !== W || bitmap.H !== H || bitmap.k !== a || bitmap.x !== x || bitmap.y !== y) {
    // The camera's zoom changes a little in every frame: painting anew each time would defeat the cache.
    const zoomed = shell.SCREEN === 'game' && Math.abs(a - shell.RSD) > 1e-4;
    if (bitmap && bitmap.x === x && bitmap.y === y && bitmap.w === w && bitmap.h === h && zoomed) {
      c.drawImage(bitmap.oc.canvas, x, y, w, h);
      return true;
    }
    const made = newBitmap(gradient, { W, H, k: a, x, y, w, h }, e - left, f - top, d);
    if (!made) return false;
    bitmap = made;
  }
  c.resetTransform();
  c.drawImage(bitmap.oc.canvas, left, top);
  c.setTransform(a, 0, 0, d, e, f);
  return true;
}
