/** What stands beside the road and is painted in code: once for each light and tier, and copied from then on. */

import type { Job } from '../../core/job';
import { mod } from '../../core/math';
import { askLarge } from '../../shell/ask';
import { paintNow } from '../../shell/paintNow';
import { HORIZON } from '../../shell/raceLayout';
import { FONT_RDY, shell } from '../../shell/state';
import { newSurface, withContext } from '../../shell/surface';
import { copyCell } from '../pictures/cells';
import { view } from '../pictures/draw';
import { USUAL_TINTS } from '../pictures/mode';
import { tint } from '../pictures/sheet';
import { beginLight, endLight } from './lights';
import { stage, takeLight } from './stage';

export interface Sprite {
  key: string;
  /** Its upper left corner, seen from its foot on the horizon, and its size. */
  left: number;
  top: number;
  w: number;
  h: number;
  /** Paints it with that corner at the origin, in steps that each fit into a frame. */
  paint(): Job;
  /** Its key while the game font has not come, if it has lettering. */
  draftKey?: string;
  /** Pure light, which is added to what it shines on. */
  glows?: boolean;
  /** It has its own lamps, or paints itself for every weather. */
  ownLight?: boolean;
  /** It begins a strip that is too large for one canvas: all its pieces from left to right, of one size. */
  strip?: readonly Sprite[];
}

/** What a sprite covers about its foot. */
type Extent = readonly [left: number, top: number, right: number, bottom: number];

/** A painter of one step; what follows it has the next. */
export const atOnce = (paint: () => void) =>
  function* (): Job {
    paint();
    yield;
  };

/** A sprite that stands on the horizon, with its foot `footX` from its left edge, painted in steps. */
export function slowPanel(key: string, w: number, h: number, footX: number, paint: () => Job): Sprite {
  return { key, left: -footX, top: -h, w, h, paint };
}

/** The same, painted at once. */
export const panel = (key: string, w: number, h: number, footX: number, paint: () => void): Sprite =>
  slowPanel(key, w, h, footX, atOnce(paint));

/** A sprite that is painted with its foot at the origin, in steps. */
function slowStanding(key: string, [left, top, right, bottom]: Extent, paintFromFoot: () => Job): Sprite {
  function* paint(): Job {
    shell.ctx.translate(-left, -top);
    yield* paintFromFoot();
  }
  return { key, left, top, w: right - left, h: bottom - top, paint };
}

/** The same, painted at once. */
export const standing = (key: string, extent: Extent, paint: () => void): Sprite =>
  slowStanding(key, extent, atOnce(paint));

export const glowing = (key: string, extent: Extent, paint: () => void): Sprite => ({
  ...standing(key, extent, paint),
  glows: true,
});

export const lettered = (sprite: Sprite): Sprite => ({ ...sprite, draftKey: `${sprite.key}~` });

/** The same sprite seen from the other side. */
export function mirrored(key: string, sprite: Sprite): Sprite {
  const { left, top, w, h } = sprite;
  function* paint(): Job {
    const { ctx } = shell;
    const original = yield* spriteJob(sprite);
    ctx.transform(-1, 0, 0, 1, w, 0);
    ctx.drawImage(original, 0, 0, w, h);
  }
  return { key, left: -left - w, top, w, h, paint };
}

/** Paints in the colours of the day, whatever the hour and the season. */
export function* byDay(painting: Job): Job {
  for (let done: boolean | undefined; ; ) {
    const { night, winter } = stage;
    stage.night = stage.winter = false;
    try {
      done = painting.next().done;
    } finally {
      stage.night = night;
      stage.winter = winter;
    }
    if (done) return;
    yield;
  }
}

export const keyOf = ({ key, draftKey }: Sprite): string => (FONT_RDY.ok ? key : (draftKey ?? key));
/** The name under which the warm-up has it. */
export const jobName = ({ key }: Sprite): string => `@${key}`;

