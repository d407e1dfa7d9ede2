/** Falling rain: fine drops behind the gauges, and a veil with the near streaks in front of everything. */
import { lerp, mod } from '../../../core/math';
import { strokePath } from '../../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { GFX_RAIN } from '../../../shell/tiers.data';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { S } from '../../../vehicle/state';
import { RAINW } from '../../fx/state';
import { hash } from '../../hash';
import { gokO, scene } from '../../state';
import { drawStormFlash } from '../sky/storm/lightning';
import { drawHaze, inTheOpen } from './shelter';

const HAZE = 'rgba(30,42,62,0.16)';
const RAIN_DRIFT_WRAP = 1e6;
/** The rain's drift is that of a drop which falls this fast (units/s); a faster one drifts further. */
const DRIFT_FALL = 300;
/**
 * The far drops: so many in each field of `w` × `h`, in a few strengths, their fall (units/s), and the steps in which they
 * follow the rain's slope.
 */
const FINE = { w: 330, h: 190, drops: 150, strengths: 4, fall: 250, slopeStep: 0.14 };
const FINEST_LINE = 0.55;

/** The far drops by strength, and the slope and width for which they are traced. */
const fine = { paths: [] as Path2D[], slope: -Infinity, width: 0 };

/** Traces the field again and again, one further to the right and above than the band: it is then moved by less than that. */
function traceFineDrops(slope: number, width: number): void {
  const { w, h, drops, strengths } = FINE;
  const paths = Array.from({ length: strengths }, () => new Path2D());
  for (let i = 0; i < drops; i++) {
    const near = hash(i + 0.7) ** 2;
    const path = paths[Math.floor(near * strengths)];
    const down = (7 + 13 * near) / Math.hypot(1, slope);
    const above = h * hash(2.1 * i + 5) - h;
    for (let x = w * hash(1.3 * i + 11); x < width + w + slope * down; x += w) {
      for (let y = above > -down ? above - h : above; y < ROAD_H; y += h) {
        path.moveTo(x, y);
        path.lineTo(x - slope * down, y + down);
      }
    }
  }
  Object.assign(fine, { paths, slope, width });
}

function drawFineDrops(): void {
  const { ctx, DW, RSD } = shell;
  const { w, h, strengths, fall, slopeStep } = FINE;
  if (Math.abs(fine.slope - RAINW.sl) > slopeStep || fine.width !== DW) traceFineDrops(RAINW.sl, DW);
  ctx.save();
  ctx.translate(-mod((RAINW.ox * fall) / DRIFT_FALL, w), ROAD_Y + mod(fall * S.time, h));
  ctx.strokeStyle = 'rgb(196,216,246)';
  // A line of under one pixel is drawn many times faster than a wider one.
  ctx.lineWidth = Math.min(FINEST_LINE, 0.99 / RSD);
  for (let i = 0; i < strengths; i++) {
    ctx.globalAlpha = 0.13 + (0.22 * (i + 0.5)) / strengths;
    ctx.stroke(fine.paths[i]);
  }
  ctx.restore();
}

export function drawRainSheet(): void {
  if (scene.RAIN) inTheOpen(drawFineDrops);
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
