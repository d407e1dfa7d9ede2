/** The halo (hale) of a tail lamp, baked once for each car picture and cut to its silhouette. */

import { attempt } from '../../core/guard';
import { joinKey } from '../../core/keys';
import { TAU } from '../../core/math';
import { ask } from '../../shell/ask';
import { cache } from '../../shell/cache';
import { oval } from '../../shell/draw/shapes';
import { ART_SCALE } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { freeSoon } from '../../shell/surface';
import { bake } from '../bake';
import { render } from '../state';
import { tailRx, tailRy } from './tailLamp';

/** Growth in x and y, opacity of the glow and of the core. */
type HaloMode = readonly [number, number, number, number];

/** Braking or a bright opponent; the own lamps at night; a dim opponent. */
export const HALE_MOD: readonly HaloMode[] = [
  [2.1, 1.7, 0.3, 0.95],
  [1.6, 1.4, 0.21, 0.475],
  [1.7, 1.45, 0.246, 0.779],
];
/** Radii up to which a halo grows in proportion to its lamp. */
export const HALE_REF = [2.3, 3.6] as const;
/** Pixels to a car unit, and the margin (pay) around the silhouette in car units. */
export const HALE_R = 8;
export const HALE_PAY = 0.9;
export const HALE_MAX = 96;
const LONGEST_SIDE = 320;

/** A car picture's size and origin, in its own pixels. */
interface Frame {
  W: number;
  H: number;
  ox: number;
  oy: number;
}

/** A baked halo and the rectangle that it covers, in car units. */
interface Halo {
  cv: HTMLCanvasElement;
  x: number;
  y: number;
  w: number;
  h: number;
}

type Source = HTMLCanvasElement | HTMLImageElement;

/** Halos by key, null for a failed bake, and how many have been made. */
export const HALE = {
  m: cache<string, Halo | null>({ scope: 'drive', free: (halo) => freeSoon(halo?.cv ?? null) }),
  yap: 0,
};

/** A halo's radius (boy: size): a large lamp gets a fixed margin instead of a proportional one. */
export function haleBoy(radius: number, growth: number, reference: number): number {
  return radius + (growth - 1) * Math.min(radius, reference);
}

const turnOf = (lamp: readonly number[]) => ((lamp[4] || 0) * TAU) / 360;

function paintHalo(lamp: readonly number[], mode: HaloMode, k: number): void {
  const { ctx } = shell;
  const rx = tailRx(lamp);
  const ry = tailRy(lamp);
  const opacity = ctx.globalAlpha;
  ctx.globalAlpha = opacity * mode[2];
  oval(
    'rgb(255,59,48)',
    lamp[0] * k,
    lamp[1] * k,
    haleBoy(rx, mode[0], HALE_REF[0]) * k,
    haleBoy(ry, mode[1], HALE_REF[1]) * k,
    turnOf(lamp),
  );
  ctx.globalAlpha = opacity * mode[3];
  oval('rgb(255,86,70)', lamp[0] * k, lamp[1] * k, rx * k, ry * k, turnOf(lamp));
  ctx.globalAlpha = opacity;
}

/** A silhouette with a soft rim of `margin` pixels around it. */
function grown(silhouette: HTMLCanvasElement, margin: number): HTMLCanvasElement {
  return bake(silhouette.width, silhouette.height, 1, (c) => {
    c.drawImage(silhouette, 0, 0);
    for (let direction = 0; direction < 8; direction++) {
      const dx = margin * Math.cos((direction * TAU) / 8);
      const dy = margin * Math.sin((direction * TAU) / 8);
      c.globalAlpha = 1;
      c.drawImage(silhouette, dx / 2, dy / 2);
      c.globalAlpha = 0.35;
      c.drawImage(silhouette, dx, dy);
    }
  });
}

/** Bakes the halo ("hale") of a car's lamp. */
export function haleYap(source: Source, frame: Frame, lamp: readonly number[], mode: HaloMode): Halo {
  const rx = haleBoy(tailRx(lamp), mode[0], HALE_REF[0]);
  const ry = haleBoy(tailRy(lamp), mode[1], HALE_REF[1]);
  const cos = Math.cos(turnOf(lamp));
  const sin = Math.sin(turnOf(lamp));
  const halfW = Math.hypot(rx * cos, ry * sin) + HALE_PAY;
  const halfH = Math.hypot(rx * sin, ry * cos) + HALE_PAY;
  const scale = Math.min(HALE_R, LONGEST_SIDE / (2 * Math.max(halfW, halfH)));
  const x = lamp[0] - halfW;
  const y = lamp[1] - halfH;
  const pixelsW = Math.max(2, 2 * halfW * scale);
  const pixelsH = Math.max(2, 2 * halfH * scale);

  const silhouette = bake(pixelsW, pixelsH, scale, (c) => {
    c.drawImage(source, -x - frame.ox * ART_SCALE, -y - frame.oy * ART_SCALE, frame.W * ART_SCALE, frame.H * ART_SCALE);
  });
  const solid = grown(silhouette, HALE_PAY * scale);
  const cv = bake(pixelsW, pixelsH, scale, (c) => {
    c.translate(-x, -y);
    paintHalo(lamp, mode, 1);
    c.resetTransform();
    c.globalCompositeOperation = 'destination-in';
    c.drawImage(solid, 0, 0);
  });
  freeSoon(silhouette);
  freeSoon(solid);
  HALE.yap++;
  return { cv, x, y, w: cv.width / scale, h: cv.height / scale };
}

const loaded = (source: Source) => ('naturalWidth' in source ? source.naturalWidth : source.width) > 0;

/** Plain ellipses do for a moment. */
const newHalo = (key: string, source: Source, frame: Frame, lamp: readonly number[], mode: HaloMode) =>
  ask(() => {
    const halo = attempt(() => haleYap(source, frame, lamp, mode), null);
    if (HALE.m.size >= HALE_MAX) HALE.m.clear();
    return HALE.m.keep(key, halo);
  }, null);

function keptHalo(key: string, source: Source, frame: Frame, lamp: readonly number[], mode: number): Halo | null {
  const fullKey = joinKey(joinKey(key, lamp), mode);
  const known = HALE.m.get(fullKey);
  return known === undefined ? newHalo(fullKey, source, frame, lamp, HALE_MOD[mode] ?? HALE_MOD[0]) : known;
}

/**
 * Draws the halo of the lamp ellipse [x, y, rx, ry, degrees] at scale `k`.
 * Without a key and a loaded picture of the car it is two plain ellipses.
 */
export function haleCiz(
  key: string | null,
  source: Source | null,
  frame: Frame,
  lamp: readonly number[],
  mode: number,
  k: number,
): void {
  const halo = render.HALE_ON && key && source && loaded(source) ? keptHalo(key, source, frame, lamp, mode) : null;
  if (halo) shell.ctx.drawImage(halo.cv, halo.x * k, halo.y * k, halo.w * k, halo.h * k);
  else paintHalo(lamp, HALE_MOD[mode] ?? HALE_MOD[0], k);
}
