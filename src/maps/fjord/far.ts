/** The fjord's far ("uzak") and middle ("orta") layers: peaks, walls and water, then balloons and the sections' land. */

import { hash } from '../../render/hash';
import { drawBalloon } from '../../render/scenery/countryside';
import { box } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { beginCells } from '../pictures/cells';
import { ANCHOR_X, drawPiece, drawRow, expectPiece, expectRow, inView, layerX, view } from '../pictures/draw';
import { beginBlocks } from '../pictures/keptBlocks';
import { isDark, moonlit } from '../pictures/mode';
import type { Sheet } from '../pictures/sheet';
import { FJ } from '../state';
import { FJ_ADALAR, FJ_L2_SU, FJ_L3, FJ_TEKNE, FJ3D_P, FJ3D_SEG, RIDGE_LIFT, type Ridge } from './layers.data';
import { ayFjOlc } from './moonlight';
import { drawSnowGlint, drawVillageWindows, fjGeceUzakOn, fjGeceUzakSu } from './night';
import { fjKat, fjordPalette, fjordPictures, lapX, lowTier } from './pictures';
import { fjLocal, fjTunelW, fjVd } from './route';
import { fjGunesIsin, SUNBEAM } from './sunbeam';
import { landHidden, wallFillsView } from './tunnel';
import { fjIsitHazirla, fjIsitKare } from './warmUp';
import { fjAkis2 } from './waterfall';

/**
 * The three heights add up to 28, while the drawing starts only 26 above the horizon, so the last
 * band ends 2 below it.
 */
const WATER_BANDS = [9, 9, 10];
/** An islet's water line lies so far above the horizon, with this share of its height above it. */
const ISLET = { waterLine: 18, above: 0.56 };
const GROUND_BELOW_HORIZON = 3;
const BALLOON = { every: 1100, scale: 0.42, height: 108 };

/**
 * Returns false while the layer's picture is missing; for the walls, fjordUzak then puts flat
 * water in their place.
 */
function drawRidge(key: Ridge, px: number, horizon: number): boolean {
  const ridge = fjKat(key);
  if (!ridge) return false;
  drawRow(ridge, layerX(0, FJ3D_P[key], px), horizon - RIDGE_LIFT[key]);
  if (fjordPictures.mode === 'n' && moonlit()) drawSnowGlint(key, px, horizon);
  return true;
}

function drawPlainWater(horizon: number): void {
  let y = horizon - FJ_L2_SU;
  // The step reads the band's height before moving on to the next band, so y goes down by what was
  // just drawn: it starts at 26, 17 and 8 above the horizon.
  for (let band = 0; band < WATER_BANDS.length; y += WATER_BANDS[band++]) {
    box(fjordPalette().su[band], view.vL, y, view.vR - view.vL, WATER_BANDS[band]);
  }
}

function drawWaterfall(px: number, horizon: number): void {
  const water = fjKat('selaleW');
  if (!water) return;
  // It shares the walls' parallax, or the water would slide along the rock as the car moves.
  const x = lapX(FJ3D_SEG.selaleW, water.w, FJ3D_P.L2, px);
  if (!inView(x, x + water.w)) return;
  shell.ctx.drawImage(fjAkis2(water, S.time, fjordPictures.mode), x, horizon - water.h, water.w, water.h);
}

function drawAfloat(px: number, horizon: number): void {
  for (const row of FJ_ADALAR) {
    const islet = fjKat(row[1]);
    const x = lapX(row[0], 0, FJ3D_P.ada, px);
    // The base sinks below the water line by the 0.44 of the height that is not above it: an islet
    // 50 high has its base at -18 + 22, which is 4 below the horizon.
    if (islet) drawPiece(islet, x - islet.w / 2, horizon - ISLET.waterLine + (1 - ISLET.above) * islet.h);
  }
  const boat = lowTier() ? null : fjKat('tekne');
  // A null boat, as on the low tier, ends the loop before its first pass. The index also shifts
  // the sine's phase, so the boats don't bob in step.
  for (let i = 0; boat && i < FJ_TEKNE.length; i++) {
    const x = lapX(FJ_TEKNE[i], 0, FJ3D_P.ada, px);
    drawPiece(boat, x - boat.w / 2, horizon - 14 + 0.8 * Math.sin(1.3 * S.time + i));
  }
}

