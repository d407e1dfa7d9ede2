import { previewOf } from '../../carart/peers/schedule';
import type { PeerComposite } from '../../carart/state';
import { drawStockRim } from '../../carart/stockRims';
import { decodedAhead, drawable } from '../../shell/decoded';
import { framedDisc } from '../../shell/draw/panels';
import { imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { BODY } from '../../vehicle/fitted';
import { UPG, vehicle } from '../../vehicle/state';

/** The active car with a kit, in its paint and on its rims but never in a skin; null while it is not ready. */
export function kitThumb(kit: number): PeerComposite | null {
  const car = vehicle.CAR;
  const id = `_kth_${car}_${kit}`;
  const look = `${UPG.paint}|0|0|0|0|0|0|0|${BODY.wheels.eq}|${kit}`;
  return previewOf(id, car, look, { skin: null });
}

/** A rim's picture, on an empty disc until it is decoded; the stock rim, or one whose picture is not there, is drawn on a tyre. */
export function drawRimThumb(variant: number, x: number, y: number, r: number): void {
  const { ctx } = shell;
  const name = `wheel_${variant}`;
  if (variant > 0 && imgOk(name)) {
    const ready = decodedAhead([name]);
    ctx.save();
    framedDisc(x, y, r, ready ? '' : '#14171c');
    ctx.clip();
    if (ready) ctx.drawImage(drawable(name), x - r, y - r, 2 * r, 2 * r);
    ctx.restore();
  } else {
    framedDisc(x, y, r, '#14171c', '#262b33');
    drawStockRim(ctx, x, y, 0.78 * r, vehicle.CAR);
  }
}
