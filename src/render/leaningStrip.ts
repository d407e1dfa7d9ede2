/**
 * A wide thing that stands on the road and leans with it. To draw it at a slant costs twenty times what a copy costs, and
 * it is too large to be painted anew for each lean of a ramp. So it is kept in columns, of which a frame renews one.
 */

import { mod } from '../core/math';
import { type Picture, PictureCache } from '../shell/pictures';
import { shell } from '../shell/state';
import { copyLeaning, isItsTurn } from './lean';

/** Steps of zoom and of lean (rad) that nobody sees. Columns that lean a little wrong would not meet. */
const STEPS = { zoom: 256, lean: 512 };
const inSteps = (value: number, steps: number): number => Math.round(value * steps) / steps;
/** All columns have room for this lean, rad: another size would take a new canvas, which is dear. */
const ROOM = 0.08;
/** An outdated column may differ by this share of its size. */
const NEAR = 1 / 32;

interface Settings {
  /** After so many columns it begins again. */
  columns: number;
  /** The most columns that are kept. */
  limit: number;
  /** A column's width, and how high the strip stands, design units. */
  columnW: number;
  height: number;
  /** Nothing shows through it: a column may then cover the edge of the next, which is drawn later. */
  opaque?: true;
  /** Its columns wait for their turn among all that leans. Where many stand side by side, they would no longer meet. */
  takesTurns?: true;
  /** What a variant is painted from: another value makes its columns outdated. */
  source(variant: number): unknown;
  /** Paints it on `shell.ctx` from x 0 on, standing on y 0, and a little beyond its ends: they lean into the view. */
  paint(variant: number): void;
}

/** Things of one size: each variant is kept in columns of its own, on canvases that they share. */
export class LeaningStrip {
  private readonly settings: Settings;
  private readonly kept: PictureCache<number>;
  /** What each column was last painted for, rad. */
  private readonly leans: number[] = [];
  private renewed = 0;

  constructor(settings: Settings) {
    this.settings = settings;
    this.kept = new PictureCache({ scope: 'drive', limit: settings.limit });
  }

  private paintColumn(key: number, scale: number, lean: number): Picture {
    const { columns, columnW, height, source, paint } = this.settings;
    const variant = Math.floor(key / columns);
    const roomiest = Math.max(scale, shell.RSD);
    const w = Math.ceil(columnW * roomiest) + 2;
    const slope = Math.ceil((ROOM * w) / 2);
    const foot = Math.ceil(height * roomiest) + slope;
    const painter = (surface: CanvasRenderingContext2D) => {
      surface.rotate(lean);
      surface.translate(-((key % columns) + 0.5) * columnW, 0);
      paint(variant);
    };
    this.leans[key] = lean;
    const frame = { x: (columnW * scale) / 2, y: foot, w, h: foot + slope, scale };
    return this.kept.paint(key, frame, painter, source(variant), lean);
  }

  /** For a warm-up: a column as it shows on level road. */
  prepare(variant: number, column: number): HTMLCanvasElement {
    const key = variant * this.settings.columns + column;
    const scale = inSteps(shell.RSD, STEPS.zoom);
    return (this.outdated(key, scale, this.settings.source(variant), 0) ?? this.paintColumn(key, scale, 0)).cv;
  }

  /** A column that was painted for another lean or zoom, if it may serve a few frames more. */
  private outdated(key: number, scale: number, source: unknown, width: number): Picture | null {
    const old = this.kept.get(key);
    return old && old.a === source && Math.abs(old.scale / scale - 1) < NEAR && old.w > width ? old : null;
  }

  /** Which column a frame renews. Were it always the first, the others would stay outdated for as long as a ramp bends. */
  private nextOutdated(first: number, end: number, isFresh: (column: number) => boolean): number {
    const count = end - first;
    for (let step = 1; step <= count; step++) {
      const column = first + mod(this.renewed + step - first, count);
      if (isFresh(column)) continue;
      if (this.settings.takesTurns && !isItsTurn(this)) return end;
      this.renewed = column;
      return column;
    }
    return end;
  }

  /** Draws what lies between two x. The strip's first column, or one that repeats it, begins at `originX`. */
  draw(variant: number, originX: number, left: number, right: number, footY: number): void {
    if (right <= left) return;
    const { ctx } = shell;
    const { columns, columnW, opaque } = this.settings;
    const source = this.settings.source(variant);
    const { a, b, c, d, e, f } = ctx.getTransform();
    const scale = inSteps(Math.hypot(a, b), STEPS.zoom);
    const lean = inSteps(Math.atan2(b, a), STEPS.lean);
    const originPixel = a * originX + c * footY + e;
    const pixelAt = (x: number) => Math.round(a * x + c * footY + e);
    const from = Math.max(0, pixelAt(left));
    const to = Math.min(ctx.canvas.width, pixelAt(right));
    if (to <= from) return;
    const first = Math.floor((from - originPixel) / (a * columnW));
    const end = Math.ceil((to - originPixel) / (a * columnW));
    const keyOf = (i: number) => variant * columns + mod(i, columns);
    const due = this.nextOutdated(first, end, (i) => !!this.kept.find(keyOf(i), scale, source, lean));

    ctx.resetTransform();
    for (let i = first; i < end; i++) {
      const x = originX + i * columnW;
      const begins = pixelAt(x);
      const cut = Math.max(0, from - begins);
      const width = Math.min(to, pixelAt(x + columnW)) - begins - cut;
      if (width <= 0) continue;
      const key = keyOf(i);
      const copy =
        this.kept.find(key, scale, source, lean) ??
        (i === due ? null : this.outdated(key, scale, source, cut + width)) ??
        this.paintColumn(key, scale, lean);
      this.kept.use(key);
      const middle = b * (x + columnW / 2) + d * footY + f - copy.y;
      // A whole picture costs half as much as a part of one.
      if (opaque && cut === 0 && this.leans[key] === lean && begins + copy.w < to) {
        ctx.drawImage(copy.cv, begins, Math.round(middle));
        continue;
      }
      // One that leans otherwise is copied so that it meets the next.
      copyLeaning(ctx, copy, cut, width, begins, middle, Math.atan2(b, a) - this.leans[key]);
    }
    ctx.setTransform(a, b, c, d, e, f);
  }
}
