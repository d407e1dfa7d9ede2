// Thin clouds high up, flat enough to be painted without depth: flocks of small lumps, and feathers drawn out by the wind.
import type { Shaded, Size } from './cumulus';
import { layered, lumps, smooth } from './noise';

export type HighCloud = 'flock' | 'feathers';

const clamp01 = (value: number) => Math.min(1, Math.max(0, value));
const ease = (t: number) => t * t * (3 - 2 * t);

/** 1 in the middle of the picture and 0 at its edge, with a ragged line between. */
function patch(x: number, y: number, { w, h }: Size, seed: number): number {
  const [u, v] = [(2 * x) / w - 1, (2 * y) / h - 1];
  const ragged = layered(smooth, x / 110 + seed, y / 60, seed, 3) - 0.5;
  return ease(clamp01((1 - Math.hypot(u, v) + 1.5 * ragged) * 1.7)) * ease(clamp01((1 - Math.max(u * u, v * v)) * 4));
}

/** Lumps in rows, smaller towards the horizon. */
function flock(x: number, y: number, size: Size, seed: number): number {
  const near = 1 - (0.5 * y) / size.h;
  const across = (x - size.w / 2) / (30 * near);
  const along = (26 * Math.log(1 + 1.6 * (1 - y / size.h))) / 1.5 + 0.35 * across;
  const rows = 0.5 + 0.5 * Math.sin(2 * Math.PI * (0.5 * along + 0.4 * smooth(across / 4, along / 4, seed)));
  const lump = layered(lumps, across, along, seed, 3);
  return clamp01((lump - 0.42 + 0.28 * rows) * 1.7) * patch(x, y, size, seed);
}

/** Threads that sink and fall behind. */
function feathers(x: number, y: number, size: Size, seed: number): number {
  const down = y / size.h;
  const wind = x + 150 * down ** 2 + 26 * smooth(x / 130, y / 60, seed);
  const threads = layered(smooth, wind / 110, (y + 0.16 * wind) / 7, seed, 4);
  const tufts = layered(smooth, wind / 60, y / 40, seed + 9, 3);
  return clamp01((threads - 0.4) * 2.4 + (tufts - 0.5) * 1.5) * patch(x, y, size, seed);
}

const DENSITY: Record<HighCloud, typeof flock> = { flock, feathers };
/** Towards the sun, in pixels. */
const SUNWARD = { x: -3, y: -3 };

export function highCloud(size: Size, kind: HighCloud, seed: number): Shaded {
  const { w, h } = size;
  const density = DENSITY[kind];
  const picture: Shaded = { w, h, shade: new Float32Array(w * h), alpha: new Float32Array(w * h) };
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      const here = density(x, y, size, seed);
      const behind = density(x + SUNWARD.x, y + SUNWARD.y, size, seed);
      picture.alpha[y * w + x] = 1 - Math.exp(-2.6 * here);
      picture.shade[y * w + x] = clamp01(0.8 + 0.9 * (here - behind) - 0.22 * here);
    }
  return picture;
}
