/** The water of a burst tank in the picture: the wet road under the cars, and the spray before them. */

import { clamp, TAU } from '../../../../core/math';
import { fewEffects } from '../../../../crash3d/view';
import { laneGroundY, laneOwnS } from '../../../../render/lanes';
import { roadX } from '../../../../render/world/scene';
import { disc, fillPath, strokePath, trace, traceRounded, withStops } from '../../../../shell/draw/shapes';
import { gradG } from '../../../../shell/gradients';
import { PXM } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { kuYkSuOlcu } from '../../demolition/splash';
import type { Drop, Splash } from '../../demolition/types';

const LANES = { from: -0.45, to: 3.42 };
const CROWN = { lasts: 0.6, arcs: 9, few: 4 };
const WAVE = { lasts: 1.2, height: 11, low: 7 };
const STROKES = 7;

/** The outline's points, x and y in turn, and its uppermost and lowest y. */
const outline: number[] = [];
const extent = { top: 0, bottom: 0 };

/** Half of them, the first, lie on the far side. */
const pointCount = (): number => (fewEffects() ? 12 : 22);

function kuYkSuNokta(splash: Splash, horizon: number, size: number): void {
  const { mc, lc, nz, t } = splash;
  const { rm, rl } = kuYkSuOlcu(splash);
  const count = pointCount();
  outline.length = 0;
  extent.top = Infinity;
  extent.bottom = -Infinity;
  for (let i = 0; i < count; i++) {
    const a = (i / count) * TAU;
    const wave =
      1 + 0.13 * Math.sin(3 * a + nz[0]) + 0.08 * Math.sin(5 * a + nz[1]) + 0.05 * Math.sin(8 * a + nz[2] + 0.7 * t);
    const lane = clamp(lc + Math.sin(a) * rl * size * wave, LANES.from, LANES.to);
    const y = laneGroundY(lane, horizon) - 4;
    outline.push(roadX(mc + Math.cos(a) * rm * size * wave), y);
    extent.top = Math.min(extent.top, y);
    extent.bottom = Math.max(extent.bottom, y);
  }
}

/** The far edge reflects the sky. From 0 to 1. */
const skyInWater = (): CanvasGradient =>
  gradG('yk:su', () =>
    withStops(shell.ctx.createLinearGradient(0, 0, 0, 1), [
      [0, 'rgba(196,208,222,0.78)'],
      [0.4, 'rgba(120,132,146,0.55)'],
      [1, 'rgba(34,40,50,0.38)'],
    ]),
  );

function fillWithSky(): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(0, extent.top);
  ctx.scale(1, extent.bottom - extent.top + 1);
  fillPath(skyInWater());
  ctx.restore();
}

function drawGlints({ mc, t }: Splash): void {
  const { ctx } = shell;
  const { top, bottom } = extent;
  ctx.beginPath();
  for (let i = 0; i < STROKES; i++) {
    const y = top + (bottom - top) * (0.15 + 0.11 * i);
    const x = roadX(mc) + 30 * Math.sin(1.7 * t + 2.1 * i) + 22 * (i - 3);
    const half = 18 + 10 * Math.sin(1.3 * i + t);
    ctx.moveTo(x - half, y);
    ctx.lineTo(x + half, y);
  }
  strokePath('rgba(236,242,248,0.32)', 1.2);
}

function drawFilm(splash: Splash, horizon: number, film: number, foam: number): void {
  const { ctx } = shell;
  ctx.globalAlpha = film;
  kuYkSuNokta(splash, horizon, 0.86);
  traceRounded(outline);
  if (fewEffects()) fillPath('rgba(92,104,118,0.45)');
  else {
    fillWithSky();
    ctx.save();
    ctx.clip();
    drawGlints(splash);
    kuYkSuNokta(splash, horizon, 0.84);
    traceRounded(outline);
    strokePath('rgba(245,248,252,0.5)', 1.6);
    ctx.restore();
  }
  if (foam <= 0.01) return;
  kuYkSuNokta(splash, horizon, 0.86);
  traceRounded(outline);
  ctx.globalAlpha = film * foam;
  strokePath('rgba(232,238,244,0.55)', 2.2);
}

