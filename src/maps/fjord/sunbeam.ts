/** The fan of rays ("ışın") that the sun throws from behind the ridges. */

import type { Job } from '../../core/job';
import { clamp01, smoothstep } from '../../core/math';
import { fovInvX, fovInvY, fovZ } from '../../render/camera';
import { askLarge } from '../../shell/ask';
import { onPicturesLost } from '../../shell/cache';
import { shell } from '../../shell/state';
import { newSurface } from '../../shell/surface';
import { S } from '../../vehicle/state';
import { ayGorOran } from './moonlight';
import { fjordPictures } from './pictures';
import { sampleSkyline } from './ridges';

/** The sun ("güneş") on the screen: lower than on other maps, so that the peaks can hide it. */
export const FJ_GUNES_X = 356;
export const FJ_GUNES_Y = 56;
export const FJ_GUNES_R = 20;

/** The fan's side, and the rows of it that are baked in one unit. */
const FJ_ISIN = { w: 520, kare: 16 };
const IN_THE_OPEN = 0.42;
/** The share of the way to its target that the strength goes in a frame. */
const EASING = 0.12;

/** `isinC` is the finished fan, which outlives a release; `gK` the beam's strength, null before its first frame. */
export const SUNBEAM = { isinC: null as HTMLCanvasElement | null, gK: null as number | null };
onPicturesLost(() => (SUNBEAM.isinC = null));
const skyline = [0, 0, 0, 0, 0];

/** Writes one row ("satır") of the fan. */
function fjIsinSatir({ data, width }: ImageData, y: number): void {
  const radius = width / 2;
  for (let x = 0; x < width; x++) {
    const r = Math.hypot(x - radius, y - radius);
    if (r >= radius) continue;
    const a = Math.atan2(x - radius, radius - y);
    const lobes = (0.5 + 0.5 * Math.cos(9 * a + 0.7)) * (0.5 + 0.5 * Math.cos(23 * a - 1.3));
    const rays = 0.25 + 0.75 * lobes * (0.6 + 0.4 * Math.cos(4 * a + 2.1));
    const pixel = 4 * (y * width + x);
    data[pixel] = 255;
    data[pixel + 1] = 228;
    data[pixel + 2] = 168;
    data[pixel + 3] = 255 * clamp01(0.55 * (1 - r / radius) ** 1.7 * rays + 0.45 * Math.exp(-r / 30));
  }
}

function* fjIsinAdim(): Job<HTMLCanvasElement> {
  const { w, kare } = FJ_ISIN;
  const image = new ImageData(w, w);
  for (let y = 0; y < w; y++) {
    fjIsinSatir(image, y);
    if (y % kare === kare - 1) yield;
  }
  const surface = newSurface(w, w);
  surface.putImageData(image, 0, 0);
  SUNBEAM.isinC = surface.canvas;
  return surface.canvas;
}

/** The fan, once its job has made it: in one piece it would take several frames' time. */
export const sunFan = (): HTMLCanvasElement | null =>
  SUNBEAM.isinC ?? askLarge(fjordPictures.queue, 'fan', fjIsinAdim, null);

/** The beam's strength when the share `visible` of the sun shows, and the ridge stands `depth` radii above its top. */
export function beamStrength(visible: number, depth: number): number {
  if (visible > 0.985) return IN_THE_OPEN;
  if (visible > 0.015) return IN_THE_OPEN + (1 - IN_THE_OPEN) * Math.sin(Math.PI * Math.min(1, 1.4 * visible));
  return 0.5 * (1 - smoothstep(depth / 2.5));
}

/** Comes before the far layers, so that the ridges cut the rays. */
export function fjGunesIsin(px: number, horizon: number): void {
  const { ctx } = shell;
  const x = fovInvX(FJ_GUNES_X) - S.wOff;
  const y = fovInvY(FJ_GUNES_Y);
  const radius = FJ_GUNES_R / fovZ();
  sampleSkyline(skyline, px, horizon, x, radius);
  const target = beamStrength(ayGorOran(skyline, y, radius), (y - radius - Math.min(...skyline)) / radius);
  const before = SUNBEAM.gK ?? target;
  const fan = sunFan();
  SUNBEAM.gK = fan ? before + EASING * (target - before) : 0;
  if (!fan || SUNBEAM.gK < 0.01) return;

  const side = FJ_ISIN.w / fovZ();
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = Math.min(1, 0.9 * SUNBEAM.gK);
  // So soft a picture needs no filter, and the filter is most of its cost.
  ctx.imageSmoothingEnabled = false;
  ctx.drawImage(fan, x - side / 2, y - side / 2, side, side);
  ctx.restore();
}
