/** A fender that hangs over its tyre is drawn again, on top of the turning wheel. */

import { fenderOverSP } from '../../../carart/fenders';
import type { SpriteSet } from '../../../carart/state';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { kfxRot } from '../../fx/skins/lift';
import { render, TSUS } from '../../state';
import { trqRoll } from '../../torqueRoll';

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
