/** Tractor and trailer, drawn from the coupling's point on the road. Without their pictures they are plain shapes. */

import { clamp } from '../../../core/math';
import { box, disc, standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { drawKonteyner } from './container';
import { drawConvoyPicture } from './pictures';
import type { ConvoyGeometry, ConvoyWheel } from './types';

/** `angle`: how far the wheels have turned. */
export function msn3Tekerler({ teker }: ConvoyGeometry, wheels: readonly ConvoyWheel[], angle: number): void {
  const { W, H, cx, cy } = teker;
  for (const { x, y, r, yuva } of wheels) {
    const scale = (r * (yuva ? 1 : teker.buyut)) / teker.r;
    const ctx = standAt(x, y);
    ctx.rotate(angle);
    if (!drawConvoyPicture('teker', -cx * scale, -cy * scale, W * scale, H * scale)) {
      disc('#15171a', 0, 0, r);
      disc('#8a8f98', 0, 0, 0.62 * r);
    }
    ctx.restore();
  }
}

/** The trailer without its container. */
export function msn3DorseDraw(geo: ConvoyGeometry, angle: number): void {
  const { dx, dy, w, h, bbox, kirisUst, kirisAlt, tekerler } = geo.dorse;
  if (!drawConvoyPicture('dorse', dx, dy, w, h)) {
    box('#4b5563', bbox.x0, kirisUst, bbox.x1 - bbox.x0, kirisAlt - kirisUst);
    box('#2b3240', bbox.x0 + 4, kirisAlt, 60, 10);
  }
  msn3Tekerler(geo, tekerler, angle);
}

export function msn3TirDraw(geo: ConvoyGeometry, angle: number): void {
  const { dx, dy, w, h, bbox, kabinArka, saseUst, tekerler } = geo.tir;
  if (!drawConvoyPicture('tir', dx, dy, w, h)) {
    box('#2b3240', bbox.x0, saseUst, bbox.x1 - bbox.x0, -saseUst / 2);
    box('#7a3b2e', kabinArka, bbox.y0, bbox.x1 - kabinArka, 0.7 * saseUst - bbox.y0);
  }
  msn3Tekerler(geo, tekerler, angle);
}

/** The angle between the vehicles when they stand at different places across the road. */
export function mafsalAcisi({ dorse }: ConvoyGeometry, y: number, trailerY = y): number {
  return Math.asin(clamp((y - trailerY) / -dorse.aksX, -1, 1));
}

interface ConvoyPose {
  x: number;
  y: number;
  /** Where the trailer stands across the road. */
  dorseY?: number;
  /** Turn of the container and of the wheels. */
  aci?: number;
  tekerAci: number;
  /** Whether the container is rusty. */
  hasar?: boolean;
}

/** A whole convoy; the tractor lies over its trailer. */
export function konvoyCiz(
  geo: ConvoyGeometry,
  { x, y, dorseY, aci, tekerAci, hasar = geo.konteyner.hasar }: ConvoyPose,
): void {
  const ctx = standAt(x, y);
  ctx.rotate(mafsalAcisi(geo, y, dorseY));
  msn3DorseDraw(geo, tekerAci);
  drawKonteyner({ ...geo.konteyner, hasar }, aci);
  ctx.restore();
  standAt(x, y);
  msn3TirDraw(geo, tekerAci);
  shell.ctx.restore();
}
