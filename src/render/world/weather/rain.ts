/** Falling rain: a baked sheet of fine drops behind the gauges, and a veil with the near streaks in front of everything. */
import { lerp, mod } from '../../../core/math';
import { line, strokePath } from '../../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { GFX_RAIN } from '../../../shell/tiers.data';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { S } from '../../../vehicle/state';
import { RAINW } from '../../fx/state';
import { hash } from '../../hash';
import { gokO, scene } from '../../state';
import { drawStormFlash } from '../sky/storm/lightning';
import { keptSheet } from './sheet';
import { drawHaze, inTheOpen } from './shelter';

const HAZE = 'rgba(30,42,62,0.16)';
const RAIN_DRIFT_WRAP = 1e6;
/** The rain's drift is that of a drop which falls this fast (units/s); a faster one drifts further. */
const DRIFT_FALL = 300;
/** The sheet's tile, its drops, their fall (units/s), and the steps in which it follows the rain's slope. */
const SHEET = { w: 330, h: 190, drops: 150, fall: 250, slopeStep: 0.14 };

/** The slope at which the sheet's drops are painted. */
let sheetSlope = -Infinity;

const drawSheet = keptSheet(SHEET, (c, slope) => {
  for (let i = 0; i < SHEET.drops; i++) {
    const near = hash(i + 0.7) ** 2;
    const down = (7 + 13 * near) / Math.hypot(1, slope);
    const x = SHEET.w * hash(1.3 * i + 11);
    const y = SHEET.h * hash(2.1 * i + 5);
    c.globalAlpha = 0.13 + 0.22 * near;
    // What leaves the tile at its left or lower edge comes in again at the other.
    for (const left of x < slope * down ? [x, x + SHEET.w] : [x]) {
      for (const top of y + down > SHEET.h ? [y, y - SHEET.h] : [y]) {
        line('rgb(196,216,246)', 0.55, left, top, left - slope * down, top + down);
      }
    }
  }
});

const drawFineDrops = () => drawSheet(1, (RAINW.ox * SHEET.fall) / DRIFT_FALL, SHEET.fall * S.time, sheetSlope);

export function drawRainSheet(): void {
  if (!scene.RAIN) return;
  if (Math.abs(sheetSlope - RAINW.sl) > SHEET.slopeStep) sheetSlope = RAINW.sl;
  inTheOpen(drawFineDrops);
}

/** The streaks lean back further the faster the car goes. */
function stepRain(): void {
  const slope = Math.min(1.4, 0.12 + (Math.abs(S.speed) * KMH_PER_MS) / 90);
  RAINW.sl = lerp(RAINW.sl, slope, Math.min(1, 2.5 * shell.FDT));
  RAINW.ox = (RAINW.ox + (40 + DRIFT_FALL * RAINW.sl) * shell.FDT) % RAIN_DRIFT_WRAP;
}

function drawStreaks(): void {
  const { ctx, DW, EQN, RSD } = shell;
  const slope = RAINW.sl;
  const length = (17 / Math.hypot(1, slope)) * (1 + 0.35 * slope);
  ctx.beginPath();
  for (let i = 0; i < GFX_RAIN[EQN]; i++) {
    const fall = 330 + 240 * hash(i + 60);
    const x = mod(DW * hash(i) - (RAINW.ox * fall) / DRIFT_FALL, DW);
    const y = ROAD_Y + mod(ROAD_H * hash(i + 3) + fall * S.time, ROAD_H);
    ctx.moveTo(x, y);
    ctx.lineTo(x - slope * length, y + length);
  }
  // A line of under one pixel is drawn many times faster than a wider one.
  strokePath('rgba(206,224,250,0.5)', 0.99 / RSD);
  drawStormFlash(gokO);
}

export function drawRain(): void {
  if (!scene.RAIN) return;
  stepRain();
  if (shell.EQN > 0) drawHaze(HAZE);
  inTheOpen(drawStreaks);
}
