/** Where the Bosphorus bridge and its cable lie in camera space. `px` is the camera's scroll. */

import { clamp01, lerp } from '../../core/math';
import { fovVL, fovVW } from '../../render/camera';
import { OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { bridgeAt } from '../bridgeState';

export const BOGAZ_TOWER_W = 92;
/** The cable's y at the towers, above the top of the picture. */
export const BOGAZ_TOP = 10;
/** What stands on the far side of the deck is seen this much further right. */
export const BOGAZ_FAR_DX = 48;
/** The deck's near edge below the horizon. */
export const DECK_DROP = 82;
/** The cable ends in the anchorage's saddle, this far above the deck. */
export const SADDLE_HEIGHT = 112;
/** A side span hangs this far below its chord. */
export const SIDE_SAG = 28;
const CABLE_STEP = 12;

/** The x of the bridge's ends and of its towers. */
export interface BridgeGeometry {
  on: boolean;
  x0: number;
  x1: number;
  tx0: number;
  tx1: number;
}

/** The x of a distance (m) in camera space. */
export const bogazSX = (distance: number, px: number): number => distance * PXM - px + OWN_X;

/** The bridge of the period in view. After a rolling start the scenery is ahead of the car's own distance. */
export function bogazGeo(px: number): BridgeGeometry {
  const { on, startM, endM, towerM } = bridgeAt(px / PXM);
  return {
    on: on === 1,
    x0: bogazSX(startM, px),
    x1: bogazSX(endM, px),
    tx0: bogazSX(towerM[0], px),
    tx1: bogazSX(towerM[1], px),
  };
}

/** The edges of the view, widened by a margin. */
export const viewLeft = (margin: number): number => fovVL() - S.wOff - margin;
export const viewRight = (margin: number): number => viewLeft(0) + fovVW() + margin;
export const inSight = (from: number, to: number, margin: number): boolean =>
  to >= viewLeft(margin) && from <= viewRight(margin);

/** The y of a cable between two points that sags to `middleY` halfway. */
export function bogazCableAt(x: number, x0: number, x1: number, y0: number, y1: number, middleY: number): number {
  const along = clamp01((x - x0) / (x1 - x0));
  return lerp(y0, y1, along) + (middleY - (y0 + y1) / 2) * 4 * along * (1 - along);
}

export function bogazCableY(x: number, { x0, x1, tx0, tx1 }: BridgeGeometry, horizon: number): number {
  const saddle = horizon + DECK_DROP - SADDLE_HEIGHT;
  const sideMiddle = (saddle + BOGAZ_TOP) / 2 + SIDE_SAG;
  if (x < tx0) return bogazCableAt(x, x0, tx0, saddle, BOGAZ_TOP, sideMiddle);
  if (x > tx1) return bogazCableAt(x, tx1, x1, BOGAZ_TOP, saddle, sideMiddle);
  return bogazCableAt(x, tx0, tx1, BOGAZ_TOP, BOGAZ_TOP, horizon - 40);
}

/** The stretch of the span that is in view. */
export const spanLeft = (bridge: BridgeGeometry): number => Math.max(viewLeft(40), bridge.x0);
export const spanRight = (bridge: BridgeGeometry): number => Math.min(viewRight(40), bridge.x1);

/** Begins a path along the cable, moved by (`dx`, `dy`); false when none of it is in view. */
export function bogazCablePath(bridge: BridgeGeometry, horizon: number, dx: number, dy: number): boolean {
  const { ctx } = shell;
  const left = spanLeft(bridge);
  const right = spanRight(bridge);
  if (right <= left) return false;
  ctx.beginPath();
  for (let x = left; x < right; x += CABLE_STEP) ctx.lineTo(x + dx, bogazCableY(x, bridge, horizon) + dy);
  ctx.lineTo(right + dx, bogazCableY(right, bridge, horizon) + dy);
  return true;
}
