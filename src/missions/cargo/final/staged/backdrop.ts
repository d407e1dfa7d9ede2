/** Sky, sun, far ridges and land of the staged take-off. */

import { mod } from '../../../../core/math';
import { hash } from '../../../../render/hash';
import { box, disc, fillPath, radialGradient, verticalGradient } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { type Keys, kuSinKey } from '../../flight/final/tracks';
import { kuSinKr, stage, worldX } from './view';

// biome-ignore format: a table
const SUN: Record<'x' | 'rise', Keys> = { x: [[0, 0.78], [8, 0.8]], rise: [[0, 0.1], [8, 0.15]] };

function drawAir(): void {
  const { X0, X1, H, horizon, pal } = stage;
  const air = verticalGradient(-0.2 * H, horizon + 4, [
    [0, pal.gok[0]],
    [0.45, pal.gok[1]],
    [0.8, pal.gok[2]],
    [1, pal.gok[3]],
  ]);
  box(air, X0, -0.3 * H, X1 - X0, horizon + 6 + 0.3 * H);
}

function drawSun(): void {
  const { t, W, H, X0, X1, horizon, pal } = stage;
  const x = W * kuSinKey(SUN.x, t);
  const y = horizon - H * kuSinKey(SUN.rise, t);
  const halo = radialGradient(x, y, 0, 0.9 * H, [
    [0, `rgba(${pal.hale},0.65)`],
    [0.18, `rgba(${pal.hale},0.28)`],
    [1, `rgba(${pal.hale},0)`],
  ]);
  box(halo, X0, -0.3 * H, X1 - X0, 1.7 * H);
  disc(pal.gunes, x, y, 0.07 * H);
}

const STREAKS = 4;

function drawStreaks(): void {
  const { W, H, horizon, camX, pal } = stage;
  for (let i = 0; i < STREAKS; i++) {
    const place = mod(hash(i) * 1.3 - camX * 0.01 * (1 + 0.3 * i), 1.4);
    box(`rgba(${pal.hale},0.14)`, place * W - 0.2 * W, horizon - H * (0.12 + 0.07 * i), W * (0.32 + 0.12 * i), 3);
  }
}

interface Range {
  ridge: 0 | 1;
  parallax: number;
  colour: 'uzak' | 'orta';
  base: number;
  height: number;
  haze: number;
}

const RANGES: readonly Range[] = [
  { ridge: 0, parallax: 0.07, colour: 'uzak', base: 2, height: 0.85, haze: 0.55 },
  { ridge: 1, parallax: 0.2, colour: 'orta', base: 10, height: 0.95, haze: 0.3 },
];
const RANGE_STEP = 14;

function drawRange({ ridge, parallax, colour, base, height, haze }: Range): void {
  const { X0, X1, H, horizon, zoom, pal } = stage;
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(X0, 1.4 * H);
  for (let x = X0; x <= X1 + RANGE_STEP; x += RANGE_STEP)
    ctx.lineTo(x, horizon + base * zoom - kuSinKr(worldX(x, parallax), ridge) * height * zoom);
  ctx.lineTo(X1 + RANGE_STEP, 1.4 * H);
  fillPath(pal[colour]);
  fillPath(
    verticalGradient(horizon - 120 * zoom, horizon + 60 * zoom, [
      [0, `rgba(${pal.sis},0)`],
      [1, `rgba(${pal.sis},${haze})`],
    ]),
  );
}

function drawLand(): void {
  const { X0, X1, H, horizon, pal } = stage;
  const land = verticalGradient(horizon, 1.3 * H, [
    [0, pal.yer[0]],
    [0.25, pal.yer[1]],
    [1, '#14120f'],
  ]);
  box(land, X0, horizon + 6, X1 - X0, 1.4 * H - horizon);
}

export function drawStagedBackdrop(): void {
  drawAir();
  drawSun();
  drawStreaks();
  RANGES.forEach(drawRange);
  drawLand();
}
