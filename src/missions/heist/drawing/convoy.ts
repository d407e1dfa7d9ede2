/** The convoy on the road: lorry and trailer, the container's way down, and the container on its ropes. */

import type { Point } from '../../../core/geometry';
import type { Traffic } from '../../../drive/types/traffic';
import { tirOlcek } from '../../../render/cars/lorries/models';
import { laneGroundY } from '../../../render/lanes';
import { LANE_DIM } from '../../../render/state';
import { framedDisc } from '../../../shell/draw/panels';
import { oval, standAt } from '../../../shell/draw/shapes';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { WHEEL_R } from '../../../vehicle/constants';
import { drawKonteyner } from '../convoy/container';
import { useContainerPicture } from '../convoy/pictures';
import type { ConvoyGeometry } from '../convoy/types';
import { msn3DorseDraw, msn3TirDraw } from '../convoy/vehicles';
import { msn3Geo, msn3LaneK } from '../geometry';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy } from '../types';
import { setAnchor } from './anchors';
import { breadthOf, drawTurnedContainer, placeCorner } from './container';
import { drawTowRopes } from './ropes';
import { drawDust, msn3SparkDraw } from './sparks';

/** Seconds of the flash round a hook that has landed. */
const LOCK_FLASH = 0.8;
/** From the painted container's near corner to the far one, at the own lane's scale. Its picture hides the far one. */
const FAR_CORNER = { x: -13.4, y: -8.8 };

/** Where a part of the convoy is drawn: its x, its lane's ground line, its geometry, and its scale in the lane. */
interface Spot extends Point {
  geo: ConvoyGeometry;
  k: number;
  /** How far its wheels have turned. */
  turn: number;
}

function msn3Shadow(x: number, ground: number, halfWidth: number): void {
  oval('rgba(0,0,0,0.28)', x, ground + 2, halfWidth, Math.max(4, 0.08 * halfWidth));
}

function convoyShadow({ x, y, geo }: Spot): void {
  const [rear, front] = [geo.dorse.bbox.x0, geo.tir.bbox.x1];
  msn3Shadow(x + (rear + front) / 2, y, 0.4 * (front - rear));
}

/** Both hooks go to the container's rear edge, the partner's to its far corner. */
function noteHookCorners(x: number, y: number, { geo, k }: Spot): void {
  const depth = geo.konteyner.kip === 'kod' ? k : 0;
  setAnchor('hook', x, y, k);
  setAnchor('hook2', x + FAR_CORNER.x * depth, y + FAR_CORNER.y * depth, k);
}

/** The point about which the container sways: its lower edge at the end that stays down, or its middle in a spin. */
function pivotOf({ konteyner: { x, y, w, h } }: ConvoyGeometry, angle: number, spins: boolean): Point {
  if (spins) return { x, y: y + h / 2 };
  return { x: x + (angle >= 0 ? w / 2 : -w / 2), y: y + h };
}

function drawLockFlash(x: number, y: number, k: number, left: number): void {
  const strength = left / LOCK_FLASH;
  const { ctx } = shell;
  ctx.globalAlpha = 0.9 * strength;
  framedDisc(x, y, (6 + 40 * (1 - strength)) * k, '', '#fff', 3 * k);
  ctx.globalAlpha = 1;
}

function drawCoupled(K: Convoy, spot: Spot): void {
  const { x, y, geo, k, turn } = spot;
  const { konteyner } = geo;
  const pivot = pivotOf(geo, K.kont, K.spinOn === 1);
  const ctx = standAt(x, y);
  msn3DorseDraw(geo, turn);
  ctx.save();
  ctx.translate(pivot.x, pivot.y);
  ctx.rotate(K.kont);
  ctx.translate(-pivot.x, -pivot.y);
  drawKonteyner(konteyner);
  ctx.restore();
  msn3TirDraw(geo, turn);
  ctx.restore();

  const [cos, sin] = [Math.cos(K.kont), Math.sin(K.kont)];
  const [dx, dy] = [konteyner.x - konteyner.w / 2 - pivot.x, konteyner.y - pivot.y];
  const cornerX = x + pivot.x + dx * cos - dy * sin;
  const cornerY = y + pivot.y + dx * sin + dy * cos;
  noteHookCorners(cornerX, cornerY, spot);
  if (K.lockFx > 0) drawLockFlash(cornerX, cornerY, k, K.lockFx);
}

/** The container slides off the trailer and tips over its end. */
function drawFalling(K: Convoy, spot: Spot): void {
  const { x, y, geo, k } = spot;
  const { konteyner } = geo;
  const { w, h } = konteyner;
  const footX = x + (K.pos - K.tirPos) * PXM * k - w / 2;
  const footY = y + K.h * k;
  const ctx = standAt(footX, footY);
  ctx.rotate(K.rot);
  ctx.translate(-konteyner.x, -h - konteyner.y);
  drawKonteyner(konteyner);
  ctx.restore();
  const [cos, sin] = [Math.cos(K.rot), Math.sin(K.rot)];
  noteHookCorners(footX - (w / 2) * cos + h * sin, footY - (w / 2) * sin - h * cos, spot);
}

/** The lorry, once its load has been hooked off it. */
function drawLorry(K: Convoy, spot: Spot): void {
  const { x, y, geo, k, turn } = spot;
  convoyShadow(spot);
  standAt(x, y);
  msn3DorseDraw(geo, turn);
  msn3TirDraw(geo, turn);
  shell.ctx.restore();
  if (K.drop && K.drop.st !== 'ground') drawFalling(K, spot);
  standAt(x, y);
  msn3SparkDraw(MSN3.fx.sd, k);
  shell.ctx.restore();
}

const stand = { x: 0, y: 0, length: 0 };
const near: Point = { x: 0, y: 0 };
const far: Point = { x: 0, y: 0 };

function drawDragged(K: Convoy, { x, y, geo, k }: Spot): void {
  stand.length = geo.konteyner.w;
  stand.x = x - stand.length / 2;
  stand.y = y + K.h * k;
  msn3Shadow(stand.x, y, 0.45 * breadthOf(K, stand));
  const ctx = standAt(x, stand.y);
  drawDust(MSN3.fx.sm, k);
  ctx.restore();
  drawTurnedContainer(K, stand);
  standAt(x, stand.y);
  msn3SparkDraw(MSN3.fx.sp, k);
  ctx.restore();
  placeCorner(near, K, stand, 'ftn');
  placeCorner(far, K, stand, 'ftf');
  drawTowRopes(near, far, K.dLaneVis, k);
}

/** Draws the lorry's entry of the traffic, or the load's, with its front at `x`. While coupled, the load's draws both. */
export function msn3TrfDraw(entry: Traffic, x: number, position: number): void {
  const { K } = MSN3;
  if (!K) return;
  useContainerPicture();
  const { lane } = entry;
  const { ctx } = shell;
  ctx.save();
  if (C.konvoyDim) ctx.globalAlpha = LANE_DIM[Math.round(lane) & 3];
  const spot = { x, y: laneGroundY(lane), geo: msn3Geo(msn3LaneK(lane)), k: tirOlcek(lane), turn: position / WHEEL_R };
  if (entry.msn3 === 'tir') {
    if (!K.attached) drawLorry(K, spot);
  } else if (K.attached) {
    convoyShadow(spot);
    drawCoupled(K, spot);
  } else if (!K.drop || K.drop.st === 'ground') drawDragged(K, spot);
  ctx.restore();
}
