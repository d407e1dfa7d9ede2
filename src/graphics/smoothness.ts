/** How smoothly the game runs here, by real races or by the benchmark, and what settings would suit the device. */

import { finite, parseRecord } from '../core/json';
import { joinKey } from '../core/keys';
import { clamp, clamp01, roundTo } from '../core/math';
import { ML } from '../drive/loading';
import { _L } from '../i18n/text';
import { roughMemoryGb } from '../shell/device';
import { deviceRatio, resVal } from '../shell/pixelRatio';
import type { ResMode, Tier } from '../shell/state';
import { DRAWN, RAW, shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import { canvasPixels, HW } from './benchmark';
import { panelState } from './frameRate';
import { applyGfx, gfxgReset, saveGfx, saveRes } from './settings';

/** The frame time that counts as smooth. */
export const HW_REF_MS = 1000 / 60;
/** What the effects level and the tier cost against the middle one. */
const HW_EFX_K = [0.8, 1, 1.3];
const HW_GQ_K = [0.9, 1, 1.1];
const RUN = { warmUpMs: 3000, leastFrames: 120, mostFrames: 4000 };

/** The run of race frames being observed, and the settings that it runs with. */
const PERFOBS = { k: '', t0: 0, a: [] as number[], db: null as Record<string, unknown> | null };

/** The frame time that the benchmark expects on the present canvas; 0 without one. */
export function hwFrameMs(): number {
  return HW.px ? (HW.ms * canvasPixels()) / HW.px : 0;
}

/** The estimate ("tahmin") of a frame's time with the present settings, ms. */
export function hwTahminMs(): number {
  return hwFrameMs() * HW_EFX_K[shell.EQN] * HW_GQ_K[shell.GQN];
}

/** Smoothness 0..1 by the benchmark; −1 without one. */
export function hwLevel(): number {
  const ms = hwTahminMs();
  return ms ? clamp01(HW_REF_MS / ms) : -1;
}

/** A device's smoothness, 0..1, before anything is measured. */
export function hwGuess(): number {
  return shell.GPU_SOFT ? 0.3 : gfxRecommend() === 'lo' ? 0.5 : 0.8;
}

/** A smoothness of 0..1 in a word. */
export function hwLabel(level: number): string {
  if (level < 0.5) return _L('ZAYIF');
  if (level < 0.75) return _L('ORTA');
  return level < 0.999 ? _L('İYİ') : _L('AKICI');
}

const perfObsAnahtar = () => joinKey(joinKey(joinKey(shell.RES_MODE, shell.GQUAL), shell.EQN), shell.cv.width);

function perfObsDb(): Record<string, unknown> {
  PERFOBS.db ??= parseRecord(lsGet('zq_perfobs'));
  return PERFOBS.db;
}

/** The frame time that nine of ten race frames kept with the present settings; 0 when never raced. */
export function perfObsMs(): number {
  return finite(perfObsDb()[perfObsAnahtar()]);
}

/** "Ends" the run and stores what it showed. */
export function perfObsBitir(): void {
  const times = PERFOBS.a.splice(0).sort((a, b) => a - b);
  PERFOBS.t0 = 0;
  if (times.length < RUN.leastFrames) return;
  const p90 = times[Math.floor(times.length * 0.9)];
  const db = perfObsDb();
  db[PERFOBS.k] = roundTo((finite(db[PERFOBS.k], p90) + p90) / 2, 1);
  lsSet('zq_perfobs', JSON.stringify(db));
}

/** Counts a race's frame towards the smoothness seen with the present settings. */
export function perfObsKare(now: number, frameMs: number): void {
  const key = shell.SCREEN === 'game' && !ML.on ? perfObsAnahtar() : '';
  if (PERFOBS.t0 && key !== PERFOBS.k) perfObsBitir();
  if (!key) return;
  PERFOBS.k = key;
  PERFOBS.t0 ||= now;
  const counts = now - PERFOBS.t0 >= RUN.warmUpMs && frameMs > 0 && frameMs < 500;
  if (counts && PERFOBS.a.length < RUN.mostFrames) PERFOBS.a.push(frameMs);
}

/** The tier for this class of device; never the high one. */
export function gfxRecommend(): Tier {
  if (shell.GPU_SOFT) return 'lo';
  const name = shell.GPU_NAME.toLowerCase();
  const adreno = /adreno\D*(\d{3})/.exec(name);
  if (adreno) return Number(adreno[1]) <= 619 ? 'lo' : 'mid';
  const mali = /mali-?g\s*(\d{2,3})/.exec(name);
  if (mali) return Number(mali[1]) <= 57 ? 'lo' : 'mid';
  const littleMemory = roughMemoryGb() > 0 && roughMemoryGb() <= 3;
  return littleMemory || /powervr|mali-4|mali-t|videocore/.test(name) ? 'lo' : 'mid';
}

/** Resolution and tier for the measured frame time `ms` to meet the "target". */
export function gfxRecommendAll(): { res: ResMode; gfx: Tier; ms: number; hedefMs: number } {
  const ms = [hwFrameMs(), DRAWN.ema, RAW.ema].find((time) => time > 1) ?? 0;
  // A margin, so that the advice does not flip around the threshold.
  const hedefMs = (1000 / clamp(panelState().hz || 60, 30, shell.FPS_CAP)) * 0.92;
  if (!ms) return { res: gfxRecommend() === 'lo' ? '1.5' : '2', gfx: gfxRecommend(), ms, hedefMs };
  // Frame time goes with the number of pixels.
  const headroom = (mode: ResMode) => hedefMs / ms / (Math.min(deviceRatio(), resVal(mode)) / shell.RES_DPR_NOW) ** 2;
  const res = (['2', '1.5'] as const).find((mode) => headroom(mode) >= 1) ?? '1';
  return { res, gfx: headroom(res) >= 1.35 ? 'mid' : 'lo', ms, hedefMs };
}

export function gfxApplyRecommended(): ReturnType<typeof gfxRecommendAll> {
  const advice = gfxRecommendAll();
  shell.RES_MODE = advice.res;
  saveRes();
  if (shell.GQUAL !== advice.gfx) {
    shell.GQUAL = advice.gfx;
    saveGfx();
  }
  gfxgReset();
  applyGfx();
  return advice;
}
