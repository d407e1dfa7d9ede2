/** How the fjord's ridges hide the moon (ay) and its reflection. */

import { guard } from '../../core/guard';
import { clamp, clamp01 } from '../../core/math';
import { bake } from '../../render/bake';
import { fovInvX, fovInvY, fovZ } from '../../render/camera';
import { AYG } from '../../render/state';
import { S } from '../../vehicle/state';
import { fjAyAcik, fjImg, fjKat, fjProfil, fjSirt, type fjSpr } from '../hooks';
import { FJ, FJ3D_P } from '../state';

/** The fjord's two ridges, and how far above the horizon each stands. */
const RIDGES = [
  { key: 'L1', lift: 20 },
  { key: 'L2', lift: 0 },
] as const;
const NO_RIDGE = 1e9;
const FADE_LEVELS = 16;

/** The fjord's sprites of the moon's reflection (yansıma) have keys that begin with this. */
const REFLECTION = 'ayYans';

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

function measureAgainstRidges(px: number, horizon: number): void {
  const x = fovInvX(AYG.x) - S.wOff;
  const radius = AYG.r / fovZ();
  AYG.t.fill(NO_RIDGE);
  for (const { key, lift } of RIDGES) {
    fjKat(key);
    const picture = fjImg(key);
    const profile = fjProfil(key);
    for (let column = 0; column < AYG.t.length; column++) {
      const top = fjSirt(profile, picture, FJ3D_P[key], horizon - lift, px, x + (column - 2) * 0.4 * radius);
      AYG.t[column] = Math.min(AYG.t[column], top);
    }
  }
  AYG.v = ayGorOran(AYG.t, fovInvY(AYG.y), radius);
}

/** Measures (ölç) how much of the moon the fjord's ridges leave visible: the first step of the map's `far` layer. */
export function ayFjOlc(px: number, horizon: number): void {
  AYG.v = 1;
  if (AYG.on && fjAyAcik() && FJ.ici < 0.98) guard(measureAgainstRidges, px, horizon);
}

type SpriteGetter = (...args: Parameters<typeof fjSpr>) => HTMLCanvasElement | null;

/** Wraps the fjord's sprite getter, so that the moon's reflection fades with the moon. */
export function ayFjSpr(inner: SpriteGetter): SpriteGetter {
  return (key, w, h, paint) => {
    const sprite = inner(key, w, h, paint);
    return sprite && AYG.v < 0.97 && key.startsWith(REFLECTION) ? aySoluk(sprite, AYG.v) : sprite;
  };
}
