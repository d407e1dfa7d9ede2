import { gradG } from '../shell/gradients';
import { shell } from '../shell/state';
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

/**
 * Makes the drawer of a picture that stands still on the screen and reaches `radius` from its centre. It is baked at
 * the device's resolution and copied onto whole pixels, which costs a twelfth of a stretched copy.
 */
export function stillSprite(radius: number, paint: () => void): (x: number, y: number) => void {
  let picture: HTMLCanvasElement | null = null;
  let bakedScale = 0;
  const paintCentred = (c: CanvasRenderingContext2D) => {
    c.translate(radius, radius);
    paint();
  };
  return (x, y) => {
    const scale = shell.RSD;
    if (!picture || scale !== bakedScale) {
      picture = bake(2 * radius * scale, 2 * radius * scale, scale, paintCentred);
      bakedScale = scale;
    }
    const left = Math.round((x - radius) * scale) / scale;
    const top = Math.round((y - radius) * scale) / scale;
    shell.ctx.drawImage(picture, left, top, picture.width / scale, picture.height / scale);
  };
}
