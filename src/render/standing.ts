/**
 * Pictures of what stands on the road, kept as they show. To draw one at another size or at a slant costs ten times as much
 * as a copy, and size, slope and the camera's zoom seldom change.
 */

import { ask } from '../shell/ask';
import { type Picture, PictureCache } from '../shell/pictures';
import { shell } from '../shell/state';
import { leanOf, leanStep, nearlyLeaning, roomToLean, SHARP, SOFT, Steadiness } from './lean';

export class StandingPictures {
  private readonly kept = new PictureCache<HTMLCanvasElement>({ scope: 'drive', limit: 48 });
  private readonly steadiness = new Steadiness<HTMLCanvasElement>(new WeakMap());

  /** Paints it at `w` × `h` pixels about its middle; a negative height turns it upside down. */
  private keep(picture: HTMLCanvasElement, w: number, h: number, lean: number, look: unknown): Picture | null {
    const room = roomToLean(lean);
    const aside = Math.ceil((room * Math.abs(h)) / 2);
    const up = Math.ceil((room * w) / 2);
    const frame = { x: aside + w / 2, y: up + Math.abs(h) / 2, w: w + 2 * aside, h: Math.abs(h) + 2 * up, scale: 1 };
    const paint = (surface: CanvasRenderingContext2D) => {
      // A mirror image is too faint to need a filter.
      surface.imageSmoothingEnabled = h > 0;
      surface.rotate(lean);
      surface.scale(1, Math.sign(h));
      surface.drawImage(picture, -w / 2, -Math.abs(h) / 2, w, Math.abs(h));
    };
    return ask(() => this.kept.paint(picture, frame, paint, w, look, lean), null);
  }

  /**
   * Copies a picture with its middle at the pixel (x, y), at `w` × `h` pixels, as a transform leans it that begins with `a`
   * and `b`. `look` is what else it changes with. False if it must be drawn at a slant; the context's transform is gone
   * either way.
   */
  copy(
    picture: HTMLCanvasElement,
    w: number,
    h: number,
    x: number,
    y: number,
    a: number,
    b: number,
    look: unknown = h,
  ): boolean {
    const { ctx } = shell;
    ctx.resetTransform();
    // A mirror image is too faint for fine steps.
    const step = leanStep(Math.max(w, Math.abs(h)) / 2, h < 0 ? SOFT : SHARP);
    const lean = leanOf(a, b, picture.width * picture.height, step);
    if (lean === 0 && Math.abs(w - picture.width) <= 1 && Math.abs(h - picture.height) <= 1) {
      ctx.drawImage(picture, Math.round(x - w / 2), Math.round(y - h / 2));
      return true;
    }
    const steady = this.steadiness.isSteady(picture, w, h, lean);
    const kept =
      this.kept.find(picture, 1, w, look, lean) ??
      (steady ? this.keep(picture, w, h, lean, look) : nearlyLeaning(this.kept.get(picture), w, look, lean, step));
    if (kept) ctx.drawImage(kept.cv, Math.round(x - kept.x), Math.round(y - kept.y));
    return !!kept;
  }
}
