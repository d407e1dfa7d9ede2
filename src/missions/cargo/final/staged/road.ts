/** The road that the plane leaves below, and two police cars that stay behind on it. */

import { mod } from '../../../../core/math';
import { hash } from '../../../../render/hash';
import { box, disc, plate } from '../../../../shell/draw/shapes';
import { stage } from './view';

const DASH = { every: 150, w: 70, h: 4, speed: 760 };
const SMOKE_PUFFS = 12;

function drawSmoke(n: number, x: number, y: number, w: number, k: number): void {
  const strength = Math.min(1, stage.t / 0.5) * Math.max(0, 1 - stage.t / 3);
  if (strength <= 0) return;
  for (let q = 0; q < SMOKE_PUFFS; q++) {
    const alpha = 0.38 * (1 - q / SMOKE_PUFFS) * strength;
    const middle = x + 0.15 * w + 26 * q * k + 10 * hash(q + 9 * n);
    disc(`rgba(210,205,200,${alpha})`, middle, y - 6 * k - 3.2 * q * k, (10 + 4.6 * q) * k);
  }
}

function drawPoliceCar(n: number, roadY: number): void {
  const { t, W, H, zoom } = stage;
  const x = W * (0.06 + 0.15 * n) - t * (150 + 90 * n) * zoom;
  const y = roadY + H * (0.105 + 0.075 * n) * zoom;
  const k = zoom * (0.95 - 0.08 * n);
  const [w, h] = [150 * k, 40 * k];
  drawSmoke(n, x, y, w, k);
  plate('#e8ecf2', x, y - 0.9 * h, w, 0.62 * h, 7 * k);
  plate('#14181f', x + 0.18 * w, y - 1.25 * h, 0.55 * w, 0.45 * h, 8 * k);
  box('#10141a', x, y - 0.46 * h, w, 0.34 * h);
  const red = Math.sin(22 * t + 2 * n) > 0;
  box(red ? '#ff3b30' : '#3f8cff', x + 0.36 * w, y - 1.42 * h, 0.28 * w, 5 * k);
  disc(red ? 'rgba(255,59,48,0.35)' : 'rgba(63,140,255,0.35)', x + 0.5 * w, y - 1.4 * h, 26 * k);
  for (const share of [0.22, 0.8]) disc('#0c0e12', x + share * w, y - 0.18 * h, 0.3 * h);
}

export function drawStagedRoad(): void {
  const { t, H, X0, X1, zoom, horizon, camY, pal } = stage;
  const y = horizon + 0.2 * H + camY;
  if (y >= H + 20) return;
  box(pal.yol, X0, y, X1 - X0, 0.26 * H * zoom);
  box(`rgba(${pal.hale},0.22)`, X0, y, X1 - X0, 3);
  for (let x = X0 - mod(DASH.speed * t, DASH.every); x < X1; x += DASH.every)
    box('rgba(255,255,255,0.55)', x, y + 0.095 * H * zoom, DASH.w, DASH.h);
  drawPoliceCar(0, y);
  drawPoliceCar(1, y);
}
