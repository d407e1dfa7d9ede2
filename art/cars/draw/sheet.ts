// The sheet: shapes in millimetres become masks; lit surfaces and flat colours are laid through them, back to front.
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { type Anchors, bounds, clamp, lerp, type Point, parse, trace } from './curves';
import { Mask } from './mask';
import { type Finish, MATERIALS, type Rgb, rgb, TONE, toneAt, toneTurning } from './studio';

/** The sheet is this many times finer than the picture. */
export const FINE = 2;

export type Shape = string | readonly Point[];
export type Pen = SKRSContext2D;

/** Where millimetres lie in a picture: its pixels per millimetre and the pixel of (0, 0). */
export interface Placing {
  scale: number;
  originX: number;
  ground: number;
}

export interface Lighting {
  /** How much of the body's own tilt the surface shares. */
  follow?: number;
  /** Tilt of its own, forward and upward: fixed, or for each pixel of the sheet. */
  tilt?: Point | ((x: number, y: number) => Point);
  /** Thickness in mm, below 0 for a hollow, and the width over which its edge is rounded. */
  rise?: number;
  round?: number;
  /** Replace body paint only, and leave lamps, gaps and glass. */
  onPaint?: boolean;
  /** Lit the same all round. */
  turning?: boolean;
}

const LEVEL: Point = [0, 0];
const CORNER_MM = 8;

export class Sheet {
  readonly w: number;
  readonly h: number;
  /** Sheet pixels per millimetre. */
  readonly k: number;
  /** Five numbers a pixel: what is not body paint as red, green, blue and share; then the paint's share. */
  readonly ink: Float32Array;
  /** Grey of the body paint, apart from the rest because liveries and the game colour it later. */
  readonly tone: Float32Array;
  /** The body's surface normal is (tiltX, tiltY, 1). */
  readonly tiltX: Float32Array;
  readonly tiltY: Float32Array;
  anchors: Anchors = {};
  /** From the tone on the sheet to the tone in the picture. */
  level = (tone: number): number => tone;
  constructor(
    readonly placing: Placing,
    width: number,
    height: number,
  ) {
    this.w = width * FINE;
    this.h = height * FINE;
    this.k = placing.scale * FINE;
    const n = this.w * this.h;
    this.ink = new Float32Array(n * 5);
    this.tone = new Float32Array(n);
    this.tiltX = new Float32Array(n);
    this.tiltY = new Float32Array(n);
  }

  column = (x: number): number => this.placing.originX * FINE + x * this.k;
  row = (h: number): number => this.placing.ground * FINE - h * this.k;
  xOf = (column: number): number => (column + 0.5 - this.placing.originX * FINE) / this.k;
  hOf = (row: number): number => (this.placing.ground * FINE - row - 0.5) / this.k;
  toPicture = ([x, h]: Point): Point => [this.column(x) / FINE, this.row(h) / FINE];
  fromPicture = ([x, y]: Point): Point => [this.xOf(x * FINE - 0.5), this.hOf(y * FINE - 0.5)];

  /** One picture pixel in mm. */
  get pixel(): number {
    return 1 / this.placing.scale;
  }

  /** Returns the way back to what is on the sheet now. */
  keep(): () => void {
    const [ink, tone] = [this.ink.slice(), this.tone.slice()];
    return () => {
      this.ink.set(ink);
      this.tone.set(tone);
    };
  }

  /** Whether nothing but a panel gap or two crosses the paint under a mask. */
  isBare(mask: Mask): boolean {
    let [area, paint] = [0, 0];
    this.each(mask, (i, cover) => {
      area += cover;
      paint += cover * this.ink[i * 5 + 4];
    });
    return paint > 0.94 * area;
  }

  points(shape: Shape, closed = true, radius = CORNER_MM): readonly Point[] {
    return typeof shape === 'string' ? trace(parse(shape, this.anchors, radius), closed) : shape;
  }

  point(text: string): Point {
    const [{ x, h }] = parse(text, this.anchors);
    return [x, h];
  }