/** Bakes a sprite for the stage, which must be taken before each step. */
function* spriteJob(sprite: Sprite): Job<HTMLCanvasElement> {
  const { store } = stage;
  const key = keyOf(sprite);
  const baked = store.baked(key);
  if (baked) return baked;
  const density = sprite.glows || shell.GQUAL === 'lo' ? 1 : 2;
  const c = newSurface(Math.ceil(sprite.w * density), Math.ceil(sprite.h * density));
  // The canvas gets its memory here, which on a slow device takes a frame's time by itself.
  c.scale(density, density);
  yield;
  const painting = sprite.paint();
  const step = () => {
    stage.baking = true;
    try {
      return painting.next().done;
    } finally {
      stage.baking = false;
    }
  };
  for (let done: boolean | undefined; ; ) {
    done = withContext(c, step);
    if (done && store.mode === 'd' && !sprite.glows && !sprite.ownLight) tint(c, USUAL_TINTS.d);
    paintNow(c.canvas);
    if (done) return store.keep(key, c.canvas);
    yield;
  }
}

/** The same between frames, when the stage may be another's. */
export function* spriteAhead(sprite: Sprite, store = stage.store): Job<HTMLCanvasElement> {
  const job = spriteJob(sprite);
  for (;;) {
    takeLight(store);
    const step = job.next();
    if (step.done) return step.value;
    yield step.value;
  }
}

/** A sprite's picture for the stage; null for a drawing that nobody sees, until its job has made it. */
export function canvasOf(sprite: Sprite): HTMLCanvasElement | null {
  const { store } = stage;
  const baked = store.baked(keyOf(sprite));
  if (baked) return baked;
  return askLarge(store.queue, jobName(sprite), () => spriteAhead(sprite, store));
}

export function drawSprite(sprite: Sprite, x: number, y = HORIZON): void {
  const canvas = canvasOf(sprite);
  if (canvas) shell.ctx.drawImage(canvas, x + sprite.left, y + sprite.top, sprite.w, sprite.h);
}

/** Adds a glow to what it shines on, if lights burn. */
export function shine(glow: Sprite, x: number, y = HORIZON): void {
  if (!beginLight()) return;
  drawSprite(glow, x, y);
  endLight();
}

/** A sprite of more square units is copied in pieces: to prepare a tunnel's wall at once would hold up its frame. */
const PIECE = 50_000;

const piece = { from: 0, to: 1, top: 0, bottom: 1, x: 0, y: 0, w: 0, h: 0 };

/** Repeats a sprite from `from` to `to`; one copy begins at `originX`. Each is a unit wider, so that no seam shows. */
export function drawRepeated(sprite: Sprite, originX: number, from: number, to: number, y = HORIZON): void {
  const { top, w, h, strip } = sprite;
  const pieces = Math.ceil((w * h) / PIECE);
  const length = w / pieces;
  piece.y = y + top;
  piece.w = length + 1;
  piece.h = h;
  for (let x = originX + Math.floor((from - originX) / length) * length; x < to; x += length) {
    const index = mod(Math.round((x - originX) / length), pieces * (strip?.length ?? 1));
    const canvas = canvasOf(strip ? strip[Math.floor(index / pieces)] : sprite);
    if (!canvas) continue;
    const density = canvas.width / (w + 1);
    const begins = (index % pieces) * length;
    piece.x = x;
    piece.from = begins / (w + 1);
    piece.to = (begins + length + 1) / (w + 1);
    const cut = (x < from && from > view.vL) || (x + length + 1 > to && to < view.vR);
    if (!cut && copyCell(canvas, piece)) continue;
    const left = Math.max(from, x);
    const width = Math.min(to, x + length + 1) - left;
    const sx = (begins + left - x) * density;
    shell.ctx.drawImage(canvas, sx, 0, width * density, canvas.height, left, y + top, width, h);
  }
}
