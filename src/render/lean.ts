/**
 * On a slope all that stands on the road leans, and to draw a picture at a slant costs twenty times a copy onto whole
 * pixels. So pictures are kept at a lean, in steps too small to see.
 */

const STEP = 1 / 128;
/** What leans further turns too fast to be kept, rad. */
const MOST = 0.15;
/** What a picture has room for. */
const USUAL = 0.07;

/** Whether a transform with these first two entries leans little enough for kept pictures. */
export const keepsLean = (a: number, b: number): boolean => a > 0 && Math.abs(b) <= MOST * a;

/** The step of lean for such a transform, rad. Each `id` has steps of its own: on a changing slope they change one by one. */
export function leanOf(a: number, b: number, id: number): number {
  if (b === 0) return 0;
  const offset = (id * 0.618) % 1;
  return (Math.round(Math.atan2(b, a) / STEP - offset) + offset) * STEP;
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
export const roomToLean = (lean: number): number => (lean === 0 ? 0 : Math.max(USUAL, Math.abs(lean)));
