/** The fjord's night: the moon ("ay") with its halo, its glint on the snow and on the water, and the village's windows. */

import type { Rect } from '../../core/geometry';
import type { Job } from '../../core/job';
import { clamp01 } from '../../core/math';
import { fovInvX, fovInvY, fovZ } from '../../render/camera';
import { hash } from '../../render/hash';
import { isikPisir, texel, textureJob } from '../../render/lights/textures';
import { askLarge } from '../../shell/ask';
import { disc } from '../../shell/draw/shapes';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { newSurface, tvkSifirla } from '../../shell/surface';
import { S } from '../../vehicle/state';
import { drawPiece, drawRow, layerX } from '../pictures/draw';
import type { Block } from '../pictures/outline';
import { copyOf, type Sheet } from '../pictures/sheet';
import { FJ_L2_SU, FJ3D_P, FJ3D_SEG, RIDGE_LIFT, type Ridge } from './layers.data';
import { ayFjSpr } from './moonlight';
import { fjImg, fjordPictures, fjSpr, lapX, lowTier, WorkedOut } from './pictures';

/** The moon on the screen; its y counts from the top of the road band. */
export const FJ_AY_X = 408;
export const FJ_AY_Y = 16;
export const FJ_AY_R = 13;

const HALO = 'ayHale';
const HALO_SIDE = 360;
const REFLECTION = { w: 64, h: 32, drawnWidths: [80, 48] };
const GLINT_ALPHA = { L1: 0.6, L2: 0.45 };
/** The picture of the windows also shows the walls that they light, which a halo at full strength would burn out. */
const WINDOW_HALO = [
  { blur: 5, alpha: 0.48 },
  { blur: 2, alpha: 0.24 },
];
/** Pixel work on a wide picture goes by slices, whatever the graphics chip could hold. */
const IN_SLICES = { above: () => 0, columns: 256, before: 8, after: 8 };
/** Blurring takes longer still, and reaches further beyond a slice. */
const IN_NARROW_SLICES = { above: () => 0, columns: 128, before: 16, after: 16 };

const moonX = (): number => fovInvX(FJ_AY_X) - S.wOff;

/** The moon of a winter sky, in screen space. */
export function fjordAy(): void {
  const y = ROAD_Y + FJ_AY_Y;
  disc('#eef2f8', FJ_AY_X, y, FJ_AY_R);
  disc('rgba(160,172,196,0.35)', FJ_AY_X - 4, y - 3, 4);
  disc('rgba(160,172,196,0.35)', FJ_AY_X + 3, y + 3, 3);
}

const fjPaintAyHale = () =>
  textureJob(HALO_SIDE, HALO_SIDE, (u, v) => {
    const r = (HALO_SIDE / 2) * Math.hypot(2 * u - 1, v);
    const glow = 0.85 * Math.exp(-r / 16) + 0.32 * Math.exp(-r / 60) + 0.1 * Math.max(0, 1 - r / 180);
    // The last few units fade out, or the sprite's square would show on a dark sky.
    return texel(190, 208, 240, Math.min(1, glow) * clamp01((HALO_SIDE / 2 - r) / 30));
  });

export function* bakeMoonHalo(): Job<HTMLCanvasElement> {
  return fjordPictures.baked(HALO) ?? fjordPictures.keep(HALO, yield* fjPaintAyHale());
}

export const moonHalo = (): HTMLCanvasElement | null =>
  fjordPictures.baked(HALO) ?? askLarge(fjordPictures.queue, '@halo', bakeMoonHalo);

/** The halo comes before the far layers: the peaks cover it. */
export function fjGeceUzakOn(): void {
  const halo = lowTier() ? null : moonHalo();
  if (!halo) return;
  const { ctx } = shell;
  const side = HALO_SIDE / fovZ();
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = 0.75;
  ctx.imageSmoothingEnabled = false;
  ctx.drawImage(halo, moonX() - side / 2, fovInvY(ROAD_Y + FJ_AY_Y) - side / 2, side, side);
  ctx.restore();
}

/** Leaves only the bright snow of a slice, in the moon's colour. */
function keepSnow(surface: CanvasRenderingContext2D, { x, y, w, h }: Rect): void {
  const image = surface.getImageData(x, y, w, h);
  const { data } = image;
  for (let pixel = 0; pixel < data.length; pixel += 4) {
    const bright = clamp01(((data[pixel] + data[pixel + 1] + data[pixel + 2]) / 765 - 0.72) / 0.2);
    data[pixel] = 165;
    data[pixel + 1] = 190;
    data[pixel + 2] = 235;
    data[pixel + 3] *= (210 / 255) * bright * bright;
  }
  surface.putImageData(image, x, y);
}

