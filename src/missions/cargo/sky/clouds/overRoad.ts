/** Clouds that hang in the air over the road, at heights that the plane can reach. */

import { kuHy } from '../../../../crash3d/view';
import { fovAY, fovZ } from '../../../../render/camera';
import { laneGroundY } from '../../../../render/lanes';
import { OWN_X, PXM, ROAD_Y } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { kuCamOn } from '../../camera';
import { KU } from '../../state';
import { KU_CFG } from '../../tuning.data';
import { kuAtmHv } from '../current';
import { kuAtmGor, kuAtmSunSahneX } from '../geometry';
import { kuAtmHash as H } from '../noise';
import { KU_ATM, type SkySet } from '../state';
import { kuHavaEnv } from '../weather';
import { type Cell, type CloudKind, cellAt } from './kinds.data';

interface Layer {
  /** Heights in metres, share of the road's speed, spacing and widths in design units. */
  alt: readonly [low: number, high: number];
  par: number;
  aralik: number;
  w: readonly [least: number, most: number];
  tip: Extract<CloudKind, 'k' | 'c'>;
  a: number;
  minEqn: number;
}

/** From the farthest. */
// biome-ignore format: a table
const KU_ATM_KATMAN: readonly Layer[] = [
  { alt: [430, 700], par: 0.12, aralik: 560, w: [240, 360], tip: 'c', a: 0.66, minEqn: 1 },
  { alt: [330, 430], par: 0.2, aralik: 520, w: [260, 400], tip: 'k', a: 0.74, minEqn: 2 },
  { alt: [200, 330], par: 0.28, aralik: 480, w: [300, 460], tip: 'k', a: 0.88, minEqn: 0 },
  { alt: [55, 150], par: 0.55, aralik: 640, w: [380, 580], tip: 'k', a: 0.94, minEqn: 0 },
];

/** Beyond the screen's edges. */
const MARGIN = 260;

/** What is seen of the scene, the plane's ground, and the light. */
const view = { left: 0, right: 0, groundY: 0, dist: 0, sunX: 0, flash: 0 };

function drawCloud({ c }: Cell, x: number, y: number, w: number, h: number, mirrored: boolean, alpha: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  if (mirrored) ctx.scale(-1, 1);
  ctx.globalAlpha = alpha;
  ctx.drawImage(c, -w / 2, -h / 2, w, h);
  if (view.flash > 0.05) {
    ctx.globalCompositeOperation = 'lighter';
    ctx.globalAlpha = Math.min(0.8, 0.6 * view.flash * alpha);
    ctx.drawImage(c, -w / 2, -h / 2, w, h);
  }
  ctx.restore();
}

function drawPlace(layer: Layer, k: number, cells: readonly (Cell | null)[], i: number): boolean {
  const { cov, bA, yag } = kuAtmHv();
  const [r1, r2, r3, r4] = [H(i, 7 * k + 1), H(i, 7 * k + 2), H(i, 7 * k + 3), H(i, 7 * k + 4)];
  const cell = r4 < cov ? null : cellAt(cells, 997 * r1);
  if (!cell) return false;
  const height = layer.alt[0] + r2 * (layer.alt[1] - layer.alt[0]);
  const w = layer.w[0] + r3 * (layer.w[1] - layer.w[0]);
  const x = OWN_X + layer.aralik * (i + 0.6 * r1) - view.dist * PXM * layer.par;
  if (x < view.left - w || x > view.right + w) return false;
  // They are painted with the light from the left.
  const mirrored = yag ? r1 > 0.5 : x < view.sunX;
  drawCloud(cell, x, view.groundY - kuHy(height), w, (w * cell.h) / cell.w, mirrored, layer.a * bA * (0.9 + 0.1 * r4));
  return true;
}

function drawLayer(layer: Layer, k: number, { bulut }: SkySet): number {
  const cells = bulut[layer.tip];
  if (layer.minEqn > shell.EQN || !cells.length) return 0;
  const shift = view.dist * PXM * layer.par - OWN_X;
  const last = Math.ceil((shift + view.right) / layer.aralik) + 1;
  let drawn = 0;
  for (let i = Math.floor((shift + view.left) / layer.aralik) - 1; i <= last; i++)
    if (drawPlace(layer, k, cells, i)) drawn++;
  return drawn;
}

/** Below the top bar, wherever the camera has moved it. */
function clipToSky(): void {
  const top = fovAY() + (ROAD_Y - KU.cdy - fovAY()) / fovZ() - 40;
  const { ctx } = shell;
  ctx.beginPath();
  ctx.rect(view.left - 300, top, view.right - view.left + 600, 4000);
  ctx.clip();
}

export function kuAtmCiz(horizon: number, viewDist: number): number {
  const set = KU_ATM.spr;
  if (!set || !KU_CFG.dunyaBulut || !KU.P || !kuCamOn()) return 0;
  const [left, right] = kuAtmGor();
  view.left = left - MARGIN;
  view.right = right + MARGIN;
  view.groundY = laneGroundY(KU_CFG.lnPl, horizon);
  view.dist = viewDist;
  view.sunX = kuAtmSunSahneX(fovZ());
  view.flash = kuHavaEnv();
  const { ctx } = shell;
  ctx.save();
  let drawn = 0;
  try {
    clipToSky();
    KU_ATM_KATMAN.forEach((layer, k) => {
      drawn += drawLayer(layer, k, set);
    });
  } finally {
    ctx.restore();
  }
  KU_ATM.say.cizN += drawn;
  return drawn;
}
