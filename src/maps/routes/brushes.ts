/** What gives a flat shape its body: light from the upper left, shadows, grain. Too dear for a frame; sprites use it. */

import { finish, type Job } from '../../core/job';
import { clamp01 } from '../../core/math';
import { hash } from '../../render/hash';
import { texel, textureJob } from '../../render/lights/textures';
import { ridgedNoise, roughNoise, terrainNoise } from '../../render/scenery/noise';
import { sideways } from '../../render/scenery/props';
import { cache } from '../../shell/cache';
import { box, type Ink, polygon, type Stops, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { freeSoon } from '../../shell/surface';
import { SNOW } from '../pictures/mode';
import { stage } from './stage';

export const shadow = (alpha: number): string => `rgba(8,12,24,${alpha})`;
/** The moon lights an edge far less than the sun. */
export const sheen = (alpha: number): string => `rgba(255,250,236,${stage.night ? 0.22 * alpha : alpha})`;

/** Fills a rectangle only where something has been painted. */
export function glaze(paint: Ink | CanvasPattern, x: number, y: number, w: number, h: number): void {
  const { ctx } = shell;
  ctx.globalCompositeOperation = 'source-atop';
  ctx.fillStyle = paint;
  ctx.fillRect(x, y, w, h);
  ctx.globalCompositeOperation = 'source-over';
}

export function glazeDown(stops: Stops, x: number, y: number, w: number, h: number): void {
  glaze(verticalGradient(y, y + h, stops), x, y, w, h);
}

function glazeAcross(stops: Stops, x: number, y: number, w: number, h: number): void {
  glaze(sideways(x, x + w, stops), x, y, w, h);
}

/** A shadow that goes from one strength to another. */
export const fading = (from: number, to: number): Stops => [
  [0, shadow(from)],
  [1, shadow(to)],
];

const rounded = (): Stops => [
  [0, sheen(0.08)],
  [0.22, sheen(0.26)],
  [0.5, sheen(0)],
  [0.51, shadow(0)],
  [1, shadow(0.34)],
];

/** An upright that is round: a pole, a bollard, a column. */
export function pole(colour: string, x: number, y: number, w: number, h: number): void {
  box(colour, x, y, w, h);
  glazeAcross(rounded(), x, y, w, h);
}

/** The snow that has settled on an upper edge, in winter. */
function cap(x: number, y: number, w: number, deep: number): void {
  if (!stage.winter) return;
  box(SNOW, x, y - 0.3 * deep, w, deep);
  box('rgba(226,236,255,0.35)', x, y - 0.3 * deep, w, 0.4 * deep);
}

/** The same lying down: a rail, a pipe. */
export function rail(colour: string, x: number, y: number, w: number, h: number): void {
  box(colour, x, y, w, h);
  glazeDown(rounded(), x, y, w, h);
  cap(x, y, w, Math.min(1.6, 0.6 * h));
}

/** Gives a rectangle lit upper and left edges, and shaded lower and right ones. */
export function bevel(x: number, y: number, w: number, h: number, depth = 0.7): void {
  const [near, far] = [sheen(0.3), shadow(0.26)];
  glaze(near, x, y, w, depth);
  glaze(far, x, y + h - depth, w, depth);
  if (w > 400) return;
  glaze(near, x, y, depth, h);
  glaze(far, x + w - depth, y, depth, h);
}

/** A block that stands out from a wall and casts a shadow on it. */
export function ledge(colour: string, x: number, y: number, w: number, h: number, shade = 5): void {
  glazeDown(fading(0.36, 0), x, y + h, w, shade);
  box(colour, x, y, w, h);
  bevel(x, y, w, h);
  cap(x, y, w, Math.min(2, 0.6 * h));
}

function bevelBy(strength: number, x: number, y: number, w: number, h: number): void {
  glaze(sheen(strength), x, y + 0.5, w, 0.6);
  glaze(shadow(1.3 * strength), x, y + h - 0.6, w, 0.6);
  glaze(shadow(strength), x + w - 0.5, y, 0.5, h);
}

/** Makes each stone or tile of a wall a little lighter or darker than its neighbours. `bond` shifts every other course. */
export function varyStones(
  [x, y, w, h]: readonly [x: number, y: number, w: number, h: number],
  stoneW: number,
  stoneH: number,
  strength: number,
  bond: readonly [first: number, second: number] = [0, 0],
): void {
  const { a, e } = shell.ctx.getTransform();
  // Of a long wall, a canvas often holds but a piece.
  const [from, to] = [-e / a, (shell.ctx.canvas.width - e) / a];
  for (let course = 0; course * stoneH < h; course++) {
    const top = y + course * stoneH;
    const height = Math.min(stoneH, y + h - top);
    for (let along = bond[course % 2] - stoneW; along < w; along += stoneW) {
      const left = Math.max(0, along);
      const width = Math.min(w, along + stoneW) - left;
      const tone = strength * (2 * hash(0.37 * along + 7.7 * course) - 1);
      if (width <= 0 || x + left > to || x + left + width < from) continue;
      glaze(tone > 0 ? sheen(tone) : shadow(-tone), x + left, top, width, height);
      bevelBy(2 * strength, x + left, top, width, height);
    }
  }
}

/** A grain repeats after so many units, which every strip's length is a multiple of, and has so many pixels. */
const GRAIN = { units: 220, pixels: 256 };

type Relief = (u: number, v: number) => number;

/** Each gives -1 (dark) to 1 (light) at a point of the unit square. */
const RELIEFS = {
  /** Blotches, and the runs that rain leaves. */
  stone: (u, v) => 0.5 * roughNoise(u, v, 8, 3) + 0.4 * terrainNoise(u, 0.05 * v, 64),
  /** Lumps and gullies, lit from the upper left. */
  earth: (u, v) => 6 * (ridgedNoise(u + 0.004, v + 0.006, 4, 4) - ridgedNoise(u, v, 4, 4)),
} satisfies Record<string, Relief>;
type Material = keyof typeof RELIEFS;

const GRAINS = cache<Material, HTMLCanvasElement>({ scope: 'drive', free: freeSoon });

function* bakeGrain(kind: Material): Job<HTMLCanvasElement> {
  const relief: Relief = RELIEFS[kind];
  const picture = yield* textureJob(GRAIN.pixels, GRAIN.pixels, (u, across) => {
    // Noise repeats only sideways; mirrored, it also meets itself above and below.
    const v = Math.abs(across) / 2;
    const tone = relief(u, v) + 0.3 * (hash(917 * u + 31 * across) - 0.5);
    return tone > 0 ? texel(255, 248, 230, clamp01(0.5 * tone)) : texel(10, 12, 20, clamp01(-tone));
  });
  return GRAINS.keep(kind, picture);
}

/** Bakes the grains ahead of the sprites, whose first would have to wait for them. */
export function* prepareGrains(): Job {
  for (const kind of ['stone', 'earth'] as const) if (!GRAINS.has(kind)) yield* bakeGrain(kind);
}

/** Lays a material's grain over all that has been painted. */
export function grain(kind: Material, strength: number): void {
  const { ctx } = shell;
  const pattern = ctx.createPattern(GRAINS.get(kind) ?? finish(bakeGrain(kind)), 'repeat');
  if (!pattern) return;
  const scale = GRAIN.units / GRAIN.pixels;
  ctx.save();
  ctx.scale(scale, scale);
  ctx.globalAlpha = stage.night ? 0.5 * strength : strength;
  glaze(pattern, -2000, -2000, 4000, 4000);
  ctx.restore();
}

/** Paints only the blurred likeness of a shape: the shape itself is put aside, and its shadow falls in its place. */
function blurred(colour: string, blur: number, shape: () => void): void {
  const { ctx } = shell;
  const aside = 4000;
  const scale = ctx.getTransform().a;
  ctx.save();
  ctx.translate(-aside, 0);
  ctx.shadowOffsetX = aside * scale;
  ctx.shadowBlur = blur * Math.abs(scale);
  ctx.shadowColor = colour;
  shape();
  ctx.restore();
}

/** A rectangle of light with soft edges. */
export function glow(colour: string, x: number, y: number, w: number, h: number): void {
  blurred(colour, Math.min(12, 0.6 * Math.min(w, h)), () => box('#000', x, y, w, h));
}

/** A lamp's light from (x, top) down to the horizon, where it reaches from `left` to `right`; brightest at the lamp. */
export function cone(colour: string, x: number, top: number, left: number, right: number): void {
  const points = [x, top, right, 0, left, 0];
  blurred(colour, 7, () => polygon('#000', points));
  blurred(colour, 3, () => polygon(verticalGradient(top, 0, fading(1, 0)), points));
}

/** Calls `paint` at `from` and at every `step` after it, short of `to`. */
export function every(step: number, from: number, to: number, paint: (at: number) => void): void {
  for (let at = from; at < to; at += step) paint(at);
}
