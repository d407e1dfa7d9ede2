/** Draws the plane by the best means that is ready: in 3D, from its pictures, or as flat shapes. */

import { oval } from '../../../shell/draw/shapes';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { KU_CFG } from '../tuning.data';
import type { Plane } from '../types';
import { kuUcakIsiklar } from './lights';
import { drawLivePicture } from './livePicture';
import { drawMeshPlane, gearOf } from './mesh';
import { drawOnePiece, drawPolygonPlane } from './polygons';
import { kuGlHazir } from './view';

const DEG = Math.PI / 180;
/** Above this height it throws no shadow, m. */
const SHADOW_TOP = 60;

/** False if neither the 3D model nor the pictures are there. */
export function kuUcakCanli(P: Plane, s: number, fine: boolean): boolean {
  const drawn = (kuGlHazir() && drawMeshPlane(P, s)) || drawLivePicture(P, s, fine);
  if (drawn) kuUcakIsiklar(P, s, gearOf(P));
  return drawn;
}

function drawShadow(x: number, groundY: number, height: number, s: number): void {
  if (height >= SHADOW_TOP) return;
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  ctx.globalAlpha = before * Math.max(0.08, 0.34 - height / 120);
  oval('#000', x + 15 * s + 3 * height, groundY + 2, 13 * s * (1 - Math.min(0.5, height / 90)), 8);
  ctx.globalAlpha = before;
}

/** Moves the origin to the tip of the plane's tail; it pitches about its main gear. */
export function enterPlane(x: number, y: number, { th, salTh }: Plane, s: number): void {
  const { ctx } = shell;
  const pivot = KU_CFG.plGearX * s;
  ctx.translate(x + pivot, y);
  ctx.rotate(-(th + salTh) * DEG);
  ctx.translate(-pivot, 0);
}

function kuUcakCiz1(x: number, y: number, P: Plane, groundY: number, s = PXM): void {
  const fine = shell.EQN >= 1;
  drawShadow(x, groundY, P.h, s);
  enterPlane(x, y, P, s);
  if (!kuUcakCanli(P, s, fine) && !drawOnePiece(P, s, fine)) drawPolygonPlane(P, s, fine);
}

/** `scale` in design units to a metre. */
export function kuUcakCiz(x: number, y: number, P: Plane, _horizon: number, groundY: number, scale?: number): void {
  const { ctx } = shell;
  ctx.save();
  try {
    kuUcakCiz1(x, y, P, groundY, scale);
  } finally {
    ctx.restore();
  }
}
