/**
 * A wide thing that stands on the road and leans with it. To draw it at a slant costs twenty times what a copy costs, and
 * it is too large to be painted anew for each lean of a ramp. So it is kept in columns, of which a frame renews one.
 */

import { mod } from '../core/math';
import { type Picture, PictureCache } from '../shell/pictures';
import { ROAD_Y } from '../shell/raceLayout';
import { shell } from '../shell/state';

/** Steps of lean (rad) and of zoom that nobody sees. */
const STEPS = 256;
const inSteps = (value: number): number => Math.round(value * STEPS) / STEPS;
/** A column has room for this lean, rad. A new canvas is dear: nearly all leans share one size. */
const ROOM = 0.08;
const HEIGHT_STEP = 128;

interface Settings {
  /** After so many columns it begins again. */
  columns: number;
  /** A column's width, and how high the strip stands, design units. */
  columnW: number;
  height: number;
  /** What it is painted from: another value makes all columns outdated. */
  source(): unknown;
  /** Paints it on `shell.ctx` from x 0 on, standing on y 0, and a little beyond its ends: they lean into the view. */
  paint(): void;
}

/** Copies a column's pixels from `cut` on. One that leans otherwise goes in pieces, each a pixel higher: so it meets the next. */
function putDown(copy: Picture, cut: number, width: number, begins: number, middle: number, error: number): void {
  const pieces = 1 + Math.floor(Math.abs(error) * width);
  for (let piece = 0; piece < pieces; piece++) {
    const from = cut + Math.round((width * piece) / pieces);
    const to = cut + Math.round((width * (piece + 1)) / pieces);
    const top = Math.round(middle + error * ((from + to) / 2 - copy.x));
    shell.ctx.drawImage(copy.cv, from, 0, to - from, copy.h, begins + from, top, to - from, copy.h);
  }
}

export class LeaningStrip {
  private readonly settings: Settings;
  private readonly kept: PictureCache<number>;
  /** What each column was last painted for, rad. */
  private readonly leans: number[] = [];

  constructor(settings: Settings) {
    this.settings = settings;
    this.kept = new PictureCache({ scope: 'drive', limit: settings.columns });
  }

  private paintColumn(column: number, scale: number, source: unknown, lean: number, height: number): Picture {
    const { columnW, paint } = this.settings;
    const w = Math.ceil(columnW * scale) + 2;
    const slope = Math.ceil((ROOM * w) / 2);
    const foot = height + slope;
    const painter = (surface: CanvasRenderingContext2D) => {
      surface.rotate(lean);
      surface.translate(-(column + 0.5) * columnW, 0);
      paint();
    };
    this.leans[column] = lean;
    const frame = { x: (columnW * scale) / 2, y: foot, w, h: foot + slope, scale };
    return this.kept.paint(column, frame, painter, source, lean, height);
  }

  /** A column that was painted for another lean or zoom, if it is wide enough to serve a few frames more. */
  private outdated(column: number, source: unknown, width: number): Picture | null {
    const old = this.kept.get(column);
    return old && old.a === source && old.w > width ? old : null;
  }

  /** The column that this frame renews: if it were always the first, the others would never have their turn on a ramp. */
  private mostOutdated(first: number, end: number, lean: number): number {
    let most = first;
    for (let i = first + 1; i < end; i++) if (this.errorOf(i, lean) > this.errorOf(most, lean)) most = i;
    return mod(most, this.settings.columns);
  }

  private errorOf(index: number, lean: number): number {
    return Math.abs((this.leans[mod(index, this.settings.columns)] ?? Infinity) - lean);
  }

  /** Draws what lies between two x. The strip's first column, or one that repeats it, begins at `originX`. */
  draw(originX: number, left: number, right: number, footY: number): void {
    if (right <= left) return;
    const { ctx } = shell;
    const { columns, columnW } = this.settings;
    const source = this.settings.source();
    const { a, b, c, d, e, f } = ctx.getTransform();
    const scale = inSteps(Math.hypot(a, b));
    const lean = inSteps(Math.atan2(b, a));
    const originPixel = a * originX + c * footY + e;
    const pixelAt = (x: number) => Math.round(a * x + c * footY + e);
    const from = Math.max(0, pixelAt(left));
    const to = Math.min(ctx.canvas.width, pixelAt(right));
    if (to <= from) return;
    // Unless the road falls away, no more shows than at the left edge, where the foot is lowest.
    const shown = d * footY + f - ((c * footY + e) * b) / a - ROAD_Y * shell.RSD;
    const most = b > 0 ? Infinity : Math.ceil(shown / HEIGHT_STEP) * HEIGHT_STEP;
    const height = Math.min(Math.ceil(this.settings.height * scale), most);
    const first = Math.floor((from - originPixel) / (a * columnW));
    const end = Math.ceil((to - originPixel) / (a * columnW));
    const due = this.mostOutdated(first, end, lean);

    ctx.resetTransform();
    for (let i = first; i < end; i++) {
      const x = originX + i * columnW;
      const begins = pixelAt(x);
      const cut = Math.max(0, from - begins);
      const width = Math.min(to, pixelAt(x + columnW)) - begins - cut;
      if (width <= 0) continue;
      const column = mod(i, columns);
      const copy =
        this.kept.find(column, scale, source, lean, height) ??
        (column === due ? null : this.outdated(column, source, cut + width)) ??
        this.paintColumn(column, scale, source, lean, height);
      const middle = b * (x + columnW / 2) + d * footY + f - copy.y;
      putDown(copy, cut, width, begins, middle, Math.atan2(b, a) - this.leans[column]);
    }
    ctx.setTransform(a, b, c, d, e, f);
  }
}