function* fjParlakCiz(source: Sheet): Job<Sheet> {
  const glint = yield* copyOf(source, { slicing: IN_SLICES, retouch: keepSnow });
  // Blocks are kept for one sheet each, and the layer is drawn in the same frame.
  return { ...glint, outline: source.outline?.map((block): Block => [...block]) ?? null };
}
const glintOf = (key: Ridge) => new WorkedOut(`glint of ${key}`, () => fjImg(key), fjParlakCiz);
const GLINTS = { L1: glintOf('L1'), L2: glintOf('L2') };

/** What glints ("parlak") of a far layer. */
export const fjParlak = (key: Ridge): Sheet | null => GLINTS[key].get();

function drawAdding(alpha: number): CanvasRenderingContext2D {
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = alpha;
  return ctx;
}

/** Follows its own layer at once, so that a nearer one covers it. */
export function drawSnowGlint(key: Ridge, px: number, horizon: number): void {
  const glint = fjParlak(key);
  if (!glint) return;
  const ctx = drawAdding(GLINT_ALPHA[key]);
  drawRow(glint, layerX(0, FJ3D_P[key], px), horizon - RIDGE_LIFT[key]);
  ctx.restore();
}

/** Broken glitter that widens towards the viewer. */
function fjPaintAyYans(phase: number): HTMLCanvasElement {
  const { w, h } = REFLECTION;
  const seed = 7 + 13 * phase;
  return isikPisir(w, h, (u, v) => {
    const x = Math.floor(u * w);
    const y = Math.floor(((v + 1) / 2) * h);
    const across = (x - w / 2) / (6 + (16 * y) / h);
    const sparkle = hash(7.1 * Math.floor(x / 3) + 13.7 * y + seed) > 0.4 ? 1 : 0.25;
    return texel(210, 222, 245, Math.exp(-across * across) * sparkle * (0.7 + 0.3 * hash(3.3 * y + seed)));
  });
}

const PHASES = [0, 1].map((phase) => ({ key: `ayYans${phase}`, paint: () => fjPaintAyYans(phase) }));

/** The moon's reflection on the water ("su"). */
export function fjGeceUzakSu(horizon: number): void {
  const { key, paint } = PHASES[Math.floor(3 * S.time) & 1];
  const sprite = fjSpr(key, paint);
  if (!sprite) return;
  const visible = ayFjSpr(sprite);
  const ctx = drawAdding(1);
  for (const width of REFLECTION.drawnWidths) {
    const w = width / fovZ();
    ctx.drawImage(visible, moonX() - w / 2, horizon - 25, w, FJ_L2_SU);
  }
  ctx.restore();
}

/** Adds a wide and a narrow halo to a slice of lit windows. */
function addHalos(surface: CanvasRenderingContext2D, { x, y, w, h }: Rect): void {
  if (typeof surface.filter !== 'string') return;
  const windows = newSurface(w, h);
  windows.drawImage(surface.canvas, -x, -y);
  surface.beginPath();
  surface.rect(x, y, w, h);
  surface.clip();
  surface.globalCompositeOperation = 'lighter';
  for (const { blur, alpha } of WINDOW_HALO) {
    surface.filter = `blur(${blur}px)`;
    surface.globalAlpha = alpha;
    surface.drawImage(windows.canvas, x, y);
  }
  tvkSifirla(windows.canvas);
}

/** The windows ("pencere") together with their halo, so that both cost one drawing. */
export const fjPencereHale = new WorkedOut(
  'window halo',
  () => fjImg('koyGeceP'),
  (windows) => copyOf(windows, { slicing: IN_NARROW_SLICES, retouch: addHalos }),
);

export function drawVillageWindows(px: number, groundY: number): void {
  const windows = fjImg('koyGeceP');
  if (!windows || !fjImg('koyP')) return;
  const x = lapX(FJ3D_SEG.koyP, windows.w, FJ3D_P.L3, px);
  const ctx = drawAdding(1);
  drawPiece((!lowTier() && fjPencereHale.get()) || windows, x, groundY);
  if (lowTier()) {
    ctx.globalAlpha = 0.6;
    drawPiece(windows, x, groundY);
  }
  ctx.restore();
}
