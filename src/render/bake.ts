/**
 * What is dear to paint is painted once and then copied. Which keeper holds a picture depends on how it is shown:
 *
 * - `shell/keptPicture`: instruments, sun and moon, the garage's rooms. Whole pixels; painted anew for another state, layout or language.
 * - `scenery/props`: things in the world. They grow with the camera's zoom; painted anew in another air.
 * - `scenery/strips`, `world/weather/sheet`: endless layers, as tiles on whole pixels.
 * - `lights/keptLight`: soft lights, one picture for each size at which they show.
 * - `sticker`: the menus' backdrops, which can be painted ahead in idle time.
 *
 * A drive's start frees the stickers and the menus' kept pictures, and its end all the others.
 */

import { standAt } from '../shell/draw/shapes';
import { gradG } from '../shell/gradients';
import { keptPicture } from '../shell/keptPicture';
import { newSurface, withContext } from '../shell/surface';

/** Paints a picture of `w` × `h` pixels once; `paint` draws on `shell.ctx`, `scale` pixels to its unit. */
export function bake(
  w: number,
  h: number,
  scale: number,
  paint: (c: CanvasRenderingContext2D) => void,
): HTMLCanvasElement {
  const c = newSurface(Math.ceil(w), Math.ceil(h));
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
