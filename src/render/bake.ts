/** Small helpers for what is painted once. Where such a picture is kept is told in `shell/pictures`. */

import { standAt } from '../shell/draw/shapes';
import { gradG } from '../shell/gradients';
import { keptPicture } from '../shell/keptPicture';
import { anySurface, withContext } from '../shell/surface';

/** Paints a picture of `w` × `h` pixels once; `paint` draws on `shell.ctx`, `scale` pixels to its unit. */
export function bake(
  w: number,
  h: number,
  scale: number,
  paint: (c: CanvasRenderingContext2D) => void,
): HTMLCanvasElement {
  const c = anySurface(Math.ceil(w), Math.ceil(h));
  c.scale(scale, scale);
  withContext(c, () => paint(c));
  return c.canvas;
}

/** A getter of one cached gradient, so that a frame needs neither a key nor a closure for it. */
export function keptGradient(key: string, make: () => CanvasGradient): () => CanvasGradient {
  return () => gradG(key, make);
}

/** Makes the drawer of a kept picture that reaches `radius` from its centre, which is put at a point of the screen. */
export function stillSprite(radius: number, paint: () => void): (x: number, y: number) => void {
  const draw = keptPicture({ x: -radius, y: -radius, w: 2 * radius, h: 2 * radius }, paint);
  return (x, y) => {
    const ctx = standAt(x, y);
    draw();
    ctx.restore();
  };
}