  /** Begins a path on a pen that draws in millimetres. */
  path(pen: Pen, shape: Shape, closed = true): void {
    pen.beginPath();
    for (const [x, h] of this.points(shape, closed)) pen.lineTo(x, h);
    if (closed) pen.closePath();
  }

  area(shape: Shape): Mask {
    const points = this.points(shape);
    return this.stencil(points, 2, (pen) => {
      this.path(pen, points);
      pen.fill();
    });
  }

  line(shape: Shape, width: number, closed = false): Mask {
    const points = this.points(shape, closed);
    return this.stencil(points, width, (pen) => {
      this.path(pen, points, closed);
      pen.lineWidth = width;
      pen.stroke();
    });
  }

  /** Whatever `draw` covers within `margin` of the points, as a mask. */
  stencil(points: readonly Point[], margin: number, draw: (pen: Pen) => void): Mask {
    const { x0, h0, x1, h1 } = bounds(points);
    const x = clamp(Math.floor(this.column(x0 - margin)) - 2, 0, this.w - 1);
    const y = clamp(Math.floor(this.row(h1 + margin)) - 2, 0, this.h - 1);
    const w = clamp(Math.ceil(this.column(x1 + margin)) + 2 - x, 1, this.w - x);
    const h = clamp(Math.ceil(this.row(h0 - margin)) + 2 - y, 1, this.h - y);
    const mask = new Mask(x, y, w, h);
    const pixels = this.drawing(mask, draw);
    for (let i = 0; i < mask.data.length; i++) mask.data[i] = pixels[i * 4 + 3] / 255;
    return mask;
  }

  /** A mask moved by millimetres, forward and up. */
  shifted(mask: Mask, dx: number, dh: number): Mask {
    return mask.move(dx * this.k, -dh * this.k);
  }

  /** Heights in sheet pixels of a piece `rise` mm thick whose edge is rounded over `round` mm. */
  relief(mask: Mask, round: number, rise: number): Mask {
    const reach = round * this.k;
    const height = (t: number) => rise * this.k * Math.sqrt(1 - (1 - clamp(t, 0, 1)) ** 2);
    if (reach < 14) return mask.soft(Math.max(1, reach * 0.62)).map((v) => height((v - 0.42) * 1.75));
    return mask
      .depth()
      .map((v) => height((v - 0.5) / reach))
      .soft(2.2);
  }

  /** Lays a surface lit by the studio. */
  lit(mask: Mask, finish: Finish, how: Lighting = {}): Mask {
    const { follow = 1, tilt = LEVEL, rise = 0, round = 12, onPaint = false } = how;
    const relief = rise ? this.relief(mask, round, rise) : undefined;
    const stuff = finish === 'paint' ? undefined : typeof finish === 'string' ? MATERIALS[finish] : finish;
    const light = how.turning ? toneTurning : toneAt;
    const { ink, tone } = this;
    this.each(mask, (i, cover, x, y) => {
      const own = typeof tilt === 'function' ? tilt(x, y) : tilt;
      let tx = follow * this.tiltX[i] + own[0];
      let ty = follow * this.tiltY[i] + own[1];
      if (relief) {
        tx -= (relief.at(x + 1, y) - relief.at(x - 1, y)) / 2;
        ty += (relief.at(x, y + 1) - relief.at(x, y - 1)) / 2;
      }
      const nz = 1 / Math.sqrt(1 + tx * tx + ty * ty);
      const grey = light(tx * nz, ty * nz);
      const p = i * 5;
      if (!stuff) {
        if (!onPaint) {
          for (let c = 0; c < 5; c++) ink[p + c] *= 1 - cover;
          ink[p + 4] += cover;
        }
        tone[i] = lerp(tone[i], grey, onPaint ? cover : cover / ink[p + 4]);
        return;
      }
      const at = 3 * clamp(Math.round((255 * (grey - TONE.darkest)) / (TONE.lightest - TONE.darkest)), 0, 255);
      const thread = stuff.weave ? 1 + stuff.weave * (((x >> 2) + (y >> 2)) & 2 ? -1 : 0.4) : 1;
      this.lay(p, cover, stuff.ramp[at] * thread, stuff.ramp[at + 1] * thread, stuff.ramp[at + 2] * thread, onPaint);
    });
    return mask;
  }

