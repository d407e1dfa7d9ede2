/** Rain, snow, leaves and the streaks of nitro, which drift between the viewer and the scene; and the wet road. */
import { clamp01, lerp, mod } from '../../core/math';
import { euYaprakA, jpYaprakA, usYaprakA } from '../../maps/hooks';
import { box, oval, standAt, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { GFX_RAIN } from '../../shell/graphics/tiers.data';
import { shell } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { keptGradient } from '../bake';
import { fovVL, fovVW } from '../camera';
import { RAINW, YAG } from '../fx/state';
import { hash } from '../hash';
import { HORIZON, PXM, ROAD_H, ROAD_Y } from '../layout';
import { gokO, scene } from '../state';
import { ABSENT, has, land } from './scene';
import { drawStormFlash } from './storm/lightning';

/**
 * Keeps the drift's sum bounded. At the steepest slope it grows by 40 + 300 × 1.4 = 460 units/s,
 * so it wraps after 36 minutes at the earliest.
 */
const RAIN_DRIFT_WRAP = 1e6;
const NITRO_STREAKS = 14;
const PUDDLES = 8;

const nitroHaze = keptGradient('nitrohz', () =>
  verticalGradient(ROAD_Y, ROAD_Y + ROAD_H, [
    [0, 'rgba(205,228,255,0.12)'],
    [0.5, 'rgba(205,228,255,0.02)'],
    [1, 'rgba(205,228,255,0.12)'],
  ]),
);

function coverBand(paint: string | CanvasGradient): void {
  box(paint, 0, ROAD_Y, shell.DW, ROAD_H);
}

/** The streaks lean back further the faster the car goes. */
function stepRain(): void {
  // 0.12 at rest, 1.12 at 90 km/h, and 1.4 from about 115 km/h on. Reversing leans the streaks the
  // same way.
  const slope = Math.min(1.4, 0.12 + (Math.abs(S.speed) * KMH_PER_MS) / 90);
  // The slope follows with some delay. The cap of 1 keeps a frame longer than 0.4 s from
  // overshooting the target.
  RAINW.sl = lerp(RAINW.sl, slope, Math.min(1, 2.5 * shell.FDT));
  // The drift is summed frame by frame. Taken as speed × time, it would throw the drops sideways
  // whenever the slope changed.
  RAINW.ox = (RAINW.ox + (40 + 300 * RAINW.sl) * shell.FDT) % RAIN_DRIFT_WRAP;
}

export function drawRain(): void {
  if (!scene.RAIN || YAG.y <= ABSENT) return;
  const { ctx, DW, EQN } = shell;
  stepRain();
  const slope = RAINW.sl;
  // Dividing by the hypotenuse takes the lean out of the length: a streak measures 11 × (1 + 0.35
  // × slope), or about 16.4 units at the steepest.
  const length = (11 / Math.hypot(1, slope)) * (1 + 0.35 * slope);
  // YAG.y thins the rain as well as fading it. Since the drops are numbered from 0, those that
  // remain keep their places.
  const count = Math.ceil(GFX_RAIN[EQN] * YAG.y);
  ctx.globalAlpha = YAG.y;
  if (EQN > 0) coverBand('rgba(30,42,62,0.16)');
  ctx.beginPath();
  for (let i = 0; i < count; i++) {
    const fall = 220 + 160 * hash(i + 60);
    // A drop with a fall of 300 drifts by exactly RAINW.ox, and a faster one by more in
    // proportion, so drops of different speed slant alike.
    const x = mod(DW * hash(i) - (RAINW.ox * fall) / 300, DW);
    const y = ROAD_Y + mod(ROAD_H * hash(i + 3) + fall * S.time, ROAD_H);
    ctx.moveTo(x, y);
    ctx.lineTo(x - slope * length, y + length);
  }
  strokePath('rgba(170,195,225,0.35)', 1.2);
  // The flash must not inherit the rain's opacity.
  ctx.globalAlpha = 1;
  drawStormFlash(gokO);
}

export function drawSnow(): void {
  if (!scene.WIN) return;
  const { ctx, DW } = shell;
  const { time } = S;
  const storm = scene.WIN >= 2;
  // At effects level 0 half as many flakes fall: 75 in a storm, otherwise 30.
  const count = (storm ? 150 : 60) / (shell.EQN === 0 ? 2 : 1);
  ctx.fillStyle = 'rgba(240,246,255,0.85)';
  for (let i = 0; i < count; i++) {
    const x = mod(DW * hash(i) + time * (14 + 30 * hash(i + 9)) + 16 * Math.sin(1.3 * time + i), DW);
    const y = ROAD_Y + mod(ROAD_H * hash(i + 3) + time * (26 + 55 * hash(i + 40)), ROAD_H);
    const size = 1 + 1.8 * hash(i + 7);
    ctx.fillRect(x, y, size, size);
  }
  if (storm) coverBand('rgba(210,220,235,0.1)');
}

function leafWeight(): number {
  const { map } = land;
  // Snow rules out leaves before the map is asked. On the maps that reach the last line, the
  // weight is that of the surrounding leaves.
  if (scene.WIN) return 0;
  if (map.jp3d) return jpYaprakA(scene.RAIN);
  if (map.us3d) return usYaprakA(scene.RAIN);
  if (map.eu3d) return euYaprakA(scene.RAIN);
  if (map.petals) return scene.RAIN ? 0 : 1;
  return has('leaves');
}

/** Fewer leaves fall at speed, where each is stretched. */
function leafCount(kmh: number): number {
  // Up to 120 km/h it is the full 16, at 135 km/h 11, and from 150 km/h on 5. At effects level 0
  // it starts from 8.
  return Math.round(lerp(shell.EQN === 0 ? 8 : 16, 5, clamp01((kmh - 120) / 30)));
}

/** Forest leaves, or cherry petals. */
export function drawLeaves(): void {
  const weight = leafWeight();
  if (weight <= ABSENT) return;
  const { ctx } = shell;
  const { map } = land;
  const { time } = S;
  const petals = map.petals || map.jp3d || map.us3d || map.eu3d;
  const light = petals ? 'rgba(249,190,214,0.94)' : 'rgba(120,180,72,0.9)';
  const dark = petals ? 'rgba(242,166,200,0.9)' : 'rgba(202,150,52,0.85)';
  const height = ROAD_H + 60;
  // With the 45 taken off below, x runs from -45 to DW + 45, so a leaf wraps round outside the
  // screen.
  const span = shell.DW + 90;
  const drift = 1.25 * scene.px + 14 * time;
  const stretch = 1 + Math.min(1.5, scene.kmhF / 80);
  ctx.save();
  // This widens the leaves, up to 2.5 times from 120 km/h on. Their x is divided by the same
  // factor, so their places don't change: with a stretch of 1.5, x = 300 is drawn at 200 and lands
  // on 300.
  ctx.scale(stretch, 1);
  // They fall in front of the night's veil.
  ctx.globalAlpha = (petals ? 1 : weight) * (scene.isNight ? 0.5 : 1);
  for (let i = leafCount(scene.kmhF) - 1; i >= 0; i--) {
    const sway = 24 * Math.sin(time * (1.4 + 1.2 * hash(i + 2)) + 1.7 * i);
    const x = mod(span * hash(i + 11) + sway - drift, span) - 45;
    const y = ROAD_Y - 24 + mod(time * (24 + 30 * hash(i + 5)) + height * hash(i), height);
    const size = 3 + 2.6 * hash(i + 7);
    oval(hash(i + 1) > 0.5 ? light : dark, x / stretch, y, size, 0.55 * size, time * (1.6 + hash(i + 3)) + i);
  }
  ctx.restore();
}

export function drawNitroStreaks(): void {
  if (!S.nosOn || S.nosDelay > 0) return;
  const { ctx, DW } = shell;
  ctx.lineCap = 'round';
  ctx.beginPath();
  for (let i = 0; i < NITRO_STREAKS; i++) {
    // x runs from DW + 60 down to -200. A streak is at most 160 long, so it wraps round when both
    // its ends are out of sight.
    const x = DW + 60 - mod(1400 * S.time + 211 * i, DW + 260);
    const y = ROAD_Y + 6 + (ROAD_H - 12) * hash(2.3 * i);
    ctx.moveTo(x, y);
    ctx.lineTo(x + 70 + 90 * hash(i + 3), y);
  }
  strokePath('rgba(220,235,255,0.16)', 2);
  ctx.lineCap = 'butt';
  coverBand(nitroHaze());
}

/** The sheen and the puddles of a wet road (yol ıslak), under the cars. They keep to the screen's road band. */
export function yolIslak(): void {
  if (!scene.RAIN || shell.EQN === 0 || YAG.w < ABSENT) return;
  const span = shell.DW + 400;
  const left = fovVL();
  const width = fovVW();
  const ctx = standAt(-S.wOff, -scene.camShakeY);
  ctx.globalAlpha = YAG.w;
  box('rgba(150,180,220,0.05)', left, HORIZON, width, 74);
  for (let i = 0; i < PUDDLES; i++) {
    // The middle runs from -200 to DW + 200, and a radius stays within 110, so the jump at either
    // end falls outside a screen that is DW wide.
    const centre = mod(hash(i + 200) * span - scene.viewDist * PXM * 0.6, span) - 200;
    const radius = 40 + 70 * hash(i + 500);
    // Set afresh from YAG.w for each puddle, since multiplying the current value would make every
    // puddle fainter than the last.
    ctx.globalAlpha = YAG.w * (0.05 + 0.04 * hash(i + 400));
    // The camera's view can be wider than the screen, so a puddle is also tried one span to either
    // side, and skipped where it is out of view.
    for (let copy = -1; copy <= 1; copy++) {
      const x = centre + copy * span;
      if (x + radius < left || x - radius > left + width) continue;
      oval('rgb(190,210,240)', x, HORIZON + 26 + 60 * hash(i + 300), radius, 2.2 + 2 * hash(i + 600));
    }
  }
  ctx.restore();
}
