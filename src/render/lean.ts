/**
 * On a slope all that stands on the road leans, and to draw a picture at a slant costs twenty times a copy onto whole
 * pixels. So pictures are kept at a lean, in steps too small to see.
 */
import { rehearsal } from '../shell/ask';
import type { Picture } from '../shell/pictures';
import { shell } from '../shell/state';

/** No sharp picture is kept in finer steps than this, rad; a soft one in steps as much coarser as its end may move. */
const FINEST = 1 / 128;
/** From step to step, the end of a picture moves by this many pixels; a soft one may by more. */
export const SHARP = 1.5;
export const SOFT = 3;
/** What leans further turns too fast to be kept, rad. */
const MOST = 0.15;
/** What a picture has room for. */
const USUAL = 0.07;

/** Whether a transform with these first two entries leans little enough for kept pictures. */
export const keepsLean = (a: number, b: number): boolean => a > 0 && Math.abs(b) <= MOST * a;

/** The steps (rad) of a picture that reaches so many pixels from the point about which it leans. */
export const leanStep = (reach: number, edge = SHARP): number =>
  Math.max(FINEST * Math.max(1, edge / SHARP), edge / reach);

/**
 * The lean to show for such a transform. Each `id` has steps of its own: on a changing slope they change one by one, and
 * as the road begins to rise, they leave their level pictures one by one.
 */
export function leanOf(a: number, b: number, id: number, step: number): number {
  const offset = (id * 0.618) % 1;
  const steps = Math.atan2(b, a) / step;
  if (Math.abs(steps) < 0.25 + offset / 2) return 0;
  return (Math.round(steps - offset) + offset) * step;
}

/** A kept picture that was painted for the same `a` and `b` and, as its `c`, for this lean or the next to it. */
export function nearlyLeaning(kept: Picture | undefined, a: unknown, b: unknown, lean: number, step: number) {
  const near = typeof kept?.c === 'number' && Math.abs(kept.c - lean) < 1.01 * step;
  return near && kept.a === a && kept.b === b ? kept : null;
}

/** What has been put off, and in which frame it last asked. It stands in the order in which it began to wait. */
const waiting = new Map<unknown, number>();
const turn = { frame: 0, of: null as unknown };

function nextInTurn(): unknown {
  for (const [keeper, asked] of waiting) {
    waiting.delete(keeper);
    if (asked === turn.frame) return keeper;
  }
  return null;
}

/**
 * While a road's slope changes, all that leans with it would be painted anew in each frame. So whatever can still serve
 * asks here first: a frame renews one of them, that which has waited longest. A drawing that nobody sees makes all.
 */
export function isItsTurn(keeper: unknown): boolean {
  if (rehearsal.on) return true;
  if (turn.frame !== shell.last) {
    turn.of = nextInTurn() ?? keeper;
    turn.frame = shell.last;
  }
  if (turn.of === keeper) return true;
  waiting.set(keeper, shell.last);
  return false;
}

interface Asked {
  w: number;
  h: number;
  lean: number;
}

/**
 * Remembers how each key was last asked for. A car that sways, or two that share one picture, would have theirs painted
 * anew in every frame, which costs more than to draw it at a slant: only what is asked for twice running is kept.
 */
export class Steadiness<K> {
  private readonly last: { get(key: K): Asked | undefined; set(key: K, asked: Asked): unknown };

  constructor(last: Steadiness<K>['last']) {
    this.last = last;
  }

  isSteady(key: K, w: number, h: number, lean: number): boolean {
    const asked = this.last.get(key);
    if (!asked) {
      this.last.set(key, { w, h, lean });
      return false;
    }
    const steady = asked.w === w && asked.h === h && asked.lean === lean;
    asked.w = w;
    asked.h = h;
    asked.lean = lean;
    return steady;
  }
}

/** The lean for which a picture's canvas needs room: the same for most, so that one canvas serves them all. */
export const roomToLean = (lean: number): number => Math.max(USUAL, Math.abs(lean));

/** So many pixels to a design unit are too small to be seen one by one. */
const FINE_PIXELS = 1.5;

/** Whether pixels are so large that what leans in steps of one would show them. */
export const stepsShow = (): boolean => shell.RSD < FINE_PIXELS;

/** From so many pixels on, a clip is cheaper than a part. */
const LARGE = 8000;

/**
 * Copies columns of a picture as they lean: in pieces, each a pixel higher than the last, for to turn a picture costs
 * three times as much. The picture's left end comes to `left`, and its upper edge runs through `top` where its origin lies.
 */
export function copyLeaning(
  surface: CanvasRenderingContext2D,
  { cv, x, h }: Pick<Picture, 'cv' | 'x' | 'h'>,
  from: number,
  width: number,
  left: number,
  top: number,
  slope: number,
  height = h,
): void {
  const pieces = 1 + Math.floor(Math.abs(slope) * width);
  const topAt = (column: number) => Math.round(top + slope * (column - x));
  if (pieces === 1 && height === h && width * h >= LARGE) {
    surface.save();
    surface.beginPath();
    surface.rect(left + from, 0, width, surface.canvas.height);
    surface.clip();
    surface.drawImage(cv, left, topAt(from + width / 2));
    surface.restore();
    return;
  }
  for (let piece = 0; piece < pieces; piece++) {
    const begin = from + Math.round((width * piece) / pieces);
    const w = from + Math.round((width * (piece + 1)) / pieces) - begin;
    surface.drawImage(cv, begin, 0, w, h, left + begin, topAt(begin + w / 2), w, height);
  }
}

/** Copies a whole light as it leans, with its upper edge through `top` where its origin lies. */
export function copyLeaningLight(surface: CanvasRenderingContext2D, light: Picture, top: number, slope: number): void {
  surface.resetTransform();
  if (stepsShow()) {
    surface.transform(1, slope, 0, 1, 0, top - slope * light.x);
    surface.drawImage(light.cv, 0, 0);
  } else copyLeaning(surface, light, 0, light.w, 0, top, slope);
}
