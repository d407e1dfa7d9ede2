/** Bodies of other cars, kept as they show: a car's size, its lean and the camera's zoom seldom change. */

import { ask } from '../../shell/ask';
import { PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';
import { keepsLean, leanOf, leanStep, nearlyLeaning, roomToLean, SHARP, SOFT, Steadiness } from '../lean';
import { type BodyArea, drawBodyPicture } from './parts';

const bodies = () => new PictureCache<HTMLCanvasElement>({ scope: 'drive', limit: 48 });
const UPRIGHT = bodies();
const MIRRORED = bodies();
const steadyUpright = new Steadiness<HTMLCanvasElement>(new WeakMap());
const steadyMirrored = new Steadiness<HTMLCanvasElement>(new WeakMap());

/** A body of `w` × `h` pixels at a lean, about its middle; a negative height turns it upside down. */
function keep(kept: typeof UPRIGHT, body: HTMLCanvasElement, w: number, h: number, lean: number) {
  const room = roomToLean(lean);
  const aside = Math.ceil((room * Math.abs(h)) / 2);
  const up = Math.ceil((room * w) / 2);
  const frame = { x: aside + w / 2, y: up + Math.abs(h) / 2, w: w + 2 * aside, h: Math.abs(h) + 2 * up, scale: 1 };
  const paint = (surface: CanvasRenderingContext2D) => {
    // A mirror image is too faint to need a filter.
    surface.imageSmoothingEnabled = h > 0;
    surface.rotate(lean);
    surface.scale(1, Math.sign(h));
    surface.drawImage(body, -w / 2, -Math.abs(h) / 2, w, Math.abs(h));
  };
  return ask(() => kept.paint(body, frame, paint, w, h, lean), null);
}

/**
 * Draws a body with the car's origin at (0, `drop`), on whole pixels. It must not be painted on after its first use. `place`
 * is the context's transform, where that is known.
 */
export function drawKeptBody(
  body: HTMLCanvasElement,
  C: BodyArea,
  scale: number,
  drop = 0,
  place = shell.ctx.getTransform(),
): void {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = place;
  if (!keepsLean(a, b)) {
    drawBodyPicture(body, C, scale, drop);
    return;
  }
  const w = Math.round(Math.hypot(a, b) * C.W * scale);
  const h = Math.round(Math.hypot(c, d) * C.H * scale) * Math.sign(d);
  const x = (C.W / 2 - C.ox) * scale;
  const y = (C.H / 2 - C.oy) * scale + drop;
  const middleX = e + a * x + c * y;
  const middleY = f + b * x + d * y;
  ctx.resetTransform();
  // A mirror image is too faint for fine steps.
  const step = leanStep(Math.max(w, Math.abs(h)) / 2, d < 0 ? SOFT : SHARP);
  const lean = leanOf(a, b, body.width * body.height, step);
  if (lean === 0 && Math.abs(w - body.width) <= 1 && Math.abs(h - body.height) <= 1) {
    ctx.drawImage(body, Math.round(middleX - w / 2), Math.round(middleY - h / 2));
  } else {
    const pictures = d < 0 ? MIRRORED : UPRIGHT;
    const steady = (d < 0 ? steadyMirrored : steadyUpright).isSteady(body, w, h, lean);
    const kept =
      pictures.find(body, 1, w, h, lean) ??
      (steady ? keep(pictures, body, w, h, lean) : nearlyLeaning(pictures.get(body), w, h, lean, step));
    if (kept) ctx.drawImage(kept.cv, Math.round(middleX - kept.x), Math.round(middleY - kept.y));
    else {
      ctx.setTransform(a, b, c, d, e, f);
      drawBodyPicture(body, C, scale, drop);
    }
  }
  ctx.setTransform(a, b, c, d, e, f);
}
