// What liveries are painted with. Places are flank coordinates, widths and sizes millimetres. A paint is a colour,
// or stops `share:colour` that run from tail to nose, or from sill to roof after a leading `^`.
import { createCanvas } from '@napi-rs/canvas';
import type { Body } from '../body/body';
import { lerp, oval, type Point, place, smoothstep, steps } from '../draw/curves';
import { HEIGHT, WIDTH } from '../draw/develop';
import { strokes } from '../draw/lettering';
import { type Pen, withStops } from '../draw/sheet';
import { flameShape, flankPoint, onFlank } from './flank';

type Range = readonly [from: number, to: number];

export class Brush {
  private readonly pen: Pen = createCanvas(WIDTH, HEIGHT).getContext('2d');
  private seed = 7;

  constructor(readonly body: Body) {
    const { scale, originX, ground } = body.placing;
    this.pen.setTransform(scale, 0, 0, -scale, originX, ground);
    this.pen.lineJoin = 'round';
    this.pen.lineCap = 'round';
  }

  get pixels(): Uint8ClampedArray {
    return this.pen.getImageData(0, 0, WIDTH, HEIGHT).data;
  }

  coat(paint: string): void {
    this.pen.fillStyle = this.style(paint);
    this.pen.fillRect(-3000, 0, 9000, 2500);
  }

  /** With `edge`, outlined in that colour. */
  shape(shape: string, paint: string, edge?: string, width = 14): void {
    const points = onFlank(this.body, shape);
    if (edge) this.stroke(points, width * 2, edge, true);
    this.fill(points, paint);
  }

  line(shape: string, width: number, paint: string): void {
    this.stroke(onFlank(this.body, shape, false), width, paint);
  }

  /** A line that glows. */
  neon(shape: string, width: number, paint: string): void {
    for (const wide of [7, 5, 3.4, 2.2]) this.faint(0.13, () => this.line(shape, width * wide, paint));
    this.line(shape, width, paint);
  }

  band(from: number, to: number, paint: string): void {
    this.shape(`-3,${from} -3,${to} 103,${to} 103,${from}`, paint);
  }

  /** Bands side by side that run along the sill and sweep up at `turn`, leaning back by `lean`. */
  sweep(turn: number, low: number, wide: number, lean: number, paints: readonly string[]): void {
    paints.forEach((paint, i) => {
      const [u, v, across] = [turn + (i * wide) / 4.4, low + i * wide, wide / 4.4 + 0.05];
      this.shape(
        `${u - lean},260 ${u - lean + across},260 ${u + across},${v + wide + 0.3},160 103,${v + wide + 0.3} 103,${v} ${u},${v},220`,
        paint,
      );
    });
  }

  /** Bars across the whole height, each `step` further on and `shrink` narrower. */
  slashes(from: number, wide: number, step: number, lean: number, paints: readonly string[], shrink = 0): void {
    paints.forEach((paint, i) => {
      const [u, w] = [from + i * step, wide - i * shrink];
      this.shape(`${u},-20 ${u + lean},260 ${u + lean + w},260 ${u + w},-20`, paint);
    });
  }

  /** What shows of stripes over bonnet, roof and boot. */
  spine(depth: number, paint: string): void {
    const { body } = this;
    this.stroke(
      steps(body.size.x0, body.size.x1, 300).map((x): Point => [x, body.top(x)]),
      depth * 2,
      paint,
    );
  }

  arches(off: number, width: number, paint: string): void {
    for (const hub of this.body.hubs) this.stroke(this.body.archLine(hub, off), width, paint);
  }

  /** Bare metal round the rear arch, whose lip the game takes from the unpainted picture. */
  bareRearArch(off: number, edge: string): void {
    const arch = this.body.archLine(this.body.hubs[0], off);
    this.stroke(arch, 30, edge);
    this.pen.globalCompositeOperation = 'destination-out';
    this.fill(arch, '#000');
    this.pen.globalCompositeOperation = 'source-over';
  }

  text(text: string, u: number, v: number, tall: number, paint: string, edge?: string): void {
    const lines = strokes(text, flankPoint(this.body, u, v), tall);
    if (edge) for (const line of lines) this.stroke(line, tall * 0.34, edge);
    for (const line of lines) this.stroke(line, tall * 0.21, paint);
  }

