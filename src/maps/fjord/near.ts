/** The fjord's near ("yakın") layer: the coast with its capes, trees and rocks, signs and lamps. */

import { hash } from '../../render/hash';
import { drawRoadSign, drawStreetLight, picksSign } from '../../render/scenery/roadside';
import { box } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { ANCHOR_X, drawPiece, drawRow, inView, layerX, view } from '../pictures/draw';
import { pictureOf, type Sheet } from '../pictures/sheet';
import { MOTTLE } from '../routes/ground';
import { drawRepeated } from '../routes/sprites';
import { takeLight } from '../routes/stage';
import { FJ_BK_W, FJ_KIYI, FJ_SPR, FJ3D_P } from './layers.data';
import { fjKat, fjordPalette, fjordPictures, lapX, lowTier } from './pictures';
import { FJ_KOP, fjordAgacA, fjordKenarOk } from './route';
import { BELOW_HORIZON, landHidden, wallFillsView } from './tunnel';

const PARALLAX = FJ3D_P.L4;
/** Design units to the metre in this layer. */
const SCALE = PXM * PARALLAX;
/** The spacing of the roadside's slots. */
export const FJ_KENAR_GAP = 300;

/** What stands in a slot of the near row, whose slots lie `step` apart. */
export function nearSprite(slot: number, step: number): string | null {
  const density = fjordAgacA((slot * step) / SCALE);
  if (density <= 0.01 || hash(slot + 31.7) > density) return null;
  return FJ_SPR[Math.floor(hash(slot + 32.7) * FJ_SPR.length)];
}

/** What stands in a slot of the roadside. Of signs in neighbouring slots, every second one is left out. */
export function roadsideProp(slot: number): 'sign' | 'lamp' | null {
  const pick = hash(3.7 * slot);
  if (!fjordKenarOk((slot * FJ_KENAR_GAP - ANCHOR_X) / SCALE, pick)) return null;
  if (!picksSign(pick)) return 'lamp';
  return roadsideProp(slot - 1) === 'sign' ? null : 'sign';
}

/** What opens under the coast where the road falls away from it. */
function drawGroundBelow(px: number, horizon: number, from: number, to: number): void {
  box(fjordPalette().below.coast, from, horizon, to - from, BELOW_HORIZON);
  if (lowTier()) return;
  takeLight(fjordPictures);
  drawRepeated(MOTTLE, -px * PARALLAX, from, to, horizon);
}

function drawCoast(px: number, horizon: number, baseY: number): void {
  const { below } = fjordPalette();
  const coast = fjKat('kiyi');
  // A road on a grade dips under the horizon at one end: the land must go on below it.
  const sloping = S.grade !== 0;
  if (sloping) box(below.water, view.vL, horizon - 1, view.vR - view.vL, BELOW_HORIZON);
  for (const range of FJ_KIYI) {
    const width = (range[1] - range[0]) * SCALE;
    const x = lapX(range[0], width, PARALLAX, px);
    const from = Math.max(view.vL, x);
    // The strip goes on across the loop's seam, where its two ranges overlap by a unit.
    const to = Math.min(view.vR, x + width + 1);
    if (to <= from) continue;
    if (sloping) drawGroundBelow(px, horizon, from, to);
    if (coast) drawRow(coast, layerX(0, PARALLAX, px), baseY, from, to);
  }
}

/** Draws a piece mirrored ("ayna"), with its right edge at `right`. */
function fjSegAyna(piece: Sheet, right: number, baseY: number): void {
  if (!inView(right - piece.w, right)) return;
  const { ctx } = shell;
  ctx.save();
  ctx.scale(-1, 1);
  ctx.drawImage(pictureOf(piece), -right, baseY - piece.h, piece.w, piece.h);
  ctx.restore();
}

function drawCapes(px: number, baseY: number): void {
  const cape = fjKat('burunK');
  if (!cape) return;
  for (const bridge of FJ_KOP) {
    drawPiece(cape, lapX(bridge[0] - FJ_BK_W, 0, PARALLAX, px), baseY);
    fjSegAyna(cape, lapX(bridge[1] + FJ_BK_W, 0, PARALLAX, px), baseY);
  }
}

function drawTreesAndRocks(px: number, groundY: number): void {
  const step = lowTier() ? 96 : 64;
  const origin = layerX(0, PARALLAX, px);
  const last = Math.ceil((view.vR - origin) / step) + 1;
  for (let slot = Math.floor((view.vL - origin) / step) - 1; slot <= last; slot++) {
    const key = nearSprite(slot, step);
    const sprite = key && fjKat(key);
    if (!sprite) continue;
    const x = origin + slot * step + 40 * hash(slot + 33.7);
    drawPiece(sprite, x - sprite.w / 2, groundY + 3 * hash(slot + 34.7));
  }
}

/** Signs and lamps by the road ("kenar"); they slide with the trees. */
function fjordKenar(px: number, groundY: number): void {
  const offset = px * PARALLAX;
  const last = Math.ceil((view.vR + offset) / FJ_KENAR_GAP);
  for (let slot = Math.floor((view.vL + offset) / FJ_KENAR_GAP) - 1; slot <= last; slot++) {
    const prop = roadsideProp(slot);
    const x = FJ_KENAR_GAP * slot - offset;
    if (prop === 'lamp') drawStreetLight(x, groundY);
    else if (prop === 'sign') drawRoadSign(x, groundY, slot);
  }
}

export function fjordYakin(px: number, horizon: number): void {
  if (wallFillsView(px, horizon)) return;
  const groundY = horizon + 4;
  if (!landHidden(px) || S.grade !== 0) {
    drawCoast(px, horizon, groundY + 2);
    drawCapes(px, groundY + 2);
  }
  drawTreesAndRocks(px, groundY);
  fjordKenar(px, groundY);
}
