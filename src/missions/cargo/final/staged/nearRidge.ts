/** The ridge that the plane skims, with its pines, the rocks before it, and the glints that fly past. */

import { mod, smoothstep } from '../../../../core/math';
import { hash } from '../../../../render/hash';
import { disc, fillPath, polygon, strokePath } from '../../../../shell/draw/shapes';
import { PXM } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { drawPine, type PineTiers } from '../pine';
import { flight } from './flight';
import { nearCrestY, stage, worldX } from './view';

const RISES = { from: 1.7, seconds: 1.2 };
const STEP = 8;
/** A pine may stand at every so many units of the world. */
const PINE_EVERY = 24;
// biome-ignore format: a table
const PINE: PineTiers = [[1, 0.55], [0.5, 0.55], [1.15, 0.2], [0.4, 0.2]];

/** How far below its place the ridge still is. */
const sunken = (): number => 0.5 * stage.H * (1 - smoothstep((stage.t - RISES.from) / RISES.seconds));

function traceCrest(offset: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let x = stage.X0; x <= stage.X1 + STEP; x += STEP) ctx.lineTo(x, nearCrestY(x) + offset);
}

function drawGround(offset: number): void {
  const { ctx } = shell;
  const { X0, X1, H, pal } = stage;
  traceCrest(offset);
  ctx.lineTo(X1 + STEP, 1.4 * H);
  ctx.lineTo(X0, 1.4 * H);
  fillPath(pal.yakin);
  ctx.globalAlpha = 0.85;
  traceCrest(offset);
  strokePath(pal.kenar, 2);
  ctx.globalAlpha = 1;
}

function drawPines(offset: number): void {
  const { X0, X1, W, camX, zoom, pal } = stage;
  const wing = 17 * PXM * flight.size;
  const last = worldX(X1) / PINE_EVERY;
  for (let n = Math.floor(worldX(X0) / PINE_EVERY); n <= last; n++) {
    const r = hash(n);
    if (r < 0.34) continue;
    const x = W / 2 + (n * PINE_EVERY - camX) * zoom;
    const y = nearCrestY(x) + offset;
    const full = (22 + 46 * r) * zoom;
    // No tree crosses the plane.
    const room = Math.max(6, y - (flight.sy - 24 * zoom));
    const h = Math.abs(x - flight.x) < wing ? Math.min(full, room) : full;
    drawPine(pal.yakin, x, y, h, 0.34 * h, PINE, 4);
  }
}

const ROCKS = { count: 7, spacing: 640, loop: 4480, speed: 1.7 };

function drawRocks(offset: number): void {
  const { H, zoom, camX } = stage;
  for (let i = 0; i < ROCKS.count; i++) {
    const x = mod(ROCKS.spacing * i + 200 - ROCKS.speed * camX, ROCKS.loop) - 700;
    const w = (90 + 130 * hash(i + 50)) * zoom;
    const y = H + 12 + offset - (28 + 40 * hash(i + 40)) * zoom;
    // biome-ignore format: points
    polygon('#0b0a10', [x - 0.5 * w, H + 40, x - 0.3 * w, y + 10, x - 0.05 * w, y - 14 * zoom, x + 0.28 * w, y + 2, x + 0.5 * w, H + 40]);
  }
}

const GLINTS = { count: 14, from: 3, to: 5.2 };

function drawGlints(): void {
  const { t, zoom, pal } = stage;
  if (t < GLINTS.from || t > GLINTS.to) return;
  const { ctx } = shell;
  const { x: planeX, size, crestY, clearance } = flight;
  ctx.globalCompositeOperation = 'lighter';
  for (let q = 0; q < GLINTS.count; q++) {
    const phase = mod(0.9 * t + 0.31 * q, 1);
    const x = planeX + (760 * phase - 330) * size + 60 * hash(q);
    const y = crestY - clearance - 8 - 36 * zoom * hash(q + 7);
    disc(`rgba(${pal.hale},${0.35 * (1 - phase)})`, x, y, 2 + 2.5 * hash(q + 3));
  }
  ctx.globalCompositeOperation = 'source-over';
}

export function drawNearRidge(): void {
  if (stage.t < RISES.from) return;
  const offset = sunken();
  drawGround(offset);
  drawPines(offset);
  drawRocks(offset);
  drawGlints();
}