  /** A number on the door, on a disc or a plate. */
  number(text: string, ink: string, ground: string, plate: 'round' | 'square' = 'round', edge = ink): void {
    const { car, size } = this.body;
    const u = (100 * (lerp(car.doors[1], car.doors[0], 0.52) - size.x0)) / (size.x1 - size.x0);
    const [x, h] = flankPoint(this.body, u, 54);
    const r = Math.min(200, (this.body.belt(x) - car.sill) * 0.3);
    const shape =
      plate === 'round' ? oval(x, h, r) : place(x, h, '-125,-88,12 -125,88,12 125,88,12 125,-88,12', r / 100);
    this.stroke(shape, 22, edge, true);
    this.fill(shape, ground);
    this.text(text, u, 54, r * 0.86, ink);
  }

  disc(u: number, v: number, radius: number, paint: string): void {
    this.fill(oval(...flankPoint(this.body, u, v), radius), paint);
  }

  /** A raster of dots or hexagons, full at `from` and gone at `to`. */
  halftone([from, to]: Range, pitch: number, paint: string, sides = 16): void {
    const [x0, x1] = [flankPoint(this.body, from, 0)[0], flankPoint(this.body, to, 0)[0]];
    for (let row = 0; row * pitch * 0.87 < this.body.size.h1; row++) {
      for (let x = this.body.size.x0 - (row % 2 ? pitch / 2 : pitch); x < this.body.size.x1 + pitch; x += pitch) {
        const r = pitch * 0.62 * (1 - smoothstep(x0, x1, x)) ** 0.8;
        const corners = steps(0, 2 * Math.PI, sides + 1).map(
          (t): Point => [x + r * Math.sin(t), row * pitch * 0.87 + r * Math.cos(t)],
        );
        if (r > 4) this.fill(corners, paint);
      }
    }
  }

  /** Splinters that fly backward. */
  shards(along: Range, up: Range, count: number, size: number, paints: readonly string[]): void {
    for (let i = 0; i < count; i++) {
      const [x, h] = flankPoint(this.body, this.between(along), this.between(up));
      const long = size * this.between([0.4, 1.4]);
      const rise = long * this.between([0.1, 0.34]);
      this.fill(
        [
          [x + long / 2, h - rise / 2],
          [x - long / 2, h + rise],
          [x - long * this.between([0, 0.4]), h - rise * this.between([0.2, 0.9])],
        ],
        paints[i % paints.length],
      );
    }
  }

  /** Cut glass: triangles of the given paints, each a little lighter or darker. */
  facets([from, to]: Range, cell: number, paints: readonly string[]): void {
    const [x0, x1] = [flankPoint(this.body, from, 0)[0], flankPoint(this.body, to, 0)[0]];
    const grid = steps(x0, x1, Math.round((x1 - x0) / cell)).map((x) =>
      steps(-cell, 1700, Math.round(1700 / (cell * 0.62))).map(
        (h): Point => [x + cell * this.between([-0.36, 0.36]), h + cell * this.between([-0.2, 0.2])],
      ),
    );
    for (let i = 1; i < grid.length; i++) {
      for (let j = 1; j < grid[i].length; j++) {
        for (const corner of [grid[i - 1][j], grid[i][j - 1]]) {
          const at = (i / grid.length) * paints.length + this.between([-1.1, 0.7]);
          const triangle = [grid[i - 1][j - 1], corner, grid[i][j]];
          if (at >= paints.length - 0.4) continue;
          this.fill(triangle, paints[Math.max(0, Math.floor(at))]);
          this.faint(this.between([0, 0.2]), () => this.fill(triangle, at % 0.2 < 0.1 ? '#fff' : '#000'));
        }
      }
    }
  }

  /** Thrown dirt, sparks or stars: densest at the start of `up`. */
  spray(along: Range, up: Range, count: number, size: number, paint: string): void {
    for (let i = 0; i < count; i++) {
      const height = this.between([0, 1]) ** 2;
      const r = size * this.between([0.25, 1]) * (1 - 0.7 * height);
      this.fill(
        oval(...flankPoint(this.body, this.between(along), lerp(up[0], up[1], height)), r * 1.7, r, -16),
        paint,
      );
    }
  }

  /** Tongues that lick back from the nose as far as `reach`. */
  flames(reach: number, paint: string, edge?: string): void {
    this.shape(flameShape(reach), paint, edge, 9);
  }