  flat(mask: Mask, colour: string | Rgb, opacity = 1): Mask {
    const [r, g, b] = typeof colour === 'string' ? rgb(colour) : colour;
    this.each(mask, (i, cover) => this.lay(i * 5, cover * opacity, r, g, b, false));
    return mask;
  }

  /** Lays a colour drawing, made in millimetres, through a mask. */
  picture(mask: Mask, draw: (pen: Pen) => void): Mask {
    const pixels = this.drawing(mask, draw);
    this.each(mask, (i, cover, x, y) => {
      const q = ((y - mask.y) * mask.w + x - mask.x) * 4;
      this.lay(i * 5, (cover * pixels[q + 3]) / 255, pixels[q], pixels[q + 1], pixels[q + 2], false);
    });
    return mask;
  }

  /** Multiplies the brightness of what is there. */
  shade(mask: Mask, factor: number): void {
    this.each(mask, (i, cover) => {
      const f = lerp(1, factor, cover);
      this.tone[i] *= f;
      for (let c = 0; c < 3; c++) this.ink[i * 5 + c] *= f;
    });
  }

  /** The soft shadow of a piece on what lies behind it. */
  shadow(mask: Mask, softness = 10, factor = 0.62, drop = 9): void {
    this.shade(this.shifted(mask, 0, -drop).soft(softness * this.k), factor);
  }

  private each(mask: Mask, visit: (index: number, cover: number, x: number, y: number) => void): void {
    const [x0, x1] = [Math.max(0, mask.x), Math.min(this.w, mask.x + mask.w)];
    for (let y = Math.max(0, mask.y); y < Math.min(this.h, mask.y + mask.h); y++) {
      const start = (y - mask.y) * mask.w - mask.x;
      for (let x = x0; x < x1; x++) {
        const cover = mask.data[start + x];
        if (cover > 0.003) visit(y * this.w + x, Math.min(1, cover), x, y);
      }
    }
  }

  private lay(p: number, cover: number, r: number, g: number, b: number, onPaint: boolean): void {
    const { ink } = this;
    const share = onPaint ? cover * ink[p + 4] : cover;
    const left = onPaint ? 1 : 1 - cover;
    ink[p] = ink[p] * left + r * share;
    ink[p + 1] = ink[p + 1] * left + g * share;
    ink[p + 2] = ink[p + 2] * left + b * share;
    ink[p + 3] = ink[p + 3] * left + share;
    ink[p + 4] *= 1 - cover;
  }

  private drawing({ x, y, w, h }: Mask, draw: (pen: Pen) => void): Uint8ClampedArray {
    const pen = penFor(w, h);
    pen.save();
    pen.beginPath();
    pen.rect(0, 0, w, h);
    pen.clip();
    pen.clearRect(0, 0, w, h);
    pen.setTransform(this.k, 0, 0, -this.k, this.column(0) - x, this.row(0) - y);
    pen.lineJoin = 'round';
    pen.lineCap = 'round';
    draw(pen);
    pen.restore();
    return pen.getImageData(0, 0, w, h).data;
  }
}

const pens = new Map<string, Pen>();

/** Reading from a canvas costs a copy of it all, so each drawing gets one of about its own size. */
function penFor(w: number, h: number): Pen {
  const [wide, tall] = [w, h].map((side) => 2 ** Math.max(7, Math.ceil(Math.log2(side))));
  const key = `${wide} ${tall}`;
  const pen = pens.get(key) ?? createCanvas(wide, tall).getContext('2d');
  pens.set(key, pen);
  return pen;
}

/** Fills a gradient from stops `share:colour`. */
export function withStops<G extends { addColorStop(at: number, colour: string): void }>(gradient: G, stops: string): G {
  for (const stop of stops.split(' ')) {
    const [at, colour] = stop.split(':');
    gradient.addColorStop(Number(at), colour);
  }
  return gradient;
}
