// A fender that hangs over its tyre must not turn with the wheel: in the race it is drawn again, on top.
import { kfxRot } from '../render/fx/skins/lift';
import { render, TSUS } from '../render/state';
import { trqRoll } from '../render/torqueRoll';
import { shell } from '../shell/state';
import { newSurface } from '../shell/surface';
import type { Car } from '../vehicle/cars';
import { S } from '../vehicle/state';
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

/** Draws the lips with the body's own motion about its pivot. `roll`: the body is squashed by the engine's torque. */
export function fenderOverCiz(
  set: SpriteSet,
  C: Car,
  scale: number,
  pivotX: number,
  pivotY: number,
  bounce: number,
  roll: boolean,
): void {
  const patches = fenderOverSP(set, C);
  if (!patches) return;
  const { ctx } = shell;
  ctx.save();
  kfxRot(C, scale);
  ctx.translate(pivotX, pivotY);
  ctx.rotate(-(S.pitch + S.jolt + TSUS.p));
  const squash = roll ? trqRoll(C, scale) : 1;
  if (squash !== 1) ctx.transform(1, 0, 0, squash, 0, (render.TRQ_A - pivotY) * (1 - squash));
  for (const { cv, x0, y0, w, h } of patches) {
    ctx.drawImage(cv, (x0 - C.ox) * scale - pivotX, (y0 - C.oy) * scale - pivotY + bounce, w * scale, h * scale);
  }
  ctx.restore();
}
