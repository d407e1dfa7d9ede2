// A fender that hangs over its tyre must not turn with the wheel: in the race it is drawn again, on top.
import { newSurface } from '../shell/surface';
import type { Car } from '../vehicle/cars';
import { fittedWheels, TYRE_DISC_MARGIN, wheelGeo } from './ownCar';
import type { Disc, FenderPatch, SpriteSet } from './state';
import { canvasOf, clipCircle } from './surfaces';
import type { FenderLip } from './wheels';

/** The lips of the player's sprite set; null for most cars. The first call also takes them out of its discs. */
export function fenderOverSP(set: SpriteSet, C: Car): readonly FenderPatch[] | null {
  set._fo ??= fittedWheels().flatMap(({ fender }, wheel) => (fender ? [preparePatch(set, C, fender, wheel)] : []));
  return set._fo.length > 0 ? set._fo : null;
}

function preparePatch(set: SpriteSet, C: Car, { x0, y0, lip, tyre }: FenderLip, wheel: number): FenderPatch {
  const kx = set.body.width / C.W;
  const ky = set.body.height / C.H;
  const w = lip.width * kx;
  const h = lip.height * ky;
  const patch = newSurface(Math.ceil(w), Math.ceil(h));
  patch.imageSmoothingQuality = 'high';
  patch.drawImage(canvasOf(lip), 0, 0, w, h);

  const { cx, cy, rT, rS } = wheelGeo()[wheel];
  const bareTyre = canvasOf(tyre);
  const uncover = (disc: Disc | null, radius: number) => {
    const g = disc?.cv.getContext('2d');
    if (!g) return;
    const half = g.canvas.width / 2;
    g.save();
    g.imageSmoothingQuality = 'high';
    clipCircle(g, half, half, radius * set.k);
    g.drawImage(bareTyre, half + (x0 - cx) * kx, half + (y0 - cy) * ky, w, h);
    g.restore();
  };
  uncover(set.tires[wheel], rT + TYRE_DISC_MARGIN);
  uncover(set.rims[wheel], rS);
  return { cv: patch.canvas, x0, y0, w: patch.canvas.width / kx, h: patch.canvas.height / ky };
}