  /** Everything below a line of waves or peaks. */
  ridge(v: number, tall: number, long: number, paint: string, kind: 'waves' | 'peaks', edge?: string): void {
    const crests: string[] = [];
    for (let u = -long * this.between([0.4, 1]); u < 104; u += long) {
      const high = v + tall * this.between([0.6, 1.15]);
      crests.push(
        kind === 'waves'
          ? `${u + long * 0.42},${v},130 ${u + long * 0.46},${high - tall * 0.3},50 ${u + long * 0.2},${high - tall * 0.14} ${u + long * 0.7},${high + tall * 0.2},220`
          : `${u},${v + tall * this.between([-0.1, 0.3])} ${u + long * this.between([0.35, 0.65])},${high}`,
      );
    }
    this.shape(`-30,-30 ${crests.join(' ')} 130,-30`, paint, edge, 9);
  }

  /** Beams from a point. */
  rays(u: number, v: number, count: number, paint: string): void {
    const [x, h] = flankPoint(this.body, u, v);
    const far = (i: number): Point => [
      x + 6000 * Math.cos((i * Math.PI) / count),
      h + 6000 * Math.sin((i * Math.PI) / count),
    ];
    for (let i = 0; i < count; i++) this.fill([[x, h], far(2 * i), far(2 * i + 1)], paint);
  }

  /** Pointed blades that fan back from a point, as feathers or claw marks. */
  blades(
    u: number,
    v: number,
    long: number,
    degrees: Range,
    count: number,
    wide: number,
    paint: string,
    step = 0,
  ): void {
    steps(degrees[0], degrees[1], count).forEach((angle, i) => {
      const [x, h] = flankPoint(this.body, u + step * i, v);
      const reach = long * (1 - (0.3 * i) / count);
      const tip = `${x - reach * Math.cos(angle / 57.3)},${h + reach * Math.sin(angle / 57.3)},0`;
      this.fill(this.body.points(`${x},${h},0 ~${-wide * 0.4} ${tip} ~${wide * 1.4}`), paint);
    });
  }

  checks([from, to]: Range, low: number, rows: number, tall: number, paints: readonly string[]): void {
    const wide = (tall * (this.body.belt(1000) - this.body.car.sill)) / (this.body.size.x1 - this.body.size.x0);
    for (let i = 0; from + i * wide < to; i++) {
      for (let j = 0; j < rows; j++) {
        const [u, v] = [from + i * wide, low + j * tall];
        this.shape(
          `${u},${v} ${u + 0.4},${v + tall} ${u + wide + 0.4},${v + tall} ${u + wide},${v}`,
          paints[(i + j) % paints.length],
        );
      }
    }
  }

  /** Crossing threads: a tartan, or with one thin thread a grid. */
  weave(pitch: number, threads: readonly (readonly [offset: number, width: number, paint: string])[]): void {
    for (const [offset, width, paint] of threads) {
      for (let at = -2000 + offset; at < 5000; at += pitch) {
        this.stroke(
          [
            [at, 0],
            [at + 500, 2000],
          ],
          width,
          paint,
        );
        this.stroke(
          [
            [-2000, at],
            [5000, at],
          ],
          width,
          paint,
        );
      }
    }
  }

  /** Paints only inside a shape. */
  within(shape: string, paint: () => void): void {
    this.pen.save();
    this.body.path(this.pen, onFlank(this.body, shape));
    this.pen.clip();
    paint();
    this.pen.restore();
  }

  private faint(opacity: number, paint: () => void): void {
    this.pen.globalAlpha = opacity;
    paint();
    this.pen.globalAlpha = 1;
  }

  /** Chance that falls the same way every time. */
  private between([from, to]: Range): number {
    this.seed = (this.seed * 48271) % 2147483647;
    return lerp(from, to, this.seed / 2147483647);
  }

  private style(paint: string): Pen['fillStyle'] {
    if (!paint.includes(':')) return paint;
    const { size, car } = this.body;
    const up = paint.startsWith('^');
    const gradient = up
      ? this.pen.createLinearGradient(0, car.sill, 0, size.h1)
      : this.pen.createLinearGradient(size.x0, 0, size.x1, 0);
    return withStops(gradient, up ? paint.slice(1) : paint);
  }

  private fill(points: readonly Point[], paint: string): void {
    this.body.path(this.pen, points);
    this.pen.fillStyle = this.style(paint);
    this.pen.fill();
  }

  private stroke(points: readonly Point[], width: number, paint: string, closed = false): void {
    this.body.path(this.pen, points, closed);
    this.pen.lineWidth = width;
    this.pen.strokeStyle = this.style(paint);
    this.pen.stroke();
  }
}
