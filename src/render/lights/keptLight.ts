/** A wide, soft light is painted once for each size and copied onto whole pixels: stretching it costs many times more. */

import type { Rect } from '../../core/geometry';
import { ask } from '../../shell/ask';
import { frameOf, type Picture, PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';
import {
  copyLeaningLight,
  isItsTurn,
  keepsLean,
  leanOf,
  leanStep,
  nearlyLeaning,
  roomToLean,
  SOFT,
  Steadiness,
} from '../lean';

/** Sizes that share a picture lie within this factor, which the eye cannot tell apart in a glow. */
const SIZE_STEP = Math.log(1.04);
/** A key has room for so many sizes of one light. */
const SIZES = 128;

/** The ids of the lights that have one shape. Those of shadows, pools, trails and beams are made from their measures, and lie above. */
export const LIGHT_IDS = {
  redGlow: 0,
  lampCone: 1,
  dryPool: 2,
  wetPool: 3,
  redStreak: 4,
  policeBeam: 5,
  glare: 6,
  puddles: 8,
  shadows: 16,
  ownPools: 1 << 20,
  trails: 1 << 23,
};

export interface Light {
  /** Tells it from every other light; it does not depend on the size. */
  id(): number;
  extent(): Rect;
  paint(): void;
  /** For a long one: the heights between which it shows while it leans by so many radians. The next call overwrites them. */
  rows?(lean: number): Rows;
}

/** Two heights about a light's origin, in its own units. */
export interface Rows {
  top: number;
  bottom: number;
}

const lights = () => new PictureCache<number>({ scope: 'drive', limit: 96 });
const KEPT_LIGHTS = lights();
/** Their copies that lean with the road. */
const LEANING = lights();
const steadiness = new Steadiness<number>(new Map());

const sizeOf = (factor: number): number => Math.round(Math.log(factor) / SIZE_STEP);
const keyOf = (light: Light, size: number): number => SIZES * light.id() + size;

const newLight = (light: Light, key: number, scale: number, standIn: Picture | null | undefined) =>
  ask(() => KEPT_LIGHTS.paint(key, frameOf(light.extent(), scale), () => light.paint()), standIn);

/** The light's next size does for a moment. */
const nextSize = (key: number) => KEPT_LIGHTS.get(key - 1) ?? KEPT_LIGHTS.get(key + 1);

/** Has a light ready that will soon be drawn here, unless the frame is full. */
export function keepAhead(light: Light): void {
  const { a, b } = shell.ctx.getTransform();
  const size = sizeOf(Math.hypot(a, b));
  const key = keyOf(light, size);
  const scale = Math.exp(size * SIZE_STEP);
  if (keepsLean(a, b) && !KEPT_LIGHTS.find(key, scale)) newLight(light, key, scale, null);
}

/** Canvases grow in such steps (pixels): most sizes of a picture then share one. */
const HEIGHT_STEP = 32;

/** The pixels that hold the rows between two heights. */
export function frameOfRows({ top, bottom }: Rows, scale: number): { y: number; h: number } {
  const first = Math.floor(top * scale) - 1;
  return { y: -first, h: HEIGHT_STEP * Math.ceil((bottom * scale + 1 - first) / HEIGHT_STEP) };
}

/** Leans a kept light about its origin. */
function leaned(light: Light, level: Picture, key: number, lean: number): Picture | null {
  const { cv, x, w, h } = level;
  const up = Math.ceil(roomToLean(lean) * Math.max(x, w - x));
  const { y, h: height } = light.rows ? frameOfRows(light.rows(lean), level.scale) : { y: level.y + up, h: h + 2 * up };
  const paint = (surface: CanvasRenderingContext2D) => copyLeaningLight(surface, level, y - level.y, Math.tan(lean));
  return ask(() => LEANING.paint(key, { x, y, w, h: height, scale: 1 }, paint, cv, 0, lean), null);
}

/**
 * A kept light as it leans under such a transform; null while that changes too fast, or the frame is full. One that is a
 * step too steep serves until it has its turn: two steps would be seen, where a long beam ends.
 */
function leaning(light: Light, level: Picture, key: number, a: number, b: number): Picture | null {
  const { cv, x, w } = level;
  const step = leanStep(Math.max(x, w - x), SOFT);
  const lean = leanOf(a, b, light.id(), step);
  if (lean === 0) return level;
  const steady = steadiness.isSteady(key, 0, 0, lean);
  const kept = LEANING.find(key, 1, cv, 0, lean);
  if (kept) return kept;
  const near = nearlyLeaning(LEANING.get(key), cv, 0, lean, step) ?? (Math.abs(lean) < step ? level : null);
  return steady && (!near || isItsTurn(key)) ? leaned(light, level, key, lean) : near;
}

/** Draws a kept light at any slant, with its origin at the pixel (x, y). */
function drawSlanted(level: Picture, a: number, b: number, x: number, y: number): void {
  const { ctx } = shell;
  const size = Math.hypot(a, b);
  ctx.setTransform(a / size, b / size, -b / size, a / size, x, y);
  ctx.drawImage(level.cv, -level.x, -level.y);
}

/** Draws a light that is given about its own origin, with that origin at (x, y) and `k` times as large. */
export function drawKeptLight(light: Light, x: number, y: number, k = 1): void {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  if (keepsLean(a, b)) {
    const size = sizeOf(Math.hypot(a, b) * k);
    const key = keyOf(light, size);
    const scale = Math.exp(size * SIZE_STEP);
    const level = KEPT_LIGHTS.find(key, scale) ?? newLight(light, key, scale, nextSize(key));
    if (!level) return;
    const kept = leaning(light, level, key, a, b);
    if (kept) {
      ctx.resetTransform();
      ctx.drawImage(kept.cv, Math.round(e + a * x + c * y - kept.x), Math.round(f + b * x + d * y - kept.y));
    } else drawSlanted(level, a, b, e + a * x + c * y, f + b * x + d * y);
  } else {
    ctx.transform(k, 0, 0, k, x, y);
    light.paint();
  }
  ctx.setTransform(a, b, c, d, e, f);
}
