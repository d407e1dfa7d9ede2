// Small pictures for the tests of the pixel passes.
import type { Rgb } from '../../core/color';
import { blank, boxIn, forBox, type Pixels } from './image';

export const STUDIO: Rgb = [18, 24, 42];
export const grey = (value: number): Rgb => [value, value, value];

/** An opaque picture that is drawn on with rectangles and discs. */
export class Sketch implements Pixels {
  readonly data: Uint8ClampedArray;

  constructor(
    readonly width: number,
    readonly height: number,
    ground: Rgb = STUDIO,
  ) {
    this.data = blank(width, height).data;
    this.rect(0, 0, width, height, ground);
  }

  rect(x: number, y: number, w: number, h: number, colour: Rgb): this {
    const opaque = [...colour, 255];
    forBox(boxIn(this, x, y, x + w, y + h), this.width, (index) => this.data.set(opaque, index * 4));
    return this;
  }

  /** `colourAt` is given the angle from the centre, 0..1 of a turn. */
  disc(cx: number, cy: number, radius: number, colourAt: Rgb | ((turn: number) => Rgb)): this {
    forBox(boxIn(this, cx - radius, cy - radius, cx + radius + 1, cy + radius + 1), this.width, (index, x, y) => {
      if (Math.hypot(x - cx, y - cy) > radius) return;
      const turn = (Math.atan2(y - cy, x - cx) / (2 * Math.PI) + 1) % 1;
      this.data.set([...(typeof colourAt === 'function' ? colourAt(turn) : colourAt), 255], index * 4);
    });
    return this;
  }

  colour(x: number, y: number): number[] {
    const at = (y * this.width + x) * 4;
    return [...this.data.subarray(at, at + 3)];
  }

  alpha(x: number, y: number): number {
    return this.data[(y * this.width + x) * 4 + 3];
  }
}
