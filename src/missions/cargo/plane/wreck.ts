/** The plane's wreck on the road: in 3D, from pictures, or as flat shapes. */

import { clamp01 } from '../../../core/math';
import { drawFireball } from '../../../crash3d/flames';
import { kuMat, kuPlM } from '../../../crash3d/gl/matrices';
import type { Triple } from '../../../crash3d/gl/meshFormat';
import type { PlaneOptions } from '../../../crash3d/plane/format';
import { kuGlCiz } from '../../../crash3d/plane/renderer';
import { fewEffects, inSight, kuGlQ, kuHy } from '../../../crash3d/view';
import { laneGroundY } from '../../../render/lanes';
import { roadX } from '../../../render/world/scene';
import { disc, oval } from '../../../shell/draw/shapes';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { shownHeight } from '../flight/wreck';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PlaneWreck, WreckPiece } from '../types';
import { kuP3Kare, kuSprCiz, kuSprHazir } from './sprites';
import { kuGlHazir, kuPoly } from './view';

const FIREBALL_TIME = { grows: 0.5, gone: 2.2 };
/** The rear looks burnt out when it has less than this left to burn, s. */
const BURNT = 1.2;
const THINNEST = 0.08;
const LIGHT: Triple = [0.3, 0.85, -0.45];

/** The pieces that can be cut out of the 3D model, with their middles there. */
const CUTS: Partial<Record<string, { kes: 1 | 2 | 3; middle: Triple }>> = {
  govde_on: { kes: 1, middle: [-0.572, -0.186, 0] },
  govde_arka: { kes: 2, middle: [0.286, -0.177, 0] },
  kanat: { kes: 3, middle: [-0.054, -0.029, -0.55] },
};
/** The model's rear has the tail on it, and its wing the engines. */
const ON_CUTS = ['kuyruk', 'motor'];

const pose = kuMat();
/** Used again by every piece. */
const cut: PlaneOptions = { s: PXM, ust: pose, sun: LIGHT };

function drawBlast({ x, y, t }: PlaneWreck['fb'], groundY: number): void {
  const { grows, gone } = FIREBALL_TIME;
  if (t >= gone) return;
  const radius = (3 + 9 * Math.min(1, t / grows)) * PXM * 0.5;
  const alpha = clamp01((gone - t) / (gone - grows));
  drawFireball(roadX(x), groundY - kuHy(y) + 0.1 * radius, radius, t / gone, alpha);
}

function drawCut({ id, yaw, yan }: WreckPiece): boolean {
  const piece = CUTS[id];
  if (!piece || !kuGlHazir()) return false;
  kuPlM(pose, 0, 0, 0, 0.6 * yaw, yaw, 0, ...piece.middle);
  cut.kes = piece.kes;
  cut.q = kuGlQ();
  cut.lo = fewEffects();
  cut.karar = yan > 0 ? 0.35 : 0.6;
  const picture = kuGlCiz(cut);
  if (!picture) return false;
  const { cv, W, H } = picture;
  const [w, h] = [W / cut.q, H / cut.q];
  shell.ctx.drawImage(cv, 0, 0, W, H, -w / 2, -h / 2, w, h);
  return true;
}

/** Without a picture of that side, the piece is squeezed as it turns away, and darkens. */
function drawFlat(piece: WreckPiece): void {
  const { ctx } = shell;
  const { id, rel, col, teker, yaw, yan, r } = piece;
  const side = kuP3Kare(id, yaw);
  const turned = Math.cos(yaw);
  const shape = (colour: string, alpha: number) => {
    ctx.globalAlpha = alpha;
    kuPoly(rel, 0, 0, PXM, colour);
    ctx.globalAlpha = 1;
  };
  if (!side) ctx.scale(Math.sign(turned || 1) * Math.max(THINNEST, Math.abs(turned)), 1);
  const burnt = id === 'govde_arka' && yan < BURNT && kuSprHazir('govde_arka_yanik');
  const picture = side ?? (burnt ? 'govde_arka_yanik' : piece.spr);
  if (!kuSprCiz(picture, PXM)) shape(yan > 0 ? '#3a3f47' : col, 1);
  else if (yan > 0 && !burnt) {
    ctx.globalAlpha = 0.25;
    disc('#1a0d06', 0, 0, 0.7 * r * PXM);
    ctx.globalAlpha = 1;
  }
  if (!side && Math.abs(turned) < 0.5) shape('#0b0c0e', 0.5 * (1 - 2 * Math.abs(turned)));
  if (yan > 0) shape('#14161a', 0.35);
  for (const [x, y, radius] of teker) disc('#14171c', x * PXM, -y * PXM, radius * PXM);
}

function drawPiece(piece: WreckPiece, groundY: number): void {
  const x = roadX(piece.x);
  if (!inSight(x, 300) || (ON_CUTS.includes(piece.id) && kuGlHazir())) return;
  const { ctx } = shell;
  oval('rgba(0,0,0,0.28)', x, groundY + 2, Math.max(6, 0.9 * piece.r * PXM), 4);
  ctx.save();
  ctx.translate(x, groundY - kuHy(shownHeight(piece)));
  ctx.rotate(-piece.rot);
  if (!drawCut(piece)) drawFlat(piece);
  ctx.restore();
}

export function kuEnkazCiz(): void {
  const { wr } = KU;
  if (!wr) return;
  const groundY = laneGroundY(C.lnPl);
  drawBlast(wr.fb, groundY);
  for (const piece of wr.parts) drawPiece(piece, groundY);
}
