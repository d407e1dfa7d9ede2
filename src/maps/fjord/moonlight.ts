/** How the fjord's ridges hide the moon (ay) and its reflection. */

import { clamp, clamp01 } from '../../core/math';
import { bake } from '../../render/bake';
import { fovInvX, fovInvY, fovZ } from '../../render/camera';
import { AYG } from '../../render/state';
import { S } from '../../vehicle/state';
import { moonlit } from '../pictures/mode';
import { sampleSkyline } from './ridges';

const FADE_LEVELS = 16;
/** The share of a disc that stands above a silhouette, whose top is given in some columns. */
export function ayGorOran(tops: readonly number[], centreY: number, radius: number): number {
  if (!(radius > 0) || tops.length === 0) return 1;
  let sum = 0;
  for (const top of tops) sum += Number.isNaN(top) ? 1 : clamp01((top - centreY + radius) / (2 * radius));
  return sum / tops.length;
}

const fadedCopies = new WeakMap<HTMLCanvasElement, HTMLCanvasElement[]>();

/** A faded (soluk) copy of a sprite, in one of sixteen steps. */
export function aySoluk(sprite: HTMLCanvasElement, visible: number): HTMLCanvasElement {
  const level = clamp(Math.round(FADE_LEVELS * visible), 0, FADE_LEVELS);
  if (level === FADE_LEVELS) return sprite;
  const copies = fadedCopies.get(sprite) ?? [];
  fadedCopies.set(sprite, copies);
  copies[level] ??= bake(sprite.width, sprite.height, 1, (c) => {
    c.globalAlpha = level / FADE_LEVELS;
    c.drawImage(sprite, 0, 0);
  });
  return copies[level];
}

/** Measures (ölç) how much of the moon the fjord's ridges leave visible. */
export function ayFjOlc(px: number, horizon: number): void {
  AYG.v = 1;
  if (!AYG.on || !moonlit()) return;
  const radius = AYG.r / fovZ();
  sampleSkyline(AYG.t, px, horizon, fovInvX(AYG.x) - S.wOff, radius);
  AYG.v = ayGorOran(AYG.t, fovInvY(AYG.y), radius);
}

/** A sprite of the moon's reflection, as faint as the moon is hidden. */
export const ayFjSpr = (sprite: HTMLCanvasElement): HTMLCanvasElement =>
  AYG.v < 0.97 ? aySoluk(sprite, AYG.v) : sprite;
