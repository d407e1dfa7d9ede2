/** The container from the side: its picture, or painted until that has come. */

import { box, line, oval, plate, polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { caption, label } from '../../../shell/draw/text';
import { setFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { drawConvoyPicture } from './pictures';
import { konteynerKip } from './settings';
import type { Container } from './types';

const INK = '#15181c';
const BAR = { light: '#c9ced6', shade: '#6d7682', handle: '#e3e7ec' };
const CASTING = { metal: '#3a3f46', hole: '#14171b' };
const RUST = 'rgba(120,70,30,0.35)';
/** Middle and radii as shares of the side. */
const RUST_STAINS = [
  [0.2, 0.6, 0.07, 0.12],
  [0.55, 0.75, 0.05, 0.08],
  [0.72, 0.3, 0.03, 0.14],
  [0.35, 0.2, 0.06, 0.05],
];
const NUMBER = 'KTNU 204 713 0';
const heavy = (size: number): string => `900 ${size}px "Arial Black",Arial,sans-serif`;
const stencil = (size: number): string => `700 ${size}px monospace`;

/** One container as it is painted: lengths from the top left corner of its side. */
class Painting {
  /**
   * Height of the strips along top and bottom, and the margin that the corrugations and doors keep
   * from both ends.
   */
  private readonly rail: number;
  /** Side of a corner casting. */
  private readonly corner: number;
  /** Where the far edge of top and end lies. */
  private readonly away: readonly [x: number, y: number];
  /**
   * Which end has the doors. It also decides to which side the top and end recede, so that the end
   * in view is the one with the doors.
   */
  private readonly doorsRight: boolean;
  /** Breadth of the doors where they show on a flat side, and the corrugated span beside them. */
  private readonly doorW: number;
  /**
   * Corrugations and lettering both keep within this, so neither runs over doors that show on the
   * side.
   */
  private readonly span: readonly [from: number, to: number];

  constructor(private readonly o: Container) {
    const { w, h, derin, egim, kapi } = o;
    const depth = Math.max(0, derin);
    this.rail = Math.max(6, 0.07 * h);
    this.corner = Math.max(8, 0.09 * h);
    this.doorsRight = kapi === 'R';
    // `egim` is the sine of the angle at which the edges recede and the root is its cosine, so the
    // edge keeps the length `depth`. With 16, 0.55 and the doors on the left this gives about
    // -13.4 and -8.8, up and to the left. A slope beyond 1 would make the root NaN.
    this.away = [(this.doorsRight ? 1 : -1) * depth * Math.sqrt(1 - egim * egim), -depth * egim];
    // With depth the doors are painted on the receding end, and the side has none: 0 here also
    // keeps `side` from painting them.
    this.doorW = depth > 0 ? 0 : Math.max(22, 0.11 * w);
    // For a side 208.22 by 64.55 the rail is 6. With depth the span runs from 6 to 202.22; flat,
    // with doors on the left, it starts at about 28.9.
    this.span = [this.rail + (this.doorsRight ? 0 : this.doorW), w - this.rail - (this.doorsRight ? this.doorW : 0)];
  }

  private paint(lightness: number, alpha = 1): string {
    // Only lightness and opacity differ between the parts, so one hue and saturation colour the
    // whole container.
    return `hsla(${Math.trunc(this.o.hue)},${this.o.sat}%,${lightness}%,${alpha})`;
  }

  private casting(x: number, y: number): void {
    const side = this.corner;
    box(CASTING.metal, x, y, side, side);
    const { ctx } = shell;
    ctx.strokeStyle = INK;
    ctx.lineWidth = Math.max(1, 0.6 * this.o.lw);
    ctx.strokeRect(x, y, side, side);
  }

  /** The top, and the end with the doors. */
  behind(): void {
    const { w, h, lw } = this.o;
    const [dx, dy] = this.away;
    polygon(this.paint(60), [0, 0, w, 0, w + dx, dy, dx, dy]);
    // Five lines split the top into six equal fields, each line running parallel to the receding
    // edge.
    for (let i = 1; i < 6; i++) line(this.paint(50, 0.8), 1, (w * i) / 6, 0, (w * i) / 6 + dx, dy);
    this.outline([0, 0, w, 0, w + dx, dy, dx, dy], lw);

    const end = this.doorsRight ? w : 0;
    this.endDoors(end);
    this.outline([end, 0, end + dx, dy, end + dx, h + dy, end, h], lw);
    // The castings are squares that aren't slanted. On the right they are set back by their own
    // breadth, so that they stay within the far edge.
    const cornerX = end + dx - (this.doorsRight ? this.corner : 0);
    this.casting(cornerX, dy);
    this.casting(cornerX, h + dy - this.corner);
  }

  private outline(corners: readonly number[], width: number): void {
    // The transparent fill only lays down the path; it is closed before the stroke so that the
    // last edge gets its line too.
    polygon('transparent', corners);
    shell.ctx.closePath();
    strokePath(INK, width);
  }

  /** In a slanted frame: x from 0 to 1 across the end. */
  private endDoors(end: number): void {
    const { h } = this.o;
    const { rail } = this;
    const [dx, dy] = this.away;
    const { ctx } = shell;
    ctx.save();
    // Maps u to `end + dx * u` and lowers y by `dy * u`: 0 is the near edge and 1 the far one,
    // while heights keep their units. Breadths below are therefore shares of the end, and the same
    // code serves doors on either side.
    ctx.transform(dx, dy, 0, 1, end, 0);
    box(this.paint(30), 0, 0, 1, h);
    box(this.paint(36, 0.9), 0.04, 0.9 * rail, 0.92, h - 1.8 * rail);
    // The frame stretches breadths by `dx`, so the width is divided by it to come out about one
    // unit wide. The lower bound of 1 avoids a division by zero when the end recedes straight up.
    line(INK, 1 / Math.max(1, Math.abs(dx)), 0.5, rail, 0.5, h - rail);
    for (const u of [0.14, 0.38, 0.62, 0.86]) {
      box(BAR.light, u - 0.025, rail + 2, 0.05, h - 2 * rail - 4);
      box(BAR.shade, u + 0.005, rail + 2, 0.02, h - 2 * rail - 4);
      box(BAR.handle, u - 0.06, 0.52 * h, 0.12, Math.max(3, 0.035 * h));
    }
    ctx.restore();
  }

  side(): void {
    const { w, h, hasar } = this.o;
    box(this.paint(44), 0, 0, w, h);
    box(this.paint(56), 0, 0, w, 0.22 * h);
    box(this.paint(32), 0, 0.72 * h, w, 0.28 * h);
    this.corrugations();
    // The two bands are laid on again, now translucent, because the corrugations have covered the
    // first ones; this way light above and shade below tint the ridges as well.
    box(this.paint(60, 0.25), 0, 0, w, 0.22 * h);
    box(this.paint(18, 0.3), 0, 0.72 * h, w, 0.28 * h);
    for (const y of [0, h - this.rail]) box(this.paint(22), 0, y, w, this.rail);
    box(this.paint(40), 0, 0.25 * this.rail, w, 0.3 * this.rail);
    if (this.doorW) this.sideDoors();
    this.corners();
    if (hasar) for (const [x, y, rx, ry] of RUST_STAINS) oval(RUST, x * w, y * h, rx * w, ry * h, 0.4);
  }

  private corrugations(): void {
    const [from, to] = this.span;
    // `|| 0` turns NaN into 0, from which the lower bound makes 4. Without it the count would stay
    // NaN and the loop would paint nothing.
    const count = Math.max(4, Math.trunc(this.o.oluk) || 0);
    const step = (to - from) / count;
    const height = this.o.h - 2 * this.rail;
    for (let i = 0; i < count; i++) {
      // Each step has a light strip from 0.18 to 0.5 and a dark one from 0.5 to 0.82; what is left
      // between the pairs shows the side's own colour.
      box(this.paint(50, 0.9), from + (i + 0.18) * step, this.rail, 0.32 * step, height);
      box(this.paint(28, 0.9), from + (i + 0.5) * step, this.rail, 0.32 * step, height);
    }
  }

  private sideDoors(): void {
    const { w, h, lw } = this.o;
    const { rail, doorW } = this;
    const left = this.doorsRight ? w - rail - doorW : rail;
    box(this.paint(40), left, rail, doorW, h - 2 * rail);
    box(this.paint(50, 0.6), left, rail, doorW, 0.18 * h);
    box(this.paint(26, 0.6), left, 0.74 * h, doorW, 0.26 * h - rail);
    line(INK, Math.max(1, 0.5 * lw), left + doorW / 2, rail, left + doorW / 2, h - rail);
    const bar = Math.max(2, 0.09 * doorW);
    for (let i = 0; i < 4; i++) {
      // The four bars are centred at 0.18, 0.39, 0.6 and 0.81 of the doors' breadth, two on each
      // side of the gap in the middle.
      const x = left + doorW * (0.18 + 0.21 * i) - bar / 2;
      plate(BAR.light, x, rail + 2, bar, h - 2 * rail - 4, 0);
      box(BAR.shade, x + 0.6 * bar, rail + 2, 0.4 * bar, h - 2 * rail - 4);
      strokePath(INK, 1);
      plate(BAR.handle, x - 0.9 * bar, 0.52 * h, 2.8 * bar, 0.9 * bar, 0);
      strokePath(INK, 1);
    }
  }

  private corners(): void {
    const { w, h } = this.o;
    const side = this.corner;
    for (const x of [0, w - side]) {
      for (const y of [0, h - side]) {
        this.casting(x, y);
        oval(CASTING.hole, x + side / 2, y + side / 2, 0.22 * side, 0.28 * side);
      }
    }
  }

  lettering(): void {
    const { h, txt } = this.o;
    const [from, to] = this.span;
    const { ctx } = shell;
    const middle = (from + to) / 2;
    // The height limits short texts and the span long ones; fewer than six characters count as
    // six. For 17 characters on a span of 196.22 and a height of 64.55 the choice is between 16.8
    // and 17.9, so the height decides.
    const size = Math.min(0.26 * h, ((to - from) / Math.max(6, txt.length)) * 1.55);
    ctx.strokeStyle = 'rgba(0,0,0,0.45)';
    ctx.lineWidth = Math.max(2, 0.12 * size);
    setFont(ctx, heavy(size));
    ctx.textAlign = 'center';
    ctx.textBaseline = 'middle';
    // The outline goes first, so that the letters cover its inner half and only a dark rim
    // remains.
    ctx.strokeText(txt, middle, h / 2);
    label(txt, middle, h / 2, heavy(size), 'rgba(255,255,255,0.88)', 'center');
    // The number stands at the end of the span that is away from the doors, four units in.
    const [x, align] = this.doorsRight ? ([from + 4, 'left'] as const) : ([to - 4, 'right'] as const);
    caption(NUMBER, x, 0.66 * h, stencil(Math.max(8, 0.08 * h)), 'rgba(255,255,255,0.7)', align);
  }

  edge(): void {
    const { w, h, lw } = this.o;
    const { ctx } = shell;
    ctx.strokeStyle = INK;
    ctx.lineWidth = lw;
    ctx.strokeRect(0, 0, w, h);
  }
}

/**
 * The order is that of depth: top and end first, then the side over their near edges, the
 * lettering on it, and the frame last so that nothing covers it. An empty text leaves out the
 * number as well.
 */
function paintContainer(o: Container): void {
  const { ctx } = shell;
  const painting = new Painting(o);
  ctx.lineJoin = ctx.lineCap = 'round';
  if (o.derin > 0) painting.behind();
  painting.side();
  if (o.txt) painting.lettering();
  painting.edge();
}

/** Draws it turned by `angle` about the middle of its top edge. */
export function drawKonteyner(o: Container, angle = 0): void {
  const { w, h } = o;
  const ctx = standAt(o.x, o.y);
  ctx.rotate(angle);
  // After the rotation, so that the turn is about the middle of the top edge; the painting can
  // then start from its top left corner at 0, 0.
  ctx.translate(-w / 2, 0);
  // The mode kept at measuring counts, because the height was chosen for it: a container measured
  // for painting stays painted even if the picture has loaded since. One measured for the picture
  // is painted if that can't be drawn.
  if (konteynerKip(o.kip) === 'kod' || !drawConvoyPicture('konteyner', 0, 0, w, h)) paintContainer(o);
  ctx.restore();
}