/** Under the cars. */
export function kuYkSuCizAlt(splash: Splash, horizon: number): void {
  const { islak, film, kopuk } = kuYkSuOlcu(splash);
  if (islak <= 0.01) return;
  const { ctx } = shell;
  ctx.save();
  ctx.globalAlpha = islak;
  kuYkSuNokta(splash, horizon, 1.08);
  traceRounded(outline);
  fillPath('rgba(8,11,16,0.5)');
  if (film > 0.01) drawFilm(splash, horizon, film, kopuk);
  ctx.restore();
}

function drawCrown({ t, mc, lc }: Splash, horizon: number): void {
  const { ctx } = shell;
  const share = t / CROWN.lasts;
  const few = fewEffects();
  const arcs = few ? CROWN.few : CROWN.arcs;
  const [x, ground] = [roadX(mc), laneGroundY(lc, horizon) - 4];
  const reach = 40 + 90 * share;
  const top = 26 + 34 * Math.sin(Math.PI * Math.min(1, 1.4 * share));
  ctx.beginPath();
  for (let i = 0; i < arcs; i++) {
    const side = (i / (arcs - 1) - 0.5) * 2;
    const [w, h] = [reach * side, top * (1 - 0.45 * Math.abs(side))];
    ctx.moveTo(x + 0.25 * w, ground);
    ctx.quadraticCurveTo(x + 0.7 * w, ground - 1.6 * h, x + w, ground - 0.2 * h);
  }
  ctx.globalAlpha = 1 - share;
  strokePath('rgba(226,234,242,0.55)', few ? 2 : 2.6);
}

/** A wall of water along the far half of the edge. */
function drawWave(splash: Splash, horizon: number): void {
  const share = splash.t / WAVE.lasts;
  const height = (fewEffects() ? WAVE.low : WAVE.height) * (1 - share) ** 2;
  kuYkSuNokta(splash, horizon, 0.9);
  const half = pointCount() / 2;
  outline.length = 2 * (half + 1);
  for (let i = half; i >= 0; i--)
    outline.push(outline[2 * i], outline[2 * i + 1] - height * (0.35 + 0.65 * Math.sin((Math.PI * i) / half)));
  trace(outline);
  shell.ctx.closePath();
  shell.ctx.globalAlpha = 1 - share;
  fillPath('rgba(206,216,228,0.5)');
  strokePath('rgba(244,247,251,0.6)', 1.5);
}

function drawDrop({ m, l, h, r, yer, yt, vm, vh }: Drop, horizon: number): void {
  const { ctx } = shell;
  const [x, ground, metre] = [roadX(m), laneGroundY(l, horizon) - 3, PXM * laneOwnS(l)];
  if (yer) {
    const radius = 2 + 20 * yt;
    ctx.globalAlpha = Math.max(0, 0.6 * (1 - yt / 0.45));
    ctx.beginPath();
    ctx.ellipse(x, ground, radius, 0.28 * radius, 0, 0, TAU);
    strokePath('rgba(222,230,238,0.5)', 1);
    return;
  }
  const y = ground - h * metre;
  ctx.globalAlpha = 1;
  disc('rgba(222,230,238,0.85)', x, y, Math.max(1, r * metre));
  if (fewEffects()) return;
  ctx.beginPath();
  ctx.moveTo(x, y);
  ctx.lineTo(x - 0.02 * vm * metre, y + 0.02 * vh * metre);
  strokePath('rgba(222,230,238,0.5)', 1);
}

/** Before the cars. */
export function kuYkSuCizUst(splash: Splash, horizon: number): void {
  const { ctx } = shell;
  ctx.save();
  if (splash.t < CROWN.lasts) drawCrown(splash, horizon);
  if (splash.t < WAVE.lasts) drawWave(splash, horizon);
  for (const drop of splash.d) drawDrop(drop, horizon);
  ctx.restore();
}
