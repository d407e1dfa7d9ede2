/** Pictures that are painted once at the device's resolution and then copied onto whole pixels. */

import { hexA } from '../core/color';
import type { Rect } from '../core/geometry';
import { disc, radialGradient } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { bake } from './bake';

/** Draws the picture with its origin at (x, y) of the screen, in a layer that the camera has moved by `shift`. */
export type Sticker = (x: number, y: number, shift?: number) => void;

/** Place and shift are rounded apart: so all things of a layer step to the next pixel in the same frame. */
export function copyPixels(picture: CanvasImageSource, x: number, y: number, shift: number): void {
  const { ctx, RS } = shell;
  ctx.save();
  ctx.resetTransform();
  ctx.drawImage(picture, Math.round((x + shift) * RS + 0.001) - Math.round(shift * RS), Math.round(y * RS));
  ctx.restore();
}

/** `paint` draws on `shell.ctx` within `area`, around the origin. It runs at first use, and after a change of scale. */
export function sticker(area: Rect, paint: (c: CanvasRenderingContext2D) => void): Sticker {
  let picture: HTMLCanvasElement | null = null;
  let bakedScale = 0;
  const paintInPlace = (c: CanvasRenderingContext2D) => {
    c.translate(-area.x, -area.y);
    paint(c);
  };
  return (x, y, shift = 0) => {
    const { RS } = shell;
    if (!picture || RS !== bakedScale) {
      picture = bake(area.w * RS, area.h * RS, RS, paintInPlace);
      bakedScale = RS;
    }
    copyPixels(picture, x + area.x, y + area.y, shift);
  };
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