/** Hands each section piece, at its place, to what draws or announces it. */
function eachPiece(px: number, horizon: number, use: (piece: Sheet, x: number, baseY: number) => void): void {
  for (const key of FJ_L3) {
    const piece = fjKat(key);
    if (piece) use(piece, lapX(FJ3D_SEG[key], piece.w, FJ3D_P.L3, px), horizon + GROUND_BELOW_HORIZON);
  }
}

/** The walls hide most of the peaks, and the land much of the walls. */
function expectNearer(px: number, horizon: number): void {
  const walls = fjKat('L2');
  if (walls) expectRow(walls, layerX(0, FJ3D_P.L2, px), horizon - RIDGE_LIFT.L2);
  if (!landHidden(px)) eachPiece(px, horizon, expectPiece);
}

export function fjordUzak(px: number, horizon: number): void {
  FJ.ici = fjTunelW(fjLocal(fjVd(px)), 5, 10);
  if (fjordPictures.beginFrame()) fjIsitHazirla();
  fjIsitKare(fjVd(px));
  beginCells();
  beginBlocks();
  // This has to precede the drawing of the water: fjGeceUzakSu fades the moon's reflection by the
  // visible share measured here.
  ayFjOlc(px, horizon);

  // Behind a wall that fills the view no far layer is drawn. The sunbeam isn't worked out either,
  // so its gK is cleared rather than left over from an earlier frame.
  if (wallFillsView(px, horizon)) {
    SUNBEAM.gK = null;
    return;
  }
  if (fjordPictures.mode === 'g' && !lowTier()) fjGunesIsin(px, horizon);
  if (moonlit()) fjGeceUzakOn();
  expectNearer(px, horizon);
  drawRidge('L1', px, horizon);
  // The result also decides on the waterfall, which would hang in the air without the walls'
  // picture.
  const walls = drawRidge('L2', px, horizon);
  if (!walls) drawPlainWater(horizon);
  // The reflection lies on the water but comes before the islets and boats, so that they cover it.
  if (moonlit()) fjGeceUzakSu(horizon);
  if (walls && !landHidden(px)) drawWaterfall(px, horizon);
  drawAfloat(px, horizon);
}

function drawBalloons(px: number, horizon: number): void {
  const { every, scale, height } = BALLOON;
  // Dividing by the parallax turns the view's left edge into a distance along the route, and that
  // into a slot; one slot is added before it as a margin. The distance doesn't go through fjLocal,
  // so the slot numbers run on from lap to lap.
  const first = Math.floor(fjVd(px + (view.vL - ANCHOR_X) / FJ3D_P.balon) / every) - 1;
  for (let slot = first; ; slot++) {
    const x = layerX(every * slot + 150 + 100 * hash(slot + 3.5), FJ3D_P.balon, px);
    // Slots go on to the right without a bound, so this is the only way out. The negated test also
    // leaves when x is NaN, where a plain "greater than" would loop for ever.
    if (!(x <= view.vR + 30)) return;
    const y = horizon - height + 22 * hash(slot + 5.5) + 3 * Math.sin(0.5 * S.time + slot);
    if (inView(x, x, 30)) drawBalloon(x, y, scale);
  }
}

export function fjordOrta(px: number, horizon: number): void {
  if (fjordPalette().balon && !lowTier()) drawBalloons(px, horizon);
  // The balloons come before this test, so hidden land doesn't remove them.
  if (landHidden(px)) return;
  eachPiece(px, horizon, drawPiece);
  // The windows need the same base line as the village piece, or they would shift off its walls.
  if (isDark(fjordPictures.mode)) drawVillageWindows(px, horizon + GROUND_BELOW_HORIZON);
}
