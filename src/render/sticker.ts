/** Pictures that are painted once at the device's resolution and then copied onto whole pixels. */

import { hexA } from '../core/color';
import type { Rect } from '../core/geometry';
import { gpuIsit } from '../multiplayer/hooks';
import { disc, radialGradient } from '../shell/draw/shapes';
import { spareTimeWorker } from '../shell/spareTime';
import { shell } from '../shell/state';
import { bake } from './bake';

export interface Sticker {
  /** Draws the picture with its origin at (x, y) of the screen, in a layer that the camera has moved by `shift`. */
  (x: number, y: number, shift?: number): void;
  /** It will soon be drawn: has it painted in the idle time between two frames, if it is not yet. */
  expect(): void;
}

/** The stickers' pictures by painter, with the scale that each was painted for. */
let pictures = new WeakMap<object, { cv: HTMLCanvasElement; scale: number }>();
/** The painters of the pictures that are expected, in the order asked. */
const expected = new Set<() => HTMLCanvasElement>();

const paintExpected = spareTimeWorker(() => {
  const [next] = expected;
  if (!next) return false;
  expected.delete(next);
  // A canvas only notes its calls until it is first drawn.
  gpuIsit(next());
  return true;
});

/** Frees all pictures; each is painted again when it is next drawn. */
export function releaseStickers(): void {
  pictures = new WeakMap();
  expected.clear();
}

/**
 * Copies a picture onto a context at the screen's scale, without `save`, whose garbage shows in a frame of so many.
 * Place and shift are rounded apart: so all things of a layer step to the next pixel in the same frame.
 */
export function copyPixels(picture: CanvasImageSource, x: number, y: number, shift: number): void {
  const { ctx, RS } = shell;
  ctx.resetTransform();
  ctx.drawImage(picture, Math.round((x + shift) * RS + 0.001) - Math.round(shift * RS), Math.round(y * RS));
  ctx.setTransform(RS, 0, 0, RS, 0, 0);
}

/** `paint` draws on `shell.ctx` within `area`, around the origin. It runs at first use, and after a change of scale. */
export function sticker(area: Rect, paint: (c: CanvasRenderingContext2D) => void): Sticker {
  const paintInPlace = (c: CanvasRenderingContext2D) => {
    c.translate(-area.x, -area.y);
    paint(c);
  };
  const painted = () => {
    const known = pictures.get(paintInPlace);
    return known?.scale === shell.RS ? known.cv : null;
  };
  const paintNow = () => {
    const scale = shell.RS;
    const cv = bake(area.w * scale, area.h * scale, scale, paintInPlace);
    pictures.set(paintInPlace, { cv, scale });
    return cv;
  };
  const picture = () => painted() ?? paintNow();
  const expect = () => {
    if (painted()) return;
    expected.add(picture);
    paintExpected();
  };
  const draw = (x: number, y: number, shift = 0) => copyPixels(picture(), x + area.x, y + area.y, shift);
  return Object.assign(draw, { expect });
}

/** An oval of light in a six-digit colour. `fall` gives its opacity from the centre (0) to the rim (1). */
export function paintGlow(
  colour: string,
  x: number,
  y: number,
  rx: number,
  ry: number,
  fall: readonly (readonly [at: number, alpha: number])[],
): void {
  const { ctx } = shell;
  const stops = fall.map(([at, alpha]) => [at, hexA(colour, alpha)] as const);
  ctx.save();
  ctx.transform(rx, 0, 0, ry, x, y);
  disc(radialGradient(0, 0, 0, 1, stops), 0, 0, 1);
  ctx.restore();
}

/** The fall of a light that is `alpha` strong at its centre and fades evenly. */
export const evenFall = (alpha: number) =>
  [
    [0, alpha],
    [1, 0],
  ] as const;

export function roundGlow(colour: string, radius: number, alpha: number): Sticker {
  const area = { x: -radius, y: -radius, w: 2 * radius, h: 2 * radius };
  return sticker(area, () => paintGlow(colour, 0, 0, radius, radius, evenFall(alpha)));
}
