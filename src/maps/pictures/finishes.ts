/** What makes things drawn in code stand beside the rendered pictures: the marks of the weather, and ripples. */

import { finish, type Job } from '../../core/job';
import { clamp01, lerp } from '../../core/math';
import { texel, textureJob } from '../../render/lights/textures';
import { roughNoise, terrainNoise } from '../../render/scenery/noise';
import { cache } from '../../shell/cache';
import { box, type Stops, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { freeSoon } from '../../shell/surface';
import { drawRow } from './draw';
import type { Block } from './outline';
import { type Sheet, sheetOf } from './sheet';

const STAIN_PIXELS = 192;
const RIPPLES = { w: 512, h: 40, pixels: 768, rows: 60 };
/** They hide nothing, but in blocks they are copied like a landscape. */
const RIPPLE_BLOCKS = [1, 2, 3, 4].map((i): Block => [(i * RIPPLES.w) / 4, 0, RIPPLES.h, RIPPLES.h, 0]);

/** White where `tone` is above 0 and black where it is below. */
const lightOrDark = (tone: number) => {
  const level = tone > 0 ? 255 : 0;
  return texel(level, level, level, clamp01(Math.abs(tone)));
};

const STAINS = cache<0, HTMLCanvasElement>({ scope: 'drive', free: freeSoon });

/** Blotches, pores, and the streaks that rain leaves. */
const stainJob = () =>
  textureJob(STAIN_PIXELS, STAIN_PIXELS, (u, v) => {
    // Mirrored, it joins its copies above and below.
    const down = Math.abs(v) / 2;
    const streaks = clamp01(terrainNoise(u, down / 24, 64)) * (0.6 + terrainNoise(u, down, 4));
    return lightOrDark(0.45 * roughNoise(u, down, 8, 4) + 0.2 * terrainNoise(u, v / 2, 128) - 0.55 * streaks);
  });

export function* bakeStains(): Job<HTMLCanvasElement> {
  return STAINS.get(0) ?? STAINS.keep(0, yield* stainJob());
}

/** Weathers what has been painted in a rectangle of a sprite. */
export function stain(x: number, y: number, w: number, h: number, strength: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'source-atop';
  ctx.globalAlpha = strength;
  ctx.fillStyle = ctx.createPattern(finish(bakeStains()), 'repeat') ?? 'transparent';
  ctx.fillRect(x, y, w, h);
  ctx.restore();
}

/** Lays a gradient from top to bottom over what has been painted in a rectangle of a sprite. */
export function shade(x: number, y: number, w: number, h: number, stops: Stops): void {
  const { ctx } = shell;
  ctx.globalCompositeOperation = 'source-atop';
  box(verticalGradient(y, y + h, stops), x, y, w, h);
  ctx.globalCompositeOperation = 'source-over';
}

/** A shadow that is `alpha` deep at its top and gone at its foot. */
export const castShadow = (alpha: number): Stops => [
  [0, `rgba(6,12,22,${alpha})`],
  [1, 'rgba(6,12,22,0)'],
];

const RIPPLED = cache<0, Sheet>({ scope: 'drive' });

/** Wavelets that grow towards the viewer. */
const rippleJob = () =>
  textureJob(RIPPLES.pixels, RIPPLES.rows, (u, v) => {
    const near = (v + 1) / 2;
    const depth = near ** 0.62;
    const wavelets = lerp(terrainNoise(u, 0.5 * depth, 64), terrainNoise(u, 0.8 * depth, 32), near);
    const slicks = roughNoise(u, 1.6 * depth, 4, 3);
    return lightOrDark((0.2 * wavelets * (1 - 0.6 * slicks) + 0.07 * slicks) * (0.3 + 0.7 * near));
  });

export function* bakeRipples(): Job<Sheet> {
  const known = RIPPLED.get(0);
  if (known) return known;
  const sheet = sheetOf(yield* rippleJob(), RIPPLES.w, RIPPLES.h);
  return RIPPLED.keep(0, { ...sheet, outline: RIPPLE_BLOCKS });
}
const ripples = (): Sheet => RIPPLED.get(0) ?? finish(bakeRipples());

/** Ruffles 40 units of water above `baseY`, scrolled by `offset`. */
export function drawRipples(offset: number, baseY: number, strength: number, from?: number, to?: number): void {
  shell.ctx.globalAlpha = strength;
  drawRow(ripples(), -offset, baseY, from, to);
  shell.ctx.globalAlpha = 1;
}

/** The ripples' picture, for a map's warm-up. */
export const ripplePicture = () => ripples()._p[0][1];
