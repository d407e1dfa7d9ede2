/** Some phones silently stop using their graphics chip for the game. This notices it and offers a restart. */

import { rstKaydet } from '../account/telemetry';
import { monoNow } from '../core/clock';
import { inRect } from '../core/geometry';
import { attempt, guard } from '../core/guard';
import { finite } from '../core/json';
import { _L } from '../i18n/text';
import { R, roundRect } from '../shell/canvas';
import { boldFont, font, setFont } from '../shell/fonts';
import { tvkAcik } from '../shell/pixelRatio';
import { nativeRestart, restartApp } from '../shell/restart';
import type { Window } from '../shell/screen';
import { shell } from '../shell/state';
import { lsGet, lsRemove, lsSet } from '../shell/storage';
import { menuButton } from '../shell/widgets/buttons';
import { showMsg } from '../vehicle/message';
import { diagEvent } from './frameRate';
import { gfxSuggest } from './ladder';
import { dropToLowTier } from './settings';

const SOFTWARE_NAMES = /swiftshader|software|llvmpipe|disabled/i;

/** Stored while the last probe that learnt a name found a graphics chip. */
const HAD_CHIP = 'zq_gpu_var';

/**
 * When the last probe ran, why the first one that learnt nothing did not, whether the player is told to restart, and
 * the side of the largest picture that the chip can hold, pixels; 0 while unknown.
 */
export const GPU_PROBE = { t: 0, zayif: '', warns: false, largest: 0 };

const GPUSOFT_BOX = R(() => ({ x: shell.DW - 540, y: 96, w: 520, h: 50 }));
/** The restart button on the banner about drawing in software. */
export const GPUSOFT_BTN = R(() => ({ x: shell.DW - 540 + 344, y: 104, w: 164, h: 34 }));

/** The renderer's name and vendor from a throw-away 3D context; null without one. */
export function rendererOf(): { name: string; vendor: string } | null {
  const canvas = Object.assign(document.createElement('canvas'), { width: 8, height: 8 });
  const gl = canvas.getContext('webgl', { failIfMajorPerformanceCaveat: false });
  if (!gl) return null;
  const unmasked = gl.getExtension('WEBGL_debug_renderer_info');
  const name = String(gl.getParameter(unmasked?.UNMASKED_RENDERER_WEBGL ?? gl.RENDERER));
  const vendor = String(gl.getParameter(unmasked?.UNMASKED_VENDOR_WEBGL ?? gl.VENDOR));
  GPU_PROBE.largest = finite(gl.getParameter(gl.MAX_TEXTURE_SIZE));
  gl.getExtension('WEBGL_lose_context')?.loseContext();
  return { name, vendor };
}

const rendererName = (): string | null => rendererOf()?.name ?? null;

/** Strong "evidence of software" drawing. */
export function gpuYazilimKanit(): boolean {
  return shell.GPU_SOFT && SOFTWARE_NAMES.test(shell.GPU_NAME);
}

function learntNothing(reason: string): void {
  if (GPU_PROBE.zayif) return;
  GPU_PROBE.zayif = reason;
  diagEvent(`gpuprobe:${reason}`);
  gfxSuggest();
}

function fallBackToSoftware(): void {
  shell.DPR_LIM = Math.min(shell.DPR_LIM, 1);
  dropToLowTier();
  // A browser that had no chip the last time either has not switched one off, and no restart would bring one.
  GPU_PROBE.warns = nativeRestart() || lsGet(HAD_CHIP) === '1';
  lsRemove(HAD_CHIP);
  if (GPU_PROBE.warns) showMsg(_L('⚠ Telefon grafik hızlandırıcıyı kapattı — oyunu TAMAMEN kapatıp aç'), '#ff9f43', 5);
  console.warn('software rendering:', shell.GPU_NAME);
}

/** Whether the device draws in software. A missing 3D context is no proof of it. */
export function gpuProbe(force: boolean): boolean {
  if (!force && GPU_PROBE.t && monoNow() - GPU_PROBE.t < (tvkAcik() ? 60_000 : 4000)) return shell.GPU_SOFT;
  GPU_PROBE.t = monoNow();
  const name = attempt(rendererName, undefined);
  if (name) shell.GPU_NAME = name.slice(0, 48);
  else learntNothing(name === undefined ? 'err' : 'nogl');

  const was = shell.GPU_SOFT;
  shell.GPU_SOFT = SOFTWARE_NAMES.test(name ?? '');
  if (shell.GPU_SOFT && !was) guard(fallBackToSoftware);
  if (name && !shell.GPU_SOFT) lsSet(HAD_CHIP, '1');
  return shell.GPU_SOFT;
}

/** Whether the banner about drawing in software shows. */
export function gpuSoftBannerOn(): boolean {
  return shell.GPU_SOFT && GPU_PROBE.warns;
}

export function drawGpuSoftBanner(): void {
  if (!gpuSoftBannerOn()) return;
  const { ctx, RS } = shell;
  const { x, y, w, h } = GPUSOFT_BOX;
  const textWidth = GPUSOFT_BTN.x - x - 22;
  ctx.save();
  ctx.setTransform(RS, 0, 0, RS, 0, 0);
  roundRect(x, y, w, h, 12);
  ctx.fillStyle = 'rgba(58,26,16,0.94)';
  ctx.fill();
  ctx.strokeStyle = '#ff9f43';
  ctx.lineWidth = 2;
  ctx.stroke();
  ctx.textAlign = 'left';
  ctx.textBaseline = 'middle';
  ctx.fillStyle = '#ffd166';
  setFont(ctx, boldFont(13));
  ctx.fillText(_L('⚠ GRAFİK HIZLANDIRICI KAPANDI'), x + 14, y + 17, textWidth);
  ctx.fillStyle = '#c8d2e0';
  setFont(ctx, font(10));
  ctx.fillText(_L('Oyun yavaş — tamamen kapatıp yeniden aç.'), x + 14, y + 36, textWidth);
  menuButton(GPUSOFT_BTN, _L('🔄 YENİDEN BAŞLAT'), '#ff9f43', 11);
  ctx.restore();
}

/** Restarts the app, to get the graphics chip back. */
export function gpuSoftRestart(): void {
  guard(rstKaydet, 'gpusoft');
  restartApp();
}

/** The frame draws this banner itself, over everything else. */
export const softwareDrawingWindow: Window = {
  over: ['menu'],
  open: gpuSoftBannerOn,
  tap(at) {
    const hit = inRect(at, GPUSOFT_BTN);
    if (hit) gpuSoftRestart();
    return hit;
  },
};
