import { roundTo } from '../core/math';
import { cache } from './cache';
import { gfillForget, gfillRegister } from './draw/gradientFill';
import { shell } from './state';
import { newSurface } from './surface';

/** Gradients by key. They are made in design units, so a change of layout drops them. */
export const GRAD = cache<string, CanvasGradient>({ scope: 'view' });

/** A picture painted once, with its size in design units. */
interface FaceSprite {
  cv: HTMLCanvasElement;
  w: number;
  h: number;
}

export const FACE = cache<string, FaceSprite>({ scope: 'view' });
const MOST_FACES = 40;
const SPARE_PIXELS = 2;

/** The gradient of a key, made on first use. The key must name everything that the gradient depends on. */
export function gradG(key: string, make: () => CanvasGradient): CanvasGradient {
  let gradient = GRAD.get(key);
  if (!gradient) {
    gradient = make();
    GRAD.set(key, gradient);
    gfillRegister(gradient);
  }
  return gradient;
}

/** Drops all gradients with their bitmaps. */
export function dropGradients(): void {
  gfillForget();
  GRAD.clear();
}

/** A picture of `w` × `h` design units, painted once for the scale at which `shell.ctx` now draws. */
export function faceSprite(
  key: string,
  w: number,
  h: number,
  paint: (c: CanvasRenderingContext2D) => void,
): FaceSprite {
  const { a, b } = shell.ctx.getTransform();
  const scale = roundTo(Math.hypot(a, b), 2) || shell.RS;
  const fullKey = `${key}|${scale}|${shell.FONT_K}`;
  let sprite = FACE.get(fullKey);
  if (sprite) return sprite;

  if (FACE.size > MOST_FACES) FACE.clear();
  const c = newSurface(Math.ceil(w * scale) + SPARE_PIXELS, Math.ceil(h * scale) + SPARE_PIXELS);
  c.scale(scale, scale);
  paint(c);
  sprite = { cv: c.canvas, w: c.canvas.width / scale, h: c.canvas.height / scale };
  FACE.set(fullKey, sprite);
  return sprite;
}
